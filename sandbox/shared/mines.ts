/*
 * Makes sample contracts between the mines and their sellers, and the payments that follow from
 * them. The code tables come first; `mineSales` draws a mine for each contract, takes the seller
 * from that mine, then derives up to two payments from each contract. Every random figure is a
 * hash of a label and an index, so one more figure doesn't shift the others. Dates, and the
 * numbers built from them, move with the company's clock.
 */
import dayjs from 'dayjs'
import { chance } from './random'
import { perCompany } from '../company'

export const divisions = { X01: '煤机销售一处', X02: '煤机销售二处', X03: '配件销售处', X04: '外贸销售处' }
type Division = keyof typeof divisions
export const sellers: { no: string; name: string; chu: Division }[] = [
  { no: '10001', name: '陈建国', chu: 'X01' },
  { no: '11021', name: '马晓东', chu: 'X01' },
  { no: '11034', name: '许志远', chu: 'X02' },
  { no: '11052', name: '何丽娟', chu: 'X02' },
  { no: '11067', name: '邓海波', chu: 'X03' },
  { no: '11080', name: '林佳怡', chu: 'X04' },
]
export const areas = { '01': '陕北', '02': '内蒙古', '03': '山西', '04': '鲁南', '05': '境外' }
/** The mines, which are customers for hydraulic supports. */
export const mines: { code: string; name: string; area: keyof typeof areas; kind: string; seller: string }[] = [
  { code: 'C2001', name: '榆林东煤矿', area: '01', kind: 'A类', seller: '10001' },
  { code: 'C2002', name: '双河煤矿', area: '02', kind: 'A类', seller: '10001' },
  { code: 'C2003', name: '青峰煤矿', area: '03', kind: 'B类', seller: '11021' },
  { code: 'C2004', name: '白云沟煤业', area: '02', kind: 'A类', seller: '11034' },
  { code: 'C2005', name: '石门矿业', area: '03', kind: 'B类', seller: '11034' },
  { code: 'C2006', name: '红柳滩煤矿', area: '01', kind: 'A类', seller: '11052' },
  { code: 'C2007', name: '南屏煤电', area: '04', kind: 'C类', seller: '11067' },
  { code: 'C2008', name: '长岭矿机配件公司', area: '04', kind: 'C类', seller: '11067' },
  { code: 'C2009', name: '东方矿业（海外）', area: '05', kind: 'B类', seller: '11080' },
]
export const states = { '0': '录入', '1': '审核中', '2': '已审核', '3': '执行中', '4': '已完成' }
export const saleTypes = { '10': '整机', '20': '配件', '30': '大修', '40': '租赁' }
export const payments = { '1': '电汇', '2': '银行承兑', '3': '抵账' }

/**
 * The number must be in `sellers`: the `!` only quiets the type, and an unknown number still gives
 * undefined.
 */
export const seller = (no: string) => sellers.find((one) => one.no === no)!
/**
 * Draws a key and ignores the values. `chance` stays below 1, so the index stays in range: four
 * keys and a chance of 0.6 give floor(2.4) = 2, the third key.
 */
const pick = <T extends object>(from: T, ...words: unknown[]) =>
  Object.keys(from)[Math.floor(chance(...words) * Object.keys(from).length)] as keyof T & string

/** The contracts with the mines and their payments; `order` is a contract's construction number. */
export const mineSales = perCompany(({ now }) => {
  const today = dayjs(now()).startOf('day')

  /** Contracts of two years, one every four days, the newest first. A construction number returns in another year only. */
  const contracts = Array.from({ length: 180 }, (_, i) => {
    const customer = mines[Math.floor(chance('customer', i) * mines.length)]!
    const signed = today.subtract(i * 4, 'day')
    const type = customer.kind === 'C类' ? '20' : pick(saleTypes, 'type', i)
    // Age decides the state: contracts up to 20 days old (i = 5) get one of the first three, those
    // up to 236 days old (i = 59) are running, and older ones are finished.
    const state = i < 6 ? pick({ 0: 1, 1: 1, 2: 1 }, 'state', i) : i < 60 ? '3' : '4'
    // The serial in `order` repeats after 95 contracts, which is 380 days, so the year before it
    // always differs.
    return {
      no: `HT${signed.format('YYMM')}${String(900 - i).padStart(4, '0')}`,
      customer,
      seller: seller(customer.seller),
      type,
      state,
      order: type === '10' ? `SG${signed.format('YY')}${String(99 - (i % 95)).padStart(2, '0')}` : '',
      amount: Math.round((type === '20' ? 8 : 420) * (0.3 + 2 * chance('amount', i)) * 1e4) + i * 0.25,
      signed,
    }
  })
  /** The payments for them: one a month after the signature, and one after a year. */
  const received = contracts.flatMap((contract, i) =>
    [0.3, 0.55].flatMap((share, part) => {
      // 30% comes after 20 to 39 days and 55% after 360, so 15% of a contract stays unpaid.
      // Payments that would lie in the future are left out.
      const date = contract.signed.add(part ? 360 : 20 + Math.floor(chance('paid', i) * 20), 'day')
      if (date.isAfter(today)) return []
      // In ten thousand yuan.
      const amount = Math.round((contract.amount * share) / 100) / 100
      const confirmed = today.diff(date, 'day') > 5
      // `amount` replaces the contract's own, which is in yuan: 1,000,000 yuan at 30% becomes 30.
      return { ...contract, date, amount, kind: pick(payments, 'kind', i, part), confirmed }
    }),
  )
  received.sort((a, b) => a.customer.name.localeCompare(b.customer.name) || a.date.diff(b.date))

  return { contracts, received }
})
