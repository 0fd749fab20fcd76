/*
 * Makes the sample trade of a steel supply company: fixed customers, suppliers and items, and
 * around them random sales, payments, contracts, purchases and stock. `steel` draws its random
 * figures from one seeded generator, and its records hold the customer and item objects
 * themselves, not their codes. Dates count back from the company's clock, so the same records move
 * along with the current day.
 */
import dayjs, { type Dayjs } from 'dayjs'
import { perCompany } from '../company'
import { dice } from './random'

/**
 * `items` refers to a store by its position here, so 1 means stock number 102; a store inserted
 * before the end would move the items behind it to other stores.
 */
export const stores = [
  { stockNo: '101', note: '钢板库' },
  { stockNo: '102', note: '型材库' },
  { stockNo: '103', note: '密封件库' },
  { stockNo: '104', note: '外购件库' },
]
const salespeople = ['陈建国', '马晓东', '何志刚', '宋佳怡']

/**
 * The other data of a customer follow from his position, so a new name belongs at the end, or the
 * codes after it change. `opening` is a multiple of 10,000 below 900,000: position 1 gives 7919 %
 * 90 = 89, so 890,000.
 */
export const customers = [
  '榆林东煤矿有限公司',
  '双河煤业集团物资分公司',
  '青峰煤矿机械修理厂',
  '北山矿业有限责任公司',
  '华岭能源装备有限公司',
  '金沟煤矿',
  '晋北重型机械厂',
  '长岭矿山设备有限公司',
  '新安煤业供应处',
  '南屯机电设备有限公司',
  '泰和液压件厂',
  '银河煤矿综采工区',
  '鲁中矿用钢材经销部',
  '宏远支架维修中心',
].map((name, at) => ({
  code: `K${1001 + at}`,
  name,
  salesman: salespeople[at % 4]!,
  opening: ((at * 7919) % 90) * 10000,
  address: `${['榆林市', '鄂尔多斯市', '大同市', '济宁市', '长治市'][at % 5]}矿山路${12 + at * 7}号`,
  bank: `${['矿区商业银行', '能源发展银行', '城乡合作银行'][at % 3]}第${at + 1}支行`,
  account: `6100200${String(4100 + at * 37)}000${String(580_210 + at * 911)}`,
  taxNo: `91610800MA6Y${String(100_300 + at * 271)}`,
  head: `${'高韩宋曹田杜任'[at % 7]}${['振东', '永强', '长河'][at % 3]}`,
  phone: `0912-${65_550_100 + at * 10}`,
  fax: `0912-${65_550_101 + at * 10}`,
  /** One customer has none. */
  email: at === 12 ? '' : `k${1001 + at}@customer.example`,
}))

export type Customer = (typeof customers)[number]

/**
 * Purchases take them in turn, so 90 purchases give each of the six suppliers 15.
 */
export const suppliers = [
  '江北钢铁销售有限公司',
  '津海特钢有限公司',
  '恒通密封科技有限公司',
  '豫西锻造有限公司',
  '盛达胶管制造有限公司',
  '安平轴承经营部',
]

/** [number, name, size, drawing, material, cost and sale price per unit, store, class] */
export const items = (
  [
    ['GB0010020', '中厚钢板', '20×2200×8000', '', 'Q690D', 5120, 5480, 0, '钢板'],
    ['GB0010030', '中厚钢板', '30×2200×8000', '', 'Q550D', 4860, 5190, 0, '钢板'],
    ['GB0010045', '特厚钢板', '45×2500×9000', '', 'Q690E', 5410, 5830, 0, '钢板'],
    ['GB0010016', '普通钢板', '16×2000×6000', '', 'Q355B', 3980, 4210, 0, '钢板'],
    ['XC0020110', '矿用工字钢', '11#', '', '20MnK', 4120, 4430, 1, '型材'],
    ['XC0020219', '无缝钢管', 'φ219×20', '', '27SiMn', 6230, 6710, 1, '型材'],
    ['XC0020377', '无缝钢管', 'φ377×36', '', '27SiMn', 6580, 7090, 1, '型材'],
    ['MF0030320', '立柱密封件', 'φ320', 'ZY12-03-07', '聚氨酯', 860, 1120, 2, '密封件'],
    ['MF0030200', '千斤顶密封件', 'φ200', 'ZY12-05-11', '聚氨酯', 410, 560, 2, '密封件'],
    ['WG0040025', '高压胶管总成', 'DN25×3m', 'JG25-3000', '钢丝缠绕', 265, 338, 3, '外购件'],
    ['WG0040131', '调心滚子轴承', '22326', '', 'GCr15', 1480, 1795, 3, '外购件'],
    ['WG0040500', '大流量安全阀', '500L', 'FAD500-50', '不锈钢', 930, 1240, 3, '外购件'],
  ] as const
).map(([no, note, grade, graph, material, cost, price, store, kind]) => ({
  no,
  note,
  grade,
  graph,
  material,
  cost,
  price,
  store: stores[store]!,
  kind,
}))
export type Item = (typeof items)[number]

