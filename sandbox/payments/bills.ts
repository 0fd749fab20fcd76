import dayjs from 'dayjs'
import { type Company, perCompany } from '../company'
import { employeeOf, residents } from '../shared/staff'

/** 1 rent, 2 a new resident's deposit and first rent, 3 an employee's card, 4 an outside unit's card, 6 a vehicle card. */
export type PayType = '1' | '2' | '3' | '4' | '6'
export const channels = { '1': 'wxpay', '2': 'alipay' } as const

export interface Bill {
  billNo: string
  payType: PayType
  /** The payment channel. */
  paymentType: keyof typeof channels | ''
  userCode: string
  userName: string
  draweeNo: string
  draweeName: string
  /** In yuan; "N" until there is something to pay. */
  paymentMoney: string
  qty: string
  ordered: string
  /** The date of the payment. */
  paid?: string
  /** The date when the dormitory office confirmed a renewal or assigned a bed. */
  confirmed?: string
  /** The date of the refund. */
  refunded?: string
  roomNo?: string
  bednumber?: string
  fileno?: string
  leasetermStart?: string
  leasetermEnd?: string
  rentDays?: string
  notes?: string
  company?: string
  cardNo?: string
  linkmanTel?: string
  /** Only for a vehicle card. */
  deptNo?: string
  deptCode?: string
  idcard?: string
  czname?: string
  carno?: string
  cartype?: string
  color?: string
  /** The card office's decision: Y or F. */
  crkState?: 'Y' | 'F'
}
type Order = Partial<Bill> & Pick<Bill, 'payType' | 'userCode' | 'paymentMoney'>

/** The date some months later. A month after 31 January is 2 or 3 March. */
export function monthsAfter(date: string, months: number) {
  const day = dayjs(date)
  return dayjs(new Date(day.year(), day.month() + months, day.date())).format('YYYY-MM-DD')
}
export const today = ({ now }: Company) => dayjs(now()).format('YYYY-MM-DD')

/** The orders of dormitory, cards and vehicles, the newest first. */
export const billsOf = perCompany((company) => {
  const bills: Bill[] = []
  const ago = (days: number) => dayjs(company.now()).subtract(days, 'day').format('YYYY-MM-DD')
  function add(order: Order, ordered = today(company)) {
    const name = employeeOf(order.userCode)?.name ?? ''
    const bill: Bill = {
      billNo: `JF${ordered.replaceAll('-', '').slice(2)}${String(bills.length + 1).padStart(4, '0')}`,
      paymentType: '',
      userName: name,
      draweeNo: order.userCode,
      draweeName: name,
      qty: '1',
      ordered,
      ...order,
    }
    bills.unshift(bill)
    return bill
  }
  const paid = (order: Order, days: number) =>
    add({ paymentType: bills.length % 2 ? '1' : '2', paid: ago(days), ...order }, ago(days))

  const homes = [...residents(company)]
  for (const [userCode, home] of homes) {
    const stay = { roomNo: home.roomNo, bednumber: home.bedNo, fileno: home.fileNo }
    const days = dayjs(company.now()).diff(home.since, 'day')
    const first = { leasetermStart: home.since, leasetermEnd: monthsAfter(home.since, 1), confirmed: home.since }
    // Two residents did not pay in the app.
    if (!['10008', '12001'].includes(userCode))
      paid({ payType: '2', userCode, paymentMoney: String(500 + home.rent), ...stay, ...first }, days)
  }
  for (const [userCode, home] of homes) {
    const stay = { roomNo: home.roomNo, bednumber: home.bedNo, fileno: home.fileNo }
    const renewal = (leasetermStart: string, days: number, confirmed?: string) =>
      paid(
        {
          payType: '1',
          userCode,
          paymentMoney: String(home.rent),
          ...stay,
          leasetermStart,
          leasetermEnd: monthsAfter(leasetermStart, 1),
          notes: employeeOf(userCode)!.name,
          confirmed,
        },
        days,
      )
    if (userCode === '10005')
      for (const months of [3, 2, 1]) {
        const start = dayjs(home.leaseEnd).subtract(months, 'month').format('YYYY-MM-DD')
        renewal(start, months * 30 - 6, ago(months * 30 - 7))
      }
    // The dormitory office has to confirm these.
    if (['10008', '10011', '12001', '12003', '12005'].includes(userCode)) renewal(home.leaseEnd, 1)
  }

  const cards = { '10005': 40, '10004': 25, '10014': 12, '12002': 9, '12006': 5 }
  for (const [userCode, days] of Object.entries(cards))
    paid({ payType: '3', userCode, paymentMoney: '30', notes: employeeOf(userCode)!.name }, days)

  const cars: [
    userCode: string,
    carno: string,
    cartype: string,
    color: string,
    qty: string,
    state: 'asked' | 'due' | 'paid',
  ][] = [
    ['10001', '鲁K.6A21P', '长途轿车', '黑色', '2', 'paid'],
    ['10014', '鲁K.70B3D', '城市越野车', '白色', '1', 'paid'],
    ['12001', '鲁K.5C8T2', '两厢轿车', '红色', '1', 'paid'],
    ['10007', '鲁K.91E4F', '三厢轿车', '银色', '2', 'due'],
    ['10009', '鲁K.33H7M', '七座商务车', '棕色', '', 'asked'],
    ['10012', '鲁K.28J5N', '城市越野车', '黑色', '', 'asked'],
    ['10016', '鲁K.D1234', '电动轿车', '白色', '', 'asked'],
  ]
  for (const [at, [userCode, carno, cartype, color, qty, state]] of cars.entries()) {
    const application = vehicleCard(userCode, { carno, cartype, color, linkmanTel: `138000${userCode}` })
    const decided = qty && ({ qty, paymentMoney: parking[qty], crkState: 'Y' } as const)
    if (state === 'paid') paid({ ...application, ...decided }, 60 - 9 * at)
    else add({ ...application, ...decided }, ago(9 - at))
  }
  return { bills, add, bill: (billNo?: string) => bills.find((one) => one.billNo === billNo) }
})

/** The deposits for an open-air and an underground space. */
export const parking: Record<string, string> = { '1': '80', '2': '200' }

/** The order of a vehicle card, with the employee's data. */
export function vehicleCard(userCode: string, car: Partial<Bill>): Order {
  const { name, deptNo, deptName } = employeeOf(userCode)!
  return {
    payType: '6',
    userCode,
    paymentMoney: 'N',
    qty: '',
    company: deptName,
    deptNo,
    deptCode: deptNo,
    czname: name,
    ...car,
  }
}

/** Why an order cannot be paid. */
export function unpayable(company: Company, bill: Bill | undefined) {
  if (!bill) return '订单不存在'
  if (bill.paid) return '订单已支付'
  if (!Number(bill.paymentMoney)) return '订单还没有金额'
  // A colleague may have paid the same month.
  if (bill.payType === '1' && renewalProblem(company, bill)) return renewalProblem(company, bill)
}
export function renewalProblem(company: Company, { userCode, leasetermStart }: Partial<Bill>) {
  if (residents(company).get(userCode!)?.leaseEnd !== leasetermStart) return '租期已变化，请重新打开续租页面'
  const earlier = billsOf(company).bills.find(
    (one) => one.payType === '1' && one.userCode === userCode && one.paid && !one.confirmed,
  )
  if (earlier) return '上一次续租已付款，请等待宿管人员确认'
}
