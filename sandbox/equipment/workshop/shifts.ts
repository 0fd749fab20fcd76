import dayjs from 'dayjs'
import type { ShiftClass } from '@/areas/equipment/workshop/shifts/classes'
import type { ShiftRecord as Shown } from '@/areas/equipment/workshop/shifts/shifts'
import { day, dayTime } from '@/core/clock'
import { type Company, perCompany, refuse } from '../../company'
import { machineOf, machines, special } from '../machines'
import { equipment } from '../records'
import { denied } from '../rules'

const HAND_OVER = 1
const TAKE_OVER = 2
/** A change of class can be recorded so many minutes before and after its time. */
const WINDOW = 30

/** The take-over or the hand-over of one class of one machine. */
interface Change {
  machineId: string
  shiftStatus: number
  /** When the class begins or ends. */
  attendanceTime: string
}
interface ShiftRecord extends Change, Shown {}

function timetable(machineId: string): ShiftClass[] {
  const starts = machineId === special.manyItems ? ['06:00', '14:00', '22:00'] : ['08:00', '20:00']
  return starts.map((officeHours, at) => ({ classes: at + 1, officeHours, offHours: starts[at + 1] ?? starts[0]! }))
}
/** The changes of class of a machine, in order, from two days before this time to one day after it. */
const changesAround = (machineId: string, time: dayjs.ConfigType): Change[] =>
  [-2, -1, 0, 1].flatMap((days) =>
    timetable(machineId).flatMap(({ officeHours }) => {
      const attendanceTime = `${day(dayjs(time).add(days, 'day'))} ${officeHours}:00`
      return [HAND_OVER, TAKE_OVER].map((shiftStatus) => ({ machineId, shiftStatus, attendanceTime }))
    }),
  )
const keyOf = ({ machineId, shiftStatus, attendanceTime }: Change) => `${machineId} ${shiftStatus} ${attendanceTime}`
/** The change `steps` after this one, or before it; undefined if this one is not in the timetable. */
function beside(change: Change, steps: number) {
  const changes = changesAround(change.machineId, change.attendanceTime)
  const at = changes.findIndex((one) => keyOf(one) === keyOf(change))
  return at < 0 ? undefined : changes[at + steps]
}
const closingOf = ({ attendanceTime }: Change) => dayTime(dayjs(attendanceTime).add(WINDOW, 'minute'))

const inOrder = { equipmentStatus: 1, clearStatus: 1, lubricationStatus: 1, exceptionStatus: 2 }
const conditions = [
  { ...inOrder, remark: '加工到第 12 件，程序不要改动' },
  { ...inOrder, clearStatus: 0, clearBadReason: '工件还在机床上' },
  { ...inOrder, equipmentStatus: 0, eqmBadReason: '冷却泵不出水', exceptionStatus: 0, exceptionReason: '等待备件' },
]

/** The records of the last days; most machines have missed a class, or the latest change. */
export const shiftBook = perCompany((company: Company) => {
  const records = new Map<string, ShiftRecord>()
  for (const [at, { machineId, carer }] of machines.entries()) {
    if (!carer) continue
    const past = changesAround(machineId, company.now()).filter((one) => closingOf(one) < dayTime(company.now()))
    if (at % 2) past.splice(1, 2)
    past.length -= at % 3
    for (const change of past) {
      const by = { employeeNo: carer, employeeName: company.person(carer)?.name, createTime: change.attendanceTime }
      records.set(keyOf(change), { id: equipment(company).newId(), ...change, ...by, ...conditions[at % 3] })
    }
  }
  /** `settled` holds the records whose next change has been made, or reported as missed. */
  return { records, settled: new Set<ShiftRecord>() }
})

/** Sends the operator one message for each change that was due after a record and has been missed. */
export function tellMissed(company: Company) {
  const { records, settled } = shiftBook(company)
  for (const record of records.values()) {
    const due = !settled.has(record) && beside(record, 1)
    if (!due || closingOf(due) >= dayTime(company.now())) continue
    settled.add(record)
    if (records.has(keyOf(due))) continue
    const { machineId, shiftStatus, attendanceTime } = due
    const { carer, machineFamily } = machineOf(machineId)!
    const [msgTitle, edge] = shiftStatus === HAND_OVER ? ['未交班', '结束'] : ['未接班', '开始']
    const msgContent = `${machineId} ${machineFamily}：${attendanceTime.slice(0, 16)} ${edge}的班次`
    const message = { type: 7, objId: `${machineId},${shiftStatus}`, msgTitle, msgContent }
    equipment(company).tell([carer || String(record.employeeNo)], message, closingOf(due))
  }
}

