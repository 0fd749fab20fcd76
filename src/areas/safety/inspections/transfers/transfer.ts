/** A task that an inspector wants to transfer to somebody else. */
export interface Transfer {
  auditId: string
  riskName?: string
  /** The previous inspector and his department. */
  rName?: string
  rdeptName?: string
  /** The new inspector and his department. */
  shiftName?: string
  deptName?: string
  checkDeadline?: string
}
