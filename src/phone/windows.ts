import {
  type Component,
  inject,
  type InjectionKey,
  markRaw,
  onMounted,
  onUnmounted,
  reactive,
  type Ref,
  watch,
} from 'vue'
import { alert, confirm, toast } from './dialogs'
import { within } from './owner'
import {
  type BackHook,
  type PageEntry,
  type Params,
  type PhoneWindow,
  topWindow,
  windowKey,
  windows,
} from './screen/stack'
import { mustStay } from './waiting'

export { isSeen, type Params, type PhoneWindow, topWindow, windowKey, windows } from './screen/stack'

interface OpenOptions {
  /** The window's id if it is not the page path. */
  id?: string
  /** Open another window even if one with this id is open. */
  fresh?: boolean
  /** Load the page in the background; `showWindow` shows it. */
  hidden?: boolean
  parent?: PhoneWindow
  opener?: PhoneWindow
  load?: PageEntry['load']
}

/** What an area's `pages.ts` lists: the page's code, or `page(…)` where several paths share one component. */
export type Pages = Record<string, PageEntry | PageEntry['load']>
export const page = (load: () => Promise<any>, props: Record<string, unknown>): PageEntry => ({ load, props })

type Lookup = (path: string) => Promise<PageEntry | PageEntry['load'] | undefined>
/** Pages whose code is loaded already: they open without showing a spinner first. */
const ready = new Map<string, Pick<PhoneWindow, 'component' | 'props'>>()

let lookUp: Lookup = async () => undefined
/** Called at start-up: `lookup` finds a page by its path, and the pages in `atHand` are loaded already. */
export function providePages(lookup: Lookup, atHand: Record<string, Component> = {}) {
  lookUp = lookup
  ready.clear()
  for (const [path, component] of Object.entries(atHand)) ready.set(path, { component: markRaw(component) })
}

let lastKey = 0

const plain = (path: string) => path.replace(/^\/?(view\/)?/, '').replace(/\.html$/, '')
const sameParams = (a: Params, b: Params) =>
  JSON.stringify(a) === JSON.stringify(b) &&
  Object.keys(b).every((name) => typeof b[name] !== 'function' || a[name] === b[name])

/** The newest window with this id. */
export const findWindow = (id: string) => windows.findLast((w) => w.id === plain(id))
/** The window named or given, if it is still open. */
function stillOpen(target?: string | PhoneWindow) {
  return typeof target === 'string' ? findWindow(target) : windows.find((w) => w.key === target?.key)
}
/** The windows above this one, hidden ones included. */
const above = (w: PhoneWindow) => windows.slice(windows.indexOf(w) + 1).filter((other) => !other.parent)

/**
 * Opens a page. If a window with this id is open, it comes to the front; with another page or other parameters it is
 * reloaded.
 */
export function openWindow(path: string, params: Params = {}, options: OpenOptions = {}): PhoneWindow {
  path = plain(path)
  const id = plain(options.id ?? path)
  const open = options.fresh ? undefined : findWindow(id)
  if (open && open.path === path && sameParams(open.params, params)) {
    open.opener = options.opener ?? open.opener
    if (!open.parent) bringForward(open)
    return open
  }
  if (open) closeWindow(open)
  const opened: PhoneWindow = reactive({
    key: ++lastKey,
    id,
    path,
    params: markRaw({ ...params }),
    opener: options.opener,
    parent: options.parent,
    load: options.load,
    hidden: options.hidden ?? false,
    handlers: markRaw(new Map()),
    backHooks: markRaw(new Set()),
    losses: markRaw(new Set()),
    sheets: markRaw(new Set()),
    ...(options.load ? undefined : ready.get(path)),
  }) as PhoneWindow
  windows.push(opened)
  if (!opened.component) void loadPage(opened)
  return opened
}

function bringForward(w: PhoneWindow) {
  windows.splice(windows.indexOf(w), 1)
  windows.push(w)
  w.hidden = false
}

/** The page's code and props; undefined where no area has this page. */
async function fetchPage(path: string, own?: PageEntry['load']) {
  if (!own && ready.has(path)) return ready.get(path)
  const entry = own ?? (await lookUp(path))
  if (!entry) return
  const { load, props } = typeof entry === 'function' ? { load: entry, props: undefined } : entry
  const page = { props, component: markRaw((await load()).default) }
  if (!own) ready.set(path, page)
  return page
}

/** Preloads pages that the user will probably open next. A failure is shown only when the page is opened. */
export const preparePages = (...paths: string[]) => paths.forEach((path) => void fetchPage(path).catch(() => {}))

/** Loads the page's code into its window; to be called again after a failure. */
export async function loadPage(w: PhoneWindow) {
  w.failure = undefined
  try {
    const page = await fetchPage(w.path, w.load)
    if (page) return void Object.assign(w, page)
    closeWindow(w)
    void alert('该功能尚未开发，请等待~')
  } catch (error) {
    w.failure = error
  }
}

/** Shows a window that lies below others: these are hidden, keep their state, and close with it. */
export function showWindow(target: string | PhoneWindow) {
  const w = stillOpen(target)
  if (!w) return
  const covering = w.parent ? [] : above(w)
  // It was loaded in the background and is shown for the first time: it comes to the top.
  if (w.hidden && covering.some((other) => !other.hidden)) return bringForward(w)
  w.hidden = false
  for (const other of covering) other.hidden = true
}

export function hideWindow(w: PhoneWindow) {
  w.hidden = true
}

