/** Deadlines that were moved, over a holiday or for one employee. */
export interface Shift {
  id: string
  /** 1 a holiday, 2 one employee. */
  applyType: number | string
  /** The applicant, the time, and his department. */
  applyUserId?: string
  applyUserName?: string
  applyDate?: string
  factoryName?: string
  /** The first day, the number of days, and the number of tasks. */
  applyStart?: string
  countDay?: number
  countTask?: number
  /** The approver, if it is for one employee. */
  reviewer?: string
}
