// What the after-sale service keeps: a mine's repair request, and all that follows where it is not solved on the spot.
import { cutPage } from '../chance'
import type { Row } from '../company'
import { areas, mines } from '../shared/mines'

/** A pit of a mine, as the ERP knows it. */
export interface ErpCustomer {
  customerCode: string
  customerName: string
  cdeptCode: string
  areaCode: string
  areaName: string
}
export const erpCustomers: ErpCustomer[] = ['', '二号井'].flatMap((pit, at) =>
  mines.map(({ code, name, area }) => ({
    customerCode: code,
    customerName: name + pit,
    cdeptCode: `${code}0${at + 1}`,
    areaCode: area,
    areaName: areas[area],
  })),
)

export const siteNames = [
  'num',
  'workingFace',
  'workingFaceUseAmount',
  'width',
  'tjWidth',
  'goTo',
  'aCoal',
  'emulsionVender',
  'emulsionType',
  'emulsionConcentration',
  'emulsionRefractiveIndex',
  'descentTime',
  'testExploitTime',
]
/** The site data among these fields, as it is stored: what is empty is null, and dates have a time. */
export const siteOf = (fields: Row): Row =>
  Object.fromEntries(
    siteNames.map((name) => {
      const value = fields[name] || null
      return [name, value && name.endsWith('Time') ? `${value.slice(0, 10)} 00:00:00` : value]
    }),
  )

/** The service's own record of a pit, with its site data. */
export interface MineCustomer extends Row {
  cid: string
  customerNo: string
  cdeptCode: string
  customerName: string
  areaCode: string
  areaName: string
  updateTime: string
}

export const requestStates = {
  filed: 1,
  passed: 2,
  rejected: 3,
  arrived: 4,
  solved: 5,
  returned: 6,
  shipped: 7,
  reported: 8,
}
export interface RepairRequest {
  warrantyBillId: string
  /** The `customerNo` of the mine customer. */
  customerId: string
  cdeptCode: string
  CUSTOMERNAME: string
  areaName: string
  bracketType: string
  problemDescription: string
  /** Names of pictures under `/uploadfile/`, joined by ",". */
  attachmentInformation?: string
  ADDUSERNAME: string
  ADDUSERTEL: string
  addTime: string
  state: number
  responseCompany: 'QX' | 'YY'
  auditorId?: string
  auditOpinion?: string
  responseTime?: string
  afterSalePersonId?: string
  /** As the auditor wrote it; without it the engineer's own holds. */
  afterSalePersonTel?: string
  attendanceTime?: string
  isSceneOfSolve: '0' | '1' | '2'
  solveContent?: string
  solveTime?: string
  score?: number
  evaluationContent?: string
  evaluationTime?: string
}

/** What the engineer writes into a report, beside its items and the site data. */
export const reportNames = [
  'problemLevel',
  'defectGrade',
  'runPhase',
  'isGuaranteePeriod',
  'state',
  'constructionNo',
  'researchSituation',
  'analysisOfCauses',
  'solution',
  'solutionRemark',
  'businessImpact',
  'proposal',
]
export interface Report {
  eid: string
  /** Never holds a "-": the numbers of its feedback tables go on behind one. */
  transNo: string
  warrantyBillId: string
  /** The engineer. */
  userCode: string
  createTime: string
  audStatus: 'U' | 'M' | 'N' | 'Y' | 'F'
  isOldOrder: '0' | '1'
  /** By `reportNames`. */
  written: Row
  itemS: { PROBLEM_TYPE: string; DESCRIPTION: string }[]
  /** The mine customer as he stood when the report was written, with its site data. */
  snapshot: MineCustomer
  /** Oldest first; `to` is the state that the decision gave. */
  decisions: { to: Report['audStatus']; by: string; time: string }[]
}

/** Parts on their way back to the factory (FC) or from there to the mine (FY). */
export interface ReturnRow {
  ID: string
  eId: string
  warrantyBillId: string
  STATE_INSERT: 'FC' | 'FY'
  BACK_TIME?: string
  BACK_DESCRIPTION?: string
  DEMAND_TIME?: string
  FORWARDING_TIME?: string
  FORWARDING_DESCRIPTION?: string
  PREDICT_TIME?: string
}

export interface Review {
  approveStatus: string
  deptName: string
  name: string
  auditDate: string
  auditNote: string
}
/** What a passed report becomes for the quality staff. */
export interface Problem {
  keyId: string
  transNo: string
  dateInfor: string
  gradeInfor: string
  pushEmp: string
}
export interface FeedbackTable {
  billNo: string
  transNo: string
  deptNo: string
  deptName: string
  dateGen: string
  empName?: string
  resultProcess?: string
  resultDate?: string
  verifyId: string
  /** The old order whose text it took over. */
  oldEid?: string
  APPROVE_LIST: Review[]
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
export const grades: Record<string, string> = { A: '(1)严重缺陷', B: '(2)一般缺陷', C: '(3)轻微缺陷' }

/** The reply of every after-sale list: one page, and which of how many it is. */
export const paged = <T>(rows: T[], fields: Record<string, string>, shown: (row: T) => unknown = (row) => row) => ({
  beans: cutPage(rows, fields).map(shown),
  bean: {
    currentPage: Number(fields.pageNumber ?? 1),
    totalPages: Math.ceil(rows.length / Number(fields.limit ?? 10)),
  },
})
/** A search text is part of one of these; an empty one finds all. */
export const finds = (typed = '', ...texts: unknown[]) =>
  texts.some((text) => `${text ?? ''}`.toLowerCase().includes(typed.toLowerCase()))
/** Both days count, and an empty one sets no limit. */
export const between = (time: string, from = '', to = '') =>
  time.slice(0, 10) >= from && (!to || time.slice(0, 10) <= to)
