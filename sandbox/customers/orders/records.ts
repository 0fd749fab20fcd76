import dayjs from 'dayjs'
import type { Milestones, Order } from '@/areas/customers/orders/records'
import { type Company, perCompany, refuse } from '../../company'
import type { StoredFiles } from '../../files'
import { mines, mineSales, saleTypes } from '../../shared/mines'

/** The fields that are entered; the others are calculated from the order's age. */
export type Entered = Omit<Order, 'id' | 'auditCount' | 'auditCountN'>

export interface StoredOrder {
  id: string
  owner: { no: string; name: string }
  entered: dayjs.Dayjs
  constructionNo: string
  contractNo: string
  fields: Entered
  files: StoredFiles
}

/** How many days after its entry an order reaches each of its dates. */
const course: Record<keyof Milestones, number> = {
  NQ_CONFIRM_DATE: 1,
  XMDATE1: 2,
  XMDATE2: 4,
  DATE_BH: 5,
  DATE_CRE: 6,
  HTDATE1: 9,
  HTDATE2: 10,
  EFFECT_DATE: 11,
  DATE_BOM: 14,
  DATE_PROCESS: 17,
  DATE_PC: 20,
  PC_BEGINDATE: 20,
  DATE_PUT: 24,
  DATE_ALLIN: 55,
  DATE_LAST: 62,
  DATE_BILL: 62,
  DELIVERY_DATE: 75,
}
const dayAfter = ({ entered }: StoredOrder, days: number) => entered.add(days, 'day').format('YYYY-MM-DD')

/** The milestones that an order has reached, with their dates. */
export function reached({ now }: Company, order: StoredOrder): Milestones {
  const age = dayjs(now()).diff(order.entered, 'day')
  const passed = Object.entries(course).filter(([, days]) => days <= age)
  return Object.fromEntries(passed.map(([name, days]) => [name, dayAfter(order, days)]))
}

/** Whether an order was in progress in a period. By the date of entry, lists would be empty on the first of a month. */
export const underWay = (order: StoredOrder, from = '', until = '') =>
  dayAfter(order, course.DELIVERY_DATE) >= from && (!until || dayAfter(order, 0) <= until)

export const orderBook = perCompany((company) => {
  const all: StoredOrder[] = []
  let last = 1000
  function add(owner: StoredOrder['owner'], fields: Entered, entered = dayjs(company.now()).startOf('day')) {
    const id = String(++last)
    const numbers = { constructionNo: `SG${entered.format('YY')}${id}`, contractNo: `HT${entered.format('YYMM')}${id}` }
    all.unshift({ id, owner, entered, ...numbers, fields, files: new Map() })
    return all[0]!
  }

  const usual = { no: '10001', name: company.person('10001')!.name }
  function seed(
    owner: StoredOrder['owner'],
    customerName: string,
    salesType: string,
    amount: number,
    entered: dayjs.Dayjs,
  ) {
    const due = entered.add(course.DELIVERY_DATE, 'day').format('YYYY-MM-DD')
    const order = add(
      owner,
      {
        customerName,
        linkMan: '高矿长',
        phoneNum: '13900002001',
        salesType,
        detailType: salesType === '配件' ? '立柱及千斤顶' : '液压支架',
        orderAmount: amount.toFixed(2),
        deliveryDate: due,
        emergency: last % 5 ? '一般' : '紧急',
        preSales: '否',
        matchingCondition: '含电液控制系统',
        reveiver: '供应科 白师傅',
        reveiverPhone: '13900002002',
        reveiverAddr: `${customerName}设备库`,
        reveiverDate: due,
        unconfirmCause: '',
        remark: '',
      },
      entered,
    )
    order.files.set('技术协议.pdf', undefined)
    return order
  }
  // Every contract in force began as an order; one salesperson has entered most of them.
  mineSales(company)
    .contracts.filter(({ state }) => state > '1')
    .toReversed()
    .forEach(({ no, order: number, customer, seller, type, amount, signed }, at) => {
      const order = seed(at % 5 ? usual : seller, customer.name, saleTypes[type], amount, signed.subtract(9, 'day'))
      Object.assign(order, { contractNo: no }, number && { constructionNo: number })
      order.fields.confirmType = 'Y'
      order.fields.confirmDate = `${dayAfter(order, 3)} 00:00:00`
    })
  const today = dayjs(company.now()).startOf('day')
  for (const [at, age] of [5, 2, 1, 0].entries())
    seed(usual, mines[at]!.name, '整机', 3_860_000 + at * 475_000, today.subtract(age, 'day'))

  return { all, add }
})

/** A salesperson sees his own orders, a manager all. */
export const seenOrders = (company: Company) =>
  orderBook(company).all.filter(
    ({ owner }) => owner.no === company.employee() || company.actor()?.roles.includes('manager'),
  )

/** Refuses an order that does not exist, or that somebody else has entered. */
export const notOwn = (company: Company, order?: StoredOrder) =>
  order?.owner.no !== company.employee() && refuse('订单不存在或不是本人录入')
