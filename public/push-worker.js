// The part of the service worker that receives push messages, also while the app is closed. `src/phone/outside/push.ts`
// is its counterpart in the app; `docs/deploying.md` describes the messages.

/** The browser windows with the app, the one last used first. Files of the back ends have the same origin. */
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
  // Only if the app is visible: otherwise a tap on the notification would open the record a second time.
  const seen = (await apps()).find(({ visibilityState }) => visibilityState === 'visible')
  seen?.postMessage({ event: 'receive', payload })
  // Required: browsers cancel a subscription whose messages show no notification.
  await registration.showNotification(title || '掌上办公', {
    body: body || '您有一条新消息',
    icon: '/images/icon-192.png',
    data: payload,
  })
}

async function handOver(payload) {
  // Stored instead of sent, since the app may have to start and log in first.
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
