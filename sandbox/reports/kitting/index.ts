/*
 * Answers the reports that compare planned with delivered parts for each support order,
 * calculating the figures on request instead of storing them. Everything rests on one calculation
 * that takes an order, a part and a date and spreads the required quantity evenly over forty days.
 * The handlers differ in which parts they add up and which date they ask about. Order starts are
 * counted back from the company's clock, so plans and deadlines move along with it.
 */
import dayjs from 'dayjs'
import type { DayKitting, KittingDay, KittingPart, OrderKitting, UnitKitting } from '@/areas/reports/stock/records'
import { type Company, refuse } from '../../company'
import { chance } from '../../shared/random'

/**
 * Here units is the number of supports in the order, and started tells how many days before today
 * its plan began.
 */
const orders = [
  { id: 'SG2601', model: 'ZY12000/28/63D', units: 120, started: 24 },
  { id: 'SG2602', model: 'ZF15000/23/42D', units: 96, started: 12 },
  { id: 'SG2603', model: 'ZYT12000/28/55D', units: 18, started: 8 },
]
const nodes = { N01: '结构件下线', N02: '立柱装配', N03: '千斤顶装配', N04: '电控配送', N05: '管路配送' }
/** The departments with their parts: number, name, starting point, quantity for one support. */
const units: { dept: string; person: string; parts: [string, string, keyof typeof nodes, number][] }[] = [
  {
    dept: '结构件分厂',
    person: '高振国',
    parts: [
      ['03010001', '顶梁', 'N01', 1],
      ['03010002', '掩护梁', 'N01', 1],
      ['03010003', '底座', 'N01', 1],
    ],
  },
  {
    dept: '油缸分厂',
    person: '宋文斌',
    parts: [
      ['03020001', '立柱 φ400', 'N02', 2],
      ['03020002', '推移千斤顶 φ200', 'N03', 1],
    ],
  },
  {
    dept: '液压电控公司',
    person: '梁晓燕',
    parts: [
      ['02030001', '支架控制器 ZDYZ', 'N04', 1],
      ['02030002', '压力传感器 GPD60', 'N04', 2],
    ],
  },
  { dept: '物资配送中心', person: '罗建平', parts: [['02010003', '高压胶管总成 KJR25', 'N05', 46]] },
]
/**
 * The first entry stands for no delay; the detail report picks from positions 1 to 4 and only for
 * parts that are behind.
 */
const reasons = ['', '毛坯到料晚', '设备检修', '等待探伤', '图纸变更']
/**
 * The length of every order's plan, counting the starting day as day one.
 */
const days = 40

