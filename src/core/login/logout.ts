import { unsubscribe } from '@/phone/outside/push-service'
import { userChange } from '@/phone/owner'
import { SignedOut } from '@/phone/renewal'
import { store } from '@/phone/store'
import type { Reply } from '../requests/replies'
import { settings } from '../settings'

// After a logout, the servers have to remove the session cookie and stop the push messages. If there is no network,
// this is done later: until then, `due` stays in the store.
const due = 'sessionToEnd'

/** Notes that the session at the servers has to end. */
export const leaveSession = () => store.set(due, '1')

// All tabs share the session. `begun` tells whose it is and since when: "10001 1767000000000".
const begun = 'sessionBegun'
export const currentSession = () => store.get(begun) ?? ''
/** Whether an employee's session has begun anew since that one `ended`, perhaps in another tab. */
export const isRenewed = (employeeNo: string, ended: string) =>
  currentSession() !== ended && currentSession().startsWith(`${employeeNo} `)

/**
 * Renews or ends a session while no other tab changes it, or a late answer could replace or end the next session. It
 * waits for the other tab as long as a login takes. With `shared`, for logins by hand, these do not wait for each other.
 */
async function inTurn<T>(run: () => Promise<T>, mode: LockMode = 'exclusive'): Promise<T> {
  let running: Promise<T> | undefined
  // The login of a user who has gone never resolves.
  const start = () => Promise.race([(running = run()), userChange()])
  // Over plain http there are no locks.
  await navigator.locks?.request('session', { mode, signal: AbortSignal.timeout(16_000) }, start).catch(() => {})
  return running ?? run()
}

async function end() {
  // Another tab has already done it.
  if (!store.get(due)) return
  try {
    void unsubscribe()
    // Any answer counts: nginx adds the header that removes the cookies, also where the server has no such action.
    const options = { method: 'POST', keepalive: true, signal: AbortSignal.timeout(5000) }
    await fetch(`${settings.url}applogin/logout`, options)
    store.remove(due)
  } catch (error) {
    console.warn('the session has not ended yet', error)
  }
}
/** Ends the session of a user who has logged out. */
export const endSession = async () => void (store.get(due) && (await inTurn(end)))

async function begin<R extends Reply<any, any>>(employeeNo: string, logIn: () => Promise<R>) {
  // Another tab may still be trying to end the last session, and must not end the new one.
  const left = store.get(due)
  store.remove(due, begun)
  const reply = await logIn()
  if (reply.ok) store.set(begun, `${reply.object?.employeeNo ?? employeeNo} ${Date.now()}`)
  else if (left) leaveSession()
  return reply
}

/** Sends a login after the previous user's session has ended. */
export async function startSession<R extends Reply<any, any>>(employeeNo: string, logIn: () => Promise<R>) {
  if (store.get('userId') && employeeNo !== store.get('username')) leaveSession()
  await endSession()
  return inTurn(() => begin(employeeNo, logIn), 'shared')
}

/** Sends the login of the signed-in employee again after his session has `ended`, unless another tab has done it. */
export const renewSession = <R extends Reply<any, any>>(employeeNo: string, ended: string, logIn: () => Promise<R>) =>
  inTurn(async () => {
    // In another tab, somebody else may have logged in. What a tab stores reaches the others a moment later.
    await new Promise((arrived) => setTimeout(arrived, 100))
    if (store.get('username') !== employeeNo || store.get('userId') !== employeeNo) throw new SignedOut()
    return isRenewed(employeeNo, ended) ? undefined : begin(employeeNo, logIn)
  })
