import { main, type Reply } from '@/core/backends'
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
const readClasses = (machineId: string) =>
  main.read<ShiftClass>('product/timetable/queryTimetableByMachineId', { machineId })
export async function findTimetable(machineId: string): Promise<Answer<Timetable>> {
  const asset = await findAsset(machineId)
  if (!isFound(asset)) return asset
  const reply = await readClasses(machineId)
  if (!reply.ok) return 'unknown'
  if (reply.beans?.length) return { machineId: asset.MACHINE_ID, classes: reply.beans }
  toast(noSuchAsset)
  return 'none'
}

const verify = (kind: ShiftKind, machineId: string, times: ReturnType<typeof classTimes>) =>
  main.read<ShiftRecord>(
    'produce/shift/verifyBackRecord',
    { ...times, machineId, shiftStatus: kind },
    { success: (reply) => reply.ok || isRecorded(reply) },
  )
export const isRecorded = ({ returnCode }: Reply) => sameText(returnCode, -1)
export const recorded = (kind: ShiftKind) => (kind === 1 ? '本班次已经交过班了。' : '本班次已经接班。')

/** Finds out whether a record has arrived whose answer was lost. */
export async function findRecord(kind: ShiftKind, { machineId, attendanceTime }: Shift) {
  const timetable = await readClasses(machineId)
  if (timetable.lost) return timetable
  const classes = timetable.beans ?? []
  const [date = '', time = ''] = attendanceTime.split(' ')
  const own = classes.find((one) => time.startsWith(kind === 1 ? one.offHours : one.officeHours))
  const reply = own && (await verify(kind, machineId, classTimes(kind, date, own, classes)))
  if (!reply || (!reply.ok && !reply.lost)) return 'unclear'
  return reply.lost || isRecorded(reply) ? reply : undefined
}

/** Asks whether the record of a class can still be entered. If not, a message says why. */
export async function checkAfterwards(
  kind: ShiftKind,
  { machineId, classes }: Timetable,
  date: string,
  chosen: ShiftClass,
): Promise<Shift | void> {
  const times = classTimes(kind, date, chosen, classes)
  const reply = await verify(kind, machineId, times)
  if (!reply.ok) return
  if (isRecorded(reply)) return void alert(recorded(kind))
  const [before] = reply.beans ?? []
  if (kind === 2) {
    if (!before) toast('无上一次交班记录')
    return { machineId, attendanceTime: times.onDutyDate, last: before }
  }
  if (!before) return toast('本班次未接班，请先补录接班！')
  return { machineId, attendanceTime: times.offDutyDate, onDutyId: before.id }
}
