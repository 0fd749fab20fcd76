import dayjs from 'dayjs'
import { day } from '@/core/clock'
import { type Company, perCompany, refuse } from '../company'
import { sum } from '../shared/rows'
import { earnings } from '../shared/improvements'

/** What a medal is worth, in yuan. */
const medalPrice = 20
const gifts = [
  { name: '保温杯', price: 60 },
  { name: '毛巾礼盒', price: 40 },
]
/** The last day of each month on which prizes can be exchanged. */
const lastDay = 28

interface Exchange {
  empNo: string
  date: string
  medals: number
  amount: number
  remark: string
}
const text = (counts: number[], amount: number) =>
  `${gifts.map(({ name }, at) => `${name}${counts[at]}个`).join()},合计价值:${amount}元`

/** 10005 has exchanged medals in each of the last months. */
const exchangesOf = perCompany((company) =>
  Array.from({ length: 11 }, (_, at): Exchange => {
    const counts = at % 3 ? [0, 1] : [1, 0]
    const amount = at % 3 ? 40 : 60
    const date = dayjs(company.now())
      .startOf('month')
      .subtract(at + 1, 'month')
      .add(9, 'day')
    return { empNo: '10005', date: day(date), medals: amount / medalPrice, amount, remark: text(counts, amount) }
  }),
)

/** Employees exchange their medals for prizes. */
export function prizes(company: Company) {
  const { main, employee, now } = company
  const own = (empNo?: string) => exchangesOf(company).filter((one) => one.empNo === empNo)
  const isOpen = () => now().getDate() <= lastDay
  function account(empNo?: string) {
    const earned = sum(
      earnings(company).filter((one) => one.empNo === empNo),
      ({ medals }) => medals,
    )
    const spent = sum(own(empNo), ({ medals }) => medals)
    const [zongji, duihuan, shengyu] = [earned, spent, earned - spent].map((medals) => Number(medals.toFixed(2)))
    return { zongji, duihuan, shengyu, amt: Number((shengyu! * medalPrice).toFixed(2)) }
  }

  main('duihuan/getSurPlusList', ({ empNo }) => ({ beans: [account(empNo)] }))
  main('duihuan/getDuiHuanList', ({ empNo }) => ({
    beans: own(empNo).map(({ date, medals, amount, remark }) => ({
      riqi: date,
      goldmedal: medals,
      amt: amount,
      remark,
    })),
  }))
  main('duihuan/getGiftList', () => ({
    beans: isOpen()
      ? [
          {
            day: lastDay,
            gift_name: gifts[0]!.name,
            gift_price: gifts[0]!.price,
            gift_name1: gifts[1]!.name,
            gift_price1: gifts[1]!.price,
          },
        ]
      : [],
  }))
  main('duihuan/updateMedal', ({ empNo, aQty, bQty }) => {
    const counts = [Number(aQty), Number(bQty)]
    const amount = sum(gifts, (gift) => gift.price * counts[gifts.indexOf(gift)]!)
    if (!empNo || empNo !== employee()) return refuse('您没有此操作的权限')
    if (!isOpen()) return refuse('本月兑换期限已过！')
    if (!(amount > 0) || counts.some((count) => !Number.isInteger(count) || count < 0 || count > 5))
      return refuse('兑换数量不正确')
    if (own(empNo).some(({ date }) => date.slice(0, 7) === day(now()).slice(0, 7)))
      return refuse('您本月已经兑换过奖品')
    if (amount > account(empNo).amt) return refuse('您的剩余金额不足')
    const remark = text(counts, amount)
    exchangesOf(company).unshift({ empNo, date: day(now()), medals: amount / medalPrice, amount, remark })
    return {}
  })
}
