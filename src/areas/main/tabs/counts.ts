import { main, newest, type Reply } from '@/core/backends'
import { session } from '@/core/session'

/** The numbers on a tab's cells, by the cells' codes; a cell without one shows none. */
export type Counts = Record<string, string | number | undefined>

/** A count that the tab asks for on its own: only a lost network is told. */
function count(action: string, ofEmployee: boolean, show: (reply: Reply, counts: Counts) => void) {
  const latest = newest()
  return async (counts: Counts) => {
    const fields = ofEmployee ? { empNo: session.username } : {}
    const reply = await latest(main.read(action, fields, { waiting: false, refusal: false }))
    if (reply && !reply.lost) show(reply, counts)
  }
}
const positive = (value: unknown) => (Number(value) > 0 ? Number(value) : undefined)

export const countTasks = count('app/push/getuNNumByEmpAndCode', true, ({ beans }, counts) => {
  if (!beans) return
  for (const code of Object.keys(counts)) delete counts[code]
  for (const { auditTypeCode, NUM } of beans) counts[auditTypeCode] = NUM
})

export const countMessages = count('app/push/getuNNumByEmpAndCodeService', true, ({ object }, counts) => {
  counts.WDXX = positive(object?.COUNT)
})

export const countAftersale = count('app/information/getPushCount', false, ({ returnCode, bean }, counts) => {
  if (String(returnCode) !== '0') return
  counts.BDSH = positive(bean?.informationCount)
  counts.bxsh = positive(bean?.warrantyBillCount)
  counts.yybxsh = positive(bean?.informationYACount)
  counts.yhfksh = positive(bean?.excepAuditBillCount)
})

export const countSafety = count('app/push/queryEHSCode', true, ({ bean }, counts) => {
  counts.WFZYH = positive(bean?.myfuze)
  counts.WDXJRW = positive(bean?.mytask)
  counts.FXSH = positive(bean?.myverify)
  counts.WDGWZF = positive(bean?.myhigh)
})
