import type { EChartsOption } from 'echarts'
import type { Fields, Reply } from '@/core/backends'
import { toAmount, toText } from '@/core/values'
import type { Role } from '../../role'
import type { Extra } from './filter'

/** The figures of a work area; each chart shows some of them. */
export interface AreaFigures {
  workDesc: string
  /** Checks: all, those with an open exception, those not done. */
  checkCount?: number
  noProcess?: number
  noCompleteCount?: number
  /** Plans, in percent: done, and sent back at least once. */
  WCL?: number
  ZGL?: number
  /** Repairs: done, and by their causes. Those not done are `noCompleteCount`. */
  completeCount?: number
  normal?: number
  opAccident?: number
  sweep?: number
}

export interface Chart {
  title: string
  action: string
  fixed?: Fields
  extras?: Extra[]
  /** The bars of each work unit: their names in the legend, and their fields. */
  measures: Record<string, keyof AreaFigures>
  /** What a reply must have, in addition to `beans`, to be drawn. */
  needs?: (reply: Reply) => unknown
}

export const charts = {
  checks: {
    title: '点检统计',
    action: 'product/checkrecord/checkStatistics',
    measures: { 应该点检数量: 'checkCount', 未处理数量: 'noProcess', 未检数量: 'noCompleteCount' },
  },
  plans: {
    title: '计划保养统计',
    action: 'product/plan/maintStatistics',
    fixed: { type: 1 },
    extras: ['machineId'],
    measures: { 完成率: 'WCL', 整改率: 'ZGL' },
    needs: (reply) => reply.object,
  },
  repairs: {
    title: '故障统计',
    action: 'produce/repair/repairStatistics',
    measures: {
      已完成: 'completeCount',
      未完成: 'noCompleteCount',
      正常损耗: 'normal',
      操作事故: 'opAccident',
      清扫润滑: 'sweep',
    },
  },
} satisfies Record<string, Chart>

/** The filter for the figures that a role may see: all, its factory's or its work area's. Other roles get no chart. */
export function scopeOf({ roleCode, factoryId, workId }: Role = {}) {
  const is = (...codes: string[]) => codes.includes(roleCode ?? '')
  if (is('sbzg', 'sbbz', 'wxzr')) return {}
  if (is('plantManage')) return { factoryId: toText(factoryId) }
  if (is('jx_maintainer', 'dq_maintainer', 'maintainer', 'gqzg'))
    return { factoryId: toText(factoryId), workId: toText(workId) }
}

/** Pixels that a work unit needs for its bars and its name. */
export const groupWidth = 64
/**
 * Bars show their values, since the axis scrolls out of view. With more bars than this the labels get slow; a tap shows
 * the value.
 */
const mostLabels = 60

export const bars = ({ measures }: Chart, rows: AreaFigures[]): EChartsOption => ({
  animation: false,
  // Fixed margins: computing them from the labels would lay out every label twice.
  grid: { left: 40, right: 8, top: 24, bottom: 72, outerBoundsMode: 'none' },
  tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
  xAxis: {
    type: 'category',
    data: rows.map((row) => toText(row.workDesc)),
    // Two characters a line, so that a long name fits under its bars.
    axisLabel: { interval: 0, formatter: (name: string) => name.match(/.{1,2}/gu)?.join('\n') ?? '' },
  },
  yAxis: { type: 'value', splitNumber: 10, minInterval: 1 },
  series: Object.entries(measures).map(([name, field]) => ({
    type: 'bar',
    name,
    barGap: '5%',
    barCategoryGap: '16%',
    barMaxWidth: 36,
    label: {
      show: rows.length * Object.keys(measures).length <= mostLabels,
      position: 'top',
      distance: 2,
      fontSize: 10,
    },
    data: rows.map((row) => toAmount(row[field])),
  })),
})
