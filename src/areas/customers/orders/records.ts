import type { Audited } from '@/ui/records/sales-documents'

/** An order on its way into production. `reveiver` is the server's spelling of receiver. */
export interface Order extends Audited {
  id: string
  customerName: string
  linkMan?: string
  phoneNum?: string
  salesType?: string
  detailType?: string
  orderAmount?: string
  deliveryDate?: string
  emergency?: string
  preSales?: string
  matchingCondition?: string
  reveiver?: string
  reveiverPhone?: string
  reveiverAddr?: string
  reveiverDate?: string
  unconfirmCause?: string
  remark?: string
  /** Whether the customer has confirmed it: Y or N. */
  confirmType?: string
  confirmDate?: string
}

/** The dates that an order has reached; with labels in `ProjectLog` and `ProjectView`. */
export interface Milestones {
  NQ_CONFIRM_DATE?: string
  XMDATE1?: string
  XMDATE2?: string
  DATE_BH?: string
  DATE_CRE?: string
  HTDATE1?: string
  HTDATE2?: string
  EFFECT_DATE?: string
  DATE_BOM?: string
  DATE_PROCESS?: string
  DATE_PC?: string
  PC_BEGINDATE?: string
  DATE_PUT?: string
  DATE_ALLIN?: string
  DATE_LAST?: string
  DATE_BILL?: string
  /** In the list, the day of the receipt; in a single record, the promised day. */
  DELIVERY_DATE?: string
}
/** An order as the project log shows it. */
export interface ProjectRow extends Milestones {
  ID: string
  CONSTRUCTION_NUM: string
  CUSTOMER_NAME: string
}
export interface Project extends ProjectRow {
  SALES_TYPE?: string
  PC_CREATEMAN?: string
  ORDER_AMOUNT?: string
  /** The amount of the contract in the ERP. */
  MONEY_SUM?: string
  CONFIRM_DATE?: string
  XMNOTE1?: string
  XMNOTE2?: string
}