export function shifts(company: Company) {
  const { main, actor, now } = company
  const records = () => shiftBook(company).records
  const recordOf = (change?: Change) => change && records().get(keyOf(change))
  /** For a hand-over, the take-over of the same class; for a take-over, the hand-over of the previous class. */
  const recordBefore = (change: Change) => [recordOf(beside(change, -1))].filter((one) => !!one)
  const noMachine = refuse('资产编号不存在，请重新输入!')

  /** The refusal, if this change cannot be recorded. */
  function objection(change: Change) {
    const handsOver = change.shiftStatus === HAND_OVER
    if (!beside(change, 0)) return refuse('该设备没有这个班次')
    if (recordOf(change)) return refuse(handsOver ? '本班次已经交过班了。' : '本班次已经接班。', -1)
    if (dayjs(change.attendanceTime).diff(now(), 'minute', true) > WINDOW)
      return refuse(handsOver ? '本班次还没有结束' : '本班次还没有开始')
  }
  const changeOf = ({ machineId, shiftStatus }: Record<string, string>, attendanceTime = '') => {
    const machine = machineOf(machineId)
    return machine && { machineId: machine.machineId, shiftStatus: Number(shiftStatus), attendanceTime }
  }

  main('product/timetable/queryTimetableByMachineId', ({ machineId }) => {
    const machine = machineOf(machineId)
    return { beans: machine ? timetable(machine.machineId) : [] }
  })

  main('produce/shift/verifyShiftTime', (fields) => {
    const asked = changeOf(fields)
    if (!asked) return noMachine
    const change = changesAround(asked.machineId, now()).find(
      ({ shiftStatus, attendanceTime }) =>
        shiftStatus === asked.shiftStatus && Math.abs(dayjs(attendanceTime).diff(now(), 'minute', true)) <= WINDOW,
    )
    if (!change) return { object: '' }
    return { object: change.attendanceTime, beans: change.shiftStatus === HAND_OVER ? recordBefore(change) : [] }
  })

  main('produce/shift/queryRecentlyShiftByMachineId', (fields) => {
    const asked = changeOf(fields)
    const [latest = null] = [...records().values()]
      .filter((one) => one.machineId === asked?.machineId && one.shiftStatus === asked.shiftStatus)
      .sort((a, b) => b.attendanceTime.localeCompare(a.attendanceTime))
    return { object: latest }
  })

  main('produce/shift/verifyBackRecord', (fields) => {
    const change = changeOf(fields, Number(fields.shiftStatus) === HAND_OVER ? fields.offDutyDate : fields.onDutyDate)
    return change ? (objection(change) ?? { beans: recordBefore(change) }) : noMachine
  })

  main('produce/shift/insertShiftRecord', (fields) => {
    const me = actor()
    const change = changeOf(fields, fields.attendanceTime)
    if (!me) return denied
    if (!change) return noMachine
    const refusal = objection(change)
    if (refusal) return refusal
    if (change.shiftStatus === HAND_OVER && !recordBefore(change).some(({ id }) => id === fields.onDutyId))
      return refuse('本班次未接班，请先补录接班！')
    if (Object.keys(inOrder).some((state) => !fields[state])) return refuse('请选择设备的各项状态')
    const texts = ['eqmBadReason', 'clearBadReason', 'lubBadReason', 'exceptionReason', 'remark']
    const entered = [...Object.keys(inOrder), ...texts].map((name) => [name, fields[name] ?? ''])
    const by = { employeeNo: me.employeeNo, employeeName: me.name, createTime: dayTime(now()) }
    records().set(keyOf(change), { ...Object.fromEntries(entered), ...change, ...by, id: equipment(company).newId() })
    return {}
  })

  company.section(
    '交接班',
    `<p>换班前后半小时可以交接班，请在上面设定时间。${special.manyItems} 在 06:00、14:00 和 22:00 换班，其他设备在 08:00 和 20:00。</p>`,
  )
}
