/*
 * Simulates receiving goods in the workshop: work orders, transfers between units, store
 * confirmations and deliveries on site. Each kind has a list built once per company and kept in
 * memory, handlers that filter and page it, and a handler that writes a receipt into the same
 * rows. Later queries therefore show what was received before. The updates get several rows packed
 * into one text and first check who is asking. Menu entries for looking up and for receiving are
 * added at the end.
 */
import dayjs from 'dayjs'
import type { Delivery, DeliveryLine, StoreLine, Transfer, WorkOrder } from '@/areas/reports/receipts/records'
import { cutPage } from '../../shared/rows'
import { type Company, refuse } from '../../company'

/**
 * Filters must run before this, so that pages are cut from the matching rows and not from the
 * whole list.
 */
const cut = <T>(rows: T[], fields: Record<string, string>) => ({ beans: cutPage(rows, fields) })
/**
 * An empty or missing part matches everything, which makes each filter optional. A null value is
 * searched as empty text.
 */
const has = (value: unknown, part = '') => String(value ?? '').includes(part)

/** Parses "key.quantity.note", where the quantity can contain a point, too. */
function entries(idqtys = '') {
  // The first and the last point are the separators: HB260100.2.5.ok gives the key HB260100, the
  // quantity 2.5 and the note ok. A note must therefore contain neither points nor commas. Two
  // points side by side, as in 6600..ok, give an empty quantity.
  return idqtys.split(',').map((entry) => {
    const first = entry.indexOf('.')
    const last = entry.lastIndexOf('.')
    return { key: entry.slice(0, first), quantity: entry.slice(first + 1, last), note: entry.slice(last + 1) }
  })
}

const parts = [
  '液压支架顶梁',
  '掩护梁',
  '前连杆',
  '底座',
  '立柱缸筒',
  '推移千斤顶',
  '护帮板',
  '伸缩梁',
  '侧护板',
  '销轴',
]
const materials = ['Q690', 'Q550', '27SiMn', '45#', 'Q460']
/**
 * The entry for all comes first; the sample rows add 1 to their index to skip it.
 */
const orders = [
  { ORDER_ID: '%', NOTE: '全部' },
  { ORDER_ID: 'SG2601', NOTE: '榆林东煤矿 ZY12000 支架' },
  { ORDER_ID: 'SG2602', NOTE: '双河煤矿 ZF15000 支架' },
  { ORDER_ID: 'SG2603', NOTE: '青峰煤矿端头支架' },
]
/**
 * Sample transfers use positions 1 to 3, again skipping the entry for all; the last entry is the
 * final assembly unit.
 */
const amoebas = [
  { BODY_NO: '%', BODY_NAME: '全部' },
  { BODY_NO: 'A01', BODY_NAME: '机加工巴' },
  { BODY_NO: 'A02', BODY_NAME: '结构件巴' },
  { BODY_NO: 'A03', BODY_NAME: '电镀巴' },
  { BODY_NO: 'A09', BODY_NAME: '总装巴' },
]

