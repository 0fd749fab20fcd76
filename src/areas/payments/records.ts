/** The kind of an order. Orders of kind 5 belong to the rent and are not created in the app. */
export type PayType = '1' | '2' | '3' | '4' | '5' | '6'
export const rent: PayType = '1'
export const deposit: PayType = '2'
export const innerCard: PayType = '3'
export const outerCard: PayType = '4'
export const vehicleCard: PayType = '6'

/** An employee in the records of the dormitory office. */
export interface Occupant {
  userId?: string
  userName?: string
  /** The number of his dormitory file; `fileNo` in the older look-up. */
  fileno?: string
  fileNo?: string
  deptname?: string
  deptNo?: string
  roomNo?: string
  bedNumber?: string
  /** For a rent, the day until which it is paid; for a deposit, the first day of the stay. */
  leasetermStart?: string
  /** For a deposit, the last day of the stay. */
  leasetermEnd?: string
  /** His monthly rent in yuan. */
  realRent?: string | number
  /** Only for a deposit: the amount with the first rent, and the existing order. */
  paymentMoney?: string | number
  billNo?: string
  userCode?: string
  deptName?: string
  /** "Y" if the deposit can be paid. */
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
  /** "已支付" or "未支付". */
  paymentStateName?: string
  paymentDate?: string
  /** The months of rent, the number of cards, or the kind of parking space. */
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

/** The parameters of the payment page. */
export type PaymentParams = {
  /** The order's title. */
  type: string
  money: string
  /** The payer. */
  name: string
  /** The fields of the order, form-encoded. */
  cdata: string
  /** An existing order, which is paid for a vehicle card. */
  billNo?: string
  /** The numbers of the orders that were created from this form, by their fields. */
  created?: Map<string, Promise<string | undefined>>
}
