/** Where an employee works. */
export interface Unit {
  deptNo: string
  deptName: string
  workId: string
  workName: string
}
export interface Colleague extends Unit {
  userId: string
  userName: string
}

/** An employee who took part in an improvement. `weight` is his share, above 0 and at most 1. */
export interface Member {
  id: string
  empName: string
  deptName: string
  workName: string
  weight: string | number
}
/** A member in the lists of a topic. */
export type TopicMember = { id: string } & Record<'EMPNAME' | 'DEPTNAME' | 'WORKNAME', string> & {
    WEIGHT: string | number
  }

/** An approved filing, which can be reported. */
export interface FiledTopic {
  id: string
  TASKID: string
  TYPE: string
  /** Short enough for a list. */
  PROJECTNAME: string
  PRONAMELONG: string
  GENEMP: string
}

/** A filed topic. */
export interface Filing {
  id: string
  projectName: string
  taskId: string
  note: string
  aim: string
}

/** A topic's report; its first reviewer adds the `FIRST_…` fields. */
export interface TopicReport {
  id: string
  projectName: string
  taskId: string
  TASKNAME: string
  deptNo: string
  workId: string
  /** Paths on the image server, as in a proposal. */
  beforeImprove: string
  afterImprove: string
  LEADER: string
  LEADNAME: string
  SENDER: string
  SENDNAME: string
  /** Date and time. */
  FOUND_DATE: string
  PROBLEM_NOTE: string
  STEP_NOTE: string
  REASON_NOTE: string
  FOREVER_NOTE: string
  EFFECT_NOTE: string
  DATA_OUT: string
  IMPROVE_EXTEND: string
  STANDARD_MAKER: string
  MAKERNAME: string
  STANDARD_AUDIT: string
  AUDITNAME: string
  STANDARD_TEACH: string
  TEACHNAME: string
  FIRST_DATE?: string
  FIRST_NOTE?: string
  FIRST_CONCLUSION?: string
  FIRST_CONFIRM?: string
}

export interface Proposal {
  id: string
  typeId: string
  motionName: string
  deptNo: string
  workId: string
  beforeImprove: string
  beforeNote: string
  afterImprove: string
  afterNote: string
}

/** A report or proposal in the list of drafts. */
export interface DraftRow {
  id: string
  motionName: string
  genDate: string
}
/** A report or proposal that the user has to review, or has reviewed (`audit` 1). */
export interface BacklogRow extends DraftRow {
  empNo: string
  empName?: string
  audit: number | string
  /** The user's decision: "同意" or "驳回". */
  auditState?: string
}

/** The number of a topic's report contains "KT", that of a proposal "GX". */
export const isTopic = (id: unknown) => String(id).includes('KT')
export const isProposal = (id: unknown) => String(id).includes('GX')

/** A filing that the user has to decide on; `EMPNO` is "刘大伟(10005)". */
export interface FilingRow {
  id: string
  PROJECT_NAME: string
  TYPE: string
  EMPNO: string
  genDate: string
}
/** The employee number in "刘大伟(10005)". */
export const numberIn = (person: unknown) => /\((.*?)\)/.exec(String(person))?.[1] ?? ''

/** A filing in the query of filings. Employees are written as in `FilingRow`. */
export interface FiledRow {
  id: string
  TYPE: string
  PROJECT_NAME: string
  genEmp: string
  /** Despite their names, the department and the work area. */
  workId: string
  deptNo: string
  genDate: string
  AUDIT_EMP1: string
  AUDIT_EMP: string
  auditDate: string
  auditId: string | number
}

/** An improvement in the statistics, each of which has other fields. */
export interface CountedRow extends Record<string, unknown> {
  id: string
  motionName: string
}
