import { getClientInfo, setToken } from '@/phone/outside/push'
import { subscribe } from '@/phone/outside/push-service'
import { store } from '@/phone/store'
import { binding, registerPhone } from './login'
import { session } from './session'
import { pushKey } from './settings'

/**
 * Keeps the server told where push messages reach this phone; `ask` lets the browser ask for the user's permission.
 * What does not get through is made up for at the next start.
 */
export async function renewPushAddress(ask: boolean) {
  const { username } = session
  const token = pushKey && (await subscribe(pushKey, ask))
  if (!token) return
  // A first registration may still be on its way, with the old token.
  await binding.underWay
  if (!username || username !== session.username) return
  const bound = binding.token
  // Written down before the phone's own changes: the WeChat sign-in finds its account by it.
  binding.token = bound
  setToken(token)
  store.write('gClientInfo', getClientInfo())
  // An administrator gives no code and so binds no phone; his logins carry the token.
  if (token !== bound && !session.isAdmin) await registerPhone(username, { quiet: true })
}
