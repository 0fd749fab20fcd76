/*
 * Defines the viewer's reports by code, together with the functions that produce their rows. Such
 * a function gets the current day and the company and returns rows by column title, with a date
 * beside them for the period filter. Sales, contracts and production are drawn from `dice`,
 * tenders take their totals from the estimates, and `byDepartment` adds up what `improved` lists.
 * Titles hold it all together: `merged`, `filters`, `detail` and `seenBy` look up values by the
 * exact title used in a row.
 */
import type { Dayjs } from 'dayjs'
import type { Company, Row } from '../../company'
import { estimateOf } from '../../approvals/documents/estimates'
import { dice } from '../../shared/random'
import { money, rate } from '../../shared/rows'
import { improvements, resultOf, stateOf, typeName } from '../../shared/improvements'
import type { Person } from '../../shared/people'

/** A report. Its rows contain the values by column title, and a date. */
interface Report {
  name: string
  group: string
  rows: (today: Dayjs, company: Company) => { date: string; row: Row }[]
  /** Is calculated at every request, since its data changes. */
  live?: boolean
  /** The employee whose list contains the row. */
  seenBy?: (row: Row, employee: Person) => boolean
  /** Titles of the columns whose equal cells merge. */
  merged?: string[]
  /**
   * The position matters: the viewer numbers the filters P1, P2 and so on, and conditions refer to
   * these codes.
   */
  filters?: { title: string; relation: '=' | 'like' }[]
  /** Further values for the detail page of a row. */
  detail?: (row: Row, company: Company) => Row
  roles?: string[]
}

const day = (date: Dayjs) => date.format('YYYY-MM-DD')
const mines = ['榆林东煤矿', '双河煤矿', '青峰煤矿', '北山煤矿', '华岭煤矿', '金沟煤矿', '长岭煤矿', '银河煤矿']
const regions = ['华北', '西北', '华东', '西南']
const products = [
  ['掩护式液压支架', 'ZY12000/28/64D', 'ZY12-00'],
  ['放顶煤支架', 'ZF15000/23/42D', 'ZF15-00'],
  ['端头支架', 'ZYT12000/25/55D', 'ZYT12-00'],
  ['立柱', 'φ400/φ290', 'ZY12-03'],
  ['推移千斤顶', 'φ200/φ140', 'ZY12-05'],
  ['电液控制系统', 'PM32', 'DK32-00'],
] as const
const workshops = ['机加工车间', '结构件车间', '电镀车间', '总装车间']
/**
 * Sales lines pick the salesperson by the index of the mine, so this list must be at least as long
 * as `mines`.
 */
const people = ['陈建国', '李慧敏', '王志强', '赵雪梅', '刘大伟', '孙立新', '周海燕', '吴国栋', '郑丽华']

/** Every line sold: 2,000 since the first of the month, and some of the months before. */
function soldLines(today: Dayjs) {
  const { number, pick } = dice(11)
  const first = today.startOf('month')
  const lines = Array.from({ length: 2600 }, (_, at) => {
    // On the 1st the difference is 0, so all 2,000 lines fall on that day. The other 600 lie 1 to
    // 60 days before the month.
    const date =
      at < 2000 ? first.add(number(0, today.diff(first, 'day')), 'day') : first.subtract(number(1, 60), 'day')
    const mine = number(0, mines.length - 1)
    // Steps of 40 with at most 24 numbers used keep the mines apart, so a contract belongs to a
    // single customer: mine 2 with a draw of 5 gives 85 and XS260085.
    const contract = `XS26${String(mine * 40 + number(1, 24)).padStart(4, '0')}`
    const [product, grade, graph] = pick(products)
    const [qty, price] = [number(1, 40), number(8, 900) * 1000]
    return {
      date: day(date),
      row: {
        区域: regions[mine % 4],
        客户名称: `${mines[mine]}有限公司`,
        合同号: contract,
        施工号: `SG26${String(number(1, 40)).padStart(2, '0')}`,
        产品名称: product,
        规格型号: grade,
        图号: graph,
        签订日期: day(date),
        '数量(台)': qty,
        '单价(元)': money(price),
        '金额(元)': money(qty * price),
        销售员: people[mine],
      } as Row,
    }
  })
  // Sorts by the merged columns first, from region down to contract, so that their equal cells end
  // up next to each other; the date orders the lines within a contract.
  const order = ({ row }: (typeof lines)[number]) =>
    [row['区域'], row['客户名称'], row['合同号'], row['签订日期']].join()
  // The key is built once per line and carried along, which spares building it again at each
  // comparison of the 2,600 lines.
  return lines
    .map((line) => ({ line, key: order(line) }))
    .sort((a, b) => (a.key < b.key ? -1 : 1))
    .map(({ line }) => line)
}

