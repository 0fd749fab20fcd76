import { nextTick, watch } from 'vue'
import { dismissDialog } from './dismissals'
import { ending } from './runtime'
import { goBack, windows } from '../windows'

// The browser's history has one entry for the start and one for each window that the user can go back from. The back key,
// the swipe and the browser's button only move within it; `goBack` decides what closes.

interface Entry {
  depth: number
  /** For each depth up to this one, the position in the browser's history at which its entry was added. */
  added: number[]
}
/** Browsers keep about fifty entries. The windows above these share the last one. */
const most = 20
const open = () => Math.min(windows.filter((w) => !w.parent && !w.hidden).length, most)
const entry = () => history.state as Entry
const at = () => entry().depth
let highest = 0
/** The depth before the user went back. */
let before = 0
/** The depth that the app itself is moving to. */
let moving: number | undefined
/** The length of the browser's history from which the steps were counted. */
let length = 0

/** Makes the current entry that of the start. */
function begin() {
  history.replaceState({ depth: 0, added: [history.length - 1] } satisfies Entry, '')
  highest = 0
}
function add(depth: number) {
  const added = entry().added.slice(0, depth)
  history.pushState(null, '')
  history.replaceState({ depth, added: [...added, history.length - 1] } satisfies Entry, '')
  highest = before = depth
}
function follow() {
  if (moving !== undefined) return
  // Going back from the first entry closes the app.
  const wanted = ending.value ? 0 : open()
  const here = at()
  // The browser ignores a step beyond the end. Windows that open while it goes back may have removed the entries ahead.
  const known = Math.min(wanted, highest, here + history.length - 1 - entry().added[here]!)
  if (here > wanted) {
    // Pages in frames have added entries, too. A new entry is always the last, so its position is known.
    history.pushState(entry(), '')
    highest = here
    moving = wanted
    // Firefox drops a frame's entries when the frame is removed, which happens in this tick.
    void nextTick(() => {
      length = history.length
      history.go(Math.min(entry().added[wanted + 1]! - length, wanted - here - 1))
    })
  } else if (here < known) {
    moving = known
    history.go(known - here)
    // Browsers skip entries that were added before the first tap.
  } else if (navigator.userActivation.hasBeenActive) for (let depth = here + 1; depth <= wanted; depth++) add(depth)
}
let listening = false
/** Makes the back key, the swipe and the browser's back button call `goBack`. */
export function listenToBackKey() {
  if (listening) return
  listening = true
  if (!entry()?.added) begin()
  highest = before = at()
  window.addEventListener(
    'popstate',
    async (event) => {
      // Vant's dialogs would close themselves on this event without an answer to the code that awaits them.
      event.stopImmediatePropagation()
      // After a step back within a frame, Safari's `history.state` still is that of the entry before.
      history.replaceState(event.state, '')
      const pressed = moving !== at() && at() < before
      if (moving !== undefined && at() > moving) {
        // Firefox may have kept entries of a frame that it did not count any more.
        const kept = history.length - length
        length += kept
        if (kept > 0) return history.go(-kept)
        // Pages in frames have added so many entries that the browser has dropped some of the app's.
        begin()
      }
      moving = undefined
      before = at()
      if (pressed && !dismissDialog()) await goBack()
      // A new window gets a new entry: an old one could bring back the page that a frame showed there.
      highest = Math.max(at(), Math.min(highest, open()))
      follow()
    },
    true,
  )
  window.addEventListener('click', follow, { capture: true, once: true })
  watch([open, ending], follow)
}
