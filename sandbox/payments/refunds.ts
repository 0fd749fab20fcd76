import dayjs from 'dayjs'
import { type Company, perCompany, refuse } from '../company'
import { banks, employeeOf, provinces, residents, staffOf } from '../shared/staff'
import { type Bill, billsOf, today } from './bills'
import { may, type Office } from './offices'

/** 1 a deposit, 2 a card, 3 a vehicle card, 4 a deposit to a bank card. */
type RefundType = '1' | '2' | '3' | '4'
const kinds: Record<RefundType, { text: string; office: Office; pays: string[] }> = {
  1: { text: '宿舍押金退款', office: 'dormitory', pays: ['2'] },
  2: { text: '补卡退款', office: 'cards', pays: ['3', '4'] },
  3: { text: '车辆出入卡退款', office: 'cards', pays: ['6'] },
  4: { text: '宿舍押金退至银行卡', office: 'dormitory', pays: [] },
}
interface Refund {
  id: string
  refundType: RefundType
  refundTypeIpt: string
  userCode: string
  userName: string
  deptName: string
  deptCode: string
  paymentId: string
  payType?: string
  operation: string
  bank: string
  refundAmount: string
  orderNubmer: string
  idNumber: string
  checkIn: string
  telephone: string
  checkOutTime?: string
  refundReason?: string
  roomNo?: string
  bednumber?: string
  carNo?: string
  applied: string
  /** `passed`: confirmed by the card office, and waiting for finance. */
  state: 'applied' | 'passed' | 'done'
}

const refundsOf = perCompany((company) => {
  const refunds: Refund[] = []
  const add = (refund: Omit<Refund, 'id' | 'state' | 'refundTypeIpt'>) => {
    const number = String(refunds.length + 1).padStart(3, '0')
    const id = `TK${refund.applied.replaceAll('-', '').slice(2)}${number}`
    refunds.unshift({ id, state: 'applied', refundTypeIpt: kinds[refund.refundType].text, ...refund })
    return refunds[0]!
  }
  const yesterday = dayjs(company.now()).subtract(1, 'day').format('YYYY-MM-DD')
  const before = (refundType: RefundType, userCode: string, more: Partial<Refund> = {}) => {
    const found = refundable(company, refundType, userCode, refunds)
    if (typeof found === 'string') throw new Error(found)
    const telephone = `138000${userCode}`
    return Object.assign(add({ ...found, refundType, operation: userCode, applied: yesterday, telephone }), more)
  }
  before('1', '12004', { checkOutTime: today(company), refundReason: '已在附近租房' })
  before('2', '12002')
  before('2', '12006', { state: 'passed' })
  before('3', '12001', { refundReason: '车辆已出售' })
  before('4', '10008', { checkOutTime: yesterday })
  return { refunds, add, refund: (id?: string) => refunds.find((one) => one.id === id) }
})

/** The refund that an employee can get, or why there is none. */
function refundable(company: Company, refundType: RefundType, userCode: string, refunds: Refund[]) {
  const one = employeeOf(userCode)
  if (!one) return '没有该员工'
  const { idNumber, bank } = staffOf(userCode)
  const home = residents(company).get(userCode)
  const common = {
    userCode,
    userName: one.name,
    deptName: one.deptName,
    deptCode: one.deptNo,
    idNumber,
    orderNubmer: bank?.cardNo ?? '',
  }
  const open = (paymentId: string) => refunds.some((refund) => refund.paymentId === paymentId)
  const place = home && { roomNo: home.roomNo, bednumber: home.bedNo }
  if (refundType === '1' || refundType === '4') {
    // The same deposit can be refunded in two ways.
    if (!home) return '没有可退的宿舍押金'
    const paid = billsOf(company).bills.find((bill) => bill.payType === '2' && bill.userCode === userCode && bill.paid)
    if (open(`YJ${userCode}`) || (paid && open(paid.billNo))) return '宿舍押金已申请退款'
    if (refundType === '4')
      return {
        ...common,
        ...place,
        paymentId: `YJ${userCode}`,
        refundAmount: '500',
        bank: bank?.branch ?? '',
        checkIn: home.since,
      }
    if (!paid) return '押金不是在线支付的，请申请退至银行卡'
    return { ...common, ...place, ...paidBy(paid), refundAmount: '500', checkIn: home.since }
  }
  const paid = billsOf(company).bills.find(
    (bill) =>
      kinds[refundType].pays.includes(bill.payType) && bill.userCode === userCode && bill.paid && !open(bill.billNo),
  )
  const underWay = refunds.some(
    (one) => one.refundType === refundType && one.userCode === userCode && one.state !== 'done',
  )
  if (!paid) return underWay ? '退款已在审批中' : '没有可退款信息'
  return { ...common, ...paidBy(paid), refundAmount: paid.paymentMoney, checkIn: paid.paid!, carNo: paid.carno }
}
const paidBy = ({ billNo, payType, paymentType }: Bill) => ({ paymentId: billNo, payType, bank: paymentType })

