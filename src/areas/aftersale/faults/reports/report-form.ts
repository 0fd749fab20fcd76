import { choicesOf, type FormField, type Values } from '@/ui/fields/form'
import { type Site, siteWith } from '../../site'
import { grades, type ReportContent } from '../records'
import { basicFields, customerFields, findings } from './report'

const ofCustomer = ['customerId', 'areaCode', 'customerNo', 'cdeptCode'] as const
type Other = 'warrantyBillId' | 'bracketType' | 'areaName' | 'customerName' | 'customerLost' | 'itemS'
/** What the form contains: the report, and the conditions at its mine. */
export type ReportEntries = ReportContent & Site & Record<Other | (typeof ofCustomer)[number], string>
type Field = FormField<ReportEntries>

/** The fields of the form, for a new report or for a saved one (`stored`). */
export function formFields(stored: boolean): Field[] {
  const own: { [name in keyof ReportEntries]?: Partial<Field> } = {
    warrantyBillId: { kind: 'slot' },
    problemLevel: { kind: 'slot' },
    constructionNo: { kind: 'slot' },
    ...(stored
      ? { defectGrade: { kind: undefined, choices: choicesOf(...Object.values(grades)), props: { none: '请选择' } } }
      : { solutionRemark: { missing: '请输入解决措施描述' } }),
  }
  const fields: Field[] = [
    ...basicFields,
    ...customerFields,
    { name: 'customerLost', label: '客户信息', kind: 'slot' },
    ...siteWith({
      num: { missing: '客户合同数量信息不能为空！' },
      ...(stored && { emulsionConcentration: { after: undefined }, aCoal: { kind: 'number' } }),
    }),
    { name: 'itemS', label: '问题描述', heading: '问题描述', kind: 'slot' },
    ...findings.flat(),
    ...ofCustomer.map((name) => ({ name })),
  ]
  return fields.map((field) => ({ ...field, ...own[field.name] }))
}

/** The message for a mine whose customer record is missing or incomplete: only the list of customers can mend that. */
export function customerFault({ customerName, areaName }: Values<ReportEntries>) {
  const missing = !customerName.trim() ? '客户名称' : !areaName.trim() ? '客户区域信息' : undefined
  return missing && `${missing}不能为空！请先到客户列表页面维护该客户信息，然后再填写反馈单！`
}
/** The message for the first field that prevents saving. */
export function faultOf(values: Values<ReportEntries>, stored: boolean, customerKnown: boolean) {
  const has = (name: keyof ReportEntries) => values[name]?.trim()
  if (!stored && !has('warrantyBillId')) return '请选择报修单'
  const empty = basicFields.find(({ name, missing }) => missing && !has(name))
  if (empty) return empty.missing
  if (!customerKnown) return '客户信息还没有加载成功，请稍候或重新加载'
  if (customerFault(values)) return customerFault(values)
  if (!has('num')) return '客户合同数量信息不能为空！'
  if (!/^Z\d\d-\d{3}[A-Z]/i.test(values.constructionNo)) return '请输入正确的施工号'
  if (!stored && !has('solutionRemark')) return '请输入解决措施描述'
}

/** The fields that each of the two actions sends, in this order. */
const names = (list: string) => list.trim().split(/\s+/)
export const inserted = names(`
  warrantyBillId customerId areaName areaCode problemLevel aCoal emulsionConcentration emulsionVender
  emulsionRefractiveIndex runPhase isGuaranteePeriod state researchSituation analysisOfCauses analysisOfCausesName
  solution businessImpact proposal constructionNo defectGrade customerNo cdeptCode num descentTime testExploitTime
  workingFace width workingFaceUseAmount tjWidth goTo emulsionType deptNo userCode audStatus itemS solutionRemark
  customerNameStr`)
export const updated = names(`
  eid problemLevel runPhase isGuaranteePeriod state researchSituation analysisOfCauses analysisOfCausesName solution
  businessImpact proposal constructionNo defectGrade cid num descentTime testExploitTime workingFace width
  workingFaceUseAmount tjWidth goTo emulsionType aCoal emulsionConcentration emulsionVender emulsionRefractiveIndex
  deptNo userCode audStatus itemS solutionRemark`)
