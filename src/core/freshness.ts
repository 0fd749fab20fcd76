import { computed, getCurrentScope, inject, onScopeDispose, reactive, ref, shallowReactive, watch } from 'vue'
import { alert } from '@/phone/dialogs'
import { currentWindow, within } from '@/phone/owner'
import { isSeen, windowKey } from '@/phone/screen/stack'
import { waits } from '@/phone/waiting'
import type { PhoneWindow } from '@/phone/windows'
import { sum } from './values'

// The answer to a change can be lost after the server has carried it out, and a refusal may mean that a colleague has
// changed the record first. What the open pages show may then be stale. `useRecord` and `usePaging` register here, so
// that no page has to care: a stale record or list is read again as soon as its page is in view, and the page's next
// change waits until that has worked.

/** A record or list that a page shows. */
interface Shown {
  window?: PhoneWindow
  reload: () => unknown
  /** It has been asked for: a search waits for its first query. */
  begun?: boolean
  /** It may be stale, by a change that was made, or by one whose outcome is unknown. */
  stale?: 'made' | 'unknown'
  /** The user has changed something since it was read, so that he expects it to look different. */
  expected: boolean
  /** How often it was marked as stale, to notice when that happens during a reload. */
  marks: number
  reloading?: Promise<unknown>
  /** The last reload has failed. */
  failed: boolean
  /** A reload has brought another record than the one that the user was looking at. */
  moved: boolean
  /** How many reloads have found a difference. */
  alterations: number
  /** The change whose answer was lost was sent by this page. */
  acted?: boolean
}
const all = shallowReactive(new Set<Shown>())
const isIn = (window?: PhoneWindow) => (shown: Shown) => !!window && shown.window?.key === window.key

interface Mark {
  /** The server has accepted a change; without it, the outcome is unknown. */
  made?: boolean
  /** A window that is up to date, such as the one that has just found out. */
  except?: PhoneWindow
  /** The window whose change got no answer. */
  sender?: PhoneWindow
}
/** Marks all that the open pages show as possibly stale. */
export function markStale({ made = false, except, sender }: Mark = {}) {
  for (const shown of all) {
    if (!shown.begun || isIn(except)(shown)) continue
    if (!made || !shown.stale) shown.stale = made ? 'made' : 'unknown'
    shown.expected ||= made
    shown.acted ||= isIn(sender)(shown)
    shown.marks++
    shown.failed = false
  }
}

/** Number of changes that wait for their answer. Nothing is reloaded before they are done. */
export const pendingChanges = ref(0)
const saving = () => pendingChanges.value > 0 || waits.some(({ change }) => change)

/** Request options of a reload that the user has not asked for: the page itself tells when it fails (`Page`). */
const silent = { waiting: false, failure: false, refusal: false } as const
type Overrides = Partial<Omit<typeof silent, 'refusal'>> & { refusal?: false | ((text: string) => unknown) }
let overrides: Overrides | undefined
/** Options that a reload sets for the requests that it starts. */
export const reloadOptions = () => overrides
function withOptions<T>(options: Overrides | undefined, run: () => T) {
  const before = overrides
  overrides = options
  try {
    return run()
  } finally {
    overrides = before
  }
}

/**
 * Registers a record or list of the page that is being set up; `reload` reads it again. With `aside` it is never
 * reloaded, like the record that a form has started from.
 */
export function useFreshness(reload: () => unknown, { aside = false } = {}) {
  const own = currentWindow()
  const shown: Shown = reactive({
    window: own,
    reload,
    marks: 0,
    expected: false,
    failed: false,
    moved: false,
    alterations: 0,
  })
  if (!aside && getCurrentScope()) {
    all.add(shown)
    onScopeDispose(() => all.delete(shown))
  }

  const due = () => shown.stale === 'unknown' && !shown.failed && !shown.reloading && !!own && isSeen(own) && !saving()
  watch(due, async (now) => {
    if (!now) return
    // The next request of the same save, or of a batch, starts right after the last one.
    await new Promise((next) => setTimeout(next))
    if (due()) withOptions(silent, reload)
  })

  return {
    isStale: () => !!shown.stale,
    /** To be called when a reload has brought something else; after another `record`, the page offers no decision. */
    altered({ record = false, rows = false } = {}) {
      // The user was about to try again, and another row may lie under his finger now.
      if (rows && shown.acted) void alert('列表已更新，请核对后再操作')
      // After a reload that failed, he has decided by what was shown before.
      if (shown.expected && !shown.failed) return
      shown.alterations++
      shown.moved ||= record && !shown.expected
    },
    /**
     * Sends the request that `ask` starts, and hands its answer to `came`, which returns whether there was one, or
     * undefined if a newer request has replaced this one. `again` is true for a reload of something stale.
     */
    read<T>(
      ask: (again: boolean) => T | Promise<T>,
      came: (answer: T | undefined, again: boolean) => boolean | undefined,
    ) {
      const { stale: before, marks } = shown
      const again = !!overrides
      const answer = (async () =>
        withOptions(overrides ?? (before && { failure: false }), () => within(own, () => ask(again))))()
      const done = answer
        .then((found) => came(found, again))
        .catch((error) => {
          console.error(error)
          return came(undefined, again)
        })
        .then((good) => {
          if (good === undefined) return
          shown.reloading = undefined
          if (shown.marks !== marks) return
          if (good) {
            shown.stale = undefined
            shown.expected = shown.acted = false
          }
          shown.failed = !good && !!before
        })
      shown.begun = true
      return (shown.reloading = done)
    },
  }
}

/**
 * Whether a page shows what the server has. `checking`: it is being reloaded. `made` and `unknown`: that has failed,
 * after a change that was made or may have been. `moved`: its record is another one than when it was opened.
 */
export type Freshness = 'fresh' | 'checking' | 'made' | 'unknown' | 'moved'
function freshnessOf(window?: PhoneWindow): Freshness {
  const own = [...all].filter(isIn(window))
  if (own.some(({ moved }) => moved)) return 'moved'
  if (own.some(({ stale, failed }) => stale === 'unknown' && !failed)) return 'checking'
  return own.find(({ failed }) => failed)?.stale ?? 'fresh'
}
const reloadStale = (window: PhoneWindow | undefined, options: Overrides) =>
  Promise.all(
    [...all].filter(isIn(window)).map(({ stale, failed, reload, reloading }) => {
      if (stale === 'unknown' && !failed && reloading) return reloading
      return (stale === 'unknown' || failed) && withOptions(options, reload)
    }),
  )

/** For the frame of a page. */
export function usePageFreshness() {
  const own = inject(windowKey)!
  return { freshness: computed(() => freshnessOf(own)), reload: () => reloadStale(own, {}) }
}

/**
 * To be awaited before a page sends a change: reloads what may be stale, and returns why the change must not be sent,
 * if the user has decided by something that is no longer true. Returns undefined at once if the page is up to date.
 */
export function staleReason(window: PhoneWindow | undefined) {
  // The later requests of one save, or of a batch, do not wait.
  if (!window || saving() || freshnessOf(window) === 'fresh') return
  const alterations = () => sum([...all].filter(isIn(window)), 'alterations')
  const before = alterations()
  /** Set when the server answers but no longer gives the record: it may have been deleted. */
  let refused = ''
  return reloadStale(window, { ...silent, refusal: (text) => (refused = text) }).then(() => {
    if (freshnessOf(window) === 'moved' || alterations() !== before) return '内容已有变化，请核对后再操作'
    if (freshnessOf(window) !== 'fresh') return refused || '网络连接失败，请重新尝试一下'
  })
}
