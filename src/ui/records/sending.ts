import type { Reply } from '@/core/backends'
import { confirm } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'

/**
 * Ends a page with its change: once that is accepted, the window that opened the page hears `event`, and the page
 * closes. Otherwise it stays with what was typed.
 */
export function useSending(event: string) {
  const { finish } = useWindow()
  return async (change: Promise<Reply>, told?: string) => {
    const reply = await change
    if (reply.ok) await finish(told ?? reply.returnMessage, event)
  }
}

/** What may have arrived, since its answer was lost, with its content. */
const uncertain = new Map<string, string | undefined>()
/**
 * Sends something of which no list tells whether it has arrived: where an answer was lost, the `question` comes before
 * it goes again. An entry that the server counts once, however often it comes, gives its `content`: then only another
 * content, which would be a second entry, is asked about.
 */
export async function sendOnce(what: string, question: string, send: () => Promise<Reply>, content?: string) {
  const again = uncertain.has(what) && (content === undefined || uncertain.get(what) !== content)
  if (again && !(await confirm(question, { title: '确认信息' }))) return { ok: false, lost: false, returnMessage: '' }
  const reply = await send()
  if (reply.lost) uncertain.set(what, content)
  else uncertain.delete(what)
  return reply
}
