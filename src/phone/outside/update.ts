import { confirm } from '../dialogs'
import { onReturn } from '../screen/return'
import { topWindow, windows } from '../windows'

/**
 * Offers to restart the app if the code of a page does not load although there is a network: after an update its file is
 * gone, and some browsers never ask again for a script that has failed once.
 */
export async function offerRestart() {
  const own = document.querySelector('script[type=module][src]')?.getAttribute('src')
  const answer = await fetch('/', { cache: 'no-store' }).catch(() => undefined)
  if (!navigator.onLine || !answer?.ok) return
  const updated = own && !(await answer.text()).includes(own)
  const text = `${updated ? '应用已更新' : '页面没有加载成功'}，需要重新打开。其他页面上未提交的内容不会保留。`
  if (await confirm(text, { buttons: ['稍后', '重新打开'] })) location.reload()
}

/**
 * Registers the service worker, which keeps a copy of the app on the phone. A newer version takes over once the app was
 * closed. If the app stays open for days, it takes over while the user is away, and the app reloads when he returns after
 * a while; both only if the window `home` is on top without a sheet: there, nothing can be typed.
 */
export async function keepUpToDate(worker: string, home: string) {
  const { serviceWorker } = navigator
  await serviceWorker.register(worker)
  // On a bad network the first copy may not arrive. Then there is nothing to replace.
  const copy = await serviceWorker.ready
  const own = copy.active
  const atHome = () => topWindow()?.id === home && windows.every(({ sheets }) => !sheets.size)
  document.addEventListener('visibilitychange', () => {
    // Not at his return: browsers wait until the old worker is idle, for half a minute or more. By then he may be typing.
    if (document.hidden && atHome()) copy.waiting?.postMessage({ type: 'SKIP_WAITING' })
  })
  let told = 0
  serviceWorker.addEventListener('message', () => (told = Date.now()))
  onReturn(() => {
    if (copy.active === own) return void copy.update().catch(() => {})
    // If a tap on a notification has brought him back, the worker says so about now, and what it opens has to stay. Without
    // a network the app could not log him in again.
    setTimeout(() => navigator.onLine && Date.now() - told > 5000 && atHome() && location.reload(), 500)
  })
}
