import type { HistoryRow } from '@/ui/records/approval'

/** A step of a tender that waits for the user. */
export interface StepTask {
  ID: string
  /** The applicant and his department. */
  EMP_NAME: string
  DEPT_NAME: string
  PROCESS_DATE: string
  PROCESS_DETAI: string
}

/** An approval; the user's own has the number of his task. */
export type Approval = HistoryRow & { ID?: string }

export interface StepRecord {
  /** The record, as HTML. */
  mx?: string
  /** Its approvals so far. */
  spl?: Approval[]
}

/** These actions take neither token nor account book in their address. */
export const bare = { bare: true, timeout: 30_000 } as const
