/** What a check found out of order, short of a repair. */
export interface Exception {
  id: string
  machineId: string
  workDesc?: string
  equipmentDesc?: string
  modelCode?: string
  exceptionContent?: string
  /** 0 open, 1 handled. */
  itemStatus?: number | string
}
