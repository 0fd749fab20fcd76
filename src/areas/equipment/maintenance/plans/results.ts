import { main } from '@/core/backends'
import { useWindow } from '@/phone/windows'
import type { InfoField } from '@/ui/records/info'
import { useRecord } from '@/ui/records/record'
import { me } from '../../role'

/** A line of the maintenance schedule. */
export interface ScheduleItem {
  id: string
  position?: string
  maintenanceStandard?: string
  /** Decides who confirms the result. */
  maintenanceType?: number | string
}

/** What was done about an item in one plan. */
export interface Result {
  id: string
  /** 1 not done, 2 submitted, 3 failed, 4 passed once, 5 done. */
  status?: number | string
  maintenanceAlway?: string
  participant?: string
  statePic?: string
  resultPic?: string
  /** Why it failed; in a periodic plan the score. */
  failRemark?: string
}

/** An item together with its result, if it has one. */
export interface Work extends Omit<ScheduleItem, 'id'>, Partial<Result> {
  machineId?: string
  status: number
}

/**
 * The item that the page was opened for, with its result. If one of them cannot be loaded, neither is shown, since half
 * a record must not be edited or confirmed.
 */
export function useWork(itemFields: { employeeNo?: string } = {}) {
  const { scheduleId, resultId, machineId } = useWindow<{ scheduleId: string; resultId?: string; machineId?: string }>()
    .params
  const ask = <T>(action: string, fields: object) => main.read<never, T>(action, fields, { refusal: false })
  return useRecord<unknown, Work>(async () => {
    const [item, result] = await Promise.all([
      ask<ScheduleItem>('product/maintenance/getById', { id: scheduleId, ...itemFields }),
      resultId ? ask<Result>('product/maintResult/getById', { id: resultId, employeeNo: me().employeeNo }) : undefined,
    ])
    if (!item.object || (result && !(result.ok && result.object))) return { ...item, ok: false }
    const { position, maintenanceStandard, maintenanceType } = item.object
    const status = Number(result?.object?.status || 1)
    return { ...item, object: { ...result?.object, machineId, position, maintenanceStandard, maintenanceType, status } }
  })
}

const progressTexts: Record<number, string> = { 2: '待确认', 3: '不合格', 4: '待确认', 5: '已完成' }
export const progress: InfoField<Work> = ['保养进度：', ({ status }) => progressTexts[status] ?? '未保养']

/** What the maintainer entered, with the photos that he took. */
export function doneFields(work?: Work) {
  const fields: InfoField<Work>[] = [
    ['保养方式：', 'maintenanceAlway'],
    ['保养参与人：', 'participant'],
  ]
  if (work?.statePic) fields.push(['保养前图片：', 'statePic', 'photos'])
  if (work?.resultPic) fields.push(['保养图片：', 'resultPic', 'photos'])
  return fields
}
