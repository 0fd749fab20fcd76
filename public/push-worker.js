// The part of the service worker that hears the push service, also while the app is closed.
// `src/phone/push.ts` is its other end; the README tells what the server sends.

/** The open windows of the app, the one last used first; files of the back ends lie on this origin too. */
async function apps() {
  const all = await clients.matchAll({ type: 'window', includeUncontrolled: true })
  return all.filter(({ url, frameType }) => frameType !== 'nested' && /^\/(index\.html)?$/.test(new URL(url).pathname))
}

function read(data) {
  try {
    return data?.json() ?? {}
  } catch {
    return { body: data.text() }
  }
}

async function receive({ title, body, payload }) {
  // An app in the background hears nothing: the tap would open the record a second time.
  const seen = (await apps()).find(({ visibilityState }) => visibilityState === 'visible')
  seen?.postMessage({ event: 'receive', payload })
  // Always: browsers end a subscription whose messages show nothing.
  await registration.showNotification(title || '掌上办公', {
    body: body || '您有一条新消息',
    icon: '/images/icon-192.png',
    data: payload,
  })
}

async function handOver(payload) {
  // Laid down rather than sent: an app that has yet to start and log in takes it when it is ready.
  const kept = await caches.open('push')
  await kept.put('/tap', new Response(JSON.stringify({ payload, at: Date.now() })))
  const [app] = await apps()
  if (!app) return clients.openWindow('/')
  app.postMessage({ event: 'tap' })
  return app.focus()
}

addEventListener('push', (event) => event.waitUntil(receive(read(event.data))))
addEventListener('notificationclick', (event) => {
  event.notification.close()
  event.waitUntil(handOver(event.notification.data))
})