function contracts(today: Dayjs) {
  const { number, pick } = dice(12)
  // Every mine has a finished and an open contract, also on the 1st of a month.
  return Array.from({ length: 20 * mines.length }, (_, at) => {
    // Counts how often the mines have been gone through: contracts 0 to 7 are round 0, one for
    // each mine, and 8 starts round 1.
    const round = Math.floor(at / mines.length)
    // Two rounds share a day, so an open and a finished contract of a mine have the same date:
    // rounds 0 and 1 today, 2 and 3 three days ago, 18 and 19 27 days ago.
    const date = day(today.subtract(3 * Math.floor(round / 2), 'day'))
    const ordered = number(2, 60)
    // Odd rounds are delivered in full. In even ones nothing or half is sent, rounded down: of 7
    // ordered, 0 or 3. As at least 2 are ordered, half stays below the whole and the contract
    // stays open.
    const sent = round % 2 ? ordered : pick([0, Math.floor(ordered / 2)])
    const row = {
      主键: `HT${26000 + at}`,
      合同号: `HT${26000 + at}`,
      客户名称: `${mines[at % mines.length]}有限公司`,
      合同数量: ordered,
      发货数量: sent,
      完成率: rate(sent, ordered),
      '合同金额(万元)': money(ordered * number(20, 90)),
      签订日期: date,
      状态: sent === ordered ? '已完结' : '<font color="#c8372d">未完结</font>',
    }
    return { date, row: row as Row }
  })
}

function production(today: Dayjs) {
  const { number, pick } = dice(13)
  return Array.from({ length: 180 }, (_, at) => {
    // Four rows make a day, one for each workshop, so the 180 rows cover 45 days back from today.
    const date = day(today.subtract(Math.floor(at / 4), 'day'))
    const planned = number(10, 80)
    // Output can beat the plan by up to 4 or miss it by up to 12. The lower limit is needed for
    // small plans: 10 - 12 would be -2.
    const done = Math.max(planned - number(-4, 12), 0)
    const row = {
      主键: `SC${1000 + at}`,
      日期: date,
      车间: workshops[at % 4],
      产品: pick(products)[0],
      计划: planned,
      完成: done,
      完成率: rate(done, planned),
      状态: done < planned ? '<font color="#c8372d">滞后</font>' : '正常',
    }
    return { date, row: row as Row }
  })
}

/** The employees' improvements, without drafts. */
const improved = (_: Dayjs, company: Company) =>
  improvements(company)
    .records.filter((one) => stateOf(one) !== 'draft')
    .map((one) => {
      // An author who is not found leaves the name empty instead of failing.
      const { name = '', deptName } = company.person(one.genEmp) ?? {}
      const result = resultOf(one)
      // Score and medals stay empty until there is a result; `byDepartment` counts such an empty
      // cell as 0. The `draft` entry completes the states, although drafts have been filtered out
      // above.
      const row = {
        主键: one.id,
        改善编号: one.id,
        改善课题: one.name,
        类别: typeName(one),
        提案人: name,
        部门: deptName,
        提交日期: one.genDate,
        状态: { waits: '审批中', agreed: '已审批', refused: '已驳回', draft: '' }[stateOf(one)],
        得分: result?.total ?? '',
        奖章: result?.medals ?? '',
      }
      return { date: one.genDate, row: row as Row }
    })

