import { onScopeDispose } from 'vue'
import { currentWindow, within } from '../owner'

const longAway = 10 * 60_000

/** Runs something when the user returns to the app after ten minutes or more. Returns a function that ends this. */
export function onReturn(run: () => void) {
  let left = Infinity
  function look() {
    if (document.hidden) left = Date.now()
    else if (Date.now() - left >= longAway) run()
  }
  document.addEventListener('visibilitychange', look)
  return () => document.removeEventListener('visibilitychange', look)
}

/**
 * Loads the data of a page again when the user returns: after a night, it shows what was true yesterday. Without messages,
 * since he has not asked for it, and once the phone has found its network.
 */
export function loadOnReturn(load: () => void) {
  const own = currentWindow()
  const renew = () => within(own, load, 'silent')
  onScopeDispose(onReturn(() => (navigator.onLine ? renew() : addEventListener('online', renew, { once: true }))))
}
