import type { Reply } from '@/core/backends'
import { fire, useWindow } from '@/phone/windows'
import type { Loaded } from './record'

/**
 * Ends a page with its change: once that is accepted, the list beneath hears `event` and the page closes.
 *
 * A lost answer may hide a change that was made, and a refusal one that a colleague made first. So the list also hears
 * of an attempt when the page is left, and after a refusal `record` is read again.
 */
export function useSending(event: string, record?: Loaded) {
  const { opener, beforeBack, finish } = useWindow()
  let listInDoubt = false
  beforeBack(() => void (listInDoubt && fire(opener, event)))
  return {
    /** For a page that saves in several steps, or finds its record further on than the list had it. */
    doubtList: () => void (listInDoubt = true),
    async send(change: Promise<Reply>, told?: string) {
      listInDoubt = true
      const reply = await change
      listInDoubt = !reply.ok
      if (reply.ok) await finish(told ?? reply.returnMessage, event)
      else if (!reply.lost) await record?.reload()
    },
  }
}
