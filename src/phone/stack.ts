import { type InjectionKey, reactive } from 'vue'
import type { PhoneWindow } from './windows'

/** All open windows; a later one lies over an earlier one. */
export const windows = reactive<PhoneWindow[]>([])
export const topWindow = () => windows.findLast((w) => !w.hidden && !w.parent)
/** Whether the user sees this window: it lies on top, or in the page that does. */
export const isSeen = (w: PhoneWindow): boolean =>
  !w.hidden && !w.closed && (w.parent ? isSeen(w.parent) : topWindow()?.key === w.key)

export const windowKey: InjectionKey<PhoneWindow> = Symbol('window')
