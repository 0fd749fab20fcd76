import { ref } from 'vue'
import { made, main, type Reply } from '@/core/backends'
import { sameText } from '@/core/values'
import { store } from '@/phone/store'
import type { Values } from '@/ui/fields/form'
import type { ReportRow } from '../records'
import type { ReportEntries } from './report-form'

// A report is saved first, and then gets its photos. The app may be closed in between, or an answer may be lost: then the
// list tells that photos may be missing, and a new report is not filed again.

const key = 'ls-unfinished'
/** Counts the changes: pages that show what is stored read it, and are drawn again. */
const changes = ref(0)
function stored() {
  void changes.value
  return store.read<Record<string, number>>(key, Object.keys) ?? {}
}

/** How many photos the unfinished save of a request's report was to send; undefined if its last save has ended. */
export const unsentPhotos = (request: string): number | undefined => stored()[request]
/** To be called before a report is saved, and without `photos` when all has arrived. */
export function noteSave(request: string, photos?: number) {
  store.write(key, { ...stored(), [request]: photos })
  changes.value++
}

/** Looks for a new report whose answer was lost in the engineer's list; `unclear` if it may be on the next page. */
export async function findReport(report: Values<ReportEntries>): Promise<Reply | 'unclear' | undefined> {
  const fields = { limit: 10, pageNumber: 1, fuzzyQuery: report.customerName }
  const reply = await main.read<ReportRow>('app/ExceptionInfo/getList', fields)
  if (!reply.ok) return { ...reply, lost: true } as Reply
  const rows = reply.beans ?? []
  const found = rows.find((row) => row.AUD_STATUS === 'U' && sameText(row.WARRANTY_BILL_ID, report.warrantyBillId))
  if (found) return { ...made, bean: { eid: found.EID, transNo: found.transNo } }
  return rows.length < fields.limit ? undefined : 'unclear'
}
