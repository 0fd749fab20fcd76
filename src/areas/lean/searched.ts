import { ref, watch } from 'vue'
import type { Reply } from '@/core/backends'
import { useApprovalRecount } from '@/core/service-tab'
import { useWindow } from '@/phone/windows'
import { type PageFields, usePaging } from '@/ui/lists/paging'

/**
 * A list that is searched while the user types. After a change on another page it shows all rows again. When it closes,
 * the approve tab updates its badges.
 */
export function useSearched<T>(load: (typed: string | undefined, page: PageFields) => Promise<Reply<T>>) {
  const typed = ref('')
  const pages = usePaging<T>((page) => load(typed.value || undefined, page))
  watch(typed, pages.query)
  useWindow().on('addtaryreturn', () => {
    if (typed.value) typed.value = ''
    else void pages.refresh()
  })
  useApprovalRecount()
  return { typed, pages }
}
