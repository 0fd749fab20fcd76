import type { Site } from '../site'

/** Who answers a request: the service company or the hydraulic company. */
export type Company = 'QX' | 'YY'

/** A mine's repair request. Times are texts. */
export interface RepairRequest {
  warrantyBillId: string
  /** One of `states`. */
  state: number
  /** The mine and its pit, by their numbers in the ERP. */
  customerId: string
  cdeptCode: string
  CUSTOMERNAME: string
  /** Missing for a mine that the service has no record of. */
  areaName?: string
  bracketType: string
  problemDescription: string
  /** The names of its photos, joined by ",". */
  attachmentInformation?: string
  ADDUSERNAME: string
  ADDUSERTEL: string
  addTime: string
  responseCompany: Company
  responseCompanyName?: string

  auditorId?: string
  AUDITORNAME?: string
  auditOpinion?: string
  responseTime?: string
  afterSalePersonId?: string
  AFTERSALEPERSONNAME?: string
  /** As corrected by the auditor, or else the engineer's own. */
  afterSalePersonTel?: string

  /** 0 open, 1 solved on the spot, 2 not: a fault report was written. */
  isSceneOfSolve: '0' | '1' | '2'
  solveContent?: string
  /** The number of its fault report, in lists. */
  transNo?: string
  /** The same in the single record. */
  TRANSNO?: string
  /** The audits of that report, as HTML. */
  APPROVALRECORD?: string
  /** The mine's rating, 1 to 5. */
  score?: number
  evaluationContent?: string
  evaluationTime?: string
}

/** When each step of a case was due (`claimTime`), and when it was done: HTML, which marks what was late. */
export interface CaseTimes {
  claimTime?: {
    claimAddTime?: string
    claimResponseTime?: string
    claimAttendanceTime?: string
    claimCreateTime?: string
    claimAuditDate1?: string
    claimAuditDate2?: string
    claimDeptDate?: string
  }
  realityTime?: {
    realityResponseTime?: string
    realityAttendanceTime?: string
    realityCreateTime?: string
    realityAuditDate1?: string
    realityAuditDate2?: string
    deptDateList?: { deptName?: string; resultDate?: string }[]
  }
}

/** The service's own record of a mine. */
export interface MineCustomer extends Site {
  cid: string
  customerNo: string
  cdeptCode: string
  customerName: string
  areaCode: string
  areaName: string
  updateTime: string
}
/** A mine's data at the time of a fault report. */
export interface MineSnapshot extends MineCustomer {
  warrantyBillId: string
  CDEPTNAME: string
  CREATETIME: string
}

/** A pit of a mine, as the ERP knows it. */
export interface ErpCustomer {
  customerCode: string
  customerName: string
  cdeptCode: string
  areaCode: string
  areaName: string
}
export interface Engineer {
  userCode: string
  userName: string
  /** His phone number. */
  iphone?: string
  company: Company
}
export interface Contract {
  CONTRACTNO: string
}

/** The details of the events by which a `PickerPage` returns the chosen row. */
export interface PickedEngineer {
  infoid: string
  infoName: string
  infoTel: string
}
export interface PickedCustomer {
  infoid: string
  infoName: string
  infoCdeptCode: string
  infoAreaCode: string
  infoAreaName: string
}
export interface PickedContract {
  infoNo: string
}

/** A user at a mine who asks to be bound to it. */
export interface Binding {
  id: string
  name: string
  job: string
  deptName: string
  phone: string
  CUSTOMERNAME: string
  areaName: string
  createTime: string
  /** 0 waiting, 1 passed, 2 rejected. */
  state: number
  auditId?: string
  AUDITORNAME?: string
  auditTime?: string
}
