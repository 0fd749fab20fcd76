import { toNumber, toText, twoDecimals } from '@/core/values'
import { type FormField, infoOf, type Values } from '@/ui/fields/form'

/** The conditions at a mine, which are in its customer record and in the snapshot of a report. */
export interface Site {
  num?: string | null
  workingFace?: string | null
  workingFaceUseAmount?: string | null
  width?: string | null
  tjWidth?: string | null
  goTo?: string | null
  aCoal?: string | null
  emulsionVender?: string | null
  emulsionType?: string | null
  emulsionConcentration?: string | null
  emulsionRefractiveIndex?: string | null
  descentTime?: string | null
  testExploitTime?: string | null
}
type SiteField = FormField<Site>

const field = (name: keyof Site, label: string, placeholder: string, more?: Omit<SiteField, 'name'>): SiteField => ({
  name,
  label,
  props: { placeholder },
  ...more,
})
const date = (name: keyof Site, label: string): SiteField => ({
  name,
  label,
  kind: 'date',
  props: { min: '1990-01-01' },
})
function roundConcentration(values: Values<Site>) {
  const typed = values.emulsionConcentration.replaceAll('%', '').trim()
  values.emulsionConcentration = typed && twoDecimals(toNumber(typed), typed)
}

export const siteFields: SiteField[] = [
  field('num', '合同数量：', '请输入合同数量', { kind: 'number', unit: '架' }),
  field('workingFace', '工作面：', '请输入'),
  field('workingFaceUseAmount', '工作面使用数量：', '请输入', { unit: '架' }),
  field('width', '长度：', '请输入长度', { kind: 'number', unit: '米' }),
  field('tjWidth', '推进长度：', '请输入推进长度', { kind: 'number', unit: '米' }),
  field('goTo', '走向：', '请输入走向', { unit: '米' }),
  field('aCoal', '过煤量：', '请输入吨位', { unit: '万吨' }),
  field('emulsionVender', '乳化液厂家：', '请输入厂家'),
  field('emulsionType', '乳化液型号：', '请输入型号'),
  field('emulsionConcentration', '乳化液检测浓度：', '请输入浓度', {
    kind: 'number',
    unit: '%',
    after: roundConcentration,
  }),
  field('emulsionRefractiveIndex', '乳化液折光仪系数：', '请输入折光仪系数', { kind: 'number' }),
  date('descentTime', '下井时间：'),
  date('testExploitTime', '开采时间：'),
]
export const siteNames = siteFields.map(({ name }) => name)

/** The site fields as read-only lines, for the three sections of a customer's pages. */
export function siteLines(fields: FormField[] = siteFields) {
  const partOf = ({ name, kind }: FormField) => (name === 'num' ? 'contract' : kind === 'date' ? 'dates' : 'work')
  const linesOf = (part: string) => infoOf(fields.filter((one) => partOf(one) === part))
  return { contract: linesOf('contract'), work: linesOf('work'), dates: linesOf('dates') }
}

/** The site fields with a page's own changes: `siteWith({ workingFace: { heading: '工作信息' } })`. */
export const siteWith = (changes: { [name in keyof Site]: Partial<SiteField> }): SiteField[] =>
  siteFields.map((one) => ({ ...one, ...changes[one.name] }))

/** The site data of a record, for a form: dates without their time, and empty texts for missing values. */
export const siteValues = (record: Site = {}) =>
  Object.fromEntries(
    siteFields.map(({ name, kind }) => [name, toText(record[name]).slice(0, kind === 'date' ? 10 : undefined)]),
  ) as Record<keyof Site, string>
/** The same for read-only pages, which show a missing concentration as 0. */
export function siteShown(record?: Site) {
  const values = siteValues(record)
  return { ...values, emulsionConcentration: values.emulsionConcentration || '0' }
}
