import { closeWindow, findWindow, fire, type PhoneWindow, topWindow, useWindow } from '@/phone/windows'

const serviceTab = 'tab-webview-service'

/** The service tab counts its badges anew. */
export const countBadgesAnew = () => fire(serviceTab, 'restNoServiceNumEvent')
/** For a list in which things get done: every way back makes the service tab count its badges, or those of audits. */
export const useRecount = (event = 'restNoServiceNumEvent') =>
  useWindow().beforeBack(() => void fire(serviceTab, event))

/**
 * Ends the road that led to a page: closes it with the pages it was opened from, down to the main window, which then
 * shows its service tab. Pages of another road stay, such as a form that a message has covered.
 */
export function toService(page: PhoneWindow) {
  // The user has already left: what he sees now is his own choice.
  if (page.closed) return
  const main = findWindow('main')
  for (let w: PhoneWindow | undefined = page; w && !w.parent && w.key !== main?.key; w = w.opener) closeWindow(w)
  if (main && topWindow()?.key === main.key) fire(main, 'showTab', serviceTab)
}
