import { main, newest, type Reply, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { news } from '@/core/tab-dots'

/** The numbers on a tab's cells, by cell code. */
export type Counts = Record<string, string | number | undefined>

/** The number of open tasks for a cell. */
export interface WaitingTasks {
  /** The cell's code. */
  auditTypeCode: string
  NUM: number
}
export interface WaitingMessages {
  COUNT: number
}
export interface WaitingReports {
  /** Registrations of mine users. */
  informationCount: number
  /** Repair requests to audit: those of the service company, and those of the hydraulic company. */
  warrantyBillCount: number
  informationYACount: number
  /** Fault reports to audit. */
  excepAuditBillCount: number
}
export interface WaitingSafety {
  /** Hidden dangers that the user is responsible for. */
  myfuze: number
  /** Inspections. */
  mytask: number
  /** Risks to review. */
  myverify: number
  /** High-risk work. */
  myhigh: number
}

/** Loads a count. Refusals are not shown, since the user has not requested it. */
function count<Bean, Value = Row>(
  action: string,
  ofEmployee: boolean,
  show: (reply: Reply<Bean, Value>, counts: Counts) => void,
) {
  const latest = newest()
  return async (counts: Counts) => {
    const fields = ofEmployee ? { empNo: session.username } : {}
    const reply = await latest(main.read<Bean, Value>(action, fields, { waiting: false, refusal: false }))
    if (reply && !reply.lost) show(reply, counts)
  }
}
const positive = (value: unknown) => (Number(value) > 0 ? Number(value) : undefined)

export const countTasks = count<WaitingTasks>('app/push/getuNNumByEmpAndCode', true, ({ beans }, counts) => {
  if (!beans) return
  news.approve = beans.length > 0
  for (const code of Object.keys(counts)) delete counts[code]
  for (const { auditTypeCode, NUM } of beans) counts[auditTypeCode] = NUM
})

export const countMessages = count<never, WaitingMessages>(
  'app/push/getuNNumByEmpAndCodeService',
  true,
  ({ object }, counts) => {
    counts.WDXX = positive(object?.COUNT)
    news.service = !!counts.WDXX
  },
)

export const countAftersale = count<WaitingReports>(
  'app/information/getPushCount',
  false,
  ({ returnCode, bean }, counts) => {
    if (String(returnCode) !== '0') return
    counts.BDSH = positive(bean?.informationCount)
    counts.bxsh = positive(bean?.warrantyBillCount)
    counts.yybxsh = positive(bean?.informationYACount)
    counts.yhfksh = positive(bean?.excepAuditBillCount)
  },
)

export const countSafety = count<WaitingSafety>('app/push/queryEHSCode', true, ({ bean }, counts) => {
  counts.WFZYH = positive(bean?.myfuze)
  counts.WDXJRW = positive(bean?.mytask)
  counts.FXSH = positive(bean?.myverify)
  counts.WDGWZF = positive(bean?.myhigh)
})
