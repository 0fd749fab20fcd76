import { confirm } from '../dialogs'
import { onReturn } from '../screen/return'
import { windows } from '../windows'

/** Whether a newer version is deployed: the server then no longer has the page code of this one. */
async function outdated() {
  const own = document.querySelector('script[type=module][src]')?.getAttribute('src')
  try {
    const answer = await fetch('/', { cache: 'no-store' })
    return answer.ok && !!own && !(await answer.text()).includes(own)
  } catch {
    return false
  }
}

/** Offers to reload the app if a page could not load because a newer version was deployed. */
export async function offerUpdate() {
  if (!(await outdated())) return
  const text = '应用已更新，需要重新打开。其他页面上未提交的内容不会保留。'
  if (await confirm(text, { buttons: ['稍后', '重新打开'] })) location.reload()
}

/**
 * Registers the service worker, which keeps a copy of the app on the phone. A newer version takes over once the app was
 * closed. If the app stays open for days, it reloads when the user returns after a while and no other windows are open
 * than those in `entry`.
 */
export async function keepUpToDate(worker: string, entry: string[]) {
  const copy = await navigator.serviceWorker.register(worker)
  onReturn(() => {
    const nothingOpen = windows.every(({ id, parent }) => parent || entry.includes(id))
    if (!copy.waiting || !nothingOpen) return void copy.update().catch(() => {})
    navigator.serviceWorker.addEventListener('controllerchange', () => location.reload(), { once: true })
    copy.waiting.postMessage({ type: 'SKIP_WAITING' })
  })
}
