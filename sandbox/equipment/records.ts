import dayjs from 'dayjs'
import type { Result as ShownResult } from '@/areas/equipment/maintenance/plans/results'
import type { Swap as ShownSwap } from '@/areas/equipment/maintenance/swaps/swaps'
import type { Check as ShownCheck, Finding as ShownFinding } from '@/areas/equipment/records'
import type { Exception as ShownException } from '@/areas/equipment/workshop/exceptions/exceptions'
import type { Message as ShownMessage } from '@/areas/equipment/workshop/messages/messages'
import type { Repair as ShownRepair } from '@/areas/equipment/workshop/repairs/repairs'
import { day, dayTime } from '@/core/clock'
import { type Company, perCompany } from '../company'
import { people } from '../shared/people'
import { photos } from '../shared/photos'
import { machineOf, machines, roleOf, schedule, special } from './machines'

// The records as the server keeps them. They extend the app's own types, which describe what the phones get.

export interface Check extends ShownCheck {
  createDate: string
  checkStatus: number
  employeeNo: string
  /** By the id of the check item; `equipmentStatus` 1 normal, 2 an exception, 3 sent to repair. */
  answers: Record<string, { equipmentStatus: number; checkPic?: string; exceptionId?: string }>
}

export interface Exception extends ShownException {
  createDate: string
  employeeNo: string
  employeeName: string
  /** 1 the operator handles it, 3 with the director's help. */
  processMode: number
  /** 1 electric, 2 mechanical. */
  exceptionType: number
  exceptionContent: string
  itemStatus: number
}

export interface Repair extends ShownRepair {
  repairDate: string
  repairEmployeeNo: string
  repairDesc: string
  /** "1" electric, "2" mechanical. */
  faultType: string
  repairImgStr: string
  repairStatus: string
  /** "1" wear, "2" cleaning and lubrication, "3" handling. */
  analysisType?: string
}

export interface Finding extends ShownFinding {
  createDate: string
  createEmployeeNo: string
  createEmployeeName: string
  feedbackType: number
  feedbackContent: string
  rectifiedLimit: string
  status: number
  processEmployeeNo?: string
}

interface Result extends ShownResult {
  status: number
  employeeNo: string
  /** Who decided last. */
  confirmer?: string
  /** It failed at least once. */
  failed?: boolean
}
export interface Plan {
  id: string
  machineId: string
  /** 1 planned, 2 periodic. */
  type: number
  planDate: string
  started: boolean
  items: { scheduleId: string; result?: Result }[]
}

export interface Swap extends ShownSwap {
  createDate: string
  factoryId: string
  employeeNo: string
}

interface Message extends ShownMessage {
  /** Whom it was sent to. */
  recepeEmp: string
  /** 0 check, 1 finding, 2 repair, 3 planned, 4 periodic, 5 swap, 7 shift. */
  type: number
  createDate: string
  status: number
}
type News = Pick<Message, 'type' | 'objId' | 'msgTitle' | 'msgContent'>

/** 1 not begun, 2 under way, 3 something failed, 4 all submitted, 5 all done: it follows from the items. */
export function progressOf({ items, started }: Plan) {
  const states = items.map(({ result }) => result?.status ?? 1)
  if (states.includes(3)) return 3
  if (states.every((state) => state === 5)) return 5
  if (!states.includes(1)) return 4
  return started || states.some((state) => state > 1) ? 2 : 1
}
/** The worst answer of a check. */
export const equipmentStatusOf = ({ answers }: Check) =>
  Math.max(1, ...Object.values(answers).map((answer) => answer.equipmentStatus))

/** Numbers of all who hold one of these equipment roles. */
export const holders = (...roles: string[]) =>
  people.filter((one) => roles.includes(roleOf(one))).map((one) => one.employeeNo)

const faults = ['主轴运转有异响', '液压管接头渗油', '急停按钮卡滞', '冷却泵不出水', '导轨润滑不足', '指示灯不亮']
const remarks = ['导轨积屑未清理', '丝杠缺油', '防护门联锁失效', '设备状态良好']

