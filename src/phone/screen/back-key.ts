import { watch } from 'vue'
import { dismissDialog } from '../dialogs'
import { ending } from './runtime'
import { goBack, windows } from '../windows'

// The browser's history has one entry for each window the user can go back from, above one for the start.
// Back key, swipe and browser button only move within it; what closes is decided by `goBack`.
const open = () => windows.filter((w) => !w.parent && !w.hidden).length
const at = () => Number(history.state?.depth ?? 0)
let highest = 0
/** Where the user stood before he pressed. */
let before = 0
/** The entry that our own move leads to. */
let moving: number | undefined

function move(steps: number) {
  const { navigation } = window
  // Pages inside a frame add entries of their own, which a count of steps would not pass.
  const entry = navigation?.entries()[navigation.currentEntry!.index + steps]
  if (!entry) return history.go(steps)
  const { committed, finished } = navigation.traverseTo(entry.key)
  committed?.catch(() => {})
  finished?.catch(arrived)
}
function follow() {
  if (moving !== undefined) return
  // At the first entry the platform itself ends the app.
  const wanted = ending.value ? 0 : open()
  const here = at()
  if (here === wanted) return
  if (here > wanted || here < highest) {
    moving = Math.min(wanted, highest)
    return move(moving - here)
  }
  for (let depth = here + 1; depth <= wanted; depth++) history.pushState({ depth }, '')
  highest = before = wanted
}
function arrived() {
  moving = undefined
  follow()
}

let listening = false
/** Lets every way back that the phone or browser offers end in `goBack`. */
export function listenToBackKey() {
  if (listening) return
  listening = true
  if (!history.state) history.replaceState({ depth: 0 }, '')
  highest = before = at()
  window.addEventListener(
    'popstate',
    async (event) => {
      // Controls that close themselves on this event would not tell who waits for their answer.
      event.stopImmediatePropagation()
      const pressed = moving !== at() && at() < before
      before = at()
      if (pressed && !dismissDialog()) await goBack()
      arrived()
    },
    true,
  )
  watch([open, ending], follow)
}
