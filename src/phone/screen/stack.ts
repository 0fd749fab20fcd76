import { type Component, type InjectionKey, reactive, type Ref } from 'vue'

/** Named values that a page is opened with. */
export type Params = Record<string, any>
/** Returns false to keep the window open, also as a promise. */
export type BackHook = () => unknown

export interface PhoneWindow {
  /** Tells two windows with the same id apart. */
  readonly key: number
  readonly id: string
  readonly path: string
  readonly params: Params
  /** The title of its page. */
  title?: string
  /** The window that opened it, or brought it forward last. */
  opener?: PhoneWindow
  /** A child is shown inside its parent's page and closes with it. */
  readonly parent?: PhoneWindow
  hidden: boolean
  /** Fades in when it is shown next. */
  fades?: boolean
  /** Loading without a waiting dialog: the header shows a spinner. */
  busy?: boolean
  component?: Component
  props?: Record<string, unknown>
  /** Loads the code of a page that no `pages.ts` lists, such as the scanner. */
  readonly load?: PageEntry['load']
  /** Why the page cannot be shown: its code did not load, or it threw an error. */
  failure?: unknown
  readonly handlers: Map<string, Set<(detail: any) => void>>
  readonly backHooks: Set<BackHook>
  /** Each names what the user would lose if he left now, or nothing. */
  readonly losses: Set<() => string | false | undefined>
  /** The sheets that are open over the page, the newest last. */
  readonly sheets: Set<Ref<boolean>>
  leaving?: boolean
  closed?: boolean
  /** Number of changes that wait for their answer; kept when the window closes. */
  saving?: number
}

type PageModule = { default: Component }
export interface PageEntry {
  load: () => Promise<PageModule>
  props?: Record<string, unknown>
}

/** All open windows, the topmost last. */
export const windows = reactive<PhoneWindow[]>([])
export const topWindow = () => windows.findLast((w) => !w.hidden && !w.parent)
/** Whether the user sees this window: it is on top, or inside the page that is. */
export const isSeen = (w: PhoneWindow): boolean =>
  !w.hidden && !w.closed && (w.parent ? isSeen(w.parent) : topWindow()?.key === w.key)

export const windowKey: InjectionKey<PhoneWindow> = Symbol('window')
