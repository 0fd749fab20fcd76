import { createApp } from 'vue'
import './theme.css'
import { guarded, session } from './core/session'
import { listenToBackKey } from './phone/screen/back-key'
import { loadDialogs } from './phone/dialogs'
import { guardDoubleTaps } from './phone/screen/double-tap'
import { renewForPictures } from './phone/renewal'
import { guardComposing, steadyTextBoxes } from './phone/screen/keyboard'
import { whenIdle } from './phone/screen/runtime'
import PhoneScreen from './phone/screen/PhoneScreen.vue'
import { openVault } from './phone/vault'
import { openWindow, type Params, providePages } from './phone/windows'
import Login from './areas/main/entry/LoginPage.vue'

let loaded: typeof import('./pages') | undefined
// Kept, since a second `import` would take until the finger that touches a menu has left it.
const allPages = async () => (loaded ??= await import('./pages')).pages
// The login page comes with the start; the list of all pages is wanted only after it.
providePages(async (path) => (await allPages())[path], { login: Login })

/** Starts the phone with its first page. */
export async function start(first = 'login', params?: Params) {
  // Without an accepted login there is nothing to read, and the login form does not wait for the phone's database.
  if (session.userId) await openVault(guarded)
  else void openVault([])
  listenToBackKey()
  guardDoubleTaps()
  steadyTextBoxes()
  guardComposing()
  renewForPictures()
  // Before the screen is drawn: once is enough.
  openWindow(first, params)
  const app = createApp(PhoneScreen)
  app.config.errorHandler = (error) => reportError(error)
  app.mount('#app')
  whenIdle(() => {
    loadDialogs()
    void allPages().catch(() => {})
  })
  return app
}
