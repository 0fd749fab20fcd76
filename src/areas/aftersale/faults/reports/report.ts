// The fields of a fault report, from which its form, its read-only view and its audits are drawn.
import { toText } from '@/core/values'
import { choicesOf, type FormField, listOf } from '@/ui/fields/form'
import type { Report, ReportContent, ReportSnapshot } from '../records'

/** Pages show the support model in place of the repair request's number. */
type Field = FormField<ReportContent & { warrantyBillId: string; bracketType: string }>

const numbered = (...texts: string[]) => texts.map((text, at) => ({ value: String(at + 1), text }))
const long = (name: keyof ReportContent, label: string, placeholder: string, heading?: string): Field => ({
  name,
  label,
  heading,
  kind: 'long',
  props: { placeholder, labelAlign: 'top' },
})

export const basicFields: Field[] = [
  { name: 'warrantyBillId', label: '报修单：', heading: '基本信息', kind: 'fixed', shows: 'bracketType' },
  { name: 'problemLevel', label: '问题等级：', choices: choicesOf('A', 'B', 'C'), missing: '请选择问题等级' },
  {
    name: 'runPhase',
    label: '运行阶段：',
    choices: numbered('0~3个月', '4~6个月', '7~12个月', '质保期外'),
    missing: '请选择运行阶段',
  },
  {
    name: 'isGuaranteePeriod',
    label: '是否在保质期内：',
    kind: 'buttons',
    choices: numbered('是', '否'),
    missing: '请选择是否在质保期',
  },
  {
    name: 'state',
    label: '反馈单状态：',
    choices: numbered('召回维修', '派人到现场维修', '补制配件'),
    missing: '请选择反馈单状态',
  },
  { name: 'constructionNo', label: '施工号：', missing: '请填写施工号' },
  { name: 'defectGrade', label: '缺陷等级：', kind: 'fixed', missing: '请选择缺陷等级' },
]
export const customerFields: FormField<Pick<ReportSnapshot, 'areaName' | 'customerName'>>[] = [
  { name: 'areaName', label: '区域名称：', heading: '客户信息', kind: 'fixed' },
  { name: 'customerName', label: '客户名称：', kind: 'fixed' },
]
/** The sections after the problem items. */
export const findings: Field[][] = [
  [long('researchSituation', '调研情况：', '请输入调研情况', '调研情况')],
  [
    {
      name: 'analysisOfCauses',
      label: '原因分析：',
      heading: '原因分析',
      choices: numbered(
        '使用可靠性',
        '原材料的可靠性(含密封)',
        '设计的可靠性',
        '生产可靠性(含装配)',
        '交付可靠性(含运输)',
      ),
    },
    { name: 'solution', label: '解决措施：', choices: numbered('维修', '补制', '协调', '原因分析') },
    long('solutionRemark', '备注：', '请输入'),
  ],
  [long('businessImpact', '商务影响：', '请输入', '商务影响')],
  [long('proposal', '合理化建议：', '请输入合理化建议', '合理化建议')],
]
/** The words for a report's cause or measure. */
export const labelOf = (report: Partial<ReportContent>, name: 'analysisOfCauses' | 'solution') =>
  listOf(findings.flat().find((field) => field.name === name)!.choices).find(
    ({ value }) => value === toText(report[name]),
  )?.text ?? ''

export interface Item {
  description: string
  problemType: string
}
export const newItem = (): Item => ({ description: '', problemType: '1' })
export const itemsOf = ({ itemS }: Partial<Report>): Item[] =>
  (itemS ?? []).map((item) => ({
    description: toText(item.DESCRIPTION),
    problemType: toText(item.PROBLEM_TYPE),
  }))
