import { store } from './store'

/** How the push service knows this phone. */
export interface PushClient {
  clientid: string
  token: string
}
/** A notification was tapped, or a message came while the app runs. */
export type PushEvent = 'click' | 'receive'

// randomUUID is missing over plain http.
const newId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** The ids stay the same as long as the phone keeps its data: the servers bind accounts to them. */
export function getClientInfo(): PushClient {
  const kept = store.read<PushClient>('pushClient')
  if (kept?.clientid && kept.token) return kept
  const client = { clientid: newId(), token: newId() }
  store.write('pushClient', client)
  return client
}

/**
 * Hears the messages of the push service until the function it returns is called. They come as
 * `{ event, payload }` over the channel "push", from a service worker or any other page of this origin.
 */
export function onPush(heard: (event: PushEvent, payload: any) => void) {
  const channel = new BroadcastChannel('push')
  channel.onmessage = ({ data }) => {
    if (data?.event === 'click' || data?.event === 'receive') heard(data.event, data.payload)
  }
  return () => channel.close()
}
