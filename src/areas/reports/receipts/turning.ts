import { computed, reactive, ref, watch } from 'vue'
import type { Reply } from '@/core/backends'
import { sentLength } from '@/core/replies'
import { type PageFields, usePaging } from '@/ui/lists/paging'

const limit = 10

/**
 * A list whose pages come each in place of the last, for `ReceiptPager`. A receipt covers the rows on show and
 * travels in the address, which servers take only up to 8 kB.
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
    /** The page on show. */
    number,
    more: computed(() => sentLength(pages.reply?.beans ?? []) >= limit),
    ready: computed(() => pages.state === 'done'),
    turn(to: number) {
      wanted = to
      return pages.query()
    },
    /** The first page, without the rows on show meanwhile. */
    restart() {
      wanted = 1
      return pages.restart()
    },
  })
  return { pages, pager }
}
export type Pager = ReturnType<typeof useTurning>['pager']
