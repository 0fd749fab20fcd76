import { watch } from 'vue'
import { dismissDialog } from '../dialogs'
import { ending } from './runtime'
import { goBack, windows } from '../windows'

// The browser's history has one entry for the start and one for each window that the user can go back from. The back key,
// the swipe and the browser's button only move within it; `goBack` decides what closes.
const open = () => windows.filter((w) => !w.parent && !w.hidden).length
const at = () => Number(history.state?.depth ?? 0)
let highest = 0
/** The depth before the user went back. */
let before = 0
/** The depth that the app itself is moving to. */
let moving: number | undefined

function move(steps: number) {
  const { navigation } = window
  // Pages in frames add entries of their own, so that `history.go` would land on the wrong one.
  const entry = navigation?.entries()[navigation.currentEntry!.index + steps]
  if (!entry) return history.go(steps)
  const { committed, finished } = navigation.traverseTo(entry.key)
  committed?.catch(() => {})
  finished?.catch(arrived)
}
function follow() {
  if (moving !== undefined) return
  // Going back from the first entry closes the app.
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
/** Makes the back key, the swipe and the browser's back button call `goBack`. */
export function listenToBackKey() {
  if (listening) return
  listening = true
  if (!history.state) history.replaceState({ depth: 0 }, '')
  highest = before = at()
  window.addEventListener(
    'popstate',
    async (event) => {
      // Vant's dialogs would close themselves on this event without answering whoever awaits them.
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
