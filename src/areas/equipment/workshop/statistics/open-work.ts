import { type Fields, networkFailure, type Options } from '@/core/backends'
import { num2Str } from '@/core/codes'
import { words } from '@/core/values'
import { toast } from '@/phone/dialogs'
import type { Params } from '@/phone/windows'
import type { GlyphName } from '@/ui/menus/glyphs'
import type { Tone } from '@/ui/records/StateTag.vue'
import { progressTone } from '../../lists'
import type { Check, Finding } from '../../records'
import { attentionOf, mayUrgeCheck, mayUrgeFinding, urgeCheck, urgeFinding } from '../../urge'
import { type Repair, repairCard } from '../repairs/repairs'

/** A maintenance plan that is not finished. */
export interface OpenPlan {
  id: string
  machineId: string
  str01?: string
  progress?: number | string
}

interface OpenList<T> {
  title: string
  action: string
  fixed?: Fields
  options?: Options
  card: (row: T) => { icon: GlyphName; title: string; tag: string; tone?: Tone; details?: [string, unknown][] }
  /** What a tap opens: a page under `service/equipment/`, its parameters, and its window's id if that is not the path. */
  opens?: (row: T) => [page: string, params: Params, id?: string]
  urging?: { may: (row: T) => boolean; send: (row: T) => unknown }
  /** The list reloads when the page that it opened reports a change. */
  reloads?: boolean
}

/** Type-checks a list against its rows; the page then handles all lists alike. */
const listOf = <T>(list: OpenList<T>): OpenList<any> => list

export const openLists = {
  checks: listOf<Check>({
    title: '点检',
    action: 'product/checkrecord/getExcepCheckList',
    options: { method: 'POST' },
    card: (row) => ({
      icon: 'check',
      title: words`${row.machineId}【${row.str01}】`,
      ...attentionOf(row),
      details: [['点检日期', row.createDate]],
    }),
    urging: { may: mayUrgeCheck, send: urgeCheck },
  }),
  findings: listOf<Finding>({
    title: '巡检问题列表',
    action: 'product/inspection/getNoComplete',
    fixed: { status: 1 },
    card: (row) => ({
      icon: 'warning',
      title: words`【${row.machineId}】${row.str01}`,
      tag: num2Str('inspectionStatus', row.status),
      tone: progressTone(row.status),
      details: [['提交时间:', row.createDate]],
    }),
    opens: ({ id }) => ['inspection/detail', { id }, String(id)],
    urging: { may: mayUrgeFinding, send: urgeFinding },
    reloads: true,
  }),
  plans: listOf<OpenPlan>({
    title: '计划保养',
    action: 'product/plan/getNoCompletePrecise',
    fixed: { type: 1 },
    options: { refusal: () => toast(networkFailure) },
    card: (row) => ({
      icon: 'wrench',
      title: words`${row.machineId}【${row.str01}】`,
      tag: num2Str('completeProgress', row.progress),
      tone: progressTone(row.progress),
    }),
    opens: ({ id, machineId }) => ['maintenance/plan-detail-list', { planId: id, machineId, type: 1 }],
  }),
  repairs: listOf<Repair>({
    title: '报修',
    action: 'produce/repair/getNoComplete',
    card: repairCard,
    opens: ({ id }) => ['repair/detail', { reapirId: id }, 'detail'],
  }),
}
