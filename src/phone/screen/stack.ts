import { type Component, type InjectionKey, reactive, type Ref } from 'vue'

/** Named values that a page is opened with. */
export type Params = Record<string, any>
/** Answers false (also later) to keep the window open. */
export type BackHook = () => unknown

export interface PhoneWindow {
  /** Tells two windows with the same id apart. */
  readonly key: number
  readonly id: string
  readonly path: string
  readonly params: Params
  /** The window that has opened it last. */
  opener?: PhoneWindow
  /** A child lies inside its parent's page and closes with it. */
  readonly parent?: PhoneWindow
  hidden: boolean
  /** Appears slowly at its next showing. */
  fades?: boolean
  /** A tap is waiting for its answer, and no waiting dialog says so. */
  busy?: boolean
  component?: Component
  props?: Record<string, unknown>
  /** Where the page's code comes from, for a page of the phone's own that no path names. */
  readonly load?: PageEntry['load']
  /** Why the page cannot be shown: its code did not arrive, or it threw. */
  failure?: unknown
  readonly handlers: Map<string, Set<(detail: any) => void>>
  readonly backHooks: Set<BackHook>
  /** Whether they are shown, for the sheets that lie open over the page; the newest last. */
  readonly sheets: Set<Ref<boolean>>
  leaving?: boolean
  closed?: boolean
  /** Changes on their way; a window that has closed meanwhile keeps the number. */
  saving?: number
}

type PageModule = { default: Component }
export interface PageEntry {
  load: () => Promise<PageModule>
  props?: Record<string, unknown>
}

/** All open windows; a later one lies over an earlier one. */
export const windows = reactive<PhoneWindow[]>([])
export const topWindow = () => windows.findLast((w) => !w.hidden && !w.parent)
/** Whether the user sees this window: it lies on top, or in the page that does. */
export const isSeen = (w: PhoneWindow): boolean =>
  !w.hidden && !w.closed && (w.parent ? isSeen(w.parent) : topWindow()?.key === w.key)

export const windowKey: InjectionKey<PhoneWindow> = Symbol('window')
