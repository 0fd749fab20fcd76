import type { Tone } from '@/ui/records/StateTag.vue'

/** An entry in the history of a danger or a permit. */
export interface LogEntry {
  userName?: string
  /** What was done. */
  data1?: string
  /** The opinion. */
  data2?: string | null
  approvalDate?: string | null
}

/** A reported danger. The server may leave out any field. */
export interface Danger {
  id: string
  /** See `dangerStatus`. */
  status: number | string
  /** See `dangerTypes`. */
  hiddenDangerType?: number | string
  hiddenDangerName?: string
  hiddenDangerLevelName?: string
  hiddenDangerContent?: string
  findUser?: string
  findUserName?: string
  findTime?: string
  deptId?: string
  deptName?: string | null
  /** 1 a company, 2 a department, 3 a work area, 4 a team. */
  deptLevel?: number | null
  companyId?: string | null
  factoryId?: string | null
  workAreaId?: string | null
  companyName?: string | null
  factoryName?: string | null
  workAreaName?: string | null
  groupName?: string | null
  /** The safety officer. */
  acceptorId?: string
  acceptorName?: string
  /** The rectifier; both of the next two fields contain his name. */
  principalId?: string
  principalName?: string
  userName?: string
  rectifyTime?: string | null
  /** The later deadline that was granted. */
  realityRectifyTime?: string | null
  /** The application for a later deadline: 0 or "" is open, 1 granted, above that refused. */
  isApply?: number | string | null
  reject?: string
  rectificationMeasures?: string
  beforeImgStr?: string
  /** The photos taken after the work. */
  aImg?: string
  ehsHiiddenDangerLog?: LogEntry[]
  /** In the list of reported dangers: 1 if the reporter may accept the work himself. */
  code?: number
}

/** The `hiddenDangerType`: the unsafe state of a thing, the unsafe act of a person, or anything else. */
export const dangerTypes = { thing: 1, person: 2, other: 3 } as const

/** A danger's `status`. */
export const dangerStatus = {
  confirmed: 1,
  removed: 2,
  accepted: 3,
  falseReport: 5,
  reported: 6,
  rejected: 7,
  appealed: 8,
} as const

/** The officer has not accepted the work: the danger has to be removed again. */
export const isRefused = ({ status, rectificationMeasures }: Danger) =>
  Number(status) === dangerStatus.confirmed && !!rectificationMeasures

/** How lists show each status. */
export const dangerStates: Record<string, { text: string; tone: Tone }> = {
  [dangerStatus.confirmed]: { text: '待整改', tone: 'warn' },
  [dangerStatus.removed]: { text: '待验收', tone: 'brand' },
  [dangerStatus.accepted]: { text: '已验收', tone: 'good' },
  [dangerStatus.falseReport]: { text: '误报', tone: 'plain' },
  [dangerStatus.reported]: { text: '待安全员确认', tone: 'warn' },
  [dangerStatus.rejected]: { text: '被驳回', tone: 'bad' },
  [dangerStatus.appealed]: { text: '上诉待确认', tone: 'warn' },
}
