import { computed, getCurrentScope, inject, onScopeDispose, reactive, shallowReactive, watch } from 'vue'
import { alert } from '@/phone/dialogs'
import { currentWindow, within } from '@/phone/owner'
import { answerArrived } from '@/phone/screen/double-tap'
import { isSeen, windowKey } from '@/phone/screen/stack'
import { waits, waitsSeen } from '@/phone/waiting'
import type { PhoneWindow } from '@/phone/windows'
import type { Options } from './backends'

// After a change, the other open pages may show stale data. `useRecord` and `usePaging` register here, so that no page
// has to care: a stale record or list is read again as soon as its page is in view.
//
// The answer to a change can be lost after the server has carried it out, and a refusal may mean that a colleague has
// changed the record first. Then the page that sent it reloads, too, and its next change waits until that has worked.
//
// `time` is a counter of events. Whether data is stale follows from the order of three of them: when it was requested,
// when the last change ended, and when the user last tapped.

let time = 0
const tick = () => ++time
export const now = () => time

/**
 * When the last accepted change ended, and the last one whose outcome is unknown; `maker` and `sender` are the windows
 * that sent them.
 */
const ended = reactive({ made: 0, maker: 0, unknown: 0, sender: 0 })
const last = () => Math.max(ended.made, ended.unknown)

/**
 * When the user last tapped or typed, and the last change that had ended by then. Requests that follow without another
 * tap, such as the parts of a save, are based on what was shown at that time.
 */
const lastAction = { time: 0, change: 0 }
// File pickers and the scanner fire `change`.
for (const type of ['pointerdown', 'click', 'keydown', 'change'])
  addEventListener(
    type,
    () => waitsSeen.value.length || Object.assign(lastAction, { time: tick(), change: last() }),
    true,
  )

export const userActedSince = (time: number) => lastAction.time >= time

/** A record or list that a page shows. */
interface Shown {
  window?: PhoneWindow
  reload: () => unknown
  /** When it was last requested; `read` is when the data on show was requested, or 0 without data. */
  requested: number
  read: number
  reading?: Promise<unknown>
  /** When a reload has brought unexpected changes; Infinity if the user has to open the page again. */
  altered: number
}
const all = shallowReactive(new Set<Shown>())
const shownIn = (window?: PhoneWindow) => [...all].filter((shown) => window && shown.window?.key === window.key)

const isStale = ({ read }: Shown) => read > 0 && read < last()
const isDoubtful = ({ read }: Shown) => read > 0 && read < ended.unknown
const hasFailed = (shown: Shown) => isStale(shown) && !shown.reading && shown.requested > last()

/** To be called when a window's change has ended. */
export function changeEnded({ ok, lost }: { ok: boolean; lost: boolean }, window?: PhoneWindow) {
  // If the user has left the page meanwhile, he may already be deciding on what the change has made stale.
  if (ok && !window?.closed) Object.assign(ended, { made: tick(), maker: window?.key ?? 0 })
  else Object.assign(ended, { unknown: tick(), sender: (lost && window?.key) || 0 })
}
/** To be called by a page that finds its record changed by somebody else, so that the other pages reload. */
export function markStale({ except }: { except: PhoneWindow }) {
  ended.unknown = tick()
  for (const shown of shownIn(except)) if (shown.read) shown.read = tick()
}

/** Request options of an automatic reload: if it fails, `Page` shows a notice. */
const silent = { waiting: false, failure: false, refusal: false } as const
type Overrides = Partial<Omit<typeof silent, 'refusal'>> & { refusal?: false | ((text: string) => unknown) }
let overrides: Overrides | undefined
/** The page shows by itself that it is loading. */
let quiet = false
/** A request's own options, completed by those of the load or reload that it belongs to. */
export const loadOptions = (options: Options): Options => ({ waiting: !quiet, ...options, ...overrides })
function withOptions<T>(options: Overrides | undefined, run: () => T, isQuiet = false) {
  const before = [overrides, quiet] as const
  ;[overrides, quiet] = [options, isQuiet]
  try {
    return run()
  } finally {
    ;[overrides, quiet] = before
  }
}

/**
 * How new data differs from the old: `shifted` means other rows in a list, and `moved` a changed record, which the page
 * no longer lets the user decide on. Undefined without data.
 */
export type Brought = 'same' | 'changed' | 'shifted' | 'moved' | 'failed' | undefined

/**
 * Sends a further request of the same reload, with the window and the options of the first. With `waiting` it shows the
 * waiting dialog.
 */
export type Step = <T>(ask: () => T, waiting?: boolean) => T