/** The lowest price that needs no approval, for cash and for a bill of exchange. */
export const benchmarksOf = ({ price }: Item) => ({ cash: price, bill: Math.round(price * 102) / 100 })

/** Purchases, sales, payments and stock of the supply company up to today. */
export const steel = perCompany(({ now }) => {
  const today = dayjs(now())
  // All parts below share this generator, so the order of the draws counts, even that of
  // properties within an object. One more draw, or a longer list, changes every figure drawn after
  // it.
  const { number, pick } = dice(2026)
  const day = (date: Dayjs) => date.format('YYYY-MM-DD')
  // Both ends are possible, so 0 gives today. Each call uses up one draw.
  const within = (days: number) => today.subtract(number(0, days), 'day')

  const sales = Array.from({ length: 900 }, () => {
    const item = pick(items)
    // Between 96% and 106% of the list price, in whole yuan: 5480 gives 5261 to 5809, so some
    // sales lie below the list price.
    const price = Math.round(item.price * (number(96, 106) / 100))
    return {
      date: day(within(420)),
      customer: pick(customers),
      item,
      qty: number(1, 60),
      price,
      freight: number(0, 90),
    }
  })
  const payments = Array.from({ length: 260 }, () => ({
    date: day(within(420)),
    customer: pick(customers),
    money: number(5, 180) * 10000,
  }))
  const contracts = Array.from({ length: 120 }, (_, at) => {
    // Drawn first because `delivered` is a part of it: 50 ordered gives 0, 16, 25 or 50 delivered,
    // with 0 twice as likely as each of the others.
    const ordered = number(5, 120)
    return {
      no: `XS26${String(at + 1).padStart(4, '0')}`,
      date: day(within(160)),
      customer: pick(customers),
      item: pick(items),
      ordered,
      delivered: pick([0, 0, Math.floor(ordered / 3), Math.floor(ordered / 2), ordered]),
    }
  })
  const purchases = Array.from({ length: 90 }, (_, at) => {
    // One is signed today: the reports begin with the first of the month.
    const signed = today.subtract(at * 2, 'day')
    const lines = Array.from({ length: number(1, 4) }, () => {
      const ordered = number(40, 400)
      // `days` counts from the signature, as `term` does, so the two can be compared directly.
      const deliveries: { date: string; days: number; qty: number }[] = []
      let open = ordered
      // Delivers in parts until nothing is open, the next date lies ahead or there are 20
      // deliveries. The first comes after 5 to 20 days, the others 2 to 12 days apart.
      for (let days = number(5, 20); open > 0 && deliveries.length < 20; days += number(2, 12)) {
        const date = signed.add(days, 'day')
        // Deliveries up to today count. The three newest purchases, signed 0, 2 and 4 days ago,
        // have none, since the first takes at least five days.
        if (date.isAfter(today)) break
        // The open rest caps the quantity, so deliveries never exceed the order: 100 ordered with
        // draws of 60 and 70 gives 60 and 40.
        const qty = Math.min(open, number(10, 80))
        deliveries.push({ date: day(date), days, qty })
        open -= qty
      }
      return { item: pick(items), ordered, deliveries }
    })
    return {
      supplier: suppliers[at % suppliers.length]!,
      no: `CG26${String(at + 1).padStart(4, '0')}`,
      status: pick([2, 3, 3, 3, 6]),
      signed: day(signed),
      starts: day(signed.add(2, 'day')),
      /** Days allowed from the signature. */
      term: 30,
      lines,
    }
  })
  // The least stock equals the largest allocation, 20, so an item never has more allocated than it
  // has in stock.
  const stock = items.map((item) => ({ item, qty: number(20, 900), allocated: number(0, 20) }))
  // The last item has no benchmark price yet.
  const prices = items.slice(0, -1).map((item, at) => ({
    no: `JZ2026${String(at + 31).padStart(4, '0')}`,
    item,
    from: day(dayjs(today).startOf('month')),
    to: day(dayjs(today).endOf('month')),
    applied: day(dayjs(today).startOf('month').subtract(2, 'day')),
    by: pick(salespeople),
    verified: at % 4 ? 'Y' : 'N',
  }))
  return { sales, payments, contracts, purchases, stock, prices, suppliers }
})
