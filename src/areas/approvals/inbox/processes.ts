import { session } from '@/core/session'
import { store } from '@/phone/store'
import type { TaskParams } from './records'

/** The page that shows a document: for the decision, after it, or in the query tab while the document waits. */
export type View = 'deciding' | 'decided' | 'waiting'
type Param = 'levelNo' | 'lineNo' | 'processCode' | 'deptNo' | 'billNo'

export interface Link {
  code: string
  text: string
  page: string
  params: Param[]
  views: View[]
  /** Only at this level of the approval. */
  level?: string
  /** The process code in the page's request, if it differs. */
  as?: string
  /** What is chosen there is sent with the decision. */
  picks?: boolean
}

const bill: Param[] = ['billNo', 'processCode']
const step: Param[] = ['levelNo', 'lineNo', 'processCode']
const all: Param[] = ['levelNo', 'lineNo', 'processCode', 'deptNo', 'billNo']
const body: Param[] = ['processCode', 'deptNo', 'billNo']
const approver: View[] = ['deciding', 'decided']
const everyone: View[] = ['deciding', 'decided', 'waiting']

/** The pages behind the documents of each process. */
// prettier-ignore
const links: Link[] = [
  { code: 'TENDER_PSJL', text: '选择中标厂家', page: 'approve-kaibiao-detail', params: all, views: ['deciding'], picks: true },
  { code: 'TENDER_PSJL', text: '查看中标厂家', page: 'approve-done-kaibiao-detail', params: all, views: ['decided', 'waiting'] },
  { code: 'SBDB', text: '选择调入阿米巴', page: 'approve-body-detail', params: body, views: ['deciding'], picks: true, level: '30' },
  { code: 'SBDB', text: '查看调入阿米巴', page: 'approve-done-body-detail', params: body, views: ['decided'] },
  { code: 'CEM_QUA', text: '选择执行部门', page: 'approve-dept-detail', params: body, views: ['deciding'], picks: true },
  { code: 'CEM_QUA1', text: '选择执行部门', page: 'approve-dept-detail', params: body, views: ['deciding'], picks: true },
  { code: 'GET_DETAIL', text: '查看超价详情', page: 'approve-chaoe-detail', params: all, views: everyone },
  { code: 'W4', text: '查看变更详情', page: 'approve-htbg-detail', params: ['billNo', 'processCode', 'deptNo'], views: everyone },
  { code: 'SUPPLY_BG', text: '查看变更详情', page: 'approve-supplybg-detail', params: step, views: everyone },
  { code: 'CONTRACT_BG', text: '查看变更详情', page: 'approve-contractbg-detail', params: step, views: everyone },
  { code: 'FYDSH', text: '查看发运单详情', page: 'approve-fydsh-detail', params: bill, views: everyone },
  { code: 'MAT_OUT', text: '查看入厂单详情', page: 'approve-mat_out-detail', params: bill, views: everyone },
  { code: 'AUDIT_TRANS', text: '查看审结单详情', page: 'approve-audit_trans-detail', params: bill, views: everyone },
  { code: 'WLHSJ', text: '查看外揽活明细', page: 'approve-wlhsj-detail', params: bill, views: everyone },
  { code: 'BB', text: '查看采购合同明细', page: 'approve-bb-detail', params: bill, views: everyone },
  { code: 'XSHT', text: '查看合同明细', page: 'approve-xsht-detail', params: bill, views: everyone },
  { code: 'HTSX', text: '查看合同明细', page: 'approve-xsht-detail', params: bill, views: ['deciding'] },
  { code: 'FYHT', text: '查看合同明细', page: 'approve-fyht-detail', params: bill, views: everyone },
  { code: 'WAGE_GZ1', text: '查看工资明细', page: 'approve-wage_gz1-detail', params: bill, views: approver },
  { code: 'PACK_BILL', text: '查看发运明细', page: 'approve-pack_bill-detail', params: bill, views: approver },
  { code: 'KRVX_SALE', text: '查看明细', page: 'approve-item-detail', params: bill, views: approver },
  { code: 'TRANSPORT_AUDIT', text: '查看明细', page: 'approve-transport-head-detail', params: bill, views: approver },
  { code: 'GXGSHTPS', text: '查看明细', page: 'approve-contract-detail', params: bill, views: approver },
  { code: 'ZJCS', text: '查看测算明细', page: 'approve-zjcs-detail', params: bill, views: approver },
  { code: 'TBSH', text: '查看测算明细', page: 'approve-zjcs-detail', params: bill, views: approver, as: 'ZJCS' },
  { code: 'TBSH', text: '查看打分明细', page: 'approve-fxpg-yc-detail', params: bill, views: approver, as: 'FXPG_YC' },
  { code: 'FXPG_YC', text: '查看打分明细', page: 'approve-fxpg-yc-detail', params: bill, views: approver },
  { code: 'WWHTQP', text: '查看明细', page: 'approve-wwhtqp-detail', params: bill, views: approver },
  { code: 'ZQZY', text: '查看债权转移详情', page: 'approve-zqzy-detail', params: bill, views: approver },
  { code: 'L_DOOR_WL', text: '查看备注图片', page: 'wlcl-img-detail', params: bill, views: ['deciding'] },
  { code: 'BUY_PAYBILL', text: '查看明细', page: 'approve-buy-detail', params: bill, views: approver },
]

