/*
 * Holds supplier registrations and purchase plans for a company and answers the actions that list,
 * open, add and review them. The two lists are linked: a plan stores the id of a registration,
 * which must have reached state 2 before a plan may name it. Handlers change the lists in place,
 * so they rely on procurement(company) giving the same object on later calls.
 */
import dayjs from 'dayjs'
import type { Plan, Supplier } from '@/areas/bidding/procurement/records'
import { dayTime } from '@/core/clock'
import { cutPage } from '../shared/rows'
import { type Company, perCompany, refuse } from '../company'
import { suppliers } from '../shared/steel'

export const materials = ['钢材', '密封件', '锻件', '胶管总成', '轴承', '油漆'].map((name, at) => ({
  id: String(at + 1),
  name,
}))
const appendices = ['送货须知', '包装与标识要求', '质量协议（2026版）'].map((mytitle, at) => ({
  id: String(at + 11),
  mytitle,
}))
const materialOf = (id?: string) => materials.find((one) => one.id === id)

/**
 * These fields also reach the client, because the handlers spread the whole stored plan into their
 * answers.
 */
interface StoredPlan extends Plan {
  supplierId: string
  noticeType: string
  appendix: string
}

const places = ['鲁北', '德恒', '运河', '泰山', '新源', '宏达', '长河']
const trades = ['钢铁贸易有限公司', '密封技术有限公司', '锻造厂', '液压胶管厂', '轴承商行', '涂料有限公司']
/**
 * The shared suppliers come first, then two firms for each place, with trades three apart: 鲁北 gets
 * 钢铁贸易有限公司 and 液压胶管厂.
 */
const companies = [...suppliers, ...places.flatMap((place, at) => [0, 3].map((n) => place + trades[(at + n) % 6]!))]

/** Both lists have the newest first. */
export const procurement = perCompany(({ now }) => {
  // Counts back from the company's clock, so ages stay the same whenever the data is built.
  const before = (hours: number) => dayjs(now()).subtract(hours, 'hour')
  const registrations = Array.from({ length: 32 }, (_, at): Supplier => {
    // The first 13 are unreviewed (0). Of the other 19, positions 16, 20, 24 and 28 get state 1
    // and the remaining 15 get state 2.
    const state = at < 13 ? 0 : at % 4 ? 2 : 1
    return {
      id: String(940 - at),
      state,
      name: '孙李许何吕施张孔曹严'[at % 10]! + ['晓东', '佳宁', '文博', '振国', '雅琴', '海涛', '明远'][at % 7]!,
      phone: `136${55_010_200 + at * 70_311}`,
      email: `contact${at + 1}@supplier.example`,
      company: companies[at % companies.length]!,
      supplierType: materials[at % materials.length]!.id,
      createTime: dayTime(before(at * 13 + 2)),
    }
  })
  // Keeps seeded plans to the rule that addBuyPlan enforces. The list must not be empty, since the
  // plans below take their supplier modulo its length.
  const agreed = registrations.filter(({ state }) => state === 2)
  const plans = Array.from({ length: 27 }, (_, at): StoredPlan => {
    const supplier = agreed[at % agreed.length]!
    const issued = before(at * 17 + 4)
    return {
      id: String(560 - at),
      state: at % 9 < 5 ? 0 : 1,
      teamNum: `${issued.format('YYYY')}-ZY${String(160 - at).padStart(3, '0')}`,
      // One has no kind of material.
      supplierType: at === 2 ? '' : supplier.supplierType,
      supplierId: supplier.id,
      deliverTime: issued.add(20 + (at % 15), 'day').format('YYYY-MM-DD'),
      createTime: issued.format('YYYY-MM-DD'),
      noticeType: '0,1',
      appendix: appendices[at % 3]!.id,
    }
  })
  // New ids start at 1001, above the seeded plan ids of 560 and lower, so they cannot collide.
  let lastId = 1000
  return { registrations, plans, nextId: () => String(++lastId) }
})

