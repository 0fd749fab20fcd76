import { ref } from 'vue'
import { toast } from '../dialogs'
import { closeWindows } from '../windows'

/** Ends the app. A browser tab that the user opened himself stays, with nothing running in it. */
export function quit() {
  closeWindows()
  window.close()
}

/** A press back would end the app now. */
export const ending = ref(false)

/** The before-back hook of a window that nothing lies beneath: a second press within a second quits. */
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

/** Keeps the screen upright; browsers allow it only to an app on the home screen. */
export const lockPortrait = () =>
  void (screen.orientation as { lock?: (to: string) => Promise<void> } | undefined)
    ?.lock?.('portrait-primary')
    .catch(() => {})

export const setStatusBar = (colour: string) =>
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', colour)

/** Lets the picture that covers the app while it starts fade; what lies beneath takes taps at once. */
export function closeSplash() {
  const splash = document.getElementById('splash')
  if (!splash) return
  splash.inert = true
  setTimeout(() => splash.remove(), 600)
}

/** Resolves when the user sees what has been drawn so far. */
export const drawn = () => new Promise<void>((seen) => requestAnimationFrame(() => setTimeout(seen)))
