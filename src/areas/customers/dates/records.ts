/** A search result: a construction number with its contract, a customer's code and name, or an invoice. */
export interface Coded {
  code: string
  desc: string
}
export interface Contract {
  code: string
  customername: string
}

/** Shipped goods, whose arrival and installation are entered. */
export interface Goods {
  debugid: string
  dateput?: string
  xddate?: string
  qtynum: number
  note: string
  customer: string
  effectdate?: string
  /** What has been entered so far. */
  checkdate?: string
  checknum?: number | string
  debugdate?: string
}

export interface InvoiceLine {
  ZJ_MODEL: string
  ZJ_NUM: number
  ZJ_SUM: number
  MONEY_SUM: string
  DATE_INVOICE?: string
  MONEY_FP: string
  /** The number on the paper invoice. */
  REAL_INVOICE: string
}
