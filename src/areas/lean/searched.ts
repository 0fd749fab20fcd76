import { ref, watch } from 'vue'
import type { Reply } from '@/core/backends'
import { fire, useWindow } from '@/phone/windows'
import { type PageFields, usePaging } from '@/ui/lists/paging'

/**
 * A list that is searched while the user types. After a change on another page it shows all rows again. When it closes,
 * the approve tab updates its badges.
 */
export function useSearched<T>(load: (typed: string | undefined, page: PageFields) => Promise<Reply<T>>) {
  const { on, beforeBack } = useWindow()
  const typed = ref('')
  const pages = usePaging<T>((page) => load(typed.value || undefined, page))
  watch(typed, pages.query)
  on('addtaryreturn', () => {
    if (typed.value) typed.value = ''
    else void pages.refresh()
  })
  beforeBack(() => fire('tab-webview-approve', 'restNoApproveNumEvent'))
  return { typed, pages }
}
