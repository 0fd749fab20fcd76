import { main } from '@/core/backends'
import { useWindow } from '@/phone/windows'
import type { InfoField } from '@/ui/records/info'
import { useRecord } from '@/ui/records/record'
import { me } from '../../role'

/** An item of the schedule together with what was done about it in one plan, if anything. */
export interface Work {
  machineId?: string
  position?: string
  maintenanceStandard?: string
  /** Chooses the chain of confirmers. */
  maintenanceType?: number | string
  /** 1 not done, 2 submitted, 3 failed, 4 passed once, 5 done. */
  status: number
  maintenanceAlway?: string
  participant?: string
  statePic?: string
  resultPic?: string
  /** Why it failed; in a periodic plan the score. */
  failRemark?: string
}

/** What this page was opened for. Item and result come together or not at all: half of it cannot be sent or decided. */
export function useWork(itemFields: { employeeNo?: string } = {}) {
  const { scheduleId, resultId, machineId } = useWindow().params
  const ask = (action: string, fields: object) => main.read(action, fields, { waiting: false, refusal: false })
  return useRecord<unknown, Work>(async () => {
    const [item, result] = await Promise.all([
      ask('product/maintenance/getById', { id: scheduleId, ...itemFields }),
      resultId ? ask('product/maintResult/getById', { id: resultId, employeeNo: me().employeeNo }) : undefined,
    ])
    if (!item.object || (result && !(result.ok && result.object))) return { ...item, ok: false }
    const { position, maintenanceStandard, maintenanceType } = item.object
    const status = Number(result?.object?.status || 1)
    return { ...item, object: { ...result?.object, machineId, position, maintenanceStandard, maintenanceType, status } }
  })
}

const progressTexts: Record<number, string> = { 2: '待确认', 3: '不合格', 4: '待确认', 5: '已完成' }
export const progress: InfoField<Work> = ['保养进度', ({ status }) => progressTexts[status] ?? '未保养']

/** What the maintainer wrote, and those of his photos that there are. */
export function doneFields(work?: Work) {
  const fields: InfoField<Work>[] = [
    ['保养方式', 'maintenanceAlway'],
    ['保养参与人', 'participant'],
  ]
  if (work?.statePic) fields.push(['保养前图片', 'statePic', 'photos'])
  if (work?.resultPic) fields.push(['保养图片', 'resultPic', 'photos'])
  return fields
}
