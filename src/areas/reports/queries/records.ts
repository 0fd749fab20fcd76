/** An item of the assessment. */
export interface Score {
  /** "g01" to "g06" */
  scorename: string
  EXPLAIN: string
  /** 0 if there is no score yet. */
  score: number
  /** Weight in per cent. */
  rate: number
}
export interface Manager {
  centerid: string
  realid: string
  roleid: string
  realdesc: string
  deptname: string
  note: string
  rolename: string
  khrate: string
  gsum: number | string
  scores?: Score[]
}

/** A tender to bid for. */
export interface Tender {
  EMP_NO: string
  BIDER_NAME: string
  USER_NAME: string
  BID_DATE: string
  /** Model of the support. */
  GRADE: string
  QTY: number | string
  WEIGHT_SUM: number
  JH_DATE: string
  PAY_TYPE: string
  TENDER_IN: string
  DESIGN_NAME: string
  /** "1" marks it green. */
  INPUT_DATE: string
}

/** A backup job of the data centre. */
export interface Job {
  name: string
  stateNote: string
  host: string
  startTime: string
  endTime: string
  timeConsuming: string
  sourceSize: string
  backupSetstoragesize: string
}
