import { computed, reactive, ref } from 'vue'
import type { Reply } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import { type PageFields, usePaging } from '@/ui/lists/paging'

const limit = 10

/** A list that shows one page at a time, for `TurningList`. The other pages stay loaded with what was entered there. */
export function useTurning<T>(load: (page: PageFields) => Promise<Reply<T>>, options: { start?: boolean } = {}) {
  const pages = usePaging<T>(load, options)
  /** It is shown as soon as its rows have arrived. */
  const wanted = ref(1)
  const sheets = computed(() =>
    Array.from({ length: Math.ceil(pages.rows.length / limit) }, (_, at) =>
      pages.rows.slice(at * limit, (at + 1) * limit),
    ),
  )
  const number = computed(() => Math.max(1, Math.min(wanted.value, sheets.value.length)))
  const pager = reactive({
    /** The current page. */
    number,
    more: computed(() => pages.known && (number.value < sheets.value.length || pages.state !== 'done')),
    busy: computed(() => pages.state === 'loading'),
    async turn(to: number) {
      wanted.value = to
      while (to > sheets.value.length) {
        // An outdated list is only read again, without its next page.
        await pages.next()
        if (pages.state !== 'idle') break
      }
      if (to <= sheets.value.length || pages.state !== 'done') return
      wanted.value = number.value
      toast('没有更多数据了')
    },
    /** Another filter: the old rows stay until the answer arrives. */
    query() {
      wanted.value = 1
      return pages.query()
    },
    /** Loads the first page and removes the current rows at once. */
    restart() {
      wanted.value = 1
      return pages.restart()
    },
  })
  /** The current page, as a list. */
  const shown = reactive({
    rows: computed(() => sheets.value[number.value - 1] ?? []),
    state: computed(() => (pages.state === 'idle' ? 'done' : pages.state)),
    known: computed(() => pages.known),
    outdated: computed(() => pages.outdated),
    /** Changes with the page, too, so that it is shown from its top. */
    answer: computed(() => [pages.answer, number.value]),
    next: pages.next,
  })
  return { pages, pager, sheets, shown }
}
export type Turning<T> = ReturnType<typeof useTurning<T>>
