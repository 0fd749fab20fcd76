import { words } from '@/core/values'

/** A task of the inbox; unused fields are missing or empty. */
export interface Task {
  /** Id of the approval step. */
  AID?: string
  /** Id of the push message about the task; it is sent with the decision. */
  ORIID?: string
  BILL_NO?: string
  LINE_NO?: string
  LEVEL_NO?: string
  WAGE_EMPNO?: string
  SUM_APPLY?: string
  ORG_NO?: string
  ORG_DEPT?: string
  EQUIPMENT_NO?: string
  /** PNG as base64 text. */
  photo?: string
  EMP_NAME?: string
  DEPT_NAME?: string
  PROCESS_TITLE?: string
  PROCESS_DATE?: string
  PROCESS_DETAIL?: string
}

/** A task as its card shows it: several can have the same title. */
export const nameOfTask = ({ EMP_NAME, DEPT_NAME, PROCESS_DETAIL }: Task) =>
  words`${EMP_NAME || DEPT_NAME} ${PROCESS_DETAIL}`.replace(/\s+/g, ' ')

/** A waiting document, in the lists of all processes. */
export interface Waiting {
  PROCESS_NAME: string
  PROCESS_CODE: string
  PROCESS_DATE: string
  BILL_NO: string
  LINE_NO: string
  /** The applicant and his department; only for documents that wait for the user. */
  EMP_NAME?: string
  ORIGINATOR_DEPT_NAME?: string
}

/** The parameters of a task's page. All of them are sent with the decision. */
export interface TaskParams {
  billNo: string
  levelNo: string
  lineNo: string
  processCode: string
  year: string
  month: string
  deptNoy: string
  sumApply: string
  aid: string
  oriid: string
  orgNo: string
  orgDept: string
  equiPmentNo: string
}

export const taskParams = (task: Task, processCode: string, period: { year: string; month: string }): TaskParams => ({
  billNo: task.BILL_NO ?? '',
  levelNo: task.LEVEL_NO ?? '',
  lineNo: task.LINE_NO ?? '',
  processCode,
  ...period,
  deptNoy: task.WAGE_EMPNO ?? '',
  sumApply: task.SUM_APPLY ?? '',
  aid: task.AID ?? '',
  oriid: task.ORIID ?? '',
  orgNo: task.ORG_NO ?? '',
  orgDept: task.ORG_DEPT ?? '',
  equiPmentNo: task.EQUIPMENT_NO ?? '',
})

// The rows that an approver chooses from; the flag is 1 for an earlier choice.

export interface Bidder {
  COMPANY_ID: string
  COMPANY_NAME: string
  /** The contact person. */
  COMPANY_EMP?: string
  COMPANY_PHONE?: string
  /** The `lineNo` of the task. */
  ID_KEY?: string
  BIDDING_FLAG?: number | string
}

/** A profit centre. */
export interface Amoeba {
  BODY_NO: string
  BODY_NAME: string
  FLAG?: number | string
}

export interface Department {
  DEPT_NO: string
  DEPT_NAME: string
  FLAG?: number | string
}
