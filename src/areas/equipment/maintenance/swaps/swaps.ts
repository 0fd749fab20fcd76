/** The application to exchange the periodic plans of two machines. */
export interface Swap {
  id: string
  planId: string
  machineId: string
  bePlanId: string
  beMachineId: string
  employeeName?: string
  applyReason?: string
  createDate?: string
  /** The department's head, once he has agreed. */
  fczgEmployeeNo?: string
  /** The head of equipment, who agrees after him. */
  sbbzEmployeeNo?: string
}
