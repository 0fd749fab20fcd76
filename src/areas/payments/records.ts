/** What is ordered; 5 is listed with the rent and never ordered here. */
export type PayType = '1' | '2' | '3' | '4' | '5' | '6'
export const rent: PayType = '1'
export const deposit: PayType = '2'
export const innerCard: PayType = '3'
export const outerCard: PayType = '4'
export const vehicleCard: PayType = '6'

/** An employee as the dormitory office entered him. Figures may come as numbers. */
export interface Occupant {
  userId?: string
  userName?: string
  /** Number of his dormitory file; the older lookup spells it `fileNo`. */
  fileno?: string
  fileNo?: string
  deptname?: string
  deptNo?: string
  roomNo?: string
  bedNumber?: string
  /** Of a rent the day until which it is paid, of a deposit the first day of the stay. */
  leasetermStart?: string
  /** Of a deposit the last day of the stay. */
  leasetermEnd?: string
  /** His monthly rent in yuan. */
  realRent?: string | number
  /** These belong to a deposit: its amount, with the first rent, and the order that exists already. */
  paymentMoney?: string | number
  billNo?: string
  userCode?: string
  deptName?: string
  /** "Y" once a deposit can be paid. */
  SSStatus?: string
}

/** An order of dormitory, cards and vehicles, paid or not. */
export interface Payment {
  billNo: string
  payType: PayType | number
  /** The channel: 1 WeChat, 2 Alipay. */
  paymentType?: string | number
  /** The person it is for; the drawee pays. */
  userCode?: string
  userName?: string
  draweeNo?: string
  draweeName?: string
  paymentMoney?: string | number
  /** Whether it is paid, in the server's words. */
  paymentStateName?: string
  paymentDate?: string
  /** Months of rent, number of cards, or the kind of parking space. */
  qty?: string | number
  roomNo?: string
  bednumber?: string
  leasetermStart?: string
  leasetermEnd?: string
  notes?: string
  company?: string
  cardNo?: string
  linkmanTel?: string
  carno?: string
  cartype?: string
  color?: string
}

export const isPaid = ({ paymentStateName }: Payment) => paymentStateName === '已支付'

/** What the payment page is opened with. */
export type ToPay = {
  /** The order's title. */
  type: string
  money: string
  /** The payer. */
  name: string
  /** The fields of the order, form-encoded. */
  cdata: string
  /** The order that exists already; only a vehicle card's is paid by it. */
  billNo?: string
  /** Numbers of the orders made from this form, by their fields. */
  made?: Map<string, Promise<string | undefined>>
}
