import { store } from '../store'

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

/** The servers bind accounts to these ids. They last as long as the phone's data, the token until `setToken`. */
export function getClientInfo(): PushClient {
  const kept = store.read<PushClient>('pushClient')
  if (kept?.clientid && kept.token) return kept
  const client = { clientid: newId(), token: newId() }
  store.write('pushClient', client)
  return client
}

/** The token is the subscription with the browser's push service, once there is one. */
export const setToken = (token: string) => store.write('pushClient', { ...getClientInfo(), token })

/** Takes the tap that `public/push-worker.js` has laid down, if it is of the last minute. Only one tab gets it. */
async function takeTap() {
  if (!(await window.caches?.has('push'))) return
  const kept = await caches.open('push')
  const tap: { payload: unknown; at: number } | undefined = await (await kept.match('/tap'))?.json()
  if (tap && (await kept.delete('/tap')) && Date.now() - tap.at < 60_000) return tap
}

/**
 * Hears the messages of the push service until the function it returns is called; with `opening`, also the tap that
 * opened the app. They come from the service worker, or as `{ event, payload }` over the channel "push".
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