/** Improvements and medals by department, the most successful one first. */
const byDepartment =
  (show: (name: string, count: number, medals: number, place: number, staff: number) => Row) =>
  (today: Dayjs, company: Company) => {
    // The last day of the previous month stands for the whole month: its first seven characters
    // select the improvements, and the rows appear in periods that include this day.
    const date = day(today.startOf('month').subtract(1, 'day'))
    const all = improved(today, company).filter((one) => one.date.slice(0, 7) === date.slice(0, 7))
    const staff = (name: string) => company.people.filter((one) => one.deptName === name && !one.isAdmin).length
    // Departments are taken from the improvements found, so one without any in that month has no
    // row and no place.
    return [...new Set(all.map(({ row }) => row['部门'] as string))]
      .map((name) => {
        const own = all.filter(({ row }) => row['部门'] === name)
        return { name, count: own.length, medals: own.reduce((sum, { row }) => sum + Number(row['奖章']), 0) }
      })
      .sort((a, b) => b.medals - a.medals)
      .map(({ name, count, medals }, at) => ({ date, row: show(name, count, medals, at + 1, staff(name)) }))
  }

const tenders = (today: Dayjs) =>
  mines.map((mine, at) => {
    const date = day(today.subtract(at * 5 + 1, 'day'))
    // These ids, ending in 10 to 17, must exist among the estimates, as the next step reads their
    // lines without a check. The same id leads to the cost lines of `getZjcs`.
    const id = `CS202603${10 + at}`
    // The last line of an estimate is taken as its total.
    const total = estimateOf(id)!.lines.at(-1)!
    const row = {
      主键: id,
      测算名称: at % 2 ? 'ZF8000/18/35 放顶煤支架' : 'ZY12000/28/64D 掩护式液压支架',
      招标编号: id.replace('CS', 'TB'),
      招标单位: `${mine}有限公司`,
      招标日期: date,
      数量: 120 - at * 9,
      '单重(吨)': total.NET_WEIGHT,
      '吨成本(元)': total.CB,
    }
    return { date, row: row as Row }
  })

/**
 * The code is the `reportCode` of requests and the `butCode` of the menu entry. Rows need a 主键 for
 * the detail page to find them.
 */
export const reports: Record<string, Report> = {
  XSMX: {
    name: '销售明细表',
    group: '销售与合同',
    rows: soldLines,
    merged: ['区域', '客户名称', '合同号'],
    filters: [
      { title: '客户名称', relation: 'like' },
      { title: '合同号', relation: '=' },
      { title: '产品名称', relation: 'like' },
    ],
  },
  HTCX: {
    name: '合同执行查询',
    group: '销售与合同',
    rows: contracts,
    filters: [{ title: '客户名称', relation: 'like' }],
    detail: (row) => ({ 付款方式: '预付30%，发货前付60%，\n质保金10%', 备注: `${row['客户名称']}框架协议内订单` }),
  },
  ZNBJCX: { name: '支架内部报价查询', group: '销售与合同', rows: tenders },
  SCRB: {
    name: '生产日报表',
    group: '生产与库存',
    rows: production,
    filters: [{ title: '车间', relation: 'like' }],
    // Taking the remainder keeps the index within the list and ties the name to the row: a plan of
    // 20 with nine people gives index 2 at each request.
    detail: (row) => ({ 班组长: people[row['计划'] % people.length], 说明: '早班、中班合并统计\n不含返修件' }),
  },
  WDGS: {
    name: '我的改善',
    group: '精益管理',
    live: true,
    rows: improved,
    // Compares names, because the row contains the proposer's name and not the employee number.
    seenBy: ({ 提案人 }, { name }) => 提案人 === name,
    // Looks the improvement up again, since its texts are not in the row. Kinds without a before
    // or after note show the problem and the lasting measure instead.
    detail: (row, company) => {
      const { texts } = improvements(company).records.find(({ id }) => id === row['主键'])!
      return { 改善前: texts.beforeNote ?? texts.problemNote, 改善后: texts.afterNote ?? texts.foreverNote }
    },
  },
  WDPM: {
    name: '改善排名',
    group: '精益管理',
    live: true,
    rows: byDepartment((name, count, medals, place) => ({ 名次: place, 部门: name, 改善数: count, 奖章数: medals })),
  },
  BMRJ: {
    name: '部门人均改善',
    group: '精益管理',
    live: true,
    rows: byDepartment((name, count, _, __, staff) => ({
      部门: name,
      改善数: count,
      人数: staff,
      人均: (count / staff).toFixed(2),
    })),
  },
  GSGS: {
    name: '公司改善汇总',
    group: '精益管理',
    live: true,
    rows: byDepartment((name, count, medals) => ({ 部门: name, 改善数: count, 奖章数: medals })),
  },
}