export default ({ main, menu, employee, actor, now, person }: Company) => {
  const day = (back: number) => dayjs(now()).subtract(back, 'day').format('YYYY-MM-DD')
  const refused = () => refuse('您没有接收权限')

  // Work orders, open for the department that receives them.
  const workOrders = Array.from({ length: 34 }, (_, i): WorkOrder & { order: string; received: boolean } => ({
    TRANS_SEQ: `HB${260100 + i}`,
    NOTE: parts[i % parts.length]!,
    QTY_CHECK: 2 + ((i * 7) % 24),
    QTY_COMP: null,
    TRANS_NOTES: '',
    GRAPH_NO: `ZY${120 + (i % 6)}-${10 + i}`,
    WORK_ID: '生产计划部',
    WORK_SEQ2: ['车', '铣', '镗', '焊接', '打磨'][i % 5]!,
    QTY_TRANS: 3 + ((i * 7) % 24),
    ORDER_NO: `GD26-${1000 + i}`,
    QTY_ECHO: i % 3 ? 0 : 1,
    QTY_LOS: 1 + (i % 4),
    GRADE: `φ${80 + 10 * (i % 9)}×${1200 + 50 * i}`,
    MATERIAL: materials[i % materials.length]!,
    CHECK_DATE: day(i % 12),
    order: orders[1 + (i % 3)]!.ORDER_ID,
    received: i > 27,
  }))
  // Builds a handler: with open set, received work orders are hidden, otherwise both kinds are
  // listed. The filters are partial matches and must all apply. At the start 28 of the 34 orders
  // are open.
  const workOrderList = (open: boolean) => (fields: Record<string, string>) =>
    cut(
      workOrders.filter(
        (row) =>
          (!open || !row.received) &&
          has(row.order, fields.orderIds) &&
          has(row.NOTE, fields.note) &&
          has(row.GRAPH_NO, fields.graphNo) &&
          has(row.GRADE, fields.grade) &&
          has(row.CHECK_DATE, fields.checkDate),
      ),
      fields,
    )
  main('documenttransfer/getConstructionNumList', () => ({ beans: orders }))
  main('documenttransfer/getReceiveAmbList', () => ({ beans: amoebas }))
  main('workorder/getWorkOrderList', workOrderList(false))
  main('workorder/getunWorkOrderList', workOrderList(true))
  main('workorder/updateWorkOrderInfo', ({ idqtys }) => {
    if (!actor()) return refused()
    // Entries are paired with their rows before anything is written, so that a refusal leaves the
    // whole batch unchanged.
    const received = entries(idqtys).map((entry) => ({
      ...entry,
      row: workOrders.find((row) => row.TRANS_SEQ === entry.key),
    }))
    // One unknown or already received order refuses the batch. The next check relies on this, as
    // it takes every row to exist.
    if (received.some(({ row }) => !row || row.received)) return refuse('单据已接收，请刷新')
    // Partial receipts are not possible: the quantity has to equal QTY_CHECK, which is 2 for the
    // first order and 9 for the second.
    if (received.some(({ row, quantity }) => Number(quantity) !== row!.QTY_CHECK)) return refuse('接收数量与合格量不符')
    for (const { row, quantity, note } of received)
      Object.assign(row!, { received: true, QTY_COMP: Number(quantity), TRANS_NOTES: note })
    return {}
  })

  // Transfers between accounting units; the last third goes to final assembly.
  const transfers = Array.from({ length: 36 }, (_, i): Transfer & { final: boolean } => ({
    ID: `${88000 + i}`,
    SAL_BODY_NAME: amoebas[1 + (i % 3)]!.BODY_NAME,
    BUY_BODY_NAME: i > 23 ? '总装巴' : amoebas[1 + ((i + 1) % 3)]!.BODY_NAME,
    STATUS_NOTE: '待接收',
    ORDER_ID: orders[1 + (i % 3)]!.ORDER_ID,
    QTY_COMP: [10, 4, 2.5, 16, 1][i % 5]!,
    QTY_RECEIVE: null,
    ITEM_NOTE: parts[(i * 3) % parts.length]!,
    ITEM_GRAPH: `ZF${150 + (i % 4)}-${20 + i}`,
    DATE_DELIVER: day(i % 9),
    ORG_ID: `YD${5000 + i}`,
    final: i > 23,
  }))
  // Builds the four list handlers from two switches: open keeps rows still waiting, and final
  // chooses between transfers to final assembly and all others. The buying unit arrives as a code
  // and is translated to its name first, while the selling unit is matched by name directly. The
  // two date bounds are inclusive and apply only when given.
  const transferList = (open: boolean, final: boolean) => (fields: Record<string, string>) =>
    cut(
      transfers.filter(
        (row) =>
          row.final === final &&
          (!open || row.STATUS_NOTE === '待接收') &&
          has(row.ORDER_ID, fields.orderId) &&
          has(row.BUY_BODY_NAME, amoebas.find((one) => one.BODY_NO === fields.mbBuy)?.BODY_NAME) &&
          has(row.SAL_BODY_NAME, fields.mbSal) &&
          has(row.ITEM_NOTE, fields.itemNote) &&
          has(row.ITEM_GRAPH, fields.itemGraph) &&
          has(row.ORG_ID, fields.orgId) &&
          has(row.DATE_DELIVER, fields.dateDeliver) &&
          (!fields.dateCompStart || row.DATE_DELIVER >= fields.dateCompStart) &&
          (!fields.dateCompEnd || row.DATE_DELIVER <= fields.dateCompEnd),
      ),
      fields,
    )
  main('documenttransfer/getTransferList', transferList(false, false))
  main('documenttransfer/getTransferFinalList', transferList(false, true))
  main('documenttransfer/getunTransferList', transferList(true, false))
  main('documenttransfer/getunTransferFinalList', transferList(true, true))
  main('documenttransfer/updateDocumentTransferInfo', ({ empReceive, flag, idqtys = '' }) => {
    if (!actor() || empReceive !== employee()) return refused()
    // Just the first point separates here, because the rest is either a quantity or a reason and
    // can contain points itself: 88002.2.5 means 2.5 pieces of transfer 88002. A comma still ends
    // the entry.
    const sent = idqtys.split(',').map((entry) => {
      const point = entry.indexOf('.')
      return { row: transfers.find((row) => row.ID === entry.slice(0, point)), value: entry.slice(point + 1) }
    })
    // An unknown number has no status and is refused here as well, so the rows can be taken as
    // present from here on.
    if (sent.some(({ row }) => row?.STATUS_NOTE !== '待接收')) return refuse('单据已处理，请刷新')
    // The condition is negated as a whole so that text which is no number fails too. For a
    // transfer of 2.5, both 1 and 2.5 pass, while 0 and 3 are refused.
    if (flag === 'receive' && sent.some(({ row, value }) => !(+value > 0 && +value <= Number(row!.QTY_COMP))))
      return refuse('接收数量有误')
    // Any flag other than receive counts as a rejection, and the value is then kept as its reason.
    // Either way the row leaves the waiting state and cannot be handled a second time.
    for (const { row, value } of sent)
      Object.assign(
        row!,
        flag === 'receive' ? { STATUS_NOTE: '已接收', QTY_RECEIVE: +value } : { STATUS_NOTE: '已拒收', reason: value },
      )
    return {}
  })

  // What the store has to confirm.
  const storeLines = Array.from({ length: 23 }, (_, i): StoreLine => ({
    tranSeq: `${3000 + i}`,
    auditType: 'CGRK',
    seqNo: `${1 + (i % 3)}`,
    deptNo: '1030',
    auditId: i % 6 === 2 ? 'Y' : 'N',
    orderNo: `CG26-${410 + Math.floor(i / 3)}`,
    itemNo: `WL${70010 + i}`,
    note: ['O形密封圈', '高压胶管', '截止阀', '压力表', '螺栓组件', '轴承'][i % 6]!,
    grade: ['DN10', 'DN25', 'M24×90', '60MPa'][i % 4]!,
    qty: 20 + 5 * i,
    supplyName: ['恒远密封件厂', '立新胶管公司', '宏达标准件公司'][i % 3]!,
    tranDate: day(i % 7),
  }))
  main('storeConfirm/selectConfirm', (fields) =>
    cut(
      storeLines.filter((row) => has(row.orderNo, fields.orderNo) && has(row.itemNo, fields.itemNo)),
      fields,
    ),
  )
  // The two lists belong together by position, so they need the same length and order. Numbers
  // that match no line are skipped.
  main('storeConfirm/updateConfirm', ({ tranSeqs = '', auditIds = '', empNo }) => {
    if (empNo !== employee()) return refused()
    const states = auditIds.split(',')
    tranSeqs.split(',').forEach((seq, at) => {
      const row = storeLines.find((line) => line.tranSeq === seq)
      if (row) row.auditId = states[at]!
    })
    return {}
  })

  // Deliveries on site, found by the number of their document.
  const deliveries = ['FH260101', 'FH260102'].map((ID, n): Delivery => ({
    ID,
    CAR_NO: ['鲁H8K21挂', '晋B66D9'][n],
    TYPE_NAME: '销售发货',
    SUPPLY_NAME: ['榆林东煤矿', '双河煤矿'][n],
    TRANS_SUPPLY: '顺达重型运输公司',
    FROM_PLACE: '总装发货区',
    TO_PLACE: ['榆林东煤矿', '双河煤矿'][n],
    COMM: n ? '' : '雨天注意苫盖',
  }))
  // The first 23 lines belong to the first delivery and the remaining four to the second. The line
  // at index 1 starts out as received.
  const lines = Array.from({ length: 27 }, (_, i): DeliveryLine & { document: string } => {
    const head = deliveries[i < 23 ? 0 : 1]!
    return {
      document: head.ID,
      ID: `${6600 + i}`,
      GET_FLAG: i === 1 ? '是' : '否',
      ITEM_NO: `WL${81000 + i}`,
      NOTE: parts[i % parts.length]!,
      GRADE: `ZY12000-${i + 1}`,
      UNIT_NOTE: i % 4 ? '件' : '吨',
      QTY: i % 4 ? 2 + i : 10.2,
      GET_QTY: i === 1 ? 3 : null,
      GET_NOTES: null,
      GRAPH_NO: `ZY120-${i}`,
      FROM_PLACE: head.FROM_PLACE,
      TO_PLACE: head.TO_PLACE,
      RATE_DIFF: 0.5,
      STOCK_NOTE: '成品一库',
      EMP_NAME: i === 1 ? '赵雪梅' : '',
      GET_DATE: i === 1 ? day(1) : '',
      COMM: '',
    }
  })
  // The document number is taken out of the fields, and the rest goes on to the paging. An unknown
  // number gives no head and an empty list.
  main('door/getUnDoorList', ({ pId, ...page }) => ({
    object: deliveries.find((head) => head.ID === pId),
    ...cut(
      lines.filter((line) => line.document === pId),
      page,
    ),
  }))
  main('door/updateDoorInfo', ({ getEmp = '', idqtys }) => {
    if (!actor() || getEmp !== employee()) return refused()
    for (const { key, quantity, note } of entries(idqtys)) {
      const line = lines.find((one) => one.ID === key)
      if (!line) return refuse('单据行不存在')
      // An empty quantity is kept as null, since Number would turn it into 0.
      const received = quantity === '' ? null : Number(quantity)
      // Null and 0 both leave the line marked as not received: 6600.10.2.ok sets 10.2 and 是,
      // 6600..ok sets null and 否.
      Object.assign(line, { GET_QTY: received, GET_NOTES: note, GET_FLAG: received ? '是' : '否' })
      Object.assign(line, { EMP_NAME: person(getEmp)?.name, GET_DATE: day(0) })
    }
    return {}
  })

  // The tab decides the group. Since the id keeps the first part of the address, the looking-up
  // and receiving pages of the same name get different ids.
  const cell = (tab: 'query' | 'service', url: string, text: string, roles?: string[]) =>
    menu(tab, { id: url.replace('/', '-'), text, url, group: tab === 'query' ? '生产与库存' : '车间收货', roles })
  cell('query', 'count/workorder', '工单')
  cell('query', 'count/xfreceive', '需方收货')
  cell('query', 'count/zzreceive', '总装收货')
  cell('service', 'service/workorder', '工单接收')
  cell('service', 'service/xfreceive', '需方收货')
  cell('service', 'service/zzreceive', '总装收货')
  cell('service', 'service/storeConfirm', '库房接收确认')
  cell('service', 'service/door', '现场接收')
}
