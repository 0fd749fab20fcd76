import { codeZero, networkFailure, notRefused, type Options, type Reply } from '@/core/backends'
import { alert, toast } from '@/phone/dialogs'
import { usePaging } from '@/ui/lists/paging'

/** For a change whose reply tells nothing: whatever is no refusal counts as done. */
export const anyReply: Options = { success: notRefused, reply: 'any' }

/** For a list whose reply must carry `code` 0. */
export const needsCode = (refusal: string): Options => ({
  waiting: false,
  success: codeZero,
  refusal: () => toast(refusal),
})

/** A list that is asked for by the numbers of its rows: 0 to 10, 10 to 20 … */
export const useRowWindow = <T>(load: (rowStart: number, rowEnd: number) => Promise<Reply<T>>) =>
  usePaging<T>(async ({ pageNumber, limit }) => {
    const reply = await load((pageNumber - 1) * limit, pageNumber * limit)
    if (reply.ok && pageNumber > 1 && !reply.beans?.length) toast('没有更多了')
    return reply
  })

/** For moving deadlines: tried again after a lost answer, they might move twice. */
export const shiftFailure = () => alert(`${networkFailure}\n日期可能已经更改，请先核对，以免重复延期`)
