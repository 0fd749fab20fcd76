type Amount = number | string

/**
 * A sales contract. For some codes the server also sends texts: `contractTypeNOte`, `saleTypeDesc`, `footCode1Note`.
 */
export interface Contract {
  contractNo: string
  customerCode?: string
  customerName?: string
  /** The customer who pays. */
  feeDept?: string
  postAddress?: string
  accountBank?: string
  accountNo?: string
  signDate?: string
  signAddr?: string
  contractType?: string
  contractTypeNOte?: string
  saleType?: string
  saleTypeDesc?: string
  /** Payment method. */
  footCode1?: string
  footCode1Note?: string
  /** 01 an important customer, 02 any other. */
  lcNo?: string
  /** Who pays the freight. */
  transMode?: string
  transFee?: Amount
  /** Where the goods go, and who takes them. */
  planStation?: string
  moneySum?: Amount
  currencyNote?: string
  /** Deposit. */
  subscription?: Amount
  deptNo?: string
  deptName?: string
  /** Number of the salesperson. */
  salesman?: string
  /** Number and name of the employee who entered it. */
  operator?: string
  empName?: string
  /** Texts for the state of the approval and of the mail. */
  checkFlag?: string
  sendstateNote?: string
  senddate?: string
}

/** The contract with details of the buyer, for the printed version. */
export interface BuyersContract extends Contract {
  juridicPerson?: string
  telNo?: string
  fax?: string
  taxNo?: string
}

/** The manufacturers in a line: of controls, main valves, auxiliary valves, seals, hoses, and of the product. */
export type Maker = 'dk' | 'zf' | 'ff' | 'mf' | 'jg' | 'sc'
/** `dkSupply` is the manufacturer's code, `dkSupplyN` the name. */
type Makers = Partial<Record<`${Maker}Supply` | `${Maker}SupplyN`, string>>

export interface ContractLine extends Makers {
  contractNo: string
  lineNo: number
  itemNo?: string
  itemNote?: string
  /** Number and line of the quotation that the price comes from. */
  endNotes?: string
  citemNote?: Amount
  dateDeliver?: string
  /** A fraction: 0.17. */
  taxRate?: Amount
  priceNotax?: Amount
  /** With tax. */
  salePrice?: Amount
  /** What the item costs the seller. */
  unitPrice?: Amount
  qtyRequired?: Amount
  money?: Amount
  /** Tonnes of one piece, and of all. */
  weight?: Amount
  totalWeight?: Amount
  /** Price of a tonne. */
  weightPrice?: Amount
  qtyLong?: Amount
  /** Construction number. */
  orderId?: string
  blueprintFee?: Amount
  /** Fee for the won tender, for one piece. */
  salePrice1?: Amount
  /** Discount in percent. */
  rateAgio?: Amount
  /** Y sent by the company, W from outside, N not at all. */
  lsFayun?: string
  /** Y or N: whether it is charged. */
  lsShoufei?: string
  notes?: string
}

/** A line as it was approved. */
export interface ApprovedLine extends Makers {
  NOTE_NAME?: string
  ITEM_NO?: string
  UNIT_PRICE?: Amount
  SALE_PRICE?: Amount
  QTY_REQUIRED?: Amount
  DATE_DELIVER?: string
  MONEY?: Amount
  NOTES?: string
  QTY_LONG?: Amount
  QTY_CIR?: Amount
  QTY_BAR?: Amount
  BAR_PRICE?: Amount
  ORDER_ID?: string
  TAX_RATE?: Amount
}

/** A line of the printed contract; `notes` is the place of origin. */
export interface PrintedLine {
  noteName?: string
  graphNo?: string
  GRADE?: string
  qtyRequired?: Amount
  salePrice?: Amount
  money?: Amount
  notes?: string
  date_deliver?: string
}
export interface PrintedTotals {
  sumNumber?: Amount
  sumMoney?: Amount
  /** The amount in Chinese capitals. */
  chinaMoney?: string
}

/** A possible recipient of the mail. */
export interface Recipient {
  customerName?: string
  email?: string
}
