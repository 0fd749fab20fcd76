import { type Fields, networkFailure, type Options, type Row } from '@/core/backends'
import { num2Str } from '@/core/codes'
import { same, words } from '@/core/values'
import { toast } from '@/phone/dialogs'
import type { Params } from '@/phone/windows'
import type { GlyphName } from '@/ui/menus/glyphs'
import type { Tone } from '@/ui/records/StateTag.vue'
import { progressTone } from '../../lists'
import { attentionText, mayUrgeCheck, mayUrgeFinding, urgeCheck, urgeFinding } from '../../urge'
import { type Repair, repairCard } from '../repairs/repairs'

export interface OpenList {
  title: string
  action: string
  fixed?: Fields
  options?: Options
  card: (row: Row) => { icon: GlyphName; title: string; tag: string; tone?: Tone; details?: [string, unknown][] }
  /** What a tap opens: a page under `service/equipment/`, its parameters, and its window's id if that is not the path. */
  opens?: (row: Row) => [page: string, params: Params, id?: string]
  urging?: { may: (row: Row) => boolean; send: (row: Row) => unknown }
  /** The page loads anew when the one that it opened tells of a change. */
  reloads?: boolean
}

export const openLists = {
  checks: {
    title: '点检',
    action: 'product/checkrecord/getExcepCheckList',
    options: { method: 'POST' },
    card: (row) => ({
      icon: 'check',
      title: words`${row.machineId}【${row.str01}】`,
      tag: attentionText(row),
      tone: same(row.checkStatus, 3) ? 'bad' : 'warn',
      details: [['点检日期', row.createDate]],
    }),
    urging: { may: mayUrgeCheck, send: urgeCheck },
  },
  findings: {
    title: '巡检问题列表',
    action: 'product/inspection/getNoComplete',
    fixed: { status: 1 },
    card: (row) => ({
      icon: 'warning',
      title: words`【${row.machineId}】${row.str01}`,
      tag: num2Str('inspectionStatus', row.status),
      tone: progressTone(row.status),
      details: [['提交时间', row.createDate]],
    }),
    opens: ({ id }) => ['inspection/detail', { id }, String(id)],
    urging: { may: mayUrgeFinding, send: urgeFinding },
    reloads: true,
  },
  plans: {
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
  },
  repairs: {
    title: '报修',
    action: 'produce/repair/getNoComplete',
    card: (row) => repairCard(row as Repair),
    opens: ({ id }) => ['repair/detail', { reapirId: id }, 'detail'],
  },
} satisfies Record<string, OpenList>
