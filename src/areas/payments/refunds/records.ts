/** 1 dormitory deposit, 2 card, 3 vehicle card, 4 dormitory deposit to a bank card. */
export type RefundType = '1' | '2' | '3' | '4'

/** A payment that can be refunded. `orderNubmer`, as the server spells it, is the employee's bank card. */
export interface Refundable {
  userCode?: string
  userName?: string
  deptName?: string
  deptCode?: string
  /** The paid order. */
  paymentId?: string
  refundAmount?: string | number
  orderNubmer?: string
  idNumber?: string
  /** The payment channel. */
  paymentType?: string | number
  checkIn?: string
  roomNo?: string
  bednumber?: string
  /** Only for a vehicle card. */
  paymentDate?: string
  telephone?: string
  CARNO?: string
  depositBankName?: string
  depositBankType?: string
  depositProvince?: string
  depositCity?: string
}

/** A dormitory deposit that is refunded to a bank card. */
export interface Deposit {
  id?: string | number
  userCode?: string
  userName?: string
  deptName?: string
  roomNo?: string
  bedNo?: string
  /** The day he moved in. */
  rzDate?: string
  /** The bank card. */
  yhNumber?: string
  /** Who has provided the room, such as "公司宿舍". */
  beFrom?: string
  telephone?: string
  /** The bank's name. */
  bank?: string
  idCard?: string
  /** "Y" once the refund has been applied for. */
  confirmState?: string
}

/** An application for a refund. */
export interface Refund {
  id: string | number
  userCode?: string
  userName?: string
  deptName?: string
  deptCode?: string
  paymentId?: string
  refundType?: RefundType | number
  refundTypeIpt?: string
  payType?: string | number
  refundAmount?: string | number
  orderNubmer?: string
  idNumber?: string
  checkIn?: string
  telephone?: string
  checkOutTime?: string
  refundReason?: string
  roomNo?: string
  bednumber?: string
}
