import { closeWindow, findWindow, fire, type PhoneWindow, topWindow, useWindow } from '@/phone/windows'

const serviceTab = 'tab-webview-service'

/** Makes the service tab update its badges. */
export const countBadgesAnew = () => fire(serviceTab, 'restNoServiceNumEvent')
/** For lists of tasks: updates the badges of the service tab, or of another one, whenever the page is left. */
export const useRecount = (event = 'restNoServiceNumEvent', tab = serviceTab) =>
  useWindow().beforeBack(() => fire(tab, event))
/** The same for lists of approvals, which the approve tab counts. */
export const useApprovalRecount = () => useRecount('restNoApproveNumEvent', 'tab-webview-approve')

/**
 * Returns to the service tab: closes a page and those that it was opened from, down to the main window. Other pages
 * stay open, such as a form that was covered when a push message opened this page.
 */
export function toService(page: PhoneWindow) {
  // The user has left the page already, and must stay where he is.
  if (page.closed) return
  const main = findWindow('main')
  for (let w: PhoneWindow | undefined = page; w && !w.parent && w.key !== main?.key; w = w.opener) closeWindow(w)
  if (main && topWindow()?.key === main.key) fire(main, 'showTab', serviceTab)
}
