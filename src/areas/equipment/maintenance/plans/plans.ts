import { type Fields, main, networkFailure } from '@/core/backends'
import { month, now } from '@/core/clock'
import { toText } from '@/core/values'
import { toast } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'

/** 1 planned, 2 periodic maintenance. */
export type PlanType = 1 | 2

export interface Plan {
  id: string
  machineId: string
  workDesc?: string
  modelDesc?: string
  planDate?: string
  completeProgress?: number | string
  workId?: string
  factoryId?: string
}

export interface PlanItem {
  planId: string
  scheduleId: string
  /** Empty while the item has no result. */
  resultId?: string | null
  machineId: string
  planDate?: string
  position?: string
  item?: string
  maintenanceStandard?: string
  /** Of its result. */
  status?: number | string | null
  /** Of its plan. */
  completeProgress?: number | string
  /** Why it failed; in a periodic plan the score. */
  failRemark?: string
}

/** The titles and pages of both plan types. */
export const variants = {
  1: { title: '计划保养', items: 'plan-detail-list', form: 'main-detail', review: 'main-detail-m' },
  2: {
    title: '定期保养',
    items: 'period-plan-detail-list',
    form: 'period-main-detail',
    review: 'period-main-detail-m',
  },
}

export const progressTabs = [
  { text: '未保养', value: 1 },
  { text: '保养中', value: 2 },
  { text: '待确认', value: 4 },
  { text: '已完成', value: 5 },
]

export const noPlan = '该设备没有保养计划，请联系管理员！'
export const outOfTime = '该部位保养时间不在计划时间内'

/** A planned item can only be done in the month of its plan. */
export const mayWork = (planDate?: string) => toText(planDate).slice(0, 7) === month()
/** A periodic plan can be started in its month or in the one before. */
export const mayStart = (planDate?: string) =>
  [month(), month(now().add(1, 'month'))].includes(toText(planDate).slice(0, 7))

/** Plans and swaps show a refusal as a network failure. */
export const read = <Bean>(action: string, fields: Fields) =>
  main.read<Bean, Bean>(action, fields, { refusal: () => toast(networkFailure) })

/** Opens the page of an item's result. */
export function useOpenResult(page: string) {
  const { open } = useWindow()
  return ({ scheduleId, planId, resultId, machineId }: PlanItem) =>
    void open(
      `service/equipment/maintenance/${page}`,
      { scheduleId, planId, resultId, machineId },
      { id: page, fresh: true },
    )
}
