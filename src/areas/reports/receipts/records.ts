import type { InfoField } from '@/ui/records/info'

/** A report of finished work for a work order. */
export interface WorkOrder {
  TRANS_SEQ: string
  NOTE: string
  /** Quantity that passed the inspection. */
  QTY_CHECK: string | number
  /** Received. */
  QTY_COMP: string | number | null
  TRANS_NOTES: string
  GRADE: string
  GRAPH_NO: string
  MATERIAL: string
  /** Department that issued it. */
  WORK_ID: string
  /** Working step. */
  WORK_SEQ2: string
  /** Quantity reported, accepted with defects, and of the best quality. */
  QTY_TRANS: string | number
  QTY_ECHO: string | number
  QTY_LOS: string | number
  ORDER_NO: string
  CHECK_DATE: string
}
export const workOrderDetails: InfoField<WorkOrder>[] = [
  ['汇报单据号', 'TRANS_SEQ'],
  ['名称', 'NOTE'],
  ['合格量', 'QTY_CHECK'],
  ['接收数量', 'QTY_COMP'],
  ['接收说明', 'TRANS_NOTES'],
  ['图号', 'GRAPH_NO'],
  ['制单部门', 'WORK_ID'],
  ['工序名称', 'WORK_SEQ2'],
  ['汇报量', 'QTY_TRANS'],
  ['工单号', 'ORDER_NO'],
  ['让步数量', 'QTY_ECHO'],
  ['优等量', 'QTY_LOS'],
  ['规格', 'GRADE'],
  ['材质', 'MATERIAL'],
  ['检验日期', 'CHECK_DATE'],
]

/** Goods that one accounting unit ("amoeba") transfers to another. */
export interface Transfer {
  ID: string
  SAL_BODY_NAME: string
  BUY_BODY_NAME: string
  STATUS_NOTE: string
  /** Construction number. */
  ORDER_ID: string
  ITEM_NOTE: string
  ITEM_GRAPH: string
  /** Quantity delivered. */
  QTY_COMP: string | number
  QTY_RECEIVE: string | number | null
  DATE_DELIVER: string
  /** The document that it comes from. */
  ORG_ID: string
}
export const transferDetails: InfoField<Transfer>[] = [
  ['交货阿米巴', 'SAL_BODY_NAME'],
  ['收货阿米巴', 'BUY_BODY_NAME'],
  ['转活状态', 'STATUS_NOTE'],
  ['施工号', 'ORDER_ID'],
  ['交货数量', 'QTY_COMP'],
  ['接收数量', 'QTY_RECEIVE'],
  ['物料名称', 'ITEM_NOTE'],
  ['物料图号', 'ITEM_GRAPH'],
  ['交货日期', 'DATE_DELIVER'],
  ['源单据号', 'ORG_ID'],
]

/** A line that the store has to confirm; the first four fields are its key. */
export interface StoreLine {
  tranSeq: string
  auditType: string
  seqNo: string
  deptNo: string
  /** "Y" if the store has confirmed it. */
  auditId: string
  orderNo: string
  itemNo: string
  note: string
  grade: string
  qty: string | number
  supplyName: string
  tranDate: string
}
export const storeDetails: InfoField<StoreLine>[] = [
  ['订单号', 'orderNo'],
  ['物料号', 'itemNo'],
  ['名称', 'note'],
  ['规格', 'grade'],
  ['数量', 'qty'],
  ['供应商', 'supplyName'],
  ['到货日期', 'tranDate'],
]

/** A line of a delivery that has arrived on site. */
export interface DeliveryLine {
  ID: string
  NOTE: string
  QTY: string | number
  /** Received so far; null before the first receipt. */
  GET_QTY: string | number | null
  GET_NOTES: string | null
  /** Whether, by whom and when it was received. */
  GET_FLAG: string
  EMP_NAME?: string
  GET_DATE: string
  ITEM_NO: string
  GRADE: string
  GRAPH_NO: string
  UNIT_NOTE: string
  FROM_PLACE?: string
  TO_PLACE?: string
  /** Tolerance in per cent. */
  RATE_DIFF?: string | number
  STOCK_NOTE: string
  COMM: string
}
export const deliveryDetails: InfoField<DeliveryLine>[] = [
  ['接收', 'GET_FLAG'],
  ['物料号', 'ITEM_NO'],
  ['名称', 'NOTE'],
  ['规格', 'GRADE'],
  ['单位', 'UNIT_NOTE'],
  ['数量', 'QTY'],
  ['图号', 'GRAPH_NO'],
  ['起点', 'FROM_PLACE'],
  ['终点', 'TO_PLACE'],
  ['允差（%）', (line) => `${line.RATE_DIFF ?? ''}%`],
  ['库房', 'STOCK_NOTE'],
  ['接收人', 'EMP_NAME'],
  ['接收时间', 'GET_DATE'],
]
/** The document that the lines belong to. */
export interface Delivery {
  ID: string
  CAR_NO?: string
  TYPE_NAME?: string
  SUPPLY_NAME?: string
  /** The carrier. */
  TRANS_SUPPLY?: string
  FROM_PLACE?: string
  TO_PLACE?: string
  COMM?: string
}
export const deliveryHead: InfoField<Delivery>[] = [
  ['车号:', 'CAR_NO'],
  ['类型:', 'TYPE_NAME'],
  ['单据号:', 'ID'],
  ['往来单位:', 'SUPPLY_NAME'],
  ['承运商:', 'TRANS_SUPPLY'],
  ['起点:', 'FROM_PLACE'],
  ['终点:', 'TO_PLACE'],
  ['备注:', 'COMM'],
]
