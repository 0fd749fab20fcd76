import { ref } from 'vue'
import { toast } from '../dialogs'
import { closeWindows } from '../windows'

/** Closes the app. Browsers do not let a page close a tab that the user has opened: that stays, without any windows. */
function quit() {
  closeWindows()
  window.close()
}

/** Going back once more closes the app. */
export const ending = ref(false)

/** Before-back hook for the lowest window: going back twice within a second closes the app. */
export function quitOnSecondBack(hint = '') {
  let timer: ReturnType<typeof setTimeout>
  return () => {
    clearTimeout(timer)
    if (ending.value) {
      ending.value = false
      quit()
    } else {
      toast(hint)
      ending.value = true
      timer = setTimeout(() => (ending.value = false), 1000)
    }
    return false
  }
}

/** Locks the screen to portrait; browsers allow that only to an app that was added to the home screen. */
export const lockPortrait = () =>
  void (screen.orientation as { lock?: (to: string) => Promise<void> } | undefined)
    ?.lock?.('portrait-primary')
    .catch(() => {})

export const setStatusBar = (colour: string) =>
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', colour)

/** Fades the splash screen out; the page below can be tapped at once. */
export function closeSplash() {
  const splash = document.getElementById('splash')
  if (!splash) return
  splash.inert = true
  setTimeout(() => splash.remove(), 600)
}

/** Resolves when the browser has painted the page. */
export const drawn = () => new Promise<void>((seen) => requestAnimationFrame(() => setTimeout(seen)))

/** Runs something once the phone has nothing else to do. */
export const whenIdle = (run: () => void) =>
  'requestIdleCallback' in window ? requestIdleCallback(run) : setTimeout(run, 1000)
