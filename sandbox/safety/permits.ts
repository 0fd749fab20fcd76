import { day } from '@/core/clock'
import { perCompany, type Row } from '../company'
import { timeIn } from './common'

/**
 * A permit for high-risk work; check items, photos and opinions lie in it under their fields' names.
 * While it stands at 7 the work is under way, and the inspector has a task for it.
 */
export interface Permit extends Row {
  id: string
  highRiskCode: string
  /** 1 to 6 and 10 on its way, 7 under way, 8 and 11 ending, 9 closed or voided. */
  status: number
  /** 1 the company's, 2 a department's. */
  licenceLevel: number
  jobDescription: string
  applicantId: string
  applicationTime: string
  /** The unit that does the work. */
  deptId: string
  constructionTime: string
  constructionEndTime: string
  /** Whose decision it waits for; empty when it is closed. */
  confirmingPerson: string
  ehsHighriskLog: { userName: string; data1: string; data2: string | null; approvalDate: string | null }[]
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

const works = ['更换厂房顶部照明灯', '行车轨道焊补', '屋面排水管检修', '除尘管道拆装', '外墙电缆桥架敷设']
const statuses = [1, 2, 3, 4, 5, 6, 10, ...Array<number>(11).fill(7), 8, 11, 9, 9, 9]

/** All permits of a company, the newest first. */
export const permitsOf = perCompany((company): Permit[] =>
  statuses.map((status, at) => {
    const over = [8, 11, 9].includes(status)
    const start = over ? -at : status === 7 ? -1 : 1
    const number = statuses.length - at
    return {
      id: `${5000 + number}`,
      highRiskCode: `GW${String(number).padStart(5, '0')}`,
      status,
      licenceLevel: status === 7 && at % 2 ? 2 : 1,
      jobCategory: (at % 4) + 1,
      workingHeight: String(3 + (at % 9)),
      jobDescription: works[at % works.length]!,
      applicantId: '10005',
      applicationTime: timeIn(company, start - 2),
      deptId: at % 3 ? '10400101' : '104002',
      partyTheThird: 2,
      guardianId: '10014',
      constructionTime: day(timeIn(company, start)),
      constructionEndTime: day(timeIn(company, start + 3 + (at % 3))),
      confirmingPerson: actsAt[status]!,
      ehsHighriskLog: [],
    }
  }),
)
