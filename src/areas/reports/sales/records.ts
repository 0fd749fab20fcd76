/** A contract with a mine; the texts are the server's. */
export interface SoldContract {
  /** State. */
  statusid: string
  contractno: string
  typename: string
  /** Type of sale. */
  typedesc: string
  salesman: string
  customername: string
  /** Customer category. */
  lcno: string
  /** Construction number. */
  orderid: string
  moneysum: string
  /** Days on which it was entered, signed, approved and has to be delivered. */
  datecre: string
  signdate: string
  auditdate: string
  datedeliver: string
}

/** Money that has come in, or a subtotal. */
export interface Payment {
  shortName: string
  billDate: string
  /** Sales division. */
  chu: string
  saleor: string
  directionName: string
  /** Ten thousand yuan. */
  bbMoneys: string
}

/** What a customer owes, in ten thousand yuan. */
export interface Receivable {
  shortName: string
  areaName: string
  saleName: string
  AMT: string
}
