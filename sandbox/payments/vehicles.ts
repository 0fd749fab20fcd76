import { type Company, refuse } from '../company'
import { employeeOf, staffOf } from '../shared/staff'
import { billsOf, parking } from './bills'
import { may } from './offices'
import { vehicleOf } from './orders'

export default (company: Company) => {
  const { main, employee } = company
  const books = () => billsOf(company)
  const office = () => may(company, 'cards')
  const full = (employeeNo: string) => ({ idcard: staffOf(employeeNo).idNumber })

  function cardRecord(userCode: string) {
    const one = employeeOf(userCode)
    if (!one || (userCode !== employee() && !office())) return refuse('没有该员工的信息')
    return { object: { userCode, userName: one.name, company: one.deptName, deptNo: one.deptNo, ...full(userCode) } }
  }
  main('paymentHistory/getCardNumber', ({ userCode = '' }) => cardRecord(userCode))
  main('paymentHistory/getcfcrk', ({ userCode = '' }) => {
    const open = vehicleOf(company, userCode)
    if (userCode === employee() && open)
      return refuse(open.paid ? '您已有车辆出入卡，不能重复申请' : '您的车辆出入卡申请正在办理')
    return cardRecord(userCode)
  })

  main('paymentHistory/getcrkList', () => {
    if (!office()) return refuse('只有卡务人员可以查看')
    return { beans: books().bills.filter((bill) => bill.payType === '6' && !bill.crkState) }
  })
  main('paymentHistory/getByBillNo2', ({ billNo }) => {
    const bill = books().bill(billNo)
    if (!bill || (!office() && bill.userCode !== employee())) return refuse('没有该申请')
    return { object: { ...bill, ...full(bill.userCode) } }
  })
  main('paymentHistory/updatecrkcw', ({ billNo, crkState, qty = '', userCode }) => {
    if (!office()) return refuse('只有卡务人员可以确认')
    const bill = books().bill(billNo)
    if (bill?.payType !== '6' || bill.userCode !== userCode) return refuse('没有该申请')
    if (bill.crkState) return refuse('该申请已处理过')
    if (crkState === 'F') bill.crkState = 'F'
    else if (!parking[qty]) return refuse('请选择押金类型')
    else Object.assign(bill, { crkState: 'Y', qty, paymentMoney: parking[qty] })
    return {}
  })
  main('paymentHistory/getcrkfk', ({ userCode = '' }) => {
    if (userCode !== employee()) return refuse('只能查询本人的车辆出入卡')
    const open = vehicleOf(company, userCode)
    return { beans: open && !open.paid ? [{ ...open, ...full(userCode) }] : [] }
  })
}