export function procurementPlans(company: Company) {
  const { main, actor, now } = company
  const stored = () => procurement(company)
  // A function, not a value, so that the actor is looked up anew for each request. Without an
  // actor the result is falsy and the action is denied.
  const mayBuy = () => actor()?.isAdmin || actor()?.roles.some((role) => role === 'purchase' || role === 'manager')
  const denied = refuse('您没有采购权限')
  // Cuts a page only when a page number is sent, but counts pages either way: 15 rows with the
  // default limit of 10 make 2 pages, and no rows make 0.
  const paged = <T>(rows: T[], fields: Record<string, string>) => ({
    beans: fields.pageNumber ? cutPage(rows, fields) : rows,
    bean: { totalPages: Math.ceil(rows.length / Number(fields.limit ?? 10)) },
  })

  main('cgjh/getAllBuyPlan2', (fields) => {
    // Request fields are text while states are numbers, hence the conversion. A request without a
    // state finds nothing.
    const found = stored().plans.filter(({ state }) => String(state) === fields.state)
    return paged(
      found.map((plan): Plan => ({ ...plan, supplierName: materialOf(plan.supplierType)?.name })),
      fields,
    )
  })
  main('cgjh/getByBPId', ({ id }) => {
    const plan = stored().plans.find((one) => one.id === id)
    if (!plan) return refuse('没有找到该采购计划')
    const supplier = stored().registrations.find((one) => one.id === plan.supplierId)
    const object: Plan = { ...plan, COMPANY: supplier?.company, SNAME: supplier?.name }
    return { object }
  })
  main('cgjh/stgetList', () => ({ beans: materials }))
  main('cgjh/stgetById', ({ id }) => {
    const found = materialOf(id)
    return found ? { object: found } : refuse('没有找到该物料种类')
  })
  main('cgjh/filelist', () => ({ beans: appendices }))

  main(
    'cgjh/addBuyPlan',
    ({ teamNum, supplierType = '', supplierId = '', noticeType = '', appendix = '', deliverTime }) => {
      if (!mayBuy()) return denied
      if (!teamNum || !deliverTime) return refuse('施工号和交付时间不能为空')
      if (!materialOf(supplierType)) return refuse('请选择物料种类')
      // Checked here on arrival, so an unreviewed or refused supplier is turned away whatever the
      // form offered.
      if (!stored().registrations.some(({ id, state }) => id === supplierId && state === 2))
        return refuse('请选择供应商')
      // Added at the front to keep the newest first.
      stored().plans.unshift({
        id: stored().nextId(),
        state: 0,
        teamNum,
        supplierType,
        supplierId,
        noticeType,
        appendix,
        deliverTime,
        createTime: dayjs(now()).format('YYYY-MM-DD'),
      })
      return { returnMessage: '发布成功' }
    },
  )

  main('cgjh/getAllSupplier2', (fields) =>
    paged(
      stored()
        .registrations.filter(({ state }) => String(state) === fields.state)
        .map((one): Supplier => ({ ...one, supplierName: materialOf(one.supplierType)?.name })),
      fields,
    ),
  )
  main('cgjh/getBySupplierId', ({ id }) => {
    const found = stored().registrations.find((one) => one.id === id)
    return found ? { object: found } : refuse('没有找到该供应商')
  })
  main('cgjh/checkSupplier', ({ id, state, checkTime = '' }) => {
    if (!mayBuy()) return denied
    const found = stored().registrations.find((one) => one.id === id)
    if (!found) return refuse('没有找到该供应商')
    // A review is final: any state other than 0 is refused, so a second reviewer with an old list
    // cannot overturn the first.
    if (found.state) return refuse('该供应商已审核，请刷新列表')
    // The time must end like the text of a JavaScript Date, for example ' GMT+0800 (CST)'; an ISO
    // time is refused. It is checked but not stored.
    if ((state !== '1' && state !== '2') || !/ GMT[+-]\d{4} \(.+\)$/.test(checkTime)) return refuse('审核内容不正确')
    found.state = state === '2' ? 2 : 1
    return {}
  })
}
