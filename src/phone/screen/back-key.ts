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
/** Kept here, since Safari's `history.state` is wrong or null after a page in a frame has added an entry or gone back. */
let entry: Entry
let highest = 0
/** The depth that the app itself is moving to. */
let moving: number | undefined
/** The length of the browser's history from which the steps were counted. */
let length = 0

/** Makes the current entry that of the start. */
function begin() {
  entry = { depth: 0, added: [history.length - 1] }
  history.replaceState(entry, '')
  highest = 0
}
function add(depth: number) {
  history.pushState(null, '')
  entry = { depth, added: [...entry.added.slice(0, depth), history.length - 1] }
  history.replaceState(entry, '')
  highest = depth
}
function follow() {
  if (moving !== undefined) return
  // Going back from the first entry closes the app.
  const wanted = ending.value ? 0 : open()
  const here = entry.depth
  // The browser ignores a step beyond the end. Windows that open while it goes back may have removed the entries ahead.
  const known = Math.min(wanted, highest, here + history.length - 1 - entry.added[here]!)
  if (here > wanted) {
    // Pages in frames have added entries, too. A new entry is always the last, so its position is known.
    history.pushState(entry, '')
    highest = here
    moving = wanted
    // Firefox drops a frame's entries when the frame is removed, which happens in this tick.
    void nextTick(() => {
      length = history.length
      history.go(Math.min(entry.added[wanted + 1]! - length, wanted - here - 1))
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
  if (history.state?.added) entry = history.state
  else begin()
  highest = entry.depth
  window.addEventListener(
    'popstate',
    async (event) => {
      // Vant's dialogs would close themselves on this event without an answer to the code that awaits them.
      event.stopImmediatePropagation()
      const before = entry.depth
      const below = moving ?? before - 1
      entry = event.state ?? { depth: below, added: entry.added.slice(0, below + 1) }
      const pressed = moving !== entry.depth && entry.depth < before
      if (moving !== undefined && entry.depth > moving) {
        // Firefox may have kept entries of a frame that it did not count any more.
        const kept = history.length - length
        length += kept
        if (kept > 0) return history.go(-kept)
        // Pages in frames have added so many entries that the browser has dropped some of the app's.
        begin()
      }
      moving = undefined
      if (pressed && !dismissDialog()) await goBack()
      // A new window gets a new entry: an old one could bring back the page that a frame showed there.
      highest = Math.max(entry.depth, Math.min(highest, open()))
      follow()
    },
    true,
  )
  window.addEventListener('click', follow, { capture: true, once: true })
  watch([open, ending], follow)
}
