import type { Tone } from '@/ui/records/StateTag.vue'

/** A purchase plan: what a supplier is to deliver, and by when. */
export interface Plan {
  id: string
  /** See `planStates`. */
  state: number | string
  /** The construction number. */
  teamNum: string
  /** The number of the kind of material; lists have its name in `supplierName`. */
  supplierType?: string
  supplierName?: string
  deliverTime: string
  createTime: string
  /** The supplier's company, and his name. */
  COMPANY?: string
  SNAME?: string
}

/** A supplier who has registered. */
export interface Supplier {
  id: string
  /** See `supplierStates`. */
  state: number | string
  name: string
  phone: string
  email?: string
  company: string
  /** The number of the kind of material; lists have its name in `supplierName`. */
  supplierType?: string
  supplierName?: string
  createTime: string
}

export interface State {
  text: string
  value: number
  tone: Tone
}
/** In the order of their tabs; the last one is open first. */
export const planStates: State[] = [
  { text: '已确认', value: 1, tone: 'good' },
  { text: '未确认', value: 0, tone: 'warn' },
]
export const supplierStates: State[] = [
  { text: '同意', value: 2, tone: 'good' },
  { text: '驳回', value: 1, tone: 'bad' },
  { text: '未审核', value: 0, tone: 'warn' },
]