/** Registers a record or list of the page that is being set up; `reload` reads it again. */
export function useFreshness(reload: () => unknown) {
  const own = currentWindow()
  const shown: Shown = shallowReactive({ window: own, reload, requested: 0, read: 0, altered: 0 })
  let options: Overrides | undefined
  let counts = !!getCurrentScope()
  if (counts) {
    all.add(shown)
    onScopeDispose(() => all.delete(shown))
  }

  const step: Step = (ask, waiting = false) => withOptions(options, () => within(own, ask), !waiting)

  const saving = () => waits.some(({ change }) => change)
  // After its own accepted change, a page reloads what it needs to.
  const outdated = () => isDoubtful(shown) || (isStale(shown) && ended.maker !== own?.key)
  const due = () => outdated() && !hasFailed(shown) && !shown.reading && !!own && isSeen(own) && !saving()
  watch(due, async (is) => {
    if (!is) return
    // The next request of the same save, or of a batch, starts right after the last one.
    await new Promise((next) => setTimeout(next))
    if (due()) withOptions(silent, reload)
  })

  return {
    isStale: () => isStale(shown),
    /** From now on it is never reloaded, like the record that a form has started from. */
    setAside() {
      counts = false
      all.delete(shown)
    },
    step,
    /**
     * Sends a request, and passes the answer to `came` unless there is a newer request. `again` is true for an
     * automatic reload. `ask` returns undefined if there is nothing to load.
     */
    read<T>(ask: (again: boolean) => Promise<T> | undefined, came: (answer: T | undefined, again: boolean) => Brought) {
      const again = !!overrides
      const expected = shown.read < ended.made
      const failed = hasFailed(shown)
      options = overrides ?? (isStale(shown) ? { failure: false } : undefined)
      const requested = (shown.requested = tick())
      async function answer() {
        let brought: Brought
        try {
          const request = step(() => ask(again))
          const found = await request
          if (shown.requested !== requested) return
          brought = came(found, again)
          answerArrived()
          if (!request) brought = undefined
        } catch (error) {
          console.error(error)
          if (shown.requested !== requested) return
          brought = came(undefined, again) && 'failed'
        }
        options = shown.reading = undefined
        if (brought === 'failed') return
        // The user is about to tap again, and there may be another row in that place now.
        if (brought === 'shifted' && isDoubtful(shown) && ended.sender === own?.key)
          void alert('列表已更新，请核对后再操作')
        // After his own change the user expects new data, but not after a failed reload.
        if (brought && brought !== 'same' && (failed || !expected))
          shown.altered = brought === 'moved' && !expected ? Infinity : tick()
        shown.read = brought && counts ? requested : 0
      }
      return (shown.reading = answer())
    },
  }
}

/**
 * Whether a page shows the server's data. `checking`: it is being reloaded. `made` and `unknown`: the reload has failed
 * after a change that was made, or may have been. `moved`: its record has changed since the page was opened.
 */
export type Freshness = 'fresh' | 'checking' | 'made' | 'unknown' | 'moved'
function freshnessOf(shown: Shown[]): Freshness {
  if (shown.some(({ altered }) => altered === Infinity)) return 'moved'
  if (shown.some((one) => isDoubtful(one) && !hasFailed(one))) return 'checking'
  const failed = shown.find(hasFailed)
  return !failed ? 'fresh' : isDoubtful(failed) ? 'unknown' : 'made'
}
const reloadStale = (shown: Shown[], options: Overrides) =>
  Promise.all(
    shown
      .filter((one) => isDoubtful(one) || hasFailed(one))
      .map(({ requested, reading, reload }) => (requested > last() && reading) || withOptions(options, reload)),
  )

/** For `Page`. */
export function usePageFreshness() {
  const own = inject(windowKey)!
  return {
    freshness: computed(() => freshnessOf(shownIn(own))),
    reload: () => reloadStale(shownIn(own), {}),
    /** Whether the page was opened from a list or record, not from a menu. */
    hasList: () => shownIn(own.opener).length > 0,
  }
}

/**
 * To be awaited before a page sends a change: reloads what may be stale, and returns why the change must not be sent,
 * if the user has decided on outdated data. Returns undefined at once if the page is up to date.
 */
export function staleReason(window: PhoneWindow | undefined) {
  const shown = shownIn(window)
  const outdated = () =>
    shown.some(({ altered }) => altered > lastAction.time) ? '内容已有变化，请核对后再操作' : undefined
  const doubted = shown.filter((one) => one.read < lastAction.change && (isDoubtful(one) || hasFailed(one)))
  if (!doubted.length) return outdated()
  /** The server's message if it no longer returns the record, which may have been deleted. */
  let refused = ''
  return reloadStale(doubted, { ...silent, refusal: (text) => (refused = text) }).then(
    () => outdated() ?? (doubted.some(isStale) ? refused || '网络连接失败，请重新尝试一下' : undefined),
  )
}