/** Closes a window with its children, and with the hidden windows above it (see `showWindow`). */
export function closeWindow(target: string | PhoneWindow) {
  const w = stillOpen(target)
  if (!w) return
  const gone = new Set([w.key])
  if (!w.parent && !w.hidden) {
    for (const other of above(w)) {
      if (!other.hidden) break
      gone.add(other.key)
    }
  }
  for (const other of windows) {
    if (other.parent && gone.has(other.parent.key)) gone.add(other.key)
    if (gone.has(other.key)) other.closed = true
  }
  for (let at = windows.length; at--;) if (windows[at]!.closed) windows.splice(at, 1)
}

/** Closes every window but those that `keep` names. */
export function closeWindows(keep: (w: PhoneWindow) => boolean = () => false) {
  for (const w of windows.toReversed()) if (!keep(w)) closeWindow(w)
}

/** Fires an event at a window; does nothing if it is not open. */
export function fire(target: string | PhoneWindow | undefined, name: string, detail?: unknown) {
  const w = stillOpen(target)
  for (const handler of w?.handlers.get(name) ?? []) within(w, () => handler(detail))
}

/** Every way of going back ends here: the header's button, the back key, the browser's button and the swipe. */
export async function goBack(w = topWindow()) {
  if (!w || mustStay()) return
  const seen = [w, ...windows.filter((child) => child.parent?.key === w.key && !child.hidden)]
  const sheet = seen.flatMap((one) => [...one.sheets]).findLast((shown) => shown.value)
  if (sheet) sheet.value = false
  else await leave(w)
}

/** Runs a hook of a page. One that throws must not keep its window open. */
async function run<T>(hook: () => T) {
  try {
    return await hook()
  } catch (error) {
    reportError(error)
  }
}
/** Asks once about all that would be lost. */
async function mayLeave(w: PhoneWindow) {
  const losses = new Set((await Promise.all([...w.losses].map(run))).filter(Boolean))
  const question = [...losses, '确定离开？'].join('。')
  return !losses.size || within(w, () => confirm(question, { title: '警告', buttons: ['否', '是'] }))
}

/**
 * Closes a window unless the user stays, or a before-back hook keeps it open; the newest hook runs first. If the page has
 * `finished`, nothing can be lost.
 */
async function leave(w: PhoneWindow, finished = false) {
  if (w.closed || w.leaving) return
  w.leaving = true
  try {
    if (!finished && !(await mayLeave(w))) return
    for (const hook of [...w.backHooks].reverse()) if ((await run(hook)) === false) return
    closeWindow(w)
  } finally {
    w.leaving = false
  }
}

export const windowElement: InjectionKey<Ref<HTMLElement | null>> = Symbol('window element')

/** What a page can do with the window it stands in. */
export function useWindow<P extends Params = Params>() {
  const own = inject(windowKey)!
  const open = (path: string, params?: Params, options?: OpenOptions) =>
    own.closed ? undefined : openWindow(path, params, { opener: own, ...options })
  return {
    id: own.id,
    params: own.params as P,
    /** The window itself. `self.opener` changes if another page opens it again. */
    self: own,
    /** Opens a page; does nothing once this page has closed. */
    open,
    /** Opens a page whose window id is its name without the folder. */
    openNamed: (path: string, params?: Params) => open(path, params, { id: path.split('/').pop() }),
    /** Goes back as the back key does, hooks included. */
    back: () => goBack(own),
    /**
     * Ends the page, whose work is done: shows a toast, fires `event` at the window that opened it, and goes back without
     * a question.
     */
    finish(text?: string, event?: string, detail?: unknown) {
      toast(text)
      if (event) fire(own.opener, event, detail)
      // The question whether to leave may still be open, if the answer was slow.
      own.leaving = false
      return leave(own, true)
    },
    /** Closes at once, without the hooks. */
    close: () => closeWindow(own),
    /** Listens to an event until the page closes. */
    on(name: string, handler: (detail: any) => void) {
      const handlers = own.handlers.get(name) ?? new Set()
      own.handlers.set(name, handlers.add(handler))
      onUnmounted(() => handlers.delete(handler))
    },
    beforeBack(hook: BackHook) {
      own.backHooks.add(hook)
      onUnmounted(() => own.backHooks.delete(hook))
    },
    /**
     * The user is asked before he goes back if `loss` returns what he would lose:
     *
     *     mayLose(() => scores.size > 0 && '有打分还没有保存，离开后需要重新打分')
     */
    mayLose(loss: () => string | false | undefined) {
      own.losses.add(loss)
      onUnmounted(() => own.losses.delete(loss))
    },
    /** Reloads the page with the same parameters. */
    reload() {
      const component = own.component
      own.component = undefined
      setTimeout(() => (own.component = component))
    },
  }
}

/** Going back closes an open sheet before its page. Returns the element that the sheet is to be teleported into. */
export function useSheet(shown: Ref<boolean>) {
  const { sheets } = inject(windowKey)!
  watch(shown, (now) => (now ? sheets.add(shown) : sheets.delete(shown)), { immediate: true })
  onUnmounted(() => sheets.delete(shown))
  return inject(windowElement)!
}

/** Runs something every so many milliseconds until the page closes. */
export function useTimer(run: () => void, every: number) {
  let timer: ReturnType<typeof setInterval>
  const own = inject(windowKey, undefined)
  onMounted(() => (timer = setInterval(() => within(own, run), every)))
  onUnmounted(() => clearInterval(timer))
}
