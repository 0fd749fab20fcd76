import { store } from '../store'

/** Identifies this phone to the push service. */
interface PushClient {
  clientid: string
  token: string
}
export const isClient = ({ clientid, token }: PushClient) => clientid && token
/** A notification was tapped, or a message has arrived while the app is open. */
export type PushEvent = 'click' | 'receive'

// `crypto.randomUUID` does not exist over plain http.
const newId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** The ids that the servers link to an account. They are kept in the phone's storage; `setToken` changes the token. */
export function getClientInfo(): PushClient {
  const kept = store.read('pushClient', isClient)
  if (kept) return kept
  const client = { clientid: newId(), token: newId() }
  store.write('pushClient', client)
  return client
}

/** The token is the subscription with the browser's push service, once there is one. */
export const setToken = (token: string) => store.write('pushClient', { ...getClientInfo(), token })

/** Takes the tapped notification that `public/push-worker.js` has stored in the last minute; only one tab gets it. */
async function takeTap() {
  if (!(await window.caches?.has('push'))) return
  const kept = await caches.open('push')
  const tap: { payload: unknown; at: number } | undefined = await (await kept.match('/tap'))?.json()
  if (tap && (await kept.delete('/tap')) && Date.now() - tap.at < 60_000) return tap
}

/**
 * Listens to push messages until the returned function is called; with `opening`, also to the tap on a notification that
 * opened the app. They come from the service worker, or as `{ event, payload }` over the `BroadcastChannel` "push".
 */
export function onPush(heard: (event: PushEvent, payload: any) => void, { opening = false } = {}) {
  const take = (tell: boolean) =>
    void takeTap().then(
      (tap) => tap && tell && heard('click', tap.payload),
      () => {},
    )
  function hear({ data }: MessageEvent) {
    if (data?.event === 'tap') take(true)
    if (data?.event === 'click' || data?.event === 'receive') heard(data.event, data.payload)
  }
  const channel = new BroadcastChannel('push')
  channel.onmessage = hear
  navigator.serviceWorker?.addEventListener('message', hear)
  take(opening)
  return () => {
    channel.close()
    navigator.serviceWorker?.removeEventListener('message', hear)
  }
}
