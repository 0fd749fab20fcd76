import type { Audited } from '@/ui/records/papers'

type Amount = number | string

/** Prices for a customer; the seller's side has `Emp` in its names. */
export interface Quotation extends Audited {
  transNo: string
  /** Number and name of the salesperson. */
  empNo?: string
  empName?: string
  empDate?: string
  faxEmp?: string
  telEmp?: string
  emailEmp?: string
  customerCode?: string
  customerName?: string
  linkman?: string
  faxCus?: string
  email?: string
  telephone?: string
  notes?: string
  /** How many of its lines lie below their benchmark price, and how many do not. */
  xyCount?: Amount
  dyCount?: Amount
}

export interface QuotationLine {
  transNo: string
  lineNo: number
  itemNo?: string
  itemNote?: string
  /** The class by which the benchmark price is found. */
  itemClass?: string
  grade?: string
  graphNo?: string
  stockId?: string
  stockNote?: string
  /** Tonnes wanted, in store and in transit. */
  qty?: Amount
  kcl?: Amount
  ztl?: Amount
  /** 01 in stock, 02 to come, 03 not to be had. */
  resourceType?: string
  /** The text to `resourceType`. */
  freightTypeDesc?: string
  /** 01 cash, 02 a bill of exchange. */
  priceType?: string
  /** The lowest price that needs no approval. */
  jzPrice?: Amount
  realPrice?: Amount
  /** With the freight. */
  priceSum?: Amount
  /** 01 collected by the customer, 02 delivered. */
  freightType?: string
  freightPrice?: Amount
  steelMill?: string
  /** When and where it is delivered. */
  deliverBz?: string
  deliverNote?: string
  execStandard?: string
  deliverState?: string
  detailNote?: string
  /** 1 where the price does not lie below its benchmark. */
  numcount?: number
}

/** What a line can be about, and where it lies. */
export interface Item {
  itemNo: string
  note?: string
  grade?: string
  graphNo?: string
  itemClass?: string
}
export interface Warehouse {
  stockNo: string
  note?: string
  /** In store and in transit. */
  kcl?: Amount
  ztl?: Amount
  qty?: Amount
  unitPrice?: Amount
}
/** The benchmark prices of an item: for cash, and for a bill of exchange. */
export interface Benchmarks {
  xkprice?: Amount
  cdprice?: Amount
}

/** A request to have goods carried. */
export interface Transport extends Audited {
  transSeq: string
  empNo?: string
  empName?: string
  empDate?: string
  deptNo?: string
  /** The carrier. */
  supplyCode?: string
  supplyName?: string
  startSite?: string
  endSite?: string
  notes?: string
  linkman?: string
  telephone?: string
  faxCus?: string
  email?: string
  emailEmp?: string
}

export interface GoodsLine {
  transSeq: string
  lineNo: number
  itemNo?: string
  itemNote?: string
  /** Tonnes. */
  qty?: Amount
  /** Price of a tonne, and the sum, by road and by rail. */
  highwayPrice?: Amount
  highwaySum?: Amount
  railwayPrice?: Amount
  railwaySum?: Amount
  notes?: string
}
