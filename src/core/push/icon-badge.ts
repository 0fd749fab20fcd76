import { system } from '@/phone/device'
import { setIconBadge } from '@/phone/outside/icon-badge'
import { isClient } from '@/phone/outside/push'
import { store } from '@/phone/store'
import { main } from '../backends'
import { session } from '../session'

/**
 * Updates the number on the app's icon, which counts the user's open tasks. Use `quiet` after a change, since an error
 * message would look as if the change had failed.
 */
export async function setBadge({ quiet = false } = {}) {
  const client = store.read('gClientInfo', isClient)
  const fields = {
    deviceToken: client?.token ?? '',
    clientId: client?.clientid,
    phoneType: system === 'ios' ? 1 : 0,
    badge: 0,
    empNo: session.username,
  }
  const reply = await main.change('app/push/updateBadge', fields, {
    waiting: false,
    background: true,
    ...(quiet && { failure: false, refusal: false }),
  })
  if (reply.ok) setIconBadge(Number(reply.bean?.badge ?? 0))
}
