/** An employee in the staff list. */
export interface Colleague {
  /** His employee number. */
  userId: string
  userName: string
  deptName: string
}
