import type { Reply } from '@/core/backends'
import type { PageFields } from '@/ui/lists/paging'
import { fire, useWindow } from '@/phone/windows'

/** A page as the safety server is asked for it. */
export const pageFields = ({ pageNumber, limit }: PageFields) => ({ pageSize: limit, pageNum: pageNumber })

/** For a list in which things get done: every way back makes the menu count its badges anew. */
export function useRecount() {
  const { opener, beforeBack } = useWindow()
  beforeBack(() => fire(opener, 'restNoServiceNumEvent'))
}

/**
 * For a page that takes a step with a row of a list; give the result the step's reply. A step that was taken closes
 * the page with the text `done`. After one that was refused or got no answer, and where the page finds the row
 * `outdated`, the list is read anew on the way back.
 */
export function useHandBack(done: string, outdated = () => false) {
  const { opener, beforeBack, finish } = useWindow()
  let doubtful = false
  beforeBack(() => void ((doubtful || outdated()) && fire(opener, 'reloadView')))
  return ({ ok }: Reply) => {
    doubtful = !ok
    if (ok) void finish(done, 'reloadView')
  }
}
