import type { Reply } from '@/core/backends'
import { confirm } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'

/**
 * Awaits a change, and closes the page if the server has accepted it; the page that opened this one gets `event`. After
 * a failure the page stays as it is.
 */
export function useSending(event: string) {
  const { finish } = useWindow()
  return async (change: Promise<Reply>, told?: string) => {
    const reply = await change
    if (reply.ok) await finish(told ?? reply.returnMessage, event)
  }
}

/** Requests whose answer was lost, with their content: the server may have carried them out. */
const uncertain = new Map<string, string | undefined>()
/**
 * For requests whose effect no list shows, such as a mail: if an answer was lost, asks the `question` before sending it
 * again. If the server ignores repeated entries, pass the `content`: then it asks only before a different one.
 */
export async function sendOnce(what: string, question: string, send: () => Promise<Reply>, content?: string) {
  const again = uncertain.has(what) && (content === undefined || uncertain.get(what) !== content)
  if (again && !(await confirm(question, { title: '确认信息' }))) return { ok: false, lost: false, returnMessage: '' }
  const reply = await send()
  if (reply.lost) uncertain.set(what, content)
  else uncertain.delete(what)
  return reply
}
