/**
 * What the user did last: a tap, a key, a chosen file or a scanned code. The requests that follow belong to it, until he
 * does something else.
 */
export interface Action {
  time: number
  /** When he last tapped on a page: what he then chooses in sheets and dialogs belongs to that tap. */
  since: number
  /** The text of the control that he has tapped on the page; those of dialogs only confirm it. */
  button: string
  /** He has tapped before he can have read what was there: see `double-tap.ts`. */
  hasty?: boolean
}
/** Milliseconds that survive a restart of the app. */
export const clock = () => performance.timeOrigin + performance.now()

let action: Action = { time: 0, since: 0, button: '' }
export const lastAction = () => action

function note({ type, target }: Event) {
  const element = target instanceof Element ? target : undefined
  // A radio button or tick only reports the tap that was noted already: it stays `hasty`.
  if (type === 'change' && element?.matches('[type=radio], [type=checkbox]')) return
  // Taps on the waiting dialog do nothing.
  if (element?.closest('.waiting')) return
  const tapped = type === 'click' && element?.closest('.window')
  const button = tapped ? (element!.closest('button, a, .van-cell')?.textContent.trim() ?? '') : action.button
  const time = clock()
  action = { time, since: tapped && !element!.closest('[role=dialog]') ? time : action.since, button }
}
// File pickers and the scanner fire `change`.
for (const type of ['pointerdown', 'click', 'keydown', 'change']) addEventListener(type, note, true)
