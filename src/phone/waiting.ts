import { computed, markRaw, reactive } from 'vue'
import { tapSpent } from './screen/double-tap'
import { currentWindow } from './owner'
import { isSeen } from './screen/stack'
import type { PhoneWindow } from './screen/stack'

interface Wait {
  text: string
  /** Something is being saved: going back has to wait (`mustStay`). */
  change: boolean
  /** Aborts an upload: the dialog has a button for that. */
  stop?: AbortController
  since: number
  /** The answer to 返回, which later news of the progress does not replace. */
  answer?: (doing: string) => string
  warned?: number
  /** The window that waits; undefined for the whole app. */
  owner?: PhoneWindow
}

export const waits = reactive<Wait[]>([])
/** The waiting dialog covers only the window that waits, not a page that is opened by a push message meanwhile. */
export const waitsSeen = computed(() => waits.filter(({ owner }) => !owner || isSeen(owner)))

/** What the waiting dialog says. */
export const wording = computed(() =>
  waitsSeen.value
    .map(({ text, answer }) => (answer ? answer(text.replace(/\.+$/, '') || '正在提交') : text))
    .findLast(Boolean),
)

/** Shows the waiting dialog, which blocks taps, until `end` is called. With `stop` the user can abort an upload. */
export function startWaiting(text = '', change = false, stop?: AbortController) {
  // After a quick answer, the second tap of a double tap would hit the button again.
  const undo = change ? tapSpent() : undefined
  waits.push({ text, change, stop: stop && markRaw(stop), since: performance.now(), owner: currentWindow() })
  const wait = waits.at(-1)!
  return {
    tell: (news: string) => void (wait.text = news),
    /** After a change that has `failed`, the button takes the next tap at once. */
    end(failed = false) {
      if (failed) undo?.()
      const at = waits.indexOf(wait)
      if (at >= 0) waits.splice(at, 1)
    },
  }
}

/**
 * Whether going back has to wait because something is being saved. The waiting dialog says so, since it would hide a
 * toast. After 15 seconds it warns that input may be lost, and pressing back once more leaves.
 */
export function mustStay() {
  const change = waitsSeen.value.find((wait) => wait.change)
  const now = performance.now()
  if (!change || now - (change.warned ?? -Infinity) < 4000) return false
  if (now - change.since < 15_000) change.answer = (doing) => (doing.includes('请稍') ? doing : `${doing}，请稍候`)
  else {
    change.warned = now
    change.answer = () => '仍在提交，离开可能丢失填写的内容。再按一次返回离开'
  }
  return true
}
