// Web Push. It needs the service worker, which only the deployed app has.

/** Some browsers ask for the permission only in response to a tap. */
const tapped = () =>
  navigator.userActivation?.isActive === false
    ? new Promise((done) => addEventListener('click', done, { once: true, capture: true }))
    : undefined

/** Ends the subscription, and removes the notifications that are still shown. */
export async function unsubscribe() {
  try {
    const worker = await navigator.serviceWorker?.getRegistration()
    for (const message of (await worker?.getNotifications()) ?? []) message.close()
    await (await worker?.pushManager?.getSubscription())?.unsubscribe()
  } catch (error) {
    console.warn('the subscription to push messages has not ended', error)
  }
}

/**
 * Subscribes to the push messages of the server with this public key, and returns the subscription as JSON; undefined if
 * the browser, the user or the network does not allow it. With `ask`, a user who has not decided yet is asked.
 */
export async function subscribe(key: string, ask: boolean) {
  if (!navigator.serviceWorker || !window.PushManager || !window.Notification) return
  try {
    if (ask && Notification.permission === 'default') {
      await tapped()
      await Notification.requestPermission()
    }
    if (Notification.permission !== 'granted') return
    const { pushManager } = await navigator.serviceWorker.ready
    const options = { userVisibleOnly: true, applicationServerKey: key }
    const subscription = await pushManager.subscribe(options).catch(async (error: Error) => {
      // The existing subscription was made with an earlier key.
      if (error.name !== 'InvalidStateError') throw error
      await (await pushManager.getSubscription())?.unsubscribe()
      return pushManager.subscribe(options)
    })
    const { endpoint, keys } = subscription.toJSON()
    return JSON.stringify({ endpoint, keys })
  } catch (error) {
    console.warn('no push messages on this phone', error)
  }
}