/** The refund of a deposit to a bank card takes three days; then the bed is free. */
export function settleRefunds(company: Company) {
  for (const refund of refundsOf(company).refunds) {
    if (refund.refundType !== '4' || refund.state === 'done') continue
    if (dayjs(company.now()).diff(refund.applied, 'day') >= 3) payBack(company, refund)
  }
}
function payBack(company: Company, refund: Refund) {
  refund.state = 'done'
  const bill = billsOf(company).bill(refund.paymentId)
  if (bill) bill.refunded = today(company)
  if (kinds[refund.refundType].office === 'dormitory') residents(company).delete(refund.userCode)
}

export default (company: Company) => {
  const { main, employee } = company
  const books = () => refundsOf(company)

  /** Identity number and bank card of a colleague are only shown to the office and to the employee who has paid. */
  function maySee(refundType: RefundType, userCode: string) {
    if (!employee()) return false
    if (userCode === employee() || may(company, kinds[refundType].office)) return true
    return billsOf(company).bills.some(
      (bill) =>
        bill.userCode === userCode && bill.draweeNo === employee() && kinds[refundType].pays.includes(bill.payType),
    )
  }
  function lookUp(refundType: RefundType, typed = '') {
    settleRefunds(company)
    const userCode = typed.replace(/\s/g, '')
    if (!maySee(refundType, userCode)) return '没有可退款信息'
    return refundable(company, refundType, userCode, books().refunds)
  }

  const lookUps = { 1: 'getCheckoutRefund', 2: 'getBKRefund', 3: 'getCarRefund' } as const
  for (const [refundType, action] of Object.entries(lookUps))
    main(`refundHistory/${action}`, ({ userCode }) => {
      const found = lookUp(refundType as RefundType, userCode)
      if (typeof found === 'string') return refuse(found)
      // Without a bank card, there is no refund.
      if (!found.orderNubmer) return { object: null }
      const { bank: paymentType, checkIn, ...rest } = found
      const account = staffOf(found.userCode).bank!
      if (refundType !== '3') return { object: { ...rest, paymentType, checkIn } }
      const card = {
        paymentDate: checkIn,
        telephone: `138000${found.userCode}`,
        CARNO: 'carNo' in found ? found.carNo : '',
        depositBankName: account.branch,
        depositBankType: account.type,
        depositProvince: account.province,
        depositCity: account.city,
      }
      return { object: { ...rest, paymentType, ...card } }
    })
  main('refundHistory/getByUserCode', ({ userCode = '' }) => {
    const own = userCode.replace(/\s/g, '')
    const applied = books().refunds.find(
      (one) => one.refundType === '4' && one.userCode === own && one.state !== 'done',
    )
    const found = applied && maySee('4', own) ? applied : lookUp('4', userCode)
    // For the user himself, a missing deposit is no refusal.
    if (typeof found === 'string') return own === employee() ? { bean: null } : refuse(found)
    return { bean: { ...depositRow(found), id: found.paymentId, confirmState: applied ? 'Y' : 'N' } }
  })
  type Known = Pick<Refund, 'userCode' | 'userName' | 'deptName' | 'checkIn' | 'orderNubmer' | 'bank' | 'idNumber'> &
    Partial<Refund>
  const depositRow = (found: Known) => ({
    userCode: found.userCode,
    userName: found.userName,
    deptName: found.deptName,
    roomNo: found.roomNo,
    bedNo: found.bednumber,
    rzDate: found.checkIn,
    yhNumber: found.orderNubmer,
    beFrom: '公司宿舍',
    telephone: found.telephone ?? `138000${found.userCode}`,
    bank: found.bank,
    idCard: found.idNumber,
  })

  main('refundHistory/getBankType', () => ({
    beans: Object.entries(banks).map(([key, value]) => ({ key, value })),
  }))
  main('refundHistory/getProvince', () => ({ beans: provinces.map((name) => ({ key: name, value: name })) }))

  /** Takes an application. The payee and the amount come from the company's own records. */
  const apply = (allowed: RefundType[]) => (sent: Record<string, string>) => {
    const refundType = allowed.find((one) => one === sent.refundType)
    if (!refundType) return refuse('没有这种退款')
    const found = lookUp(refundType, sent.userCode)
    if (typeof found === 'string') return refuse(found)
    if (found.paymentId !== sent.paymentId || found.userName !== sent.userName) return refuse('员工信息与退款信息不符')
    const { telephone = '', checkOutTime, refundReason, orderNubmer } = sent
    if (refundType !== '4' && telephone.trim().length !== 11) return refuse('请填写正确手机号')
    // For a vehicle card, the user can enter another bank card of his own.
    const card = refundType === '3' && found.userCode === employee() ? orderNubmer : found.orderNubmer
    if (!card) return refuse('请联系劳资员添加银行卡信息')
    const asked = { telephone, checkOutTime, refundReason, orderNubmer: card }
    books().add({ ...found, ...asked, refundType, operation: employee(), applied: today(company) })
    return { returnMessage: '申请成功' }
  }
  main('refundHistory/insertKrvxAppRefundHistory', apply(['1', '2']))
  main('refundHistory/insertCrkRefundHistory', apply(['3']))
  main('refundHistory/insertSxyjAudit', apply(['4']))

  const waiting = (refundType: RefundType, state: Refund['state'], office: Office) =>
    may(company, office)
      ? { beans: books().refunds.filter((one) => one.refundType === refundType && one.state === state) }
      : refuse('您不能确认这类退款')
  main('refundHistory/getUnCheckoutConfirm', ({ refundType }) =>
    refundType === '1' ? waiting('1', 'applied', 'dormitory') : waiting('2', 'passed', 'finance'),
  )
  main('refundHistory/getUnCheckCrkConfirm', () => waiting('3', 'applied', 'cards'))
  main('xxzxRefundConfirm/getAll', () => waiting('2', 'applied', 'cards'))
  main('refundHistory/getById', ({ id }) => {
    const refund = books().refund(id)
    const office = refund && (may(company, kinds[refund.refundType].office) || may(company, 'finance'))
    return office ? { object: refund } : refuse('没有该退款申请')
  })

  const confirm = (allowed: RefundType[], from: Refund['state'], office?: Office) => (sent: Record<string, string>) => {
    const refund = books().refund(sent.id)
    if (!refund || !allowed.includes(refund.refundType)) return refuse('没有该退款申请')
    if (!may(company, office ?? kinds[refund.refundType].office)) return refuse('您不能确认这类退款')
    if (refund.state !== from) return refuse('该退款已确认过')
    Object.assign(refund, { telephone: sent.telephone, refundReason: sent.refundReason ?? refund.refundReason })
    if (refund.refundType === '2' && from === 'applied') refund.state = 'passed'
    else payBack(company, refund)
    return { returnMessage: refund.state === 'passed' ? '已发送给财务审批' : '退款已确认' }
  }
  main('refundHistory/confirmCheckout', confirm(['1', '3'], 'applied'))
  main('xxzxRefundConfirm/confirmCheckout', confirm(['2'], 'applied'))
  main('xxzxRefundConfirm/finaceConfirm', confirm(['2'], 'passed', 'finance'))

  main('krvxAppSxyj/tkcxByUserCode', ({ userCode }) => {
    if (userCode !== employee()) return refuse('只能查询本人的退款')
    settleRefunds(company)
    const refund = books().refunds.find((one) => one.refundType === '4' && one.userCode === userCode)
    if (!refund) return { bean: null }
    const days = dayjs(company.now()).diff(refund.applied, 'day')
    const status = ['已申请，等待审核', '审核通过，等待付款', '审核通过，等待付款'][days] ?? '已退款至银行卡'
    return { bean: { ...depositRow(refund), billNo: refund.id, status } }
  })
}
