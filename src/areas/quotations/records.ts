import type { Audited } from '@/ui/records/sales-documents'

type Amount = number | string

/** A quotation for a customer. Fields with `Emp` belong to the seller. */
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
  /** Material class, which determines the benchmark price. */
  itemClass?: string
  grade?: string
  graphNo?: string
  stockId?: string
  stockNote?: string
  /** Tonnes wanted, in store and in transit. */
  qty?: Amount
  kcl?: Amount
  ztl?: Amount
  /** 01 in stock, 02 in transit, 03 not available. */
  resourceType?: string
  /** Text for `resourceType`. */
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
  /** 1 if the price is not below its benchmark, else 0. */
  numcount?: number
}

/** An item to choose for a line. */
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

/** A request for the transport of goods. */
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
