import { getClientInfo, setToken } from '@/phone/outside/push'
import { subscribe } from '@/phone/outside/push-service'
import { store } from '@/phone/store'
import { binding, registerPhone } from '../login/login'
import { session } from '../session'
import { pushKey } from '../settings'

/**
 * Registers the phone's push subscription at the server; with `ask`, the browser may ask the user for permission. After
 * a failure the next start tries again.
 */
export async function renewPushAddress(ask: boolean) {
  const { username } = session
  const token = pushKey && (await subscribe(pushKey, ask))
  if (!token) return
  // A registration with the old token may still be on its way.
  await binding.underWay
  if (!username || username !== session.username) return
  const bound = binding.token
  // Stored before the phone's own token changes: the WeChat login finds the account by the registered one.
  binding.token = bound
  setToken(token)
  store.write('gClientInfo', getClientInfo())
  // Administrators do not register a phone: each of their logins sends the token.
  if (token !== bound && !session.isAdmin) await registerPhone(username, { quiet: true })
}
