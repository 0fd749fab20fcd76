import type { Tone } from '@/ui/records/StateTag.vue'

/** The check of one machine on one day. */
export interface Check {
  id: string
  machineId: string
  workDesc?: string
  equipmentDesc?: string
  createDate?: string
  /** 1 not begun, 2 under way, 3 done, 4 left unfinished. */
  checkStatus?: number | string
  employeeName?: string
  uncheckedReason?: string
}

/** One thing to check; it has a `recordId` once it is answered. */
export interface CheckItem {
  id: string
  position: string
  checkingStandard: string
  /** 1: its position wants a photo first. */
  noPic?: number | string
  recordId?: string
  equipmentStatus?: number | string
  exceptionId?: string
  exceptionContent?: string
  checkPic?: string
}

export const checkTone = ({ checkStatus }: Check) =>
  (['warn', 'brand', 'good', 'bad'] as Tone[])[Number(checkStatus) - 1]
