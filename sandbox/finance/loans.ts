import dayjs from 'dayjs'
import type { BankAccount, Bill, Code, Repayment } from '@/areas/finance/loans/records'
import { day } from '@/core/clock'
import { chance } from '../shared/random'
import { cutPage } from '../shared/rows'
import { type Company, perCompany, refuse } from '../company'
import { mines } from '../shared/mines'
import { banks, provinces, staffOf } from '../shared/staff'
import { trips } from './trips'

interface StoredRepayment {
  amount: number
  date: string
  /** The date when it was entered. */
  entered: string
}
interface Loan {
  no: string
  empNo: string
  date: string
  amount: number
  purpose: string
  repayments: StoredRepayment[]
  /** The amount that was repaid before the sandbox started. */
  repaidBefore?: number
  /** Only for a tender. */
  tender?: { customer: string; date: string; section: string }
  /** The result of the tender. */
  result?: { won: boolean; announced: string; kept: boolean; fee: number; invoiced: string; entered: string }
  /** Borrowed since the sandbox started. */
  fresh?: boolean
}

const settlement: [code: string, desc: string][] = [
  ['01', '转账'],
  ['02', '现金'],
  ['03', '承兑汇票'],
]
const rows = (list: [code: string, desc: string][]) => ({ beans: list.map(([code, desc]): Code => ({ code, desc })) })
const purposes = ['投标保证金', '压架试验费', '履约保证金']
/** The limit of an employee, apart from the loans that the company starts with. */
const allowance = 60_000
const auditor = { name: '李慧敏', employeeNo: '10002' }

/** The date when finance audits an entry. */
const auditDay = (entered: string) => day(dayjs(entered).add(3, 'day'))

const loans = perCompany(({ now }): Loan[] =>
  Array.from({ length: 23 }, (_, at) => {
    const date = dayjs(now()).subtract(at * 9 + 3, 'day')
    const amount = (1 + Math.floor(chance('bond', at) * 20)) * 10_000
    const announced = day(date.add(12, 'day'))
    const old = at > 3
    return {
      no: `JK${date.format('YYYYMMDD')}${String(at + 11)}`,
      empNo: '10001',
      date: day(date),
      amount,
      purpose: purposes[at % 4 === 3 ? 1 : 0]!,
      tender: {
        customer: mines[at % mines.length]!.name,
        date: day(date.add(5, 'day')),
        section: `ZB-${date.format('YYMM')}-${101 + at * 7}`,
      },
      result: old
        ? {
            won: at % 3 === 0,
            announced,
            kept: at % 6 === 0,
            fee: at % 3 ? 0 : 3200,
            invoiced: at % 3 ? '' : announced,
            // One result was entered only yesterday, so it is not audited yet.
            entered: at === 4 ? day(dayjs(now()).subtract(1, 'day')) : day(date.add(14, 'day')),
          }
        : undefined,
      repayments: at > 5 ? [{ amount: amount / 2, date: announced, entered: announced }] : [],
      repaidBefore: at > 5 ? amount / 2 : 0,
    }
  }),
)
const repaid = ({ repayments }: Loan) => repayments.reduce((sum, { amount }) => sum + amount, 0)

