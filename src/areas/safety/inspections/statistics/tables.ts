/*
 * Defines the statistics tables as data: where the rows come from, which columns they have, how
 * the total is formed and what a tap on a department opens. A page picks an entry of `tables`,
 * builds the request from `action` and `fields`, and shows the `Figures` it gets. `opens` then
 * hands the department, and for some tables the period, to the next page, which receives them as
 * parameters. That makes chains such as `coverage`, `coverageOfDepartment`, `coverageOfWorkArea`.
 * The two monthly tables at the end are columns only.
 */
import { type Fields, path } from '@/core/backends'
import { toFxedm as toPercent } from '@/core/helpers'
import { session } from '@/core/session'
import { equals, sum, toText } from '@/core/values'
import type { Params } from '@/phone/windows'
import type { Column } from '@/ui/tables/table'
import type { DangerParams, Figures } from './figures'
import { dangers, inspectionLog, riskRegister } from '../../actions'

/** The values of the fields on a statistics page. */
export interface Filter {
  startTime: string
  endTime: string
  hiddenDangerType: string
}

/** The parameters of a statistics page: a department, and the period of the table that opened it. */
export interface StatisticsParams {
  deptId?: string
  Sdate?: string
  Edate?: string
}

export interface Table {
  title: string
  /**
   * A function, so that the user's id or the department is read when the request is made, not when
   * this module loads.
   */
  action: (params: StatisticsParams) => string
  body?: 'json'
  /** The page has date fields; with `types` also a choice of the danger's type. */
  dates?: boolean
  types?: boolean
  fields?: (filter: Filter) => Fields
  columns: Column<Figures>[]
  /**
   * The cells must follow the order of `columns`, with the caption first. It needs at least one
   * row, because `dangers` reads the last one.
   */
  total?: (rows: Figures[]) => unknown[]
  /** The page that a tap on a department opens, if any. */
  opens?: (row: Figures, filter: Filter) => false | { page: string; id?: string; params: Params }
}

const department: Column<Figures> = { title: '部门', value: 'deptName', align: 'left' }
const count = (title: Column['title'], value: keyof Figures): Column<Figures> => ({ title, value, align: 'right' })
const percent = (share: unknown) => `${toPercent(share)}%`
const rate = (title: string, field: keyof Figures): Column<Figures> => ({
  title,
  value: (row) => percent(row[field]),
  align: 'right',
})
/**
 * Returns the sums in the order of the names, which the callers rely on when they destructure or
 * spread them.
 */
const sums = (rows: Figures[], ...fields: (keyof Figures)[]) => fields.map((field) => sum(rows, field))
/** A start that was not chosen is left out. */
const period = ({ startTime, endTime }: Filter) => ({ startTime: startTime || undefined, endTime })

/**
 * Not a whole `Table`: title and action come from the two entries that spread it.
 */
const tasks = {
  dates: true,
  columns: [
    department,
    count('任务总数', 'countTaskCount'),
    count('逾期数量', 'countTaskNum'),
    rate('完成率', 'countTaskCover'),
  ],
  // The rate comes from the sums: 40 tasks with 10 overdue give (40 - 10) / 40 = 0.75. Without
  // tasks it is undefined, which avoids 0 / 0.
  total(rows: Figures[]) {
    const [all = 0, overdue = 0] = sums(rows, 'countTaskCount', 'countTaskNum')
    return ['合计', all, overdue, percent(all ? (all - overdue) / all : undefined)]
  },
}

const coverage = {
  title: '风险点统计表',
  action: ({ deptId }: StatisticsParams) => riskRegister + path`/TaskDownTable/${deptId}`,
  columns: [department, count('风险点总数', 'riskCount'), rate('覆盖率', 'riskCover')],
  // Averaging the rows' rates would be wrong for units of different size: 9 of 10 and 0 of 90
  // points give 9 / 100 = 0.09, not 0.45. The covered points are summed for this only and have no
  // column.
  total(rows: Figures[]) {
    const [all = 0, covered = 0] = sums(rows, 'riskCount', 'coverCount')
    return ['合计', all, percent(all ? covered / all : undefined)]
  },
}
/**
 * Gives false for a row of another level, so that a tap opens nothing. The next table gets
 * `riskSubDeptId` as its `deptId`, not the row's own `deptId`.
 */
const below = (level: number, page: string, id?: string) => (row: Figures) =>
  equals(row.deptLevel, level) && { page, id, params: { deptId: row.riskSubDeptId } }

