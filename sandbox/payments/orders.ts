import dayjs from 'dayjs'
import { bare, type Company, refuse } from '../company'
import { employeeOf, residents } from '../shared/staff'
import {
  type Bill,
  billsOf,
  channels,
  monthsAfter,
  type PayType,
  renewalProblem,
  unpayable,
  vehicleCard,
} from './bills'
import { cashierAddress, orderString } from './cashier'
import { confirmCheckIn } from './check-in'
import { may } from './offices'
import { settleRefunds } from './refunds'

const otherAmount = '金额已有变化，请返回后重新办理'
/** Changes the dates of a deposit. Refuses an amount that differs from the one that the user has seen. */
function reschedule(bill: Bill, { leasetermStart, leasetermEnd, paymentMoney }: Record<string, string>) {
  const same = leasetermStart === bill.leasetermStart && leasetermEnd === bill.leasetermEnd
  const rentDays = dayjs(leasetermEnd).diff(leasetermStart, 'day')
  const due = same ? bill.paymentMoney : String(500 + Math.round((rentDays / 30) * 200))
  if (paymentMoney !== due) return otherAmount
  if (!same) Object.assign(bill, { paymentMoney, leasetermStart, leasetermEnd, rentDays: String(rentDays) })
}

export default (company: Company) => {
  const { main, employee, actor } = company
  const books = () => billsOf(company)

  main('paymentHistory/getuserName', ({ userCode }) => {
    const one = employeeOf(userCode)
    return one ? { bean: { userName: one.name } } : refuse('没有该员工')
  })

  /** The data of an employee for the order forms; null if the dormitory office has not entered him. */
  main('paymentHistory/getEmpInfo', ({ userCode = '', payType }) => {
    if (!employee()) return refuse('请先登录')
    const one = employeeOf(userCode)
    if (!one) return { bean: null }
    const { name: userName, deptNo, deptName: deptname } = one
    const person = { userId: userCode, userName, deptname, deptNo }
    if (payType === '2') {
      const due = books().bills.find((bill) => bill.payType === '2' && bill.userCode === userCode && !bill.paid)
      return { bean: due ? { ...due, ...person, deptName: deptname, SSStatus: 'Y' } : null, beans: [] }
    }
    if (payType !== '1') return { bean: person }
    settleRefunds(company)
    const home = residents(company).get(userCode)
    if (!home) return { bean: null }
    const problem = renewalProblem(company, { userCode, leasetermStart: home.leaseEnd })
    if (problem) return refuse(problem)
    const { fileNo: fileno, roomNo, bedNo: bedNumber, leaseEnd: leasetermStart, rent: realRent } = home
    return { bean: { ...person, fileno, fileNo: fileno, roomNo, bedNumber, leasetermStart, realRent } }
  })

  /** The order for a request, with the company's own amounts and data, or why it is refused. */
  function ordered(sent: Record<string, string>): Partial<Bill> | string {
    const payType = sent.payType as PayType
    const one = employeeOf(sent.userCode)
    const common = {
      payType,
      userCode: sent.userCode ?? '',
      userName: one?.name ?? '',
      draweeNo: employee(),
      draweeName: actor()!.name,
      paymentType: (sent.paymentType ?? '') as Bill['paymentType'],
      notes: sent.notes,
      qty: '1',
    }
    if (payType === '4') {
      const { company: unit = '', cardNo = '', linkmanTel = '' } = sent
      if (!unit && !cardNo && !sent.userCode) return '请填写公司名称或卡号'
      const onBehalf = sent.notes?.startsWith('代补卡')
      const paymentMoney = onBehalf ? '30' : sent.paymentMoney === '100' ? '100' : '200'
      return { ...common, paymentMoney, company: unit, cardNo, linkmanTel }
    }
    if (!one || one.name !== sent.userName) return '员工号与姓名不符'
    if (payType === '3') return { ...common, paymentMoney: '30' }
    if (payType !== '1') return '没有这种业务'
    const home = residents(company).get(one.employeeNo)
    if (!home) return '没有该员工的住宿信息'
    const problem = renewalProblem(company, sent)
    if (problem) return problem
    const months = Math.min(Math.max(1, Number(sent.qty) || 1), 5)
    return {
      ...common,
      qty: String(months),
      paymentMoney: String(home.rent * months),
      roomNo: home.roomNo,
      bednumber: home.bedNo,
      fileno: home.fileNo,
      leasetermStart: home.leaseEnd,
      leasetermEnd: monthsAfter(home.leaseEnd, months),
    }
  }

  function applyForVehicle(sent: Record<string, string>) {
    if (sent.userCode !== employee()) return refuse('只能为本人申请')
    if (vehicleOf(company, employee())) return refuse('您已申请过车辆出入卡')
    const { czname, linkmanTel = '', carno = '', cartype, color } = sent
    if (carno.length < 3 || linkmanTel.replace(/\s/g, '').length !== 11) return refuse('请填写车牌号和手机号')
    const card = vehicleCard(employee(), { czname, linkmanTel, carno, cartype, color })
    return { bean: { billNo: books().add({ ...card, paymentType: '' }).billNo } }
  }

  main('paymentHistory/insertKrvxAppPaymentHistory', (sent) => {
    if (!actor()) return refuse('请先登录')
    if (sent.payType === '6') return applyForVehicle(sent)
    if (sent.payType === '2') {
      const known = books().bill(sent.billNo)
      if (!known) return confirmCheckIn(company, sent)
      if (known.userCode !== employee() && !may(company, 'dormitory')) return refuse('没有该订单')
      const problem = !known.paid && reschedule(known, sent)
      if (problem) return refuse(problem)
      if (sent.paymentType && !known.paid) known.paymentType = sent.paymentType as Bill['paymentType']
      return { bean: { billNo: known.billNo } }
    }
    const order = ordered(sent)
    if (typeof order === 'string') return refuse(order)
    if (order.paymentMoney !== sent.paymentMoney) return refuse(otherAmount)
    return { bean: { billNo: books().add(order as Bill).billNo } }
  })

  main('paymentHistory/updateKrvxAppPaymentHistory', (sent) => {
    const bill = books().bill(sent.billNo)
    if (!bill || bill.payType !== '2' || bill.userCode !== employee()) return refuse('没有该订单')
    if (bill.paid) return refuse('订单已支付，不能修改')
    const problem = reschedule(bill, sent)
    return problem ? refuse(problem) : {}
  })

  main('paymentHistory/getAll', ({ userCode }) => {
    if (!userCode || userCode !== employee()) return refuse('只能查询本人的缴费记录')
    const own = books().bills.filter((bill) => [bill.userCode, bill.draweeNo].includes(userCode))
    return {
      beans: own.map((bill) => ({
        ...bill,
        idcard: undefined,
        paymentStateName: bill.paid ? '已支付' : '未支付',
        paymentDate: bill.paid,
      })),
    }
  })

  /** An order for testing the channels, which can be paid repeatedly. */
  function trial() {
    const bill =
      books().bill('CS000001') ??
      books().add({ billNo: 'CS000001', payType: '3', userCode: '90001', paymentMoney: '0.01' })
    bill.paid = undefined
    return bill
  }
  main('wxpayController/wxAppPay', () => bare(orderString(company, trial(), '1')))
  main('wxpayController/H5', (_, { origin }) => ({
    object: { mweb_url: origin + cashierAddress(orderString(company, trial(), '1'), '1') },
  }))

  const strings = { '1': 'wxpayController/appPay', '2': 'alipay/pay2' } as const
  for (const [paymentType, action] of Object.entries(strings))
    main(action, ({ billNo }) => {
      const bill = billNo === 'CS000001' ? trial() : books().bill(billNo)
      const problem = !employee() ? '请先登录' : unpayable(company, bill)
      if (problem) return new Response(problem, { status: 409 })
      return bare(orderString(company, bill!, paymentType as keyof typeof channels))
    })
}

/** An employee's pending application or vehicle card, which was neither rejected nor refunded. */
export const vehicleOf = (company: Company, employeeNo: string) =>
  billsOf(company).bills.find(
    (bill) => bill.payType === '6' && bill.userCode === employeeNo && bill.crkState !== 'F' && !bill.refunded,
  )
