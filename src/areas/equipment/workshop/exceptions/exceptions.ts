/** A defect found in a check that needed no repair order. */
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
