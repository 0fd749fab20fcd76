import type { Detail } from '@/ui/FoldingRow.vue'

/** A report of finished work against a work order. */
export interface WorkOrder {
  TRANS_SEQ: string
  NOTE: string
  /** Quantity that passed the inspection. */
  QTY_CHECK: string | number
  QTY_COMP: string | number
  GRADE: string
  GRAPH_NO: string
  [field: string]: unknown
}
export const workOrderDetails: Detail<WorkOrder>[] = [
  ['TRANS_SEQ', '汇报单据号'],
  ['NOTE', '名称'],
  ['QTY_CHECK', '合格量'],
  ['QTY_COMP', '接收数量'],
  ['TRANS_NOTES', '接收说明'],
  ['GRAPH_NO', '图号'],
  ['WORK_ID', '制单部门'],
  ['WORK_SEQ2', '工序名称'],
  ['QTY_TRANS', '汇报量'],
  ['ORDER_NO', '工单号'],
  ['QTY_ECHO', '让步数量'],
  ['QTY_LOS', '优等量'],
  ['GRADE', '规格'],
  ['MATERIAL', '材质'],
  ['CHECK_DATE', '检验日期'],
]

/** Goods that one accounting unit ("amoeba") hands to another. */
export interface Transfer {
  ID: string
  SAL_BODY_NAME: string
  ITEM_NOTE: string
  ITEM_GRAPH: string
  /** Quantity delivered. */
  QTY_COMP: string | number
  [field: string]: unknown
}
export const transferDetails: Detail<Transfer>[] = [
  ['SAL_BODY_NAME', '交货阿米巴'],
  ['BUY_BODY_NAME', '收货阿米巴'],
  ['STATUS_NOTE', '转活状态'],
  ['ORDER_ID', '施工号'],
  ['QTY_COMP', '交货数量'],
  ['QTY_RECEIVE', '接收数量'],
  ['ITEM_NOTE', '物料名称'],
  ['ITEM_GRAPH', '物料图号'],
  ['DATE_DELIVER', '交货日期'],
  ['ORG_ID', '源单据号'],
]

/** A line up for the store's confirmation; the four keys name it at the server. */
export interface StoreLine {
  TRAN_SEQ: string
  AUDIT_TYPE: string
  SEQ_NO: string
  DEPT_NO: string
  /** "Y" when the store has confirmed it before. */
  AUDIT_ID: string
  ORDER_NO: string
  ITEM_NO: string
  NOTE: string
  [field: string]: unknown
}
export const storeDetails: Detail<StoreLine>[] = [
  ['ORDER_NO', '订单号'],
  ['ITEM_NO', '物料号'],
  ['NOTE', '名称'],
  ['GRADE', '规格'],
  ['QTY', '数量'],
  ['SUPPLY_NAME', '供应商'],
  ['TRAN_DATE', '到货日期'],
]

/** A line of a delivery that has arrived on site. */
export interface DeliveryLine {
  ID: string
  NOTE: string
  QTY: string | number
  /** Received so far; null before the first receipt. */
  GET_QTY: string | number | null
  GET_NOTES: string | null
  [field: string]: unknown
}
export const deliveryDetails: Detail<DeliveryLine>[] = [
  ['GET_FLAG', '接收'],
  ['ITEM_NO', '物料号'],
  ['NOTE', '名称'],
  ['GRADE', '规格'],
  ['UNIT_NOTE', '单位'],
  ['QTY', '数量'],
  ['GRAPH_NO', '图号'],
  ['FROM_PLACE', '起点'],
  ['TO_PLACE', '终点'],
  [(line) => `${line.RATE_DIFF ?? ''}%`, '允差（%）'],
  ['STOCK_NOTE', '库房'],
  ['EMP_NAME', '接收人'],
  ['GET_DATE', '接收时间'],
]
export const deliveryHead: [field: string, label: string][] = [
  ['CAR_NO', '车号:'],
  ['TYPE_NAME', '类型:'],
  ['ID', '单据号:'],
  ['SUPPLY_NAME', '往来单位:'],
  ['TRANS_SUPPLY', '承运商:'],
  ['FROM_PLACE', '起点:'],
  ['TO_PLACE', '终点:'],
  ['COMM', '备注:'],
]
