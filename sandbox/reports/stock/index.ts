/*
 * Answers queries on stock values, quantities and bills of materials, and adds their pages to the
 * menu. No stock is kept here: `closing` works out a month-end quantity from the material and the
 * month, and the value movements, class totals and item lists all build on it. `ofMonth` wraps the
 * two value reports, checks the month and passes on the warehouse ids, while `expand` walks the
 * bills of materials. As the figures are recalculated for a request, the reports agree with one
 * another as long as `chance` gives the same number for the same keys.
 */
import dayjs, { type Dayjs } from 'dayjs'
import type {
  BomLine,
  Material as MaterialRow,
  StockedMaterial,
  StoreStock,
  WarehouseStock,
} from '@/areas/reports/stock/records'
import { type Company, refuse } from '../../company'
import { chance } from '../../shared/random'
import { cutPage } from '../../shared/rows'
import { boms, type Material, materials, warehouses } from './materials'

const steels = { 钢板: '0101', 钢管: '0103', 圆钢: '0102' }
const classes = { ...steels, 焊材: '0105' }

export default ({ main, menu, now }: Company) => {
  /** The stock at the end of a month, from which all reports are calculated. */
  const closing = ({ no, usual }: Material, month: Dayjs) =>
    Math.round(usual * (0.9 + 0.2 * chance(no, month.format('YYYYMM'))))
  const sum = (list: Material[], month: Dayjs) => list.reduce((all, one) => all + closing(one, month), 0)
  const inStore = (store: string) => materials.filter((one) => one.store === store)

  /** The changes in value of some stores in a month, in ten thousand yuan. */
  function movements(NOTE: string, stores: string[], month: Dayjs): StoreStock {
    const text = month.format('YYYYMM')
    // Adds quantity times price over the materials of these stores and divides by 10,000: 50
    // pieces at 4,000 yuan come to 20.
    const worth = (quantity: (material: Material) => number) =>
      stores.flatMap(inStore).reduce((all, one) => all + quantity(one) * one.price, 0) / 1e4
    // The opening value is the closing value of the month before, so consecutive months join up
    // without a gap.
    const start = worth((one) => closing(one, month.subtract(1, 'month')))
    const end = worth((one) => closing(one, month))
    const got = worth((one) => one.usual * (0.25 + 0.3 * chance('in', one.no, text)))
    // An adjustment is either nothing or a loss of half a percent of the usual stock: a usual 400
    // gives -2.
    const adjusted = worth((one) => (chance('adjusted', one.no, text) > 0.9 ? -one.usual / 200 : 0))
    const two = (value: number) => Number(value.toFixed(2))
    // What was issued is the balancing figure: 100 at the start, 30 received, -0.5 adjusted and 95
    // at the end give 34.5. Rounding comes last, so the rounded figures can miss the balance by a
    // hundredth or so.
    return {
      NOTE,
      MONEYSTART: two(start),
      MONEYGET: two(got),
      MONEYPUT: two(start + got + adjusted - end),
      MONEYADJ: two(adjusted),
      MONEYEND: two(end),
      LAST_YEAR_QTY: two(worth((one) => closing(one, month.subtract(1, 'year')))),
    }
  }
  /** For actions that report on a month; future months are refused. */
  const ofMonth = (answer: (month: Dayjs, ids: string[]) => object[]) => (fields: Record<string, string>) => {
    // The first day of the month is what gets compared, so the current month passes although it
    // has not ended.
    const month = dayjs(`${fields.year}-${fields.month}-01`)
    if (!month.isValid() || month.isAfter(now())) return refuse('该月份还没有库存数据')
    // Without `parentId` the report covers all warehouses. Ids that match no warehouse drop out in
    // the filters of the two reports.
    return { beans: answer(month, fields.parentId ? fields.parentId.split(',') : warehouses.map(({ id }) => id)) }
  }

  main('stock/getStock', () => ({ beans: warehouses.map(({ id, name }) => ({ id, stockName: name })) }))
  main(
    'stock/getAllNum',
    ofMonth((month, ids) =>
      warehouses
        .filter(({ id }) => ids.includes(id))
        .map(({ id, name, stores }): WarehouseStock => {
          // Calculated over all stores together, not added up from the rounded store rows: two
          // stores of 1.004 show 1.00 each, but 2.01 here.
          const whole = movements(`${id} ${name}`, Object.keys(stores), month)
          return {
            stockName: whole.NOTE,
            moneyStart: whole.MONEYSTART,
            moneyGet: whole.MONEYGET,
            moneyPut: whole.MONEYPUT,
            moneyAdj: whole.MONEYADJ,
            moneyEnd: whole.MONEYEND,
            lastYearQty: whole.LAST_YEAR_QTY,
            stockInfo: Object.entries(stores).map(([no, note]) => movements(`${no} ${note}`, [no], month)),
          }
        }),
    ),
  )
  // A single warehouse is shown by store, several by warehouse.
  main(
    'stock/getZkInfo',
    ofMonth((month, ids) => {
      // Filtering the warehouses keeps their own order and counts a repeated id once, so one id
      // sent twice still leads to the view by store.
      const asked = warehouses.filter(({ id }) => ids.includes(id))
      return asked.length === 1
        ? Object.entries(asked[0]!.stores).map(([no, note]) => movements(note, [no], month))
        : asked.map(({ name, stores }) => movements(name, Object.keys(stores), month))
    }),
  )

  main('otherinquire/getThreePrincipalInfo', () => ({
    beans: Object.entries(classes).map(([MC, store]) => ({ MC, QTY: sum(inStore(store), dayjs(now())) })),
  }))
  main('otherinquire/getHalfInfo', () => ({
    beans: Object.values(steels).flatMap((store) =>
      [6, 5, 4, 3, 2, 1, 0].map((back) => {
        // The seven months of a store come oldest first, then those of the next store in the order
        // of `steels`. The rows carry no store number, so a reader depends on this order.
        const month = dayjs(now()).subtract(back, 'month')
        return { YUE: month.format('YYYYMM'), QTY: sum(inStore(store), month) }
      }),
    ),
  }))
  main('otherinquire/getHalfDetail', ({ itemClass = '' }) => ({
    beans: inStore(itemClass).map((one): StockedMaterial => ({
      itemNo: one.no,
      note: one.name,
      graphNo: one.graphNo,
      grade: one.grade,
      qty: closing(one, dayjs(now())),
    })),
  }))

  function placeOf(store: string) {
    // Relies on the material's store being a key in the `stores` of some warehouse; otherwise the
    // destructuring throws.
    const { name, stores } = warehouses.find((one) => store in one.stores)!
    return `${name}/${stores[store]}`
  }
  main('otherinquire/getItemInfo', (fields) => {
    const { itemNo = '', note = '', grade = '', graphNo = '' } = fields
    const found = materials.filter(
      (one) =>
        one.no.includes(itemNo) &&
        one.name.includes(note) &&
        one.grade.includes(grade) &&
        one.graphNo.includes(graphNo),
    )
    return {
      beans: cutPage(found, fields).map((one): MaterialRow => ({
        ITEM_NO: one.no,
        NOTE: one.name,
        GRADE: one.grade,
        GRAPH_NO: one.graphNo,
        KCL: closing(one, dayjs(now())),
        UNIT: one.unit,
        UNIT_PRICE: one.price,
        GET_ID: one.source,
        STOCK_LIST: placeOf(one.store),
      })),
    }
  })

  // The id follows from the item number alone, so an item has the same one as parent and as
  // component. A chance of 0.03125 gives PLM031250.
  const plm = (no: string) => `PLM${String(Math.floor(chance(no) * 1e6)).padStart(6, '0')}`
  // Goes depth first: a component is followed at once by its own components, one level deeper. An
  // item without an entry in `boms` ends its branch. `QTY_PER` refers to the direct parent and is
  // not multiplied down the levels. `boms` must not contain a cycle, since without a level limit
  // the recursion would not end.
  function expand(parent: string, level: number, deepest: number): BomLine[] {
    if (level > deepest) return []
    return (boms[parent] ?? []).flatMap(([no, quantity, scrap = 0, remark = '']) => {
      // A component in `boms` has to be listed in `materials` too, because its name, unit and
      // source are read from there.
      const child = materials.find((one) => one.no === no)!
      const line: BomLine = {
        CH: level,
        SUB_ITEM: no,
        ITEM_NOTE: child.name,
        LIST_TYPE: child.source === '采购' ? 'MF' : 'ZF',
        QTY_PER: quantity,
        UNIT: child.unit,
        SCRAP_PCT: scrap,
        GET_ID: child.source,
        AUDIT_TYPE: chance('audit', parent, no) > 0.15 ? 'Y' : 'N',
        COMMENTS: remark,
        ITEM_NO: parent,
        ITEM_PLMID: plm(parent),
        SUBITEM_PLMID: plm(no),
      }
      return [line, ...expand(no, level + 1, deepest)]
    })
  }
  main('otherinquire/getBomInfo', (fields) => {
    const { itemNo = '', levelNo = '' } = fields
    if (!itemNo) return refuse('请先选择物料')
    if (levelNo && !/^\d+$/.test(levelNo)) return refuse('层号应为数字')
    // No level, or 0, means all levels. The tree is expanded before paging because a page can
    // begin in the middle of a branch.
    return { beans: cutPage(expand(itemNo, 1, Number(levelNo) || Infinity), fields) }
  })

  const cells = {
    'house-sort': '库存查询',
    threePrincipalInfo: '主材库存',
    zcmx: '主材明细查询',
    'bom-info': '多级BOM展开查询',
  }
  for (const [page, text] of Object.entries(cells))
    menu('query', { id: `stock-${page}`, text, url: `count/${page}`, group: '生产与库存' })
}