/** All records of equipment management. Every list has its newest record first. */
export const equipment = perCompany(({ now, person }: Company) => {
  let lastId = 1000
  const newId = () => String(++lastId)
  const nameOf = (employeeNo: string) => person(employeeNo)?.name ?? ''
  const today = dayjs(now())
  const hoursAgo = (hours: number) => dayTime(today.subtract(hours, 'hour'))
  const placed = machines.filter((one) => one.workId)
  /** Most records belong to the workshop of the employees who are named for trying the app. */
  const busy = placed.filter((one) => one.factoryId === '1040')
  const machineAt = (at: number) => (at % 4 === 3 ? placed.at(-1 - (at % 13))! : busy[at % busy.length]!)

  const exceptions: Exception[] = []
  const checks: Check[] = []
  for (let days = 0; days < 5; days++)
    for (const [at, { machineId, carer, checkItems }] of placed.entries()) {
      if (!checkItems.length) continue
      const createDate = dayTime(today.subtract(days, 'day').startOf('day'))
      const half = days ? (at + days) % 9 === 0 : machineId === special.halfChecked
      const done = !!carer && (days ? (at + days) % 5 > 0 : at % 4 === 3)
      const checkStatus = half ? (days > 2 ? 4 : 2) : done ? 3 : 1
      const by = { machineId, createDate, employeeNo: carer, employeeName: nameOf(carer) }
      const check: Check = { id: newId(), ...by, checkStatus, answers: {} }
      for (const { id, noPic } of checkItems.slice(0, half ? 2 : done ? undefined : 0))
        check.answers[id] = { equipmentStatus: 1, checkPic: noPic ? photos.oil : undefined }
      if (checkStatus === 3 && (at + days) % 2) {
        const id = newId()
        const kind = { processMode: at % 3 ? 1 : 3, exceptionType: (at % 2) + 1, itemStatus: days > 3 ? 1 : 0 }
        exceptions.push({ id, ...by, ...kind, exceptionContent: faults[(at + days) % faults.length]! })
        Object.assign(check.answers[2]!, { equipmentStatus: 2, exceptionId: id })
      }
      checks.push(check)
    }

  // The first machine has more exceptions than the checks have found, and each of the others an open one.
  for (const [at, { machineId }] of [...Array.from({ length: 16 }, () => busy[0]!), ...busy.slice(1)].entries()) {
    const by = { createDate: hoursAgo(24 * (6 + at)), employeeNo: '10005', employeeName: nameOf('10005') }
    const kind = { processMode: 1, exceptionType: (at % 2) + 1, itemStatus: Number(at < 16 && at % 4 === 3) }
    const exceptionContent = faults[at % faults.length]!
    exceptions.push({ id: newId(), machineId, ...by, ...kind, exceptionContent })
  }

  const repairs = Array.from({ length: 48 }, (_, at): Repair => {
    // Each machine has had orders of every state and both types.
    const round = Math.floor(at / busy.length)
    const state = ((Math.floor(at / 2) + round) % 3) + 1
    return {
      id: newId(),
      machineId: machineAt(at).machineId,
      repairDate: hoursAgo(3 + at * 5),
      repairEmployeeNo: '10005',
      repairEmployeeName: nameOf('10005'),
      repairDesc: faults[(at + Math.floor(at / 6)) % faults.length]!,
      faultType: String(((at + round) % 2) + 1),
      repairImgStr: '',
      repairStatus: String(state),
      ...(state > 1 && { acceptEmployeeNo: '10014', acceptEmployeeName: nameOf('10014') }),
      ...(state === 2 && at % 4 === 0 && { delayReason: '等待备件到货' }),
      ...(state === 3 && {
        handleDesc: '更换损坏件，试车正常',
        analysisReason: '长期使用，零件磨损',
        analysisType: String((Math.floor(at / 6) % 3) + 1),
        sparePartsLoss: '密封圈，O-32×3.5，2',
        repairEmplys: nameOf('10014'),
        acceptEndDate: hoursAgo(1 + at * 5),
      }),
    }
  })

  const findings = Array.from({ length: 36 }, (_, at): Finding => {
    const feedbackType = at % 11 === 10 ? 4 : (at % 3) + 1
    const status = feedbackType === 4 ? 5 : [1, 4, 1, 5, 3, 1, 2][at % 7]!
    const inspector = at % 6 === 5 ? '10018' : '10016'
    return {
      id: newId(),
      machineId: at === 2 ? special.noCarer : machineAt(at).machineId,
      createDate: hoursAgo(2 + at * 7),
      createEmployeeNo: inspector,
      createEmployeeName: nameOf(inspector),
      feedbackType,
      feedbackContent: remarks[feedbackType - 1]!,
      feedbackPicStr: photos.oil,
      rectifiedLimit: feedbackType === 4 ? '' : day(today.add(3 - Math.floor(at / 3), 'day')),
      status,
      ...(status > 2 && {
        processEmployeeNo: '10005',
        processEmployeeName: nameOf('10005'),
        resultCon: '已清理并加注润滑油',
        resultPicStr: photos.clean,
      }),
    }
  })

  /** The states of the items of this month's plans, planned and periodic; the first five machines have not begun. */
  const stages = [
    [[3, 2, 1], [2]],
    [
      [2, 4, 5],
      [2, 2, 5],
    ],
    [
      [5, 5, 5],
      [5, 5, 5],
    ],
    [[], []],
    [[2], []],
  ]
  const result = (type: number, status: number): Result => ({
    id: newId(),
    status,
    maintenanceAlway: '拆检、清洗后调整',
    participant: nameOf('10014'),
    statePic: photos.oil,
    resultPic: photos.clean,
    employeeNo: '10014',
    failed: status === 3,
    failRemark: status === 3 ? '油泥没有清理干净' : type === 2 && status === 5 ? '90' : undefined,
  })
  const plans = [0, 1].flatMap((months) =>
    placed.flatMap(({ machineId }, at) =>
      [1, 2].map((type): Plan => {
        const states = months || at < 5 ? [] : stages[(at - 5) % stages.length]![type - 1]!
        const items = schedule
          .filter((item) => item.maintenanceType === type)
          .slice(0, machineId === special.manyItems ? undefined : 3)
          .map(({ id }, n) => ({ scheduleId: id, result: states[n]! > 1 ? result(type, states[n]!) : undefined }))
        const planDate = day(today.add(months, 'month').date(3 + at))
        return { id: newId(), machineId, type, planDate, started: !!states.length, items }
      }),
    ),
  )

  /** Next month's periodic plans of neighbours in one work area. */
  const later = plans.filter((plan) => plan.type === 2).slice(placed.length)
  const waiting = [5, 7, 12, 14]
  const settled = Array.from({ length: 18 }, (_, at) => 5 + (at % 5))
  const swaps = [...waiting, ...settled].map((first, at): Swap => {
    const [plan, other] = [later[first]!, later[first + 1]!]
    return {
      id: newId(),
      createDate: hoursAgo(4 + at * 9),
      planId: plan.id,
      machineId: plan.machineId,
      bePlanId: other.id,
      beMachineId: other.machineId,
      factoryId: machineOf(plan.machineId)!.factoryId,
      employeeNo: '10016',
      employeeName: nameOf('10016'),
      applyReason: '生产任务紧，设备不能按期停机',
      fczgEmployeeNo: at ? '10007' : undefined,
      sbbzEmployeeNo: at >= waiting.length ? '10019' : undefined,
    }
  })

  const messages: Message[] = []
  /** Creates a message for each of these employees. Returns false if there is none. */
  function tell(to: (string | undefined)[], news: News, createDate = dayTime(now())) {
    const recipients = new Set(to.filter((one) => !!one) as string[])
    for (const recepeEmp of recipients) messages.unshift({ id: newId(), recepeEmp, createDate, status: 1, ...news })
    return recipients.size > 0
  }
  const carerOf = ({ machineId }: { machineId: string }) => machineOf(machineId)!.carer
  for (const check of checks)
    if (check.checkStatus !== 3 && check.createDate < day(today))
      tell([carerOf(check), ...holders('gqzg')], news.check(check, '设备未点检'), check.createDate)
  for (const check of checks)
    if (equipmentStatusOf(check) === 2 && check.createDate < day(today))
      tell([carerOf(check)], news.check(check, '异常督办'), check.createDate)
  for (const one of findings)
    if (one.status < 4) tell([carerOf(one)], news.finding(one, '新的巡检问题'), one.createDate)
  for (const one of repairs) tell(holders('maintainer', 'wxzr'), news.repair(one, '新的报修单'), one.repairDate)
  for (const one of repairs)
    if (one.acceptEndDate) tell([one.repairEmployeeNo], news.repair(one, '维修已完成'), one.acceptEndDate)
  for (const plan of plans.slice(0, plans.length / 2))
    tell(holders('maintainer', plan.type === 1 ? 'gqzg' : 'sbzg'), news.plan(plan, '本月保养计划'), hoursAgo(20))
  messages.sort((a, b) => b.createDate.localeCompare(a.createDate))
  for (const message of messages) if (message.createDate < hoursAgo(12)) message.status = 2

  return { checks, exceptions, repairs, findings, plans, swaps, messages, newId, tell, noPush: new Set<string>() }
})

const named = (machineId: string) => `${machineId} ${machineOf(machineId)!.machineFamily}`
/** The messages about a record, with a title. */
export const news = {
  check: ({ id, machineId, createDate }: Check, msgTitle: string): News => {
    return { type: 0, objId: id, msgTitle, msgContent: `${named(machineId)} ${day(createDate)} 的点检需要处理` }
  },
  finding: ({ id, machineId, feedbackContent }: Finding, msgTitle: string): News => {
    return { type: 1, objId: id, msgTitle, msgContent: `${named(machineId)}：${feedbackContent}` }
  },
  repair: ({ id, machineId, repairDesc }: Repair, msgTitle: string): News => {
    return { type: 2, objId: id, msgTitle, msgContent: `${named(machineId)}：${repairDesc}` }
  },
  plan: ({ id, machineId, type, planDate }: Plan, msgTitle: string): News => {
    return { type: type + 2, objId: id, msgTitle, msgContent: `${named(machineId)}，计划日期 ${planDate}` }
  },
  swap: ({ id, machineId, beMachineId }: Swap, msgTitle: string): News => {
    return { type: 5, objId: id, msgTitle, msgContent: `${named(machineId)} 与 ${named(beMachineId)}` }
  },
}
