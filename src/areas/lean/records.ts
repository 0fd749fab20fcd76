/** Where an employee works, as lean management knows it. */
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

/** Somebody who took part in an improvement. `weight` is his share of it, above 0 and at most 1. */
export interface Member {
  id: string
  empName: string
  deptName: string
  workName: string
  weight: string | number
}
/** The same where members are listed by their topic. */
export type TopicMember = { id: string } & Record<'EMPNAME' | 'DEPTNAME' | 'WORKNAME', string> & {
    WEIGHT: string | number
  }

/** A topic that was filed and agreed to, and can be reported. */
export interface FiledTopic {
  id: string
  TASKID: string
  TYPE: string
  /** Short enough for a list. */
  PROJECTNAME: string
  PRONAMELONG: string
  GENEMP: string
}

/** A topic as it was filed. */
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

/** A report or proposal as lists show it. */
export interface PaperRow {
  id: string
  motionName: string
  genDate: string
}
/** One that waits for the user, or that he has decided (`audit` 1). */
export interface BacklogRow extends PaperRow {
  empNo: string
  empName?: string
  audit: number | string
  /** What he has decided: "同意" or "驳回". */
  auditState?: string
}

/** The number of a topic's report has "KT" in it, that of a proposal "GX". */
export const isTopic = (id: unknown) => String(id).includes('KT')
export const isProposal = (id: unknown) => String(id).includes('GX')

/** A filing that waits for the user; `EMPNO` reads "刘大伟(10005)". */
export interface FilingRow {
  id: string
  PROJECT_NAME: string
  TYPE: string
  EMPNO: string
  genDate: string
}
/** The employee number in "刘大伟(10005)". */
export const numberIn = (person: unknown) => /\((.*?)\)/.exec(String(person))?.[1] ?? ''

/** A filing as it is looked up; persons read as in `FilingRow`. */
export interface FiledRow {
  id: string
  TYPE: string
  PROJECT_NAME: string
  genEmp: string
  /** The names of department and work area, in this order. */
  workId: string
  deptNo: string
  genDate: string
  AUDIT_EMP1: string
  AUDIT_EMP: string
  auditDate: string
  auditId: string | number
}

/** What the statistics tell of an improvement; each of their lists has other fields. */
export interface CountedRow extends Record<string, unknown> {
  id: string
  motionName: string
}