type Where = Pick<TaskParams, 'processCode' | 'levelNo' | 'lineNo' | 'billNo'>

export const linksOf = (view: View, { processCode, levelNo }: Where) =>
  links.filter(
    ({ code, views, level }) => code === processCode && views.includes(view) && (!level || level === String(levelNo)),
  )

export function linkParams({ params, as }: Link, task: Where) {
  const values = { ...task, processCode: as ?? task.processCode, deptNo: session.deptNo }
  return Object.fromEntries(params.map((name) => [name, values[name] ?? '']))
}

export const winnersKey = (lineNo: unknown) => `kaibiaoSelectCompany${lineNo}`
/** Stored until the decision, and valid only for the approver and the step for which they were chosen. */
export interface Winners {
  companys: { companyId: string; companyName: string }[]
  chosenFor: string
}
export const approverOf = ({ levelNo }: { levelNo?: string }) => `${session.username}/${levelNo}`

/** What an approver enters in addition to his comment. */
interface Extra {
  /** The field of the decision in which it is sent. */
  field: 'companyIds' | 'bodyNo' | 'deptYczlName' | 'auditNum'
  /** The error shown if it is required but missing. */
  missing?: string
  /** Heading of the choice on the page. */
  chosen?: string
  level?: string
  /** The value to send, and the text that shows the choice to the user. */
  read?: (task: TaskParams) => { value: string; text: string }
}

const stored =
  (key: string, textKey = key) =>
  () => ({ value: store.get(key) ?? '', text: store.get(textKey) ?? '' })
const department = { field: 'deptYczlName', chosen: '已选部门:', read: stored('selectYczlDept') } as const

const extras: Record<string, Extra> = {
  TENDER_PSJL: {
    field: 'companyIds',
    missing: '请选择一个中标企业~',
    chosen: '已选企业:',
    read(task) {
      const kept = store.read<Winners>(
        winnersKey(task.lineNo),
        (one) => one.chosenFor === approverOf(task) && one.companys.every(({ companyId }) => companyId),
      )
      const companys = kept?.companys ?? []
      return {
        value: companys.map((one) => one.companyId).join(','),
        text: companys.map((one) => one.companyName).join('、'),
      }
    },
  },
  SBDB: {
    field: 'bodyNo',
    level: '30',
    missing: '请选择一个阿米巴',
    chosen: '已选阿米巴:',
    read: stored('selectAmb', 'selectAmbName'),
  },
  CEM_QUA: { ...department, missing: '请选择一个部门' },
  CEM_QUA1: department,
  // The days are typed on the page itself.
  FZSQ: { field: 'auditNum', missing: '请输入需要隔离天数！' },
}

/** What a task at this level requires in addition to the comment. */
export function extraOf(processCode: string, levelNo?: string) {
  const extra: Extra | undefined = extras[processCode]
  return extra && (!extra.level || extra.level === String(levelNo)) ? extra : undefined
}

/** Only a vehicle at the gate can be refused; all other tasks can only be approved. */
export const refusable = (processCode: string) => processCode === 'L_DOOR_WL'
