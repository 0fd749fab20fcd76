// The records of the after-sale service, from a mine's repair request to the departments' answers.
import type {
  AuditState,
  Feedback,
  QualityProblem,
  ReportContent,
  ReturnRow,
  StoredItem,
} from '@/areas/aftersale/faults/records'
import type { ErpCustomer, MineCustomer, RepairRequest } from '@/areas/aftersale/repairs/records'
import type { Site } from '@/areas/aftersale/site'
import { cutPage } from '../shared/rows'
import { areas, mines } from '../shared/mines'

export const erpCustomers: ErpCustomer[] = ['', '二号井'].flatMap((pit, at) =>
  mines.map(({ code, name, area }) => ({
    customerCode: code,
    customerName: name + pit,
    cdeptCode: `${code}0${at + 1}`,
    areaCode: area,
    areaName: areas[area],
  })),
)

/** The site data of these fields, as it is stored: empty values are null, and dates have a time. */
export const siteOf = (fields: Site): Site =>
  Object.fromEntries(
    siteNames.map((name) => {
      const value = fields[name] || null
      return [name, value && name.endsWith('Time') ? `${value.slice(0, 10)} 00:00:00` : value]
    }),
  )
const siteNames: (keyof Site)[] = [
  'num',
  'workingFace',
  'workingFaceUseAmount',
  'width',
  'tjWidth',
  'goTo',
  'aCoal',
  'emulsionVender',
  'emulsionType',
  'emulsionConcentration',
  'emulsionRefractiveIndex',
  'descentTime',
  'testExploitTime',
]

export interface StoredRequest extends RepairRequest {
  attendanceTime?: string
  solveTime?: string
}

export interface StoredReport {
  eid: string
  /** Has no "-": that separates it from the count in the numbers of its feedback tables. */
  transNo: string
  warrantyBillId: string
  /** The engineer. */
  userCode: string
  createTime: string
  audStatus: AuditState
  isOldOrder: '0' | '1'
  written: ReportContent
  itemS: StoredItem[]
  /** The customer record at the time of the report. */
  snapshot: MineCustomer
  /** Oldest first; `to` is the state that the decision gave. */
  decisions: { to: AuditState; by: string; time: string }[]
}
export interface StoredReturn extends ReturnRow {
  eId: string
  warrantyBillId: string
}
/** The quality problem that is created for a passed report. */
export type StoredProblem = Pick<QualityProblem, 'keyId' | 'transNo' | 'dateInfor' | 'gradeInfor' | 'pushEmp'>
export interface StoredFeedback extends Feedback {
  deptNo: string
  /** The old order that it quotes. */
  oldEid?: string
}

/** The reply of every after-sale list: a page, its number, and the number of pages. */
export const paged = <T>(rows: T[], fields: Record<string, string>, shown: (row: T) => unknown = (row) => row) => ({
  beans: cutPage(rows, fields).map(shown),
  bean: {
    currentPage: Number(fields.pageNumber ?? 1),
    totalPages: Math.ceil(rows.length / Number(fields.limit ?? 10)),
  },
})
/** Whether one of these texts contains the search text; an empty one finds all. */
export const finds = (typed = '', ...texts: unknown[]) =>
  texts.some((text) => `${text ?? ''}`.toLowerCase().includes(typed.toLowerCase()))
/** Whether a time lies between two days, both included; an empty day sets no limit. */
export const between = (time: string, from = '', to = '') =>
  time.slice(0, 10) >= from && (!to || time.slice(0, 10) <= to)
