import { closeDialogs } from '@/phone/dialogs'
import { userChanged } from '@/phone/owner'
import { store } from '@/phone/store'
import { vault } from '@/phone/vault'
import { closeWindows, openWindow, windows } from '@/phone/windows'

/** In whose name, and in which account book, requests are sent. All tabs of a browser share these. */
const keys = ['username', 'userId', 'companyType']
const identity = () => keys.map(store.get).join()

function leave() {
  userChanged()
  // The password at hand is the earlier user's.
  vault.forget()
  if (windows.every(({ id }) => id === 'login')) return
  void closeDialogs().catch(() => {})
  closeWindows()
  openWindow('login', { note: '登录状态已在其他窗口中改变，请重新登录' })
}

function onStorage({ key, storageArea }: StorageEvent) {
  if (storageArea === localStorage && (key === null || keys.includes(key))) leave()
}
// A page that the browser has put aside for its back button hears nothing meanwhile.
let putAside = ''
const onHide = () => (putAside = identity())
const onShow = ({ persisted }: PageTransitionEvent) => persisted && putAside !== identity() && leave()

/** When another tab logs out, logs somebody else in or switches the book, this one's pages must send nothing more. */
export function watchOtherTabs() {
  addEventListener('storage', onStorage)
  addEventListener('pagehide', onHide)
  addEventListener('pageshow', onShow)
}
