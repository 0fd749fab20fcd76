import { ref } from 'vue'
import { made, main } from '@/core/backends'
import { sameText } from '@/core/values'
import { store } from '@/phone/store'
import type { Values } from '@/ui/fields/form'
import { isLastPage } from '@/ui/lists/paging'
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

/** A warning if the report on this repair request may have fewer photos than it should, of which it `has` some. */
export const missingPhotos = (request: string, has = 0) => ((stored()[request] ?? 0) > has ? '照片可能没有上传' : '')
/** To be called before photos are sent, with the number that the report then has; without it when they have arrived. */
export function expectPhotos(request: string, total?: number) {
  store.write(key, { ...stored(), [request]: total })
  changes.value++
}

/**
 * After a lost answer, looks in the engineer's list for a report that is saved (`U`) or submitted (`M`); `unclear` if it
 * may be on the next page.
 */
export async function findReport({ customerName, warrantyBillId }: Values<ReportEntries>, state: 'U' | 'M') {
  const fields = { limit: 100, pageNumber: 1, fuzzyQuery: customerName }
  const reply = await main.read<ReportRow>('app/ExceptionInfo/getList', fields)
  if (!reply.ok) return { ...reply, bean: undefined, lost: true }
  const rows = reply.beans ?? []
  const found = rows.find((row) => row.AUD_STATUS === state && sameText(row.WARRANTY_BILL_ID, warrantyBillId))
  if (found) return { ...made, bean: { eid: found.EID, transNo: found.transNo } }
  return isLastPage(reply, rows.length, fields.limit) ? undefined : ('unclear' as const)
}
