import { dayTime } from '@/core/clock'
import { type Company, perCompany } from '../../company'
import { timeIn } from '../common'
import { type Permit, permitsOf } from '../permits'
import { type Risk, risksOf } from '../risks'

interface Item {
  id: string
  scope: string
  standard: string
  /** 1 normal, 2 or 3 a danger. */
  result: number | null
}

/** One inspection of a risk point, or of the work under a permit. */
export interface Task {
  id: string
  risk?: Risk
  permit?: Permit
  deptId: string
  inspector: string
  deadline: string
  checkDate: string | null
  photo?: string
  items: Item[]
  /** Started by a scan, not assigned to anybody: it is listed only when it is finished. */
  byScan?: boolean
}

interface Transfer {
  auditId: string
  task: Task
  from: string
  to: string
  deptId: string
  auditor: string
  /** 1 waits, 2 agreed, 3 refused. */
  state: number
  reason?: string
}

/** Deadlines moved over a holiday (`applyType` 1) or for one employee (2); a refusal moves them back. */
export interface Shift {
  id: string
  applyType: number
  applyUserId: string
  applyDate: string
  applyStart: string
  countDay: number
  tasks: Task[]
  reviewer: string
  /** 1 waits, 2 agreed, 3 refused. */
  state: number
}

const permitChecks: Risk['contents'] = [
  ['监护', '监护人在现场，佩戴袖标'],
  ['防护', '安全带高挂低用，系挂牢固'],
  ['警戒', '作业区下方已拉警戒线'],
]

const inspectionsOf = perCompany((company) => {
  const tasks: Task[] = []
  function addTask(about: { risk: Risk } | { permit: Permit }, inspector: string, deadline: string, done = false) {
    const { risk, permit }: Partial<Task> = about
    const id = `${permit ? 'GT' : 'RW'}${1001 + tasks.length}`
    const items = (risk?.contents ?? permitChecks).map(([scope, standard], at) => ({
      id: `${id}-${at + 1}`,
      scope,
      standard,
      result: done ? 1 : null,
    }))
    const checkDate = done ? deadline.replace('18:00', '09:20') : null
    const task: Task = { id, ...about, deptId: (risk ?? permit)!.deptId, inspector, deadline, checkDate, items }
    tasks.push(task)
    return task
  }
  const due = (days: number) => timeIn(company, days, '18:00:00')

  const points = risksOf(company).filter((risk) => risk.approvalStatus === 1)
  const machines = points.filter((risk) => risk.className === '设备设施')
  const places = points.filter((risk) => risk.className !== '设备设施')
  // The first tasks have risk points of every class, and one is at a machine of 设备部. The last machines have no task.
  const round = [...machines.slice(0, 16), machines[19]!].flatMap((machine, at) => [
    machine,
    ...places.slice(at, at + 1),
  ])
  round.forEach((risk, at) => addTask({ risk }, '10005', due(1 + Math.floor(at / 4))))
  round.slice(0, 15).forEach((risk, at) => addTask({ risk }, '10005', due(-1 - at), at % 5 !== 4))
  points.slice(10, 22).forEach((risk, at) => addTask({ risk }, at % 2 ? '10014' : '10016', due(-2 - at), at % 4 !== 3))
  const others = points.slice(3, 5).map((risk) => addTask({ risk }, '10016', due(5)))
  permitsOf(company)
    .filter(({ status }) => [8, 11, 9].includes(status))
    .forEach((permit, at) => addTask({ permit }, '10005', `${permit.constructionEndTime} 18:00:00`, at > 0))

  const transfers: Transfer[] = []
  const transfer = (task: Task, from: string, to: string, state: number) =>
    transfers.push({
      auditId: `ZY${101 + transfers.length}`,
      task,
      from,
      to,
      deptId: '10400101',
      auditor: '10006',
      state,
    })
  transfer(tasks[round.length - 2]!, '10005', '10014', 1)
  transfer(others[0]!, '10016', '10014', 1)
  transfer(others[1]!, '10016', '10005', 3)
  for (const task of tasks.filter(({ risk, inspector, checkDate }) => risk && checkDate && inspector === '10005'))
    transfer(task, '10016', '10005', 2)

  const shifts = Array.from({ length: 16 }, (_, at): Shift => {
    const personal = at % 2 === 1
    return {
      id: `JJ${116 - at}`,
      applyType: personal ? 2 : 1,
      applyUserId: personal ? '10003' : '10006',
      applyDate: timeIn(company, -1 - at * 9),
      applyStart: timeIn(company, 2 - at * 9).slice(0, 10),
      countDay: 1 + (at % 3),
      tasks: tasks.filter(({ checkDate }) => checkDate).slice(0, 2 + at),
      reviewer: personal ? '10006' : '10003',
      state: at < 2 ? 1 : at < 4 ? 3 : 2,
    }
  })
  return { tasks, transfers, shifts, addTask }
})

/** All inspections, with a task for each permit whose work has begun. */
export function inspections(company: Company) {
  const all = inspectionsOf(company)
  for (const permit of permitsOf(company))
    if (permit.status === 7 && !all.tasks.some((task) => task.permit === permit))
      all.addTask({ permit }, '10005', `${permit.constructionEndTime.slice(0, 10)} 23:59:59`)
  return all
}

/** The tab that lists a task: 1 open, 2 finished, 3 overdue, 0 none. */
export const tabOf = ({ now }: Company, { checkDate, deadline, byScan }: Task) =>
  checkDate ? 2 : byScan ? 0 : deadline < dayTime(now()) ? 3 : 1

export const waitingTransfer = (company: Company, task: Task) =>
  inspectionsOf(company).transfers.find((one) => one.task === task && one.state === 1)
