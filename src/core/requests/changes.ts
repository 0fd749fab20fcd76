import { toast } from '@/phone/dialogs'
import { sameUser } from '@/phone/owner'
import type { Reply } from './replies'
import type { Request } from './request'

/** Changes that wait for their answer. `stillHis` tells whether the user who sent it is still signed in. */
const pending = new Map<string, { since: number; stillHis: () => boolean }>()
/** The reply for a change that does not leave the phone; the development log tells `why`. */
export function unsent(why: string, returnMessage = ''): Reply {
  if (import.meta.env.MODE === 'development') console.info(`Not sent, because ${why}`)
  return { ok: false, lost: false, unsent: true, returnMessage }
}

export interface Guarded {
  address: URL
  fields: object
  request: Request
  /** Sends the request; `tell` shows why it has failed. */
  ask: () => Promise<{ reply: Reply; tell: () => unknown }>
  /** Hides the waiting dialog while the user answers. */
  question: <T>(show: () => Promise<T>) => Promise<T>
}
async function sendPlainly({ ask }: Guarded) {
  const { reply, tell } = await ask()
  tell()
  return reply
}
let sendChecked = sendPlainly
/** Called by `checks.ts`. It loads with the pages: a login needs no checks. */
export const provideChecks = (provided: typeof sendChecked) => void (sendChecked = provided)

/** Sends a change, but not while the same one is under way. */
export async function sendChange(change: Guarded) {
  const { address, request } = change
  const { init, options } = request
  const key = init.body instanceof FormData ? '' : (options.about ?? `${address} ${init.body}`)
  const before = pending.get(key)
  if (before?.stillHis()) {
    // Double taps are ignored silently. After ten seconds, the user has left the page and come back.
    if (options.failure !== false && performance.now() - before.since > 10_000) toast('上一次提交仍在处理，请稍候')
    return unsent('the same change is under way')
  }
  if (key) pending.set(key, { since: performance.now(), stillHis: sameUser() })
  try {
    return await (options.background ? sendPlainly : sendChecked)(change)
  } finally {
    pending.delete(key)
  }
}