export default ({ main, menu, now }: Company) => {
  const day = (date: dayjs.ConfigType) => dayjs(date).format('YYYY-MM-DD')
  const startOf = ({ started }: (typeof orders)[0]) => dayjs(now()).startOf('day').subtract(started, 'day')
  // An empty plan gives 0% instead of a division by zero.
  const percent = (part: number, whole: number) => (whole ? `${((part / whole) * 100).toFixed(1)}%` : '0%')

  /** The planned and delivered quantities of a part up to a day, and on that day. */
  function progress(order: (typeof orders)[0], [no, , , each]: (typeof units)[0]['parts'][0], date: string) {
    // For 120 supports with two of a part each, the total is 240, which makes six a day over the
    // forty days.
    const total = order.units * each
    // The day number is clamped, so the plan is 0 before the start and stays at the total after
    // day 40. With a total of 120, day 25 gives 75.
    const planned = (at: number) => Math.round((total * Math.min(Math.max(at, 0), days)) / days)
    // The starting day itself counts as day 1, hence the added one: an order started 24 days ago
    // is on day 25 today.
    const at = dayjs(date).diff(startOf(order), 'day') + 1
    // The pace is drawn from the order and the part, not from the date, so that one part is
    // measured by the same rate throughout its plan. Below 0.9 it counts as behind.
    const pace = 0.82 + 0.18 * chance(order.id, no)
    // Deliveries stop at today's day number, even when a later date is asked for, while the plan
    // runs on. With 75 planned and a pace of 0.91, 68.25 is rounded down to 68.
    const delivered = (to: number) => Math.floor(planned(Math.min(to, order.started + 1)) * pace)
    return {
      total,
      plan: planned(at),
      today: planned(at) - planned(at - 1),
      actual: delivered(at),
      actualToday: delivered(at) - delivered(at - 1),
      behind: pace < 0.9,
    }
  }
  // Adds up one figure over several parts, so pieces of different kinds are counted together.
  const add = (list: ReturnType<typeof progress>[], key: 'total' | 'plan' | 'today' | 'actual') =>
    list.reduce((all, one) => all + one[key], 0)
  // One day less than the length is added because the start is day one: an order started 24 days
  // ago ends 15 days from now.
  const deadline = (order: (typeof orders)[0]) => day(startOf(order).add(days - 1, 'day'))
  // Dates written as YYYY-MM-DD sort as text in calendar order, so plain comparison works. Both
  // end days are included, and an empty date matches no order.
  const runs = (order: (typeof orders)[0], date: string) => date >= day(startOf(order)) && date <= deadline(order)

  // Wraps a handler that needs an order: it looks up the order by orderId and refuses an unknown
  // one, so the wrapped function can count on having it.
  function ofOrder(answer: (order: (typeof orders)[0], fields: Record<string, string>) => object[]) {
    return (fields: Record<string, string>) => {
      const order = orders.find(({ id }) => id === fields.orderId)
      return order ? { beans: answer(order, fields) } : refuse('没有找到该施工号')
    }
  }

  main('eqmcheck/getFixtures', ({ sDate = '' }) => ({
    beans: orders
      .filter((order) => runs(order, sDate))
      .flatMap((order) =>
        units.map(({ dept, person, parts }): DayKitting => {
          // The share for a date is measured against the plan up to that date, not against the
          // whole order.
          const all = parts.map((part) => progress(order, part, sDate))
          const [plan, actual] = [add(all, 'plan'), add(all, 'actual')]
          return {
            dept,
            person,
            orderid: order.id,
            qty: add(all, 'today'),
            plan,
            actual,
            complete: percent(actual, plan),
          }
        }),
      ),
  }))
  main(
    'eqmcheck/getFixtures1',
    ofOrder((order): OrderKitting[] => {
      // Asking for the deadline covers the whole plan, while deliveries still end at today. The
      // percentage is therefore the delivered share of the full order.
      const all = units.flatMap(({ parts }) => parts.map((part) => progress(order, part, deadline(order))))
      const [sumqty, sumactual] = [add(all, 'total'), add(all, 'actual')]
      return [{ model: order.model, qty: order.units, sumqty, sumactual, lv: percent(sumactual, sumqty) }]
    }),
  )
  main(
    'eqmcheck/getFixtures2',
    ofOrder((order) =>
      units.map(({ dept, person, parts }): UnitKitting => {
        // The same calculation as for the whole order, but kept apart for each department.
        const all = parts.map((part) => progress(order, part, deadline(order)))
        const allactual = add(all, 'actual')
        const ptl = percent(allactual, add(all, 'total'))
        return { dept, person, time: deadline(order), allactual, ptl, orderid: order.id }
      }),
    ),
  )
  main('eqmcheck/getListinfo', () => ({ beans: Object.entries(nodes).map(([code, name]) => ({ code, name })) }))
  main('eqmcheck/getDept', () => ({ beans: units.map(({ dept }) => ({ dept })) }))
  // Lists single parts for one date. A node code of % or none at all selects the parts of every
  // node.
  main(
    'eqmcheck/getDetail',
    ofOrder((order, { sDate = '', nodeCode }) =>
      units
        .flatMap(({ parts }) => parts)
        .filter(([, , node]) => nodeCode === '%' || !nodeCode || node === nodeCode)
        .map((part): KittingPart => {
          const [mrlcode, mrlname, node] = part
          // Inside this function the name now means the part's progress and hides the company's
          // clock.
          const now = progress(order, part, sDate)
          return {
            name: nodes[node],
            mrlcode,
            mrlname,
            reason: now.behind ? reasons[1 + Math.floor(chance(order.id, mrlcode, 'why') * 4)] : '',
            planqty: now.total,
            todayplan: now.today,
            todayactual: now.actualToday,
            sumplan: now.plan,
            sumactual: now.actual,
          }
        }),
    ),
  )
  // Gives one row for each of the forty days, including those still to come. On future days the
  // plan keeps growing while deliveries stay level, so the percentage falls.
  main(
    'eqmcheck/getDetail1',
    ofOrder((order, { dept }) =>
      Array.from({ length: days }, (_, at): KittingDay => {
        const time = day(startOf(order).add(at, 'day'))
        const all = units
          .filter((unit) => dept === '%' || !dept || unit.dept === dept)
          .flatMap(({ parts }) => parts.map((part) => progress(order, part, time)))
        const [allqty, allreceive] = [add(all, 'plan'), add(all, 'actual')]
        return { time, qty: add(all, 'today'), allqty, allreceive, dcl: percent(allreceive, allqty), orderid: order.id }
      }),
    ),
  )

  menu(
    'query',
    { id: 'kitting-date', text: '总装配套(按日期)', url: 'count/fixtures', group: '生产与库存' },
    { id: 'kitting-order', text: '总装配套(按施工号)', url: 'count/fixtures1', group: '生产与库存' },
  )
}
