import type { LogEntry } from '@/areas/safety/danger'
import type { Permit as Shown } from '@/areas/safety/hazards/permits/permit'
import { day } from '@/core/clock'
import { perCompany } from '../company'
import { photos } from '../shared/photos'
import { nameOf, timeIn } from './common'

/** A permit as the server stores it. At status 7 the work is under way, and the inspector has a task for it. */
export interface Permit extends Shown {
  highRiskCode: string
  status: number
  licenceLevel: number
  applicantId: string
  guardianId?: string
  deptId: string
  constructionTime: string
  constructionEndTime: string
  /** Who decides next; empty when it is closed. */
  confirmingPerson: string
  /** The later end that was applied for. */
  extension?: string
  ehsHighriskLog: LogEntry[]
  /** Its check items with their photos and texts; the app gets them as fields of the permit. */
  items: Record<string, string | number | null | undefined>
}

/** Who acts at each status. */
export const actsAt: Record<number, string> = {
  1: '10014',
  2: '10007',
  3: '10006',
  4: '10004',
  5: '10007',
  6: '10015',
  10: '10003',
  7: '10005',
  8: '10015',
  11: '10015',
  9: '',
}

/** The step at each status, as it is called in the history. */
export const operations: Record<number, string> = {
  1: '监护人审批',
  2: '申请部门审批',
  3: '安全员审批',
  4: '受影响方审批',
  5: '部门负责人审批',
  6: '安环部审核',
  10: '安环部审批',
  7: '申请结束',
  8: '审核申请',
  11: '关闭许可证',
}

/** The check items: 1 ticked, 2 not. A ticked one of these needs a photo, in the field of its name with `Img`. */
export const photographed =
  `welding electricityConsumption rangeRadius doubleGrooFull laborProtection shelves isGuardian
  cordon extinguisher workRest`.split(/\s+/)
export const flags = photographed.concat(
  `cutting drillHole toHit trip fallDown fallingHigh collapse personnelFactor liftingInjury powerFailure taboo keepApart
  sufficientLighting safetyNet fallingObjects wire standingPeople wind`.split(/\s+/),
)
export const otherTexts = ['hazardousWorkOther', 'hazardIdentificationOther', 'protectiveMeasuresOther']

const usual = ['electricityConsumption', 'fallDown', 'fallingHigh', 'taboo', 'doubleGrooFull', 'cordon', 'wind']
const usualItems = {
  ...Object.fromEntries(flags.map((flag) => [flag, usual.includes(flag) ? 1 : 2])),
  electricityConsumptionImg: photos.cabinet,
  doubleGrooFullImg: photos.clean,
  cordonImg: photos.passage,
  protectiveMeasuresOther: '作业期间行车停用',
}

/** The history of a permit that has reached a status. */
function logUpTo(status: number, licenceLevel: number, approvalDate: string) {
  const order = [1, 2, 3, 4, 5, ...(licenceLevel === 1 ? [6, 10] : []), 7, 8, 11, 9]
  const steps = order.slice(0, order.indexOf(status)).map((step) => ({
    userName: nameOf(actsAt[step]),
    data1: operations[step]!,
    data2: [7, 8, 11].includes(step) ? null : '同意',
    approvalDate,
  }))
  return [{ userName: nameOf('10005'), data1: '提交申请', data2: null, approvalDate }, ...steps]
}

const works = ['更换厂房顶部照明灯', '行车轨道焊补', '屋面排水管检修', '除尘管道拆装', '外墙电缆桥架敷设']
const statuses = [1, 2, 3, 4, 5, 6, 10, ...Array<number>(11).fill(7), 8, 11, 9, 9, 9]

/** All permits of a company, the newest first. */
export const permitsOf = perCompany((company): Permit[] =>
  statuses.map((status, at) => {
    const over = [8, 11, 9].includes(status)
    const start = over ? -at : status === 7 ? -1 : 1
    const number = statuses.length - at
    const licenceLevel = status === 7 && at % 2 ? 2 : 1
    const applicationTime = timeIn(company, start - 2)
    return {
      items: usualItems,
      id: `${5000 + number}`,
      highRiskCode: `GW${String(number).padStart(5, '0')}`,
      status,
      licenceLevel,
      jobCategory: (at % 4) + 1,
      workingHeight: String(3 + (at % 9)),
      jobDescription: works[at % works.length]!,
      applicantId: '10005',
      applicationTime,
      deptId: at % 3 ? '10400101' : '104002',
      partyTheThird: 2,
      guardianId: '10014',
      constructionTime: day(timeIn(company, start)),
      constructionEndTime: day(timeIn(company, start + 3 + (at % 3))),
      confirmingPerson: actsAt[status]!,
      ehsHighriskLog: logUpTo(status, licenceLevel, applicationTime),
    }
  }),
)
