/** A task that an inspector wants to hand to somebody else. */
export interface Transfer {
  auditId: string
  riskName?: string
  /** From whom, of which department. */
  rName?: string
  rdeptName?: string
  /** To whom, of which department. */
  shiftName?: string
  deptName?: string
  checkDeadline?: string
}
