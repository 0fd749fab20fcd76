import { unsubscribe } from '@/phone/outside/push-service'
import { store } from '@/phone/store'
import type { Reply } from './replies'
import { settings } from './settings'

// After a logout, the servers have to remove the session cookie and stop the push messages. If there is no network,
// this is done later: until then, `due` stays in the store.
const due = 'sessionToEnd'

/** Notes that the session at the servers has to end. */
export const leaveSession = () => store.set(due, '1')

async function end() {
  // Another tab has already done it.
  if (!store.get(due)) return
  void unsubscribe()
  // Any answer counts: nginx adds the header that removes the cookies, also where the server has no such action.
  const options = { method: 'POST', keepalive: true, signal: AbortSignal.timeout(5000) }
  await fetch(`${settings.url}applogin/logout`, options)
  store.remove(due)
}
/**
 * Ends the session of a user who has logged out. Only one tab does it at a time, or a late answer could end the next
 * session.
 */
export async function endSession() {
  if (!store.get(due)) return
  try {
    // Over plain http there are no locks.
    if (!navigator.locks) await end()
    else await navigator.locks.request('session', { signal: AbortSignal.timeout(10_000) }, end)
  } catch (error) {
    console.warn('the session has not ended yet', error)
  }
}

/** Sends a login after the previous user's session has ended. */
export async function startSession<R extends Reply<any, any>>(employeeNo: string, logIn: () => Promise<R>) {
  if (store.get('userId') && employeeNo !== store.get('username')) leaveSession()
  await endSession()
  // Another tab may still be trying, and must not end the new session.
  const left = store.get(due)
  store.remove(due)
  const reply = await logIn()
  if (left && !reply.ok) leaveSession()
  return reply
}
