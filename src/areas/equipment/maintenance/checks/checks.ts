import type { Tone } from '@/ui/records/StateTag.vue'
import type { Check } from '../../records'

/** An item of a check; it has a `recordId` once it is answered. */
export interface CheckItem {
  id: string
  position: string
  checkingStandard: string
  /** 1 if its position must be photographed first. */
  noPic?: number | string
  recordId?: string
  equipmentStatus?: number | string
  exceptionId?: string
  exceptionContent?: string
  checkPic?: string
}

export const checkTone = ({ checkStatus }: Check) =>
  (['warn', 'brand', 'good', 'bad'] as Tone[])[Number(checkStatus) - 1]
