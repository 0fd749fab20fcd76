import type { Reply } from '@/core/backends'
import { useRecord } from '@/ui/records/record'

/** Stands for the list when the page opens: then the row is in it. */
const opening: Reply<never, never> = { ok: true, lost: false, returnMessage: '' }

/**
 * For a page on which an office decides on a row of its list. After a lost answer, only the list shows whether the
 * decision was made: it is loaded, and if the row is missing, `Page` hides the buttons.
 */
export function usePendingRow<T>(loadList: () => Promise<Reply<T, any>>, isRow: (row: T) => boolean) {
  let opened = false
  useRecord<T, { pending: boolean }>(
    async () => {
      if (opened) return loadList()
      opened = true
      return opening
    },
    (reply) => ({ pending: reply === opening || !!reply.beans?.some(isRow) }),
  )
}
