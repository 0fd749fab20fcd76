/** A planned lesson. The server names its fields differently in each list. */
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

/** A planned lesson in its form; `DEPTNAME` is the unit of the listeners. */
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

/** A lesson in its lecturer's own list. */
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
  /** 1 if it has been reported. */
  status: number | string
}

/** A lecturer who can be scored for a month; `month` is its number. */
export interface ScoredLecturer {
  empNo: string
  empName: string
  DEPT_NAME: string
  month: number | string
  /** A JPEG in base64. */
  photo: string
}

export const directions = ['5S', '安全', 'TPM', '品质', '生产', '技能', '人事', '成本', '其他']

/** A lesson in the query for everybody. */
export interface SharedCourse {
  remark: string
  teachDate: string
  NAME: string
  DEPT_NAME: string
  identity: string
  week: string
  /** The name of the listeners' unit. */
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
  /** 未打分 without scores. */
  score: string
}
