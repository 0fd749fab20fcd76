import dayjs from 'dayjs'
import type { Shift as ShiftRow } from '@/areas/safety/inspections/holidays/shift'
import { dayTime } from '@/core/clock'
import { bare, type Company } from '../../company'
import { denied, deny, done, nameOf } from '../common'
import { inspections, type Shift, tabOf } from './records'

const log = 'app/ehs/ehsInspectionLog'
/** Has to equal `holidayApproverEmployeeNo` in the settings of the app. */
const approver = '10003'

export function holidays(company: Company) {
  const { safety, actor, employee, person, now } = company
  const mayShift = () => !!actor()?.roles.some((role) => role === 'safety' || role === 'manager')
  function move({ tasks }: Shift, days: number) {
    for (const task of tasks) task.deadline = dayTime(dayjs(task.deadline).add(days, 'day'))
  }

  /** Moves the deadlines from that day on, for everybody or for one employee. */
  function shift(applyStart: string, countDay: number, whose?: string) {
    const { tasks, shifts } = inspections(company)
    const made: Shift = {
      id: `JJ${101 + shifts.length}`,
      applyType: whose ? 2 : 1,
      applyUserId: employee(),
      applyDate: dayTime(now()),
      applyStart,
      countDay,
      tasks: tasks.filter(
        (task) => tabOf(company, task) === 1 && task.deadline >= applyStart && (!whose || task.inspector === whose),
      ),
      reviewer: whose && employee() === approver ? '10006' : approver,
      state: 1,
    }
    move(made, countDay)
    shifts.unshift(made)
  }
  const isPeriod = (start = '', days = '') => /^\d{4}-\d\d-\d\d$/.test(start) && /^\d+$/.test(days)

  safety(`${log}/updateTaskDate/:user/:days`, ({ eTime }, { path }) => {
    if (!mayShift()) return bare(-1)
    if (!isPeriod(eTime, path.days)) return deny('日期不正确')
    shift(eTime!, Number(path.days))
    return bare(1)
  })
  safety(`${log}/selectUser/:number/:user`, (_, { path }) => {
    const found = person(path.number!)
    if (found && mayShift()) return bare({ userName: found.name, deptName: found.deptName })
    return bare({ userName: found ? '无权限' : 'null' })
  })
  safety(`${log}/updateLogTaskDate/:number/:days/:start`, (_, { path }) => {
    if (!mayShift() || !person(path.number!)) return denied()
    if (!isPeriod(path.start, path.days)) return deny('日期不正确')
    shift(path.start!, Number(path.days), path.number)
    return done()
  })

  const row = ({ tasks, ...shift }: Shift): ShiftRow => ({
    ...shift,
    factoryName: person(shift.applyUserId)?.deptName,
    applyUserName: nameOf(shift.applyUserId),
    countTask: tasks.length,
  })
  safety(`${log}/queryRecordList/:from/:to`, (_, { path }) =>
    bare(inspections(company).shifts.slice(Number(path.from), Number(path.to)).map(row)),
  )
  safety(`${log}/queryRecordAudit`, ({ type, rowStart, rowEnd }) => {
    const shifts = inspections(company).shifts.filter(({ state }) => state === Number(type))
    return bare({ code: 0, list: shifts.slice(Number(rowStart), Number(rowEnd)).map(row) })
  })
  for (const [action, state] of Object.entries({ apply: 2, reject: 3 }))
    safety(`${log}/${action}/:id`, (_, { path }) => {
      const found = inspections(company).shifts.find(({ id }) => id === path.id)
      if (found?.reviewer !== employee()) return denied()
      if (found.state !== 1) return deny('该记录已被处理，请刷新列表')
      found.state = state
      if (state === 3) move(found, -found.countDay)
      return done()
    })
}
