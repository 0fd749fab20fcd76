import { main } from '@/core/backends'
import { sameText } from '@/core/values'
import { alert, toast } from '@/phone/dialogs'
import { type Answer, findAsset, isFound, noSuchAsset } from '../../machine'
import { classTimes, type ShiftClass, type ShiftKind } from './classes'

export const shiftName = (kind: ShiftKind) => (kind === 1 ? '交班' : '接班')

/** A class that was handed over or taken over, and how the machine was then. */
export interface ShiftRecord {
  id: string
  employeeNo?: string
  employeeName?: string
  createTime?: string
  /** The states: 1 good, 0 bad for the reason beside it. */
  equipmentStatus?: number | string
  eqmBadReason?: string
  clearStatus?: number | string
  clearBadReason?: string
  lubricationStatus?: number | string
  lubBadReason?: string
  /** 0 a fault not repaired, 1 repaired, 2 none. */
  exceptionStatus?: number | string
  exceptionReason?: string
  remark?: string
}

/** A shift that can be recorded. It is replaced as a whole, so that a record never mixes two machines or shifts. */
export interface Shift {
  machineId: string
  attendanceTime: string
  /** Of a hand-over: the take-over of the same class. */
  onDutyId?: string
  /** Of a take-over: the hand-over before it; null where the page says that there is none. */
  last?: ShiftRecord | null
}

/** Asks for the class that is changing now. */
export async function checkNow(kind: ShiftKind, machineId: string): Promise<Answer<Shift>> {
  const change = await main.read<ShiftRecord, string>('produce/shift/verifyShiftTime', { machineId, shiftStatus: kind })
  if (!change.ok) return 'unknown'
  const { object: attendanceTime, beans: [takeOver] = [] } = change
  if (!attendanceTime) {
    if (kind === 2) toast('现在不在正常的交接班时间，如需交接班请使用交接班补录。')
    else void alert('现在不在正常的交接班时间内，如需交班请使用交班补录进行交班。')
    return 'none'
  }
  if (kind === 1) {
    if (!takeOver) {
      void alert('本班次未接班，请先补录本班次的接班。')
      return 'none'
    }
    const asset = await findAsset(machineId)
    return isFound(asset) ? { machineId: asset.MACHINE_ID, attendanceTime, onDutyId: takeOver.id } : asset
  }
  const [asset, last] = await Promise.all([
    findAsset(machineId),
    main.read<never, ShiftRecord>('produce/shift/queryRecentlyShiftByMachineId', { machineId, shiftStatus: 1 }),
  ])
  if (last.lost) return 'unknown'
  if (!isFound(asset)) return asset
  return { machineId: asset.MACHINE_ID, attendanceTime, last: last.ok ? last.object || null : undefined }
}

interface Timetable {
  machineId: string
  classes: ShiftClass[]
}
export async function findTimetable(machineId: string): Promise<Answer<Timetable>> {
  const asset = await findAsset(machineId)
  if (!isFound(asset)) return asset
  const reply = await main.read<ShiftClass>('product/timetable/queryTimetableByMachineId', { machineId })
  if (!reply.ok) return 'unknown'
  if (reply.beans?.length) return { machineId: asset.MACHINE_ID, classes: reply.beans }
  toast(noSuchAsset)
  return 'none'
}

/** Asks whether the record of a class can still be entered. If not, a message says why. */
export async function checkAfterwards(
  kind: ShiftKind,
  { machineId, classes }: Timetable,
  date: string,
  chosen: ShiftClass,
): Promise<Shift | void> {
  const times = classTimes(kind, date, chosen, classes)
  const reply = await main.read<ShiftRecord>(
    'produce/shift/verifyBackRecord',
    { ...times, machineId, shiftStatus: kind },
    { success: ({ ok, returnCode }) => ok || sameText(returnCode, -1) },
  )
  if (!reply.ok) return
  if (sameText(reply.returnCode, -1)) return void alert(kind === 1 ? '本班次已经交过班了。' : '本班次已经接班。')
  const [before] = reply.beans ?? []
  if (kind === 2) {
    if (!before) toast('无上一次交班记录')
    return { machineId, attendanceTime: times.onDutyDate, last: before }
  }
  if (!before) return toast('本班次未接班，请先补录接班！')
  return { machineId, attendanceTime: times.offDutyDate, onDutyId: before.id }
}
