import type { Order, Project, ProjectRow } from '@/areas/customers/orders/records'
import { cutPage } from '../../shared/rows'
import { type Company, refuse, type Row } from '../../company'
import { attachmentRows, storedFile } from '../../files'
import { cell, has, taken } from '../common'
import { type Entered, notOwn, orderBook, reached, seenOrders, type StoredOrder, underWay } from './records'

const typed: (keyof Entered)[] = [
  'customerName',
  'linkMan',
  'phoneNum',
  'salesType',
  'detailType',
  'orderAmount',
  'deliveryDate',
  'emergency',
  'preSales',
  'matchingCondition',
  'reveiver',
  'reveiverPhone',
  'reveiverAddr',
  'reveiverDate',
  'unconfirmCause',
  'remark',
]
const checks = [
  { date: 'NQ_CONFIRM_DATE', EMP_NAME: '苏晓燕', DEPT_NAME: '销售内勤', note: '订单信息已核对' },
  { date: 'XMDATE1', EMP_NAME: '韩立新', DEPT_NAME: '技术中心', note: '技术参数与协议一致' },
  { date: 'XMDATE2', EMP_NAME: '王志强', DEPT_NAME: '总经理', note: '同意排产' },
] as const

export default (company: Company) => {
  const { main, actor, employee } = company
  const find = (id?: string) => seenOrders(company).find((one) => one.id === id)

  /** The approval history: empty before the first check, afterwards with all three steps. */
  function trailOf(order: StoredOrder) {
    const dates = reached(company, order)
    return (dates.NQ_CONFIRM_DATE ? checks : []).map(({ date, note, ...who }) =>
      dates[date] ? { ...who, AUDIT_ID: 'Y', AUDIT_DATE: dates[date], AUDIT_NOTE: note } : { ...who, AUDIT_ID: 'N' },
    )
  }
  function rowOf(order: StoredOrder): Order {
    const trail = trailOf(order)
    const auditCount = trail.filter(({ AUDIT_ID }) => AUDIT_ID === 'Y').length
    return { ...order.fields, id: order.id, auditCount, auditCountN: trail.length - auditCount }
  }
  const locked = (order: StoredOrder) => trailOf(order).length > 0 && refuse('该订单已进入审核，不能修改或删除')
  const within = (orders: StoredOrder[], { customerName, startDate, endDate }: Row) =>
    orders.filter((one) => has(one.fields.customerName, customerName) && underWay(one, startDate, endDate))
  /** Serves an action on one of the employee's own orders; the field `key` has its id. */
  const changing = (action: string, key: string, act: (order: StoredOrder, sent: Row, files: File[]) => unknown) =>
    main(action, (sent, { files }) => notOwn(company, find(sent[key])) || act(find(sent[key])!, sent, files))

  main('pcinfo/getList', (asked) => {
    const found = within(seenOrders(company), asked).filter(
      (one) => !asked.isAudit || !!reached(company, one).XMDATE2 === (asked.isAudit === 'Y'),
    )
    return { beans: cutPage(found, asked).map(rowOf) }
  })
  main('pcinfo/getById', ({ id }) => {
    const order = find(id)
    if (!order) return notOwn(company)
    const beans = attachmentRows(order.files, order.id, `pcinfo/downFile?pcinfoId=${order.id}`)
    return { bean: rowOf(order), beans, object: trailOf(order) }
  })

  function fault({ customerName, orderAmount }: Partial<Entered>) {
    if (!customerName?.trim()) return refuse('请填写客户名称')
    if (!(Number(orderAmount ?? 0) >= 0)) return refuse('订单金额必须是数字')
  }
  main('pcinfo/insertkrVxYyxmzPcinfo', (sent) => {
    const fields = { customerName: '', ...taken(typed, sent) }
    const refusal = fault(fields)
    if (refusal) return refusal
    const owner = { no: employee(), name: actor()?.name ?? '' }
    return { bean: { pcInfoId: orderBook(company).add(owner, fields).id } }
  })
  changing('pcinfo/updatekrVxYyxmzPcinfo', 'id', (order, sent) => {
    const fields = { ...order.fields, ...taken(typed, sent) }
    const differs = typed.some((name) => (fields[name] ?? '') !== (order.fields[name] ?? ''))
    return (differs && locked(order)) || fault(fields) || void (order.fields = fields)
  })
  changing(
    'pcinfo/updateConfirmType',
    'id',
    (order, sent) => void Object.assign(order.fields, taken(['confirmType', 'confirmDate'], sent)),
  )
  main('pcinfo/deletekrVxYyxmzPcinfo', ({ ids = '' }) => {
    const chosen = [...new Set(ids.split(','))].map(find)
    const refusal = chosen.map((order) => notOwn(company, order) || locked(order!)).find(Boolean)
    if (refusal) return refusal
    const { all } = orderBook(company)
    for (const order of chosen) all.splice(all.indexOf(order!), 1)
  })

  changing(
    'pcinfo/doUpload',
    'pcInfoId',
    (order, _, files) => locked(order) || files.forEach((file) => order.files.set(file.name, file)),
  )
  changing(
    'pcinfo/deleteAttachment',
    'pcinfoId',
    (order, { fileName }) => locked(order) || void order.files.delete(fileName),
  )
  main('pcinfo/downFile', ({ pcinfoId, fileName }) => storedFile(find(pcinfoId)?.files, fileName))

  // The project log shows all orders to everybody.
  const logOf = (order: StoredOrder): ProjectRow => ({
    ID: order.id,
    CONSTRUCTION_NUM: order.constructionNo,
    CUSTOMER_NAME: order.fields.customerName,
    ...reached(company, order),
  })
  main('pcinfo/getXmzInfoList', (asked) => ({
    beans: cutPage(within(orderBook(company).all, asked), asked).map(logOf),
  }))
  main('pcinfo/getXmzInfoDetail', ({ id }) => {
    const order = orderBook(company).all.find((one) => one.id === id)
    if (!order) return { beans: [] }
    const { fields, owner } = order
    const log = logOf(order)
    const detail: Project = {
      ...log,
      SALES_TYPE: fields.salesType,
      PC_CREATEMAN: owner.name,
      ORDER_AMOUNT: fields.orderAmount,
      MONEY_SUM: log.DATE_CRE && fields.orderAmount,
      DELIVERY_DATE: fields.deliveryDate,
      CONFIRM_DATE: fields.confirmDate?.slice(0, 10),
      XMNOTE1: log.XMDATE1 && checks[1].note,
      XMNOTE2: log.XMDATE2 && checks[2].note,
    }
    return { beans: [detail] }
  })

  company.menu('service', cell('排产信息', 'service/pcinfo'))
  company.menu('query', {
    ...cell('项目志信息', 'count/xmz-list', '项目与质量'),
    roles: ['sales', 'manager', 'service'],
  })
}
