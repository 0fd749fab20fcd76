import { computed, markRaw, reactive } from 'vue'
import { screenChanged } from './screen/double-tap'
import { currentWindow } from './owner'
import { isSeen } from './screen/stack'
import type { PhoneWindow } from './screen/stack'

interface Wait {
  text: string
  /** Something is being saved: the window stays for the answer. */
  change: boolean
  /** Calls off an upload: the dialog offers that after a while. */
  stop?: AbortController
  since: number
  warned?: number
  /** None where the whole app waits. */
  owner?: PhoneWindow
}

export const waits = reactive<Wait[]>([])
/** Waiting covers its own window only: not the page beneath once that has closed, nor one that a message opens. */
export const waitsSeen = computed(() => waits.filter(({ owner }) => !owner || isSeen(owner)))

/** Covers the page against taps until `end` is called; with `stop` the user can call an upload off. */
export function startWaiting(text = '', change = false, stop?: AbortController) {
  // A quick answer gives the button back between the two taps of a double tap.
  if (change) screenChanged()
  waits.push({ text, change, stop: stop && markRaw(stop), since: performance.now(), owner: currentWindow() })
  const wait = waits.at(-1)!
  return {
    tell: (news: string) => void (wait.text = news),
    end() {
      const at = waits.indexOf(wait)
      if (at >= 0) waits.splice(at, 1)
    },
  }
}

/**
 * Keeps the user while something is being saved, and tells him in the waiting dialog, which would hide a toast.
 * After 15 seconds he may go, if he presses again once he has read what it costs.
 */
export function mustStay() {
  const change = waitsSeen.value.find((wait) => wait.change)
  const now = performance.now()
  if (!change || now - (change.warned ?? -Infinity) < 4000) return false
  if (now - change.since < 15_000) change.text ||= '正在提交，请稍候'
  else {
    change.warned = now
    change.text = '仍在提交，离开可能丢失填写的内容。再按一次返回离开'
  }
  return true
}
