import dayjs from 'dayjs'
import { safe, webPage } from '../main/entry/web-page'
import { type Company, perCompany, refuse } from '../company'
import { colleagues, employeeOf, residents, staffOf } from '../shared/staff'
import { billsOf, monthsAfter, today } from './bills'
import { cashierAddress, orderString } from './cashier'
import { may } from './offices'
import { settleRefunds } from './refunds'

interface CheckInRequest {
  REQ_NO: string
  EMPLOYEE_NO: string
  NAME: string
  DEPT_NAME: string
  DEPT_NO: string
  DATE_WORK: string
  DATE_REQ: string
  DATE_START: string
  DATE_END: string
  PAY_MONEY: string
  STATUS: string
}
const monthlyRent = 200

/** The requests for beds. When the office confirms a request, it becomes an order. */
const requestsOf = perCompany((company) => {
  const requests: CheckInRequest[] = []
  function ask(employeeNo: string, ago = 0) {
    const one = employeeOf(employeeNo)!
    const asked = dayjs(company.now()).subtract(ago, 'day')
    const start = asked.add(3, 'day').format('YYYY-MM-DD')
    const request: CheckInRequest = {
      REQ_NO: `RZ${asked.format('YYMMDD')}${employeeNo}`,
      EMPLOYEE_NO: employeeNo,
      NAME: one.name,
      DEPT_NAME: one.deptName,
      DEPT_NO: one.deptNo,
      DATE_WORK: ago ? asked.subtract(2, 'day').format('YYYY-MM-DD') : staffOf(employeeNo).joined,
      DATE_REQ: asked.format('YYYY-MM-DD'),
      DATE_START: start,
      DATE_END: monthsAfter(start, 1),
      PAY_MONEY: String(500 + monthlyRent),
      // Red after some days.
      STATUS: ago > 3 ? '#b32d24' : '#1d2329',
    }
    requests.unshift(request)
    return request
  }
  const { add } = billsOf(company)
  function confirm({ REQ_NO, EMPLOYEE_NO, PAY_MONEY, DATE_START, DATE_END }: CheckInRequest) {
    requests.splice(0, requests.length, ...requests.filter((one) => one.REQ_NO !== REQ_NO))
    const stay = { leasetermStart: DATE_START, leasetermEnd: DATE_END }
    return add({ billNo: REQ_NO, payType: '2', userCode: EMPLOYEE_NO, paymentMoney: PAY_MONEY, ...stay })
  }
  const [paid, alsoPaid, due, ...waiting] = colleagues.slice(-6).map(({ employeeNo }, at) => ask(employeeNo, 6 - at))
  for (const request of [paid!, alsoPaid!]) Object.assign(confirm(request), { paid: today(company), paymentType: '1' })
  confirm(due!)
  void waiting
  return { requests, ask, confirm }
})

/** The office confirms a request, which becomes an order. */
export function confirmCheckIn(company: Company, { billNo, userCode }: Record<string, string>) {
  if (!may(company, 'dormitory')) return refuse('只有宿管人员可以确认')
  const { requests, confirm } = requestsOf(company)
  const request = requests.find((one) => one.REQ_NO === billNo && one.EMPLOYEE_NO === userCode)
  return request
    ? { returnMessage: '确认成功，等待支付押金', bean: { billNo: confirm(request).billNo } }
    : refuse('没有该申请')
}

/** Two houses; the room numbers of one contain a hyphen. */
const rooms = ['A', 'B-'].flatMap((house) =>
  [1, 2, 3, 4, 5, 6].flatMap((floor) =>
    Array.from({ length: 20 }, (_, at) => `${house}${floor}${String(at + 1).padStart(2, '0')}`),
  ),
)
const beds = rooms.flatMap((room) => ['1', '2', '3', '4'].map((bed) => ({ room, bed })))
function freeBeds(company: Company) {
  settleRefunds(company)
  const taken = new Set([...residents(company).values()].map(({ roomNo, bedNo }) => `${roomNo}-${bedNo}`))
  return beds.filter(({ room, bed }, at) => at % 6 !== 5 && !taken.has(`${room}-${bed}`))
}

