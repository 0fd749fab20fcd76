/** A lesson as its lecturer plans it; the server's other lists spell its fields in their own ways. */
export interface PlannedCourse {
  id: string
  TYPE: string
  REMARK: string
  /** "2026-03-01 09:30" */
  TEACH_DATE: string
  deptName: string
  NAME: string
  MONTH: number
  WEEK: string
  WORK_ID: string
  TEACH_COUNT: number
  OBJECT: string
  NO: string
  /** 未授课 while it can still be changed. */
  STATUS: string
}

/** The same as it is edited; `DEPTNAME` is the unit that listens. */
export interface StoredCourse {
  TEACH_DATE: string
  OBJECT: string
  WORK_ID: string
  DEPTNAME: string
  TEACH_COUNT: number
  REMARK: string
  empNo: string
  TYPE: string
}

/** A lesson that its lecturer can report. */
export interface OwnCourse {
  id: string
  empName: string
  /** 已过期 and 未授课 cannot be reported. */
  ZT: string
  teachDate: string
  remark: string
  month: number
}
export interface Lesson {
  id: string
  empName: string
  teachDate: string
  month: number
  week: string
  deptName: string
  workName: string
  teachCount: number
  object: string
  type: string
  no: string
  remark: string
  /** 1 once it was reported. */
  status: number | string
}

/** A lecturer who can be scored for a month, given by its number alone. */
export interface ScoredLecturer {
  empNo: string
  empName: string
  DEPT_NAME: string
  month: number | string
  /** A JPEG in base64. */
  photo: string
}

export const directions = ['5S', '安全', 'TPM', '品质', '生产', '技能', '人事', '成本', '其他']

/** A lesson as all can look it up. */
export interface SharedCourse {
  remark: string
  teachDate: string
  NAME: string
  DEPT_NAME: string
  identity: string
  week: string
  /** The name of the unit that listens. */
  workId: string
  teachCount: number
  object: string
  type: string
  no: string
  REMARK2: string
  status: string
  /** Paths on the image server. */
  photo1?: string
  photo2?: string
}
export interface SharedLecturer {
  empName: string
  deptName: string
  identity: string
  /** Lessons, listeners and average score. */
  JYCS: number
  JYRS: number
  ASCORE: number | string
  /** His share of all points, with the server's markup. */
  FSZB: string
}
export interface MonthlyScore {
  empNo: string
  empName: string
  identity: string
  month: number | string
  /** 未打分 without any. */
  score: string
}
