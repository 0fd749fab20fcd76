import type { MineCustomer } from '../repairs/records'
import type { Site } from '../site'

/** U being written or sent back, M with the area manager, N with the second level, Y passed, F rejected. */
export type AuditState = 'U' | 'M' | 'N' | 'Y' | 'F'

/** What the engineer writes into a fault report; most fields are codes, whose texts are in `reports/report.ts`. */
export interface ReportContent {
  problemLevel: string
  defectGrade: string
  runPhase: string
  isGuaranteePeriod: string
  state: string
  constructionNo: string
  researchSituation: string
  analysisOfCauses: string
  solution: string
  solutionRemark: string
  businessImpact: string
  proposal: string
}
export const grades: Record<string, string> = { A: '(1)严重缺陷', B: '(2)一般缺陷', C: '(3)轻微缺陷' }

export interface StoredItem {
  /** See `problemTypes`. */
  PROBLEM_TYPE: string
  DESCRIPTION: string
}
export const problemTypes: Record<string, string> = {
  1: '立柱',
  2: '千斤顶',
  3: '结构件',
  4: '液压系统',
  5: '镀层问题',
  6: '连接件(连接头、销轴)',
  7: '运输(损坏、丢失、缺件)',
  8: '其他',
  9: '油漆',
  10: '管路件(胶管、接头)',
}

/** A fault report. It has the four site fields itself, too, not only in the mine's snapshot. */
export interface Report
  extends ReportContent, Pick<Site, 'aCoal' | 'emulsionVender' | 'emulsionConcentration' | 'emulsionRefractiveIndex'> {
  eid: string
  transNo: string
  warrantyBillId: string
  createTime: string
  audStatus: AuditState
  /** 1: other departments may quote it as an old order. */
  isOldOrder: '0' | '1'
  itemS: StoredItem[]
  imgs: { FILE_NAME: string }[]
}

/** A fault report as lists show it, with its repair request. */
export interface ReportRow {
  EID: string
  WARRANTY_BILL_ID: string
  AUD_STATUS: AuditState
  transNo: string
  TRANS_NO: string
  /** The number of its first feedback table. */
  billNo?: string
  createTime: string
  areaName: string
  CUSTOMER_NAME: string
  BRACKET_TYPE: string
  /** The state of the repair request. */
  wstate: number
  /** Who asked for the repair, and when. */
  addUserName: string
  addUserTel: string
  ADD_TIME: string
  /** The engineer. */
  NAME: string
  afterSalePersonTel?: string
  afterSalePersionId: string
}

/** A mine by its number, for a new report. */
export interface ReportCustomer extends MineCustomer {
  CDEPT_NAME: string
}
/** A mine's data at the time of the report. */
export interface ReportSnapshot extends MineCustomer {
  CUSTOMER_NAME: string
}

export interface Attachment {
  /** The number of the report (`transNo`). */
  pcinfoId: string
  fileName: string
  imgageUrl: string
}

/** Parts on their way back to the factory (`STATE_INSERT` FC) or from there to the mine (FY). */
export interface ReturnRow {
  ID: string
  STATE_INSERT: 'FC' | 'FY'
  BACK_TIME?: string
  BACK_DESCRIPTION?: string
  /** When they reach the factory. */
  DEMAND_TIME?: string
  FORWARDING_TIME?: string
  FORWARDING_DESCRIPTION?: string
  /** When they reach the mine. */
  PREDICT_TIME?: string
}

export interface Review {
  approveStatus: string
  deptName?: string
  name?: string
  auditDate: string
  auditNote: string
}
/** A department's answer to a quality problem. */
export interface Feedback {
  /** The report's number, "-" and a count. */
  billNo: string
  transNo: string
  deptName: string
  dateGen: string
  empName?: string
  resultProcess?: string
  resultDate?: string
  verifyId: string
  APPROVE_LIST: Review[]
}
/** A passed report whose text can be quoted in such an answer. */
export interface OldOrder {
  /** The answer. */
  billNo: string
  EID: string
  transNo: string
  customerName: string
}
/** The quality problem that these answers are about. */
export interface FeedbackProblem {
  TRANS_NO: string
  GET_INFOR: string
  MAKER_INFOR: string
  GRADE_INFOR: string
  CDEPT_NAME: string
  DEVICE_MODEL: string
  MAIN_INFOR: string
  APPROVE_LIST: Review[]
}
/** The same problem in the records of the quality staff. */
export interface QualityProblem {
  keyId: string
  transNo: string
  dateInfor: string
  gradeInfor: string
  /** The numbers of the employees who are notified, joined by ",". */
  pushEmp: string
  getInfor: string
  makerInfor: string
  deptName: string
  cdeptName: string
  deviceModel: string
  quaType: string
  mainInfor: string
  /** HTML. */
  approverRecord: string
}
