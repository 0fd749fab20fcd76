import { closeWindow, findWindow, fire, windows } from '@/phone/windows'

/** Closes the pages that lie over the main window and shows its service tab. */
export function toService() {
  const main = findWindow('main')
  if (!main) return
  for (const w of windows.slice(windows.indexOf(main) + 1).toReversed()) if (!w.parent && !w.hidden) closeWindow(w)
  fire(main, 'showTab', 'tab-webview-service')
}
