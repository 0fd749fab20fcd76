import { hasInjectionContext, inject, watch } from 'vue'
import { topWindow, windowKey } from './screen/stack'
import type { PhoneWindow } from './screen/stack'

// Requests and waiting dialogs belong to a window:
//   1. the one that `within` names: for timers, watchers and events,
//   2. the one whose page is being set up,
//   3. the one whose request has just been answered: for the next steps of its page, which the user may have left,
//   4. otherwise the one on top, where the user taps.

/**
 * How the requests of a page's own loads report: `load` without the waiting dialog, since the page shows a spinner, and
 * `silent` without messages, too.
 */
export type Manner = 'load' | 'silent'

let named: { window?: PhoneWindow; manner?: Manner } | undefined

/** Makes the requests that `run` starts belong to this window, also if another is on top; only until its first `await`. */
export function within<T>(window: PhoneWindow | undefined, run: () => T, manner?: Manner) {
  const before = named
  named = { window, manner }
  try {
    return run()
  } finally {
    named = before
  }
}
/** Runs what concerns the whole app, and is not aborted when a window closes. */
export const forApp = <T>(run: () => T) => within(undefined, run)

let answered: { window?: PhoneWindow; top?: PhoneWindow } | undefined
/** To be called when a request of this window has been answered, right before its page goes on. */
export function goesOn(window?: PhoneWindow) {
  answered = { window, top: topWindow() }
  // All steps up to the next request are over before any timer, but a tap may come before that.
  setTimeout(forgetAnswer)
}
const forgetAnswer = () => void (answered = undefined)
addEventListener('click', forgetAnswer, true)

/** The window that a request started now belongs to; undefined for the whole app. */
export function currentWindow() {
  if (named) return named.window
  const settingUp = hasInjectionContext() ? inject(windowKey, undefined) : undefined
  const top = topWindow()
  // A page that has been opened by these steps has requests of its own.
  return settingUp ?? (answered?.top === top ? answered?.window : undefined) ?? top
}
export const currentManner = () => named?.manner

let user = new AbortController()
/** To be called at every login and logout, and when the account book changes. */
export function userChanged() {
  user.abort()
  user = new AbortController()
}
/** Returns a function that tells whether the same user is still signed in. */
export function sameUser() {
  const { signal } = user
  return () => !signal.aborted
}
/** Resolves when the user logs out, or another one logs in. */
export function userChange() {
  const { signal } = user
  return new Promise<unknown>((changed) => signal.addEventListener('abort', changed))
}

/**
 * Runs a request for a window. A read is aborted when the window closes, and then throws. A change goes on, and so do
 * the reads of a window that was saving when it closed: the next step of the same save may need their answer.
 */
export async function forWindow<T>(
  window: PhoneWindow | undefined,
  change: boolean,
  request: (aborted: AbortSignal) => Promise<T>,
) {
  const off = new AbortController()
  if (change && window && !window.closed) window.saving = (window.saving ?? 0) + 1
  const unwatch = watch(
    () => !change && window?.closed && !window.saving,
    (over) => over && off.abort(),
    { immediate: true, flush: 'sync' },
  )
  try {
    const answer = await request(off.signal)
    off.signal.throwIfAborted()
    return answer
  } finally {
    unwatch()
    // A closed window keeps the count, so that the later reads of its save are not aborted.
    if (change && window?.saving && !window.closed) window.saving--
  }
}
