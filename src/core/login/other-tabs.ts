import { closeDialogs } from '@/phone/dialogs'
import { userChanged } from '@/phone/owner'
import { store } from '@/phone/store'
import { vault } from '@/phone/vault'
import { closeWindows, openWindow, windows } from '@/phone/windows'

/** These identify the user and the account book of all requests. All tabs of a browser share them. */
const keys = ['username', 'userId', 'companyType']
const identity = () => keys.map(store.get).join()

function leave() {
  // On the login page nobody is signed in: a login under way goes on.
  if (windows.every(({ id }) => id === 'login')) return
  userChanged()
  // They hold the previous user's password, and texts that could not be stored.
  vault.forget()
  store.forget()
  void closeDialogs().catch(() => {})
  closeWindows()
  openWindow('login', { note: '登录状态已在其他窗口中改变，请重新登录' })
}

function onStorage({ key, storageArea }: StorageEvent) {
  if (storageArea === localStorage && (key === null || keys.includes(key))) leave()
}
// A page in the browser's back-forward cache gets no storage events.
let putAside = ''
const onHide = () => (putAside = identity())
const onShow = ({ persisted }: PageTransitionEvent) => persisted && putAside !== identity() && leave()

/** Returns to the login page when another tab logs out, logs in another user or switches the account book. */
export function watchOtherTabs() {
  addEventListener('storage', onStorage)
  addEventListener('pagehide', onHide)
  addEventListener('pageshow', onShow)
}
