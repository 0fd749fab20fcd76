// Rows of the reports. Amounts are in yuan, and formatted by the server.
type Amount = number | string

/** The account of a customer in a month. */
export interface Account {
  CUSTOMER_CODE: string
  WLMC: string
  /** Opening balance, deliveries and payments. */
  QC_MONEY: Amount
  FH_MONEY: Amount
  HK_MONEY: Amount
  salesMan: string
}

interface Purchase {
  supplyName: string
  contractNo: string
  statusId: number
  itemNo: string
  note: string
  grade: string
  graphNo: string
  signDate: string
}
/** A purchase with its deliveries: date, days since the contract and quantity, each numbered from 1. */
export interface PurchaseCycle extends Purchase {
  dateStart: string
  qtyPur: number
  [date: `zqrq${number}`]: string
  [days: `zqqj${number}`]: number
  [quantity: `zqqty${number}`]: number
  qtyAll: number
  /** Delivered in time, and not. */
  qty1: number
  qty2: number
  qty1Rate: string
  qty2Rate: string
  qtyRate: string
}
export interface Fulfilment extends Purchase {
  material: string
  qtyCont: number
  unitPrice: Amount
  priceSum: Amount
  /** Delivered, and still open. */
  qtyFact: number
  unQty: number
  unMoney: Amount
  perRate: string
}

export interface SoldLine {
  CUSTOMER_NAME: string
  ITEM_NO: string
  GRAPH_NO: string
  GRADE: string
  QTY_REQUIRED: number
  QTY_DELIVER: number
  /** Not delivered yet. */
  UN_FHQTY: number
  UN_FHMONEY: Amount
  SALE_PRICE: Amount
  CONTRACT_NO: string
}

/** All sales to a customer in a month. */
export interface CustomerTotal {
  CUSTOMER_CODE: string
  CUSTOMER_NAME: string
  qty: number
  stockMoney: Amount
  salesMoney: Amount
  /** Gross profit, and its share of the sales. */
  mlMoney: Amount
  mll: string
}

export interface Item {
  ITEM_NO: string
  NOTE: string
  GRADE: string
  GRAPH_NO: string
  MATERIAL: string
}
/** A sale to a customer, without tax. */
export interface Sale extends Item {
  qty: number
  stockPrice: Amount
  stockMoney: Amount
  salePrice: Amount
  saleMoney: Amount
  mlMoney: Amount
  mll: Amount
  /** Benchmark price. */
  JZ_PRICE: Amount
  FREIGHT_PRICE: Amount
  /** Profit above the benchmark. */
  zxlr: Amount
  stockName: string
  salesMan: string
}
export interface UsableStock extends Item {
  QTYUSE: number
  QTY: number
  QTY_ALLOCATE: number
  stockName: string
}
/** The stock of an item compared with its sales. */
export interface Resources extends Item {
  SAL_QTY: number
  KC_QTY: number
  /** In transit. */
  ZT_QTY: number
  ZYPH_QTY: number
  CK_QTY: Amount
}

/** A class of items with benchmark prices. */
export interface PriceClass {
  STOCK_ID: string
  STOCK_NOTE: string
  ITEM_CLASS: string
  CLASS_NO: string
}
export interface BenchmarkPrice {
  TRANS_SEQ: string
  STOCK_ID?: string
  STOCK_NOTE: string
  ITEM_CLASS?: string
  CLASS_NOTE: string
  /** For cash, and for a bill of exchange. */
  SALE_PRICE: Amount
  SALE_PRICE_CD: Amount
  DATE_START: string
  DATE_END: string
  APPLY_DATE: string
  EMP_NAME: string
  VERIFY_ID: string
}

/** What is owed to a supplier. */
export interface SupplierFunds {
  SUPPLY_CODE: string
  SUPPLY_NAME: string
  /** Delivered, but not invoiced. */
  QTY_GET: number
  GET_MONEY: Amount
  /** Ordered, but not delivered. */
  CONT_QTY: number
  CONT_MONEY: Amount
  YF_MONEY: Amount
  yfje: Amount
}