export default (company: Company) => {
  const { app, main, section, people } = company
  const books = () => billsOf(company)
  const office = () => may(company, 'dormitory')
  const none = refuse('只有宿管人员可以查看')

  main('paymentHistory/getUnCheckInConfirm', () => (office() ? { beans: requestsOf(company).requests } : none))
  main('paymentHistory/getCheckInRegister', () => {
    if (!office()) return none
    requestsOf(company)
    const waiting = books().bills.filter((bill) => bill.payType === '2' && !bill.confirmed)
    return {
      beans: waiting.map((bill) => {
        const { deptName: DEPT_NAME, deptNo: DEPT_NO } = employeeOf(bill.userCode)!
        const { billNo, userCode, userName, paymentMoney: payMoney, leasetermStart, leasetermEnd } = bill
        const paymentStateName = bill.paid ? '已支付' : '未支付'
        const stay = { dateStart: leasetermStart, dateEnd: leasetermEnd }
        return { billNo, userCode, userName, DEPT_NAME, DEPT_NO, payMoney, ...stay, paymentStateName }
      }),
    }
  })
  main('paymentHistory/getCheckInById', ({ billNo, userCode }) => {
    if (!office()) return none
    const bill = books().bill(billNo)
    if (!bill || bill.userCode !== userCode) return refuse('没有该入住信息')
    if (!bill.paid) return refuse('尚未支付，不能登记')
    const { name, deptNo, deptName } = employeeOf(userCode)!
    const { male, idNumber, married, relative } = staffOf(userCode)
    return {
      bean: {
        fileno: `SS${userCode}`,
        isNew: 'Y',
        NAME: name,
        CARD_NUMBER: idNumber,
        DEPT_NO: deptNo,
        deptnote: deptName,
        SEX: male ? '0' : '1',
        EMPLOYEE_NO: userCode,
        OFFICE_TEL: people.find((one) => one.employeeNo === userCode)?.phone ?? `138000${userCode}`,
        MARRIAGE_STATUS: married ? 'Y' : 'N',
        DATE_START: bill.leasetermStart,
        DATE_END: bill.leasetermEnd,
        CONTACTS: relative.name,
        RELATION_TEL: relative.phone,
        PAY_MONEY: bill.paymentMoney,
      },
    }
  })
  main('paymentHistory/selectInfo', () => {
    if (!office()) return none
    const free = freeBeds(company).map(({ room, bed }) => ({ roomBed: `${room}-${bed}`, ROOMNO: room, BEDNUMBER: bed }))
    return { beans: free.length ? free : null }
  })
  main('paymentHistory/insertDormRegister', ({ billNo, userid = '', roomno = '', bednumber = '', fileno = '' }) => {
    if (!office()) return none
    const bill = books().bill(billNo)
    if (!bill || bill.userCode !== userid) return refuse('没有该入住信息')
    const home = residents(company).get(userid)
    if (bill.confirmed) return refuse(`${bill.userName}已登记入住${home?.roomNo}-${home?.bedNo}`)
    if (!bill.paid) return refuse('尚未支付，不能登记')
    if (!roomno || !bednumber) return refuse('请选择房间号-床位号')
    if (!freeBeds(company).some(({ room, bed }) => room === roomno && bed === bednumber))
      return refuse(`${roomno}-${bednumber}已有人入住`)
    const stay = { since: bill.leasetermStart!, leaseEnd: bill.leasetermEnd!, rent: monthlyRent }
    residents(company).set(userid, { roomNo: roomno, bedNo: bednumber, fileNo: fileno, ...stay })
    Object.assign(bill, { confirmed: today(company), roomNo: roomno, bednumber, fileno })
    return { returnMessage: `${bill.userName}已登记入住${roomno}-${bednumber}` }
  })

  main('paymentHistory/getUnRentsConfirm', ({ userCode = '' }) => {
    if (!office()) return none
    const typed = userCode.trim()
    const waiting = books().bills.filter((bill) => bill.payType === '1' && bill.paid && !bill.confirmed)
    return { beans: waiting.filter((bill) => bill.userCode.includes(typed)) }
  })
  main('paymentHistory/RentsConfirm', ({ billNo = '' }) => {
    if (!office()) return refuse('只有宿管人员可以确认')
    const chosen = billNo.split(',').map((one) => books().bill(one))
    if (chosen.some((bill) => !bill?.paid || bill.payType !== '1')) return refuse('没有该续租信息')
    if (chosen.some((bill) => bill!.confirmed)) return refuse('所选续租已确认过')
    for (const bill of chosen) {
      const home = residents(company).get(bill!.userCode)
      if (home) home.leaseEnd = bill!.leasetermEnd!
      bill!.confirmed = today(company)
    }
    return {}
  })

  const pageOf = (text: string) =>
    webPage('宿舍', `<section><p>${safe(text)}</p><a href="/sandbox#payments">返回试用公司</a></section>`)
  app.post('/sandbox/check-in/ask', async (c) => {
    const employeeNo = new URLSearchParams(await c.req.text()).get('employeeNo') ?? ''
    if (!homeless().some((one) => one.employeeNo === employeeNo)) return pageOf('没有办成：已有床位或已申请')
    const { NAME } = requestsOf(company).ask(employeeNo)
    return pageOf(`${NAME}的入住申请已提交，等待 10021 确认`)
  })
  app.post('/sandbox/check-in/pay', async (c) => {
    const bill = books().bill(new URLSearchParams(await c.req.text()).get('billNo') ?? '')
    if (!bill || bill.paid) return pageOf('该押金已支付')
    return c.redirect(cashierAddress(orderString(company, bill, '1'), '1'), 303)
  })
  function homeless() {
    const asked = requestsOf(company).requests.map((one) => one.EMPLOYEE_NO)
    const open = books().bills.flatMap((bill) => (bill.payType === '2' && !bill.confirmed ? [bill.userCode] : []))
    return [...people, ...colleagues].filter(
      ({ employeeNo }) => !residents(company).has(employeeNo) && ![...asked, ...open].includes(employeeNo),
    )
  }
  section('宿舍新入住', () => {
    const ask = homeless().map(
      (one) => `<option value="${one.employeeNo}">${one.employeeNo} ${safe(one.name)}</option>`,
    )
    const due = books().bills.filter((bill) => bill.payType === '2' && !bill.paid)
    const toPay = due.map(
      (bill) => `<option value="${bill.billNo}">${safe(bill.userName)} ${bill.paymentMoney}元</option>`,
    )
    return `<form id="payments" method="post" action="/sandbox/check-in/ask">
        <select name="employeeNo" aria-label="员工">${ask.join('')}</select><button>申请床位</button></form>
      <small>申请由 10021 在“新入住申请确认”中确认，然后在这里支付押金。</small>
      ${toPay.length ? `<form method="post" action="/sandbox/check-in/pay"><select name="billNo" aria-label="押金">${toPay.join('')}</select><button>支付押金</button></form>` : ''}`
  })
}
