import { computed, reactive, ref, watch } from 'vue'
import type { Reply } from '@/core/backends'
import { sentLength } from '@/core/replies'
import { type PageFields, usePaging } from '@/ui/lists/paging'

const limit = 10

/**
 * A list that shows one page at a time, for `ReceiptPager`. A receipt sends all rows that are shown in the URL, whose
 * length is limited.
 */
export function useTurning<T>(load: (page: PageFields) => Promise<Reply<T>>, { start = true } = {}) {
  let wanted = 1
  const pages = usePaging<T>(() => load({ pageNumber: wanted, limit }), { paged: false, start })
  const number = ref(1)
  watch(
    () => pages.reply,
    () => (number.value = wanted),
    { flush: 'sync' },
  )
  const pager = reactive({
    /** The current page. */
    number,
    more: computed(() => sentLength(pages.reply?.beans ?? []) >= limit),
    ready: computed(() => pages.state === 'done'),
    turn(to: number) {
      wanted = to
      return pages.query()
    },
    /** Loads the first page and removes the current rows at once. */
    restart() {
      wanted = 1
      return pages.restart()
    },
  })
  return { pages, pager }
}
export type Pager = ReturnType<typeof useTurning>['pager']
