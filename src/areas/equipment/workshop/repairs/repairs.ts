import { type Fields, main, type Options } from '@/core/backends'
import { repairType } from '@/core/codes'
import { sameText, words } from '@/core/values'
import type { InfoField } from '@/ui/records/info'
import type { Tone } from '@/ui/records/StateTag.vue'

export interface Repair {
  id: string
  machineId: string
  /** The machine's model; only in a single order. */
  EQUIPMENT_DESC?: string
  /** Where the machine stands; only in lists. */
  STR01?: string
  repairDate?: string
  repairEmployeeNo?: string
  repairEmployeeName?: string
  repairDesc?: string
  faultType?: number | string
  /** 1 pending, 2 in repair, 3 done. */
  repairStatus?: number | string
  acceptEmployeeNo?: string
  acceptEmployeeName?: string
  delayReason?: string
  handleDesc?: string
  analysisReason?: string
  analysisType?: number | string
  /** Name, model and quantity, joined by "，". */
  sparePartsLoss?: string
  repairEmplys?: string
  acceptEndDate?: string
}

/** Somebody who can take an order over. */
export interface Maintainer {
  USERNAME: string
  NAME: string
  workDesc?: string
}

export const faultTypes = [
  { text: '电气', value: '1' },
  { text: '机械', value: '2' },
]
export const fault: InfoField<Repair>[] = [
  ['故障现象：', 'repairDesc'],
  ['故障类型：', ({ faultType }) => faultTypes.find(({ value }) => sameText(value, faultType))?.text],
]
export const isDone = ({ repairStatus }: Repair) => sameText(repairStatus, 3)

/** The steps that a user can take on an order, from all of his roles in it. */
export function stepsFor(order: Repair, employeeNo: string, roleCode = '') {
  const pending = sameText(order.repairStatus, 1)
  const inRepair = sameText(order.repairStatus, 2)
  const head = roleCode === 'wxzr'
  const repairing = inRepair && sameText(order.acceptEmployeeNo, employeeNo)
  return {
    revoke: (pending && sameText(order.repairEmployeeNo, employeeNo)) || (head && (pending || inRepair)),
    take: pending && (head || roleCode.includes('maintainer')),
    delay: repairing && !order.delayReason,
    readDelay: repairing && !!order.delayReason,
    transfer: pending && head,
    complete: repairing || (pending && head),
  }
}

export const readRepair = (fields: Fields) => main.read<Repair>('produce/repair/getById', fields, { method: 'POST' })
export const updateRepair = (id: string, step: Partial<Repair>, options: Options = {}) =>
  main.change('produce/repair/updateRepair', { id, ...step }, options)
export const deleteRepair = (id: string) => main.change('produce/repair/delRepairRecord', { id })

/** An order as the props of a `ListCard`; a long description is read on the order's own page. */
export const repairCard = ({ machineId, STR01, repairDesc, repairStatus }: Repair) => ({
  icon: 'wrench' as const,
  title: words`【${machineId}】${STR01} ${repairDesc}`.replace(/^(.{60}).+/su, '$1…'),
  tag: repairType(repairStatus),
  tone: (['warn', 'brand', 'good'] as Tone[])[Number(repairStatus) - 1],
})
