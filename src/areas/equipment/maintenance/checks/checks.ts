import type { Tone } from '@/ui/records/StateTag.vue'
import type { Check } from '../../records'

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