export function loanDesk(company: Company) {
  const { main, menu, employee, actor, now } = company
  const all = () => loans(company)
  /** The limit in yuan, after the loans and repayments of an employee. */
  const limitOf = (empNo: string) =>
    all()
      .filter((one) => one.empNo === empNo)
      .reduce((sum, one) => sum + repaid(one) - (one.fresh ? one.amount : one.repaidBefore!), allowance)
  const notMine = refuse('只能操作本人的借款')

  main('personloan/getAccountMethodList', () => rows(settlement))
  main('personloan/getYinhangInfo', () => rows(Object.entries(banks)))
  main('personloan/getProvinceInfo', () => rows(provinces.map((name) => [name, name])))
  main('personloan/getCanLoanMoney', ({ empNo = '' }) =>
    empNo === employee() ? { bean: { count: limitOf(empNo) } } : notMine,
  )
  main('personloan/getPersonInfo', ({ empNo = '' }) => {
    if (empNo !== employee()) return notMine
    const { bank } = staffOf(empNo)
    if (!bank) return { bean: [] }
    const bean: BankAccount = {
      NAME: actor()!.name,
      DEPOSIT_BANK_NAME: bank.branch,
      DEPOSIT_ACCOUNTS: bank.cardNo,
      DEPOSIT_BANK_TYPE: bank.type,
      DEPOSIT_CITY: bank.city,
      DEPOSIT_PROVINCE: bank.province,
    }
    return { bean }
  })
  main('personloan/getBusinessNumberList', ({ nameInfo = '', ...page }) => {
    const found = trips(company).filter(({ people }) => people.some(({ name }) => name.includes(nameInfo)))
    const beans = found.map(({ no, people, tripAddr }): Code => ({
      code: no,
      desc: `${no} ${people.map(({ name }) => name).join('、')} ${tripAddr}`,
    }))
    return { beans: cutPage(beans, page) }
  })

  function borrow({
    userCode = '',
    moneyPlan,
    notes = '',
    customerName,
    bidDate = '',
    section = '',
    ...more
  }: Record<string, string>) {
    const amount = Number(moneyPlan)
    if (!(amount > 0)) return refuse('借款金额不正确')
    if (amount > limitOf(userCode)) return refuse(`借款金额超过可借额度 ${limitOf(userCode)} 元`)
    if (!settlement.some(([code]) => code === more.footCode)) return refuse('请选择结算方式')
    if (!banks[more.bankType!] || !provinces.includes(more.bankProvince!)) return refuse('银行信息不正确')
    if (more.contractNo && !trips(company).some(({ no }) => no === more.contractNo)) return refuse('出差单号不存在')
    all().unshift({
      no: `JK${dayjs(now()).format('YYYYMMDD')}${String(all().length + 11)}`,
      empNo: userCode,
      date: day(now()),
      amount,
      purpose: notes,
      repayments: [],
      tender: customerName ? { customer: customerName, date: bidDate, section } : undefined,
      fresh: true,
    })
    return { returnMessage: '提交成功' }
  }
  main('personloan/insertPersonLoan', (loan) =>
    loan.userCode && loan.userCode === employee() ? borrow(loan) : notMine,
  )

  const audited = (entered?: string) => !!entered && auditDay(entered) <= day(now())
  function billOf(loan: Loan): Bill {
    const { no, date, amount, purpose, tender, result } = loan
    const done = audited(result?.entered)
    return {
      BILL_NO: no,
      BILL_DATE: date,
      MONEYS: amount,
      BILL_TYPE: purpose,
      CUSTOMER_NAME: tender?.customer,
      BID_DATE: tender?.date,
      SECTION: tender?.section,
      BID_FLAG: result && (result.won ? 'Y' : 'N'),
      READ_DATE: result?.announced,
      AGREE_FLAG: result?.kept ? 'Y' : 'N',
      BID_MONEY: result?.fee,
      BID_FP_DATE: result?.invoiced,
      BID_DATE1: result?.entered,
      RE_MONEY_A: repaid(loan),
      FIN_BID: done ? 'Y' : 'N',
      FIN_BID_EMP_NAME: done ? auditor.name : '',
      FIN_BID_EMP: done ? auditor.employeeNo : '',
      FIN_BID_DATE: done ? auditDay(result!.entered) : '',
    }
  }
  const bonds = () => all().filter(({ tender, empNo }) => tender && empNo === employee())
  const bond = (no = '') => bonds().find((one) => one.no === no)
  /** "N" stands for no date. */
  const dateIn = (text = '') => (/^\d{4}-\d\d-\d\d$/.test(text) ? text : text === 'N' ? '' : undefined)

  main('workorder/getBidConList', ({ empNo, customerName = '', ...page }) => {
    if (empNo !== employee()) return notMine
    const found = bonds().filter(({ tender }) => tender!.customer.includes(customerName))
    return { beans: cutPage(found, page).map(billOf) }
  })
  main('workorder/updateBidConInfo', ({ idqtys = '', empNo }) => {
    if (empNo !== employee()) return notMine
    const changes = idqtys.split(',').map((entry) => {
      const [won, kept, announced, fee, invoiced, no, ...more] = entry.split('.')
      const loan = more.length ? undefined : bond(no)
      if (!loan) return `借款单 ${no ?? ''} 不存在`
      if (audited(loan.result?.entered)) return `借款单 ${no} 已审核，不能修改`
      const dates = [dateIn(announced), dateIn(invoiced)]
      if (dates.includes(undefined) || !/^\d+$/.test(fee ?? '')) return `借款单 ${no} 的内容不正确`
      const result = {
        won: won === 'Y',
        kept: kept === 'Y',
        announced: dates[0]!,
        invoiced: dates[1]!,
        fee: Number(fee),
      }
      return () => void (loan.result = { ...result, entered: day(now()) })
    })
    const wrong = changes.find((one) => typeof one === 'string')
    if (wrong) return refuse(String(wrong))
    for (const change of changes) if (typeof change === 'function') change()
    return { returnMessage: '保存成功' }
  })

  main('workorder/getBidConSubList', ({ billNo }) => {
    const loan = bond(billNo)
    if (!loan) return refuse('借款单不存在')
    return {
      beans: loan.repayments.map(({ amount, date, entered }): Repayment => {
        const done = audited(entered)
        return {
          BILL_NO: loan.no,
          RE_MONEY: amount,
          RE_DATE: date,
          RE_DATE1: entered,
          FIN_RE: done ? 'Y' : 'N',
          FIN_EMP_NAME: done ? auditor.name : '',
          FIN_RE_DATE: done ? auditDay(entered) : '',
        }
      }),
    }
  })
  main('workorder/insertBidConInfo', ({ billNos = '', empNo, billNo }) => {
    const loan = bond(billNo)
    if (empNo !== employee() || !loan) return notMine
    const sent = billNos ? billNos.split('.').map((row) => row.split(',')) : []
    if (
      sent.some(
        ([no, amount, date, ...more]) => more.length || no !== billNo || !/^\d+$/.test(amount!) || !dateIn(date),
      )
    )
      return refuse('回款明细的内容不正确')
    // Audited repayments cannot be changed.
    const kept = loan.repayments.filter(({ entered }) => audited(entered))
    const before = [...loan.repayments]
    const fresh = sent.flatMap(([, money, date]) => {
      const known = before.findIndex((one) => one.amount === Number(money) && one.date === date)
      const [one = { amount: Number(money), date: date!, entered: day(now()) }] =
        known < 0 ? [] : before.splice(known, 1)
      return kept.includes(one) ? [] : one
    })
    loan.repayments = [...kept, ...fresh]
    return { returnMessage: '保存成功' }
  })

  const cell = (url: string, text: string, roles?: string[]) =>
    menu('service', { id: url, text, group: '个人事务', url, roles })
  cell('service/jiekuan', '个人借款')
  cell('service/jiekuan1', '投标保证金申请', ['sales'])
  cell('service/bidcon', '投标保证金回款', ['sales'])
}
