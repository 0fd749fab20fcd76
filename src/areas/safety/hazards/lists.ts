import type { PageFields } from '@/ui/lists/paging'
import { fire, useWindow } from '@/phone/windows'

/** A page as the safety server is asked for it. */
export const pageFields = ({ pageNumber, limit }: PageFields) => ({ pageSize: limit, pageNum: pageNumber })

/** For a list in which things get done: every way back makes the menu count its badges anew. */
export function useRecount() {
  const { opener, beforeBack } = useWindow()
  beforeBack(() => fire(opener, 'restNoServiceNumEvent'))
}
