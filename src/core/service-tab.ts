import { closeWindow, findWindow, fire, type PhoneWindow, topWindow } from '@/phone/windows'

/**
 * Ends the road that led to a page: closes it with the pages it was opened from, down to the main window, which then
 * shows its service tab. Pages of another road stay, such as a form that a message has covered.
 */
export function toService(page: PhoneWindow) {
  // The user has already left: what he sees now is his own choice.
  if (page.closed) return
  const main = findWindow('main')
  for (let w: PhoneWindow | undefined = page; w && !w.parent && w.key !== main?.key; w = w.opener) closeWindow(w)
  if (main && topWindow()?.key === main.key) fire(main, 'showTab', 'tab-webview-service')
}