export const tables = {
  tasks: {
    ...tasks,
    title: '任务统计表',
    action: () => inspectionLog + path`/TaskTable/${session.userId}`,
    fields: period,
    // Passes the chosen dates on under the names of `StatisticsParams`, so that the department's
    // table can cover the same period.
    opens: ({ deptId, deptLevel }, { startTime, endTime }) =>
      equals(deptLevel, 2) && {
        page: 'TaskDownTable',
        params: { deptId: toText(deptId), Edate: endTime, Sdate: startTime },
      },
  },
  tasksOfDepartment: {
    ...tasks,
    title: '部门任务统计表',
    action: ({ deptId }) => inspectionLog + path`/TaskDownTable/${deptId}`,
    // Sends an empty start as it is, where `period` would leave it out.
    fields: ({ startTime, endTime }) => ({ startTime, endTime }),
  },
  coverage: {
    ...coverage,
    // Replaces the action from the spread, since the first table starts from the user; the two
    // beneath it keep the one by department.
    action: () => riskRegister + path`/TaskTable/${session.userId}`,
    opens: below(2, 'taskRiskCoverListByDeptId', 'TaskDownTable'),
  },
  coverageOfDepartment: { ...coverage, opens: below(3, 'taskRiskCoverListByWorkAreaId') },
  coverageOfWorkArea: coverage,
  risks: {
    title: '风险列表',
    action: () => riskRegister + path`/riskTableList/${session.userId}`,
    body: 'json',
    columns: [
      department,
      count(['风险', '总数'], 'riskCount'),
      count(['重大', '风险'], 'heightRisk'),
      count(['较大', '风险'], 'higher'),
      count(['一般', '风险'], 'generalRisk'),
      count(['低', '风险'], 'lowRisk'),
    ],
    // Opens for a row of whatever level, and names the department `factoryId`.
    opens: ({ deptId }) => ({ page: 'RiskStatisticsList', params: { factoryId: toText(deptId) } }),
  },
  dangers: {
    title: '隐患列表',
    action: () => riskRegister + path`/hiddenList/${session.userId}`,
    dates: true,
    types: true,
    fields: (filter) => ({ hiddenDangerType: filter.hiddenDangerType, ...period(filter) }),
    columns: [
      department,
      count('发现隐患数量', 'findHidden'),
      count('应整改数', 'zgHidden'),
      count('延期数', 'hiddenOverdueNum'),
      rate('整改率', 'hiddenDangersRectification'),
    ],
    // Each row contains the rate of the whole table.
    total: (rows) => [
      '合计',
      ...sums(rows, 'findHidden', 'zgHidden', 'hiddenOverdueNum'),
      percent(rows.at(-1)!.countTaskDoneNum),
    ],
    // The spread carries the dates and the type along, an empty start included; `satisfies` checks
    // that no parameter of the danger list is missing.
    opens: ({ deptId }, filter) => ({
      page: 'deptTransferList',
      params: { factoryId: toText(deptId), ...filter } satisfies DangerParams,
    }),
  },
  foundByMe: {
    title: '我发现的隐患',
    action: () => `${dangers}/findHiddenList`,
    dates: true,
    // The action has no user in its path, so the id goes with the fields.
    fields: (filter) => ({ ...period(filter), findUser: session.userId }),
    columns: [department, count('物患', 'goods'), count('违章', 'disease'), count('合计', 'total')],
    total: (rows) => ['合计', ...sums(rows, 'goods', 'disease', 'total')],
    opens: ({ deptId }, { startTime, endTime }) => ({
      page: 'my-trouble-list',
      id: 'deptTransferList',
      params: { deptId: toText(deptId), startTime, endTime },
    }),
  },
} satisfies Record<string, Table>

/**
 * The last column builds its own text because it has a space before the sign, which `percent` does
 * not add.
 */
export const monthlyRisks: Column<Figures>[] = [
  department,
  count('风险点', 'countRiskNum'),
  rate('覆盖率', 'countRiskNumCover'),
  count('任务数', 'monthCount'),
  { title: '完成率', value: (row) => `${toPercent(row.countTaskCover)} %`, align: 'right' },
]
/**
 * `monthCount` is a number of dangers here, but of tasks in `monthlyRisks`.
 */
export const monthlyDangers = [
  department,
  count('隐患数', 'monthCount'),
  rate('整改率', 'hiddenTroubleCorrectionRate'),
  count('延期数', 'hiddenOverdueNum'),
]
