/** Value movements of a month, in ten thousand yuan. */
export interface StoreStock {
  NOTE: string
  /** Opening value, put into store, taken out, adjusted, closing value. */
  MONEYSTART: number
  MONEYGET: number
  MONEYPUT: number
  MONEYADJ: number
  MONEYEND: number
  /** Closing value of the same month a year before. */
  LAST_YEAR_QTY: number
}
export interface WarehouseStock {
  stockName: string
  moneyStart: number
  moneyGet: number
  moneyPut: number
  moneyAdj: number
  moneyEnd: number
  lastYearQty: number
  /** The stores of the warehouse. */
  stockInfo: StoreStock[]
}

export interface Material {
  ITEM_NO: string
  NOTE: string
  GRADE: string
  GRAPH_NO: string
  /** Quantity in stock. */
  KCL: number
  UNIT: string
  /** Planned price. */
  UNIT_PRICE: number
  /** Made, bought or subcontracted, in the server's words. */
  GET_ID: string
  STOCK_LIST: string
}

export interface BomLine {
  /** Level in the expansion. */
  CH: number
  SUB_ITEM: string
  ITEM_NOTE: string
  LIST_TYPE: string
  QTY_PER: number
  UNIT: string
  SCRAP_PCT: number
  GET_ID: string
  AUDIT_TYPE: string
  COMMENTS: string
  /** The parent. */
  ITEM_NO: string
  ITEM_PLMID: string
  SUBITEM_PLMID: string
}

/** The stock of a material. */
export interface StockedMaterial {
  itemNo: string
  note: string
  graphNo: string
  grade: string
  qty: number
}

// Kitting: what the departments have supplied to final assembly for a construction number (`orderid`).

/** The supplies of a department for an order up to a day. */
export interface DayKitting {
  dept: string
  person: string
  orderid: string
  /** Planned for the day, and since the order began. */
  qty: number
  plan: number
  actual: number
  complete: string
}
export interface OrderKitting {
  model: string
  /** Number of supports. */
  qty: number
  sumqty: number
  sumactual: number
  lv: string
}
/** The supplies of a department for a whole order. */
export interface UnitKitting {
  dept: string
  person: string
  /** The last day. */
  time: string
  allactual: number
  ptl: string
  orderid: string
}
/** One day of an order. */
export interface KittingDay {
  time: string
  qty: number
  allqty: number
  allreceive: number
  dcl: string
  orderid: string
}
export interface KittingPart {
  /** Starting point. */
  name: string
  mrlcode: string
  mrlname: string
  /** Reason for a delay. */
  reason?: string
  planqty: number
  todayplan: number
  todayactual: number
  sumplan: number
  sumactual: number
}
