import { confirm } from '../dialogs'
import { windows } from '../windows'

/** Whether the server has a newer app, and with it no longer the code of this one's pages. */
async function outdated() {
  const own = document.querySelector('script[type=module][src]')?.getAttribute('src')
  try {
    const answer = await fetch('/', { cache: 'no-store' })
    return answer.ok && !!own && !(await answer.text()).includes(own)
  } catch {
    return false
  }
}

/** When a page's code does not come because the app was updated, only a new start brings it. */
export async function offerUpdate() {
  if (!(await outdated())) return
  const text = '应用已更新，需要重新打开。其他页面上未提交的内容不会保留。'
  if (await confirm(text, { buttons: ['稍后', '重新打开'] })) location.reload()
}

const longAway = 10 * 60_000

/**
 * Keeps a copy of the app on the phone. A newer one takes over when the app was closed: until then the pages of the old
 * one stay at hand. Where the app stays open for days, it does so when the user returns to nothing but the windows that
 * `entry` names.
 */
export async function keepUpToDate(worker: string, entry: string[]) {
  const copy = await navigator.serviceWorker.register(worker)
  let left = Infinity
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) return void (left = Date.now())
    if (Date.now() - left < longAway) return
    const nothingOpen = windows.every(({ id, parent }) => parent || entry.includes(id))
    if (!copy.waiting || !nothingOpen) return void copy.update().catch(() => {})
    navigator.serviceWorker.addEventListener('controllerchange', () => location.reload(), { once: true })
    copy.waiting.postMessage({ type: 'SKIP_WAITING' })
  })
}
