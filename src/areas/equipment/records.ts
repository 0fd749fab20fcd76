// Records that both `maintenance` and `workshop` show.

/** The check of one machine on one day. */
export interface Check {
  id: string
  /** The same id, as it is called in the lists of checks that need attention. */
  ID?: string
  machineId: string
  workDesc?: string
  equipmentDesc?: string
  /** Where the machine stands. */
  str01?: string
  createDate?: string
  /** 1 not begun, 2 under way, 3 done, 4 left unfinished. */
  checkStatus?: number | string
  /** The worst of its answers: 1 normal, 2 an exception, 3 sent to repair. */
  equipmentStatus?: number | string
  employeeName?: string
  uncheckedReason?: string
}

/** What an inspector reported on his patrol. */
export interface Finding {
  id: string
  machineId: string
  workDesc?: string
  /** Where the machine stands. */
  str01?: string
  feedbackType?: number | string
  feedbackContent?: string
  feedbackPicStr?: string
  createEmployeeName?: string
  createDate?: string
  /** Empty or 1 open, 2 begun, 3 sent back, 4 handled, 5 accepted. */
  status?: number | string
  processEmployeeName?: string
  resultCon?: string
  resultPicStr?: string
}
