import { codeZero, notRefused, type Options, type Reply } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import { usePaging } from '@/ui/lists/paging'

/** For a change without a defined reply: everything but a refusal counts as success. */
export const anyReply: Options = { success: notRefused, reply: 'any' }

/** For a list whose reply must carry `code` 0. */
export const needsCode = (refusal: string): Options => ({
  success: codeZero,
  refusal: () => toast(refusal),
})

/** A list that is paged by row numbers: 0 to 10, 10 to 20 … */
export const useRowPaging = <T>(load: (rowStart: number, rowEnd: number) => Promise<Reply<T>>) =>
  usePaging<T>(async ({ pageNumber, limit }) => {
    const reply = await load((pageNumber - 1) * limit, pageNumber * limit)
    if (reply.ok && pageNumber > 1 && !reply.beans?.length) toast('没有更多了')
    return reply
  })
