import { computed, getCurrentScope, inject, onScopeDispose, reactive, ref, shallowReactive, watch } from 'vue'
import { alert } from '@/phone/dialogs'
import { currentWindow, within } from '@/phone/owner'
import { isSeen, windowKey } from '@/phone/screen/stack'
import { waits } from '@/phone/waiting'
import type { PhoneWindow } from '@/phone/windows'
import { sum } from './values'

// An answer can be lost after the server has acted, and a refusal may tell of a change that a colleague made first.
// What the open pages show may then be outdated. `useRecord` and `usePaging` take part here, so that no page has to
// think of it: they read again when their page is in view, and its next change waits until that has worked.

/** A record or list on show. */
interface Shown {
  window?: PhoneWindow
  reload: () => unknown
  /** It has been asked for: a search waits for its first query. */
  begun?: boolean
  /** What may have altered it since it was read: a change that was made, or one whose outcome is unknown. */
  doubt?: 'made' | 'unknown'
  /** The user has changed something since it was read: that it is another one by now is no surprise. */
  expected: boolean
  /** Counts the doubts, to notice one that comes while it is being read. */
  doubts: number
  reading?: Promise<unknown>
  /** It could not be read again. */
  failed: boolean
  /** Read again, the record was no longer what the user had before him. */
  moved: boolean
  /** Counts how often it was found altered. */
  alterations: number
  /** The change whose answer was lost was made on its own page. */
  acted?: boolean
}
const all = shallowReactive(new Set<Shown>())
const isIn = (window?: PhoneWindow) => (shown: Shown) => !!window && shown.window?.key === window.key

/**
 * Tells that records may have changed at the server; a window that knows what it shows can be left out. `by` is the one
 * whose own change got no answer.
 */
export function doubt(kind: 'made' | 'unknown' = 'unknown', except?: PhoneWindow, by?: PhoneWindow) {
  for (const shown of all) {
    if (!shown.begun || isIn(except)(shown)) continue
    if (kind === 'unknown' || !shown.doubt) shown.doubt = kind
    shown.expected ||= kind === 'made'
    shown.acted ||= isIn(by)(shown)
    shown.doubts++
    shown.failed = false
  }
}

/** Changes on their way: nothing is read again before they have ended. */
export const underWay = ref(0)
const saving = () => underWay.value > 0 || waits.some(({ change }) => change)

/** How a page is read anew: by itself, or because its user has asked for it. */
const silent = { waiting: false, failure: false, refusal: false } as const
type Manner = Partial<typeof silent>
let manner: Manner | undefined
/** What the requests that start now leave unsaid; the page itself tells of a failure (`Page`). */
export const unsaid = () => manner
function reading<T>(how: Manner | undefined, run: () => T) {
  const before = manner
  manner = how
  try {
    return run()
  } finally {
    manner = before
  }
}

/**
 * Lets a record or list of the page that is being set up take part; `reload` is how it is read again. With `aside` it
 * stays as it was read, such as what a form has started from.
 */
export function useFreshness(reload: () => unknown, { aside = false } = {}) {
  const own = currentWindow()
  const shown: Shown = reactive({
    window: own,
    reload,
    doubts: 0,
    expected: false,
    failed: false,
    moved: false,
    alterations: 0,
  })
  if (!aside && getCurrentScope()) {
    all.add(shown)
    onScopeDispose(() => all.delete(shown))
  }

  const due = () => shown.doubt === 'unknown' && !shown.failed && !shown.reading && !!own && isSeen(own) && !saving()
  watch(due, async (now) => {
    if (!now) return
    // The next step of the same save, or of a batch, begins in this moment.
    await new Promise((next) => setTimeout(next))
    if (due()) reading(silent, reload)
  })

  return {
    /** A change may have altered it since it was read. */
    doubted: () => !!shown.doubt,
    /** What was read again differs; with `record`, nothing may be decided about it before the page is opened anew. */
    altered({ record = false, rows = false } = {}) {
      // He has been asked to try again, and now another row may lie under his finger.
      if (rows && shown.acted) void alert('列表已更新，请核对后再操作')
      // After a reading that failed, he has decided by what stood there before.
      if (shown.expected && !shown.failed) return
      shown.alterations++
      shown.moved ||= record && !shown.expected
    },
    /**
     * Asks. `came` shows the answer and tells whether there was one, or nothing where a newer question has replaced
     * this one; `again` is true where it is read because of a doubt.
     */
    read<T>(
      ask: (again: boolean) => T | Promise<T>,
      came: (answer: T | undefined, again: boolean) => boolean | undefined,
    ) {
      const { doubt: before, doubts } = shown
      const again = !!manner
      const answer = (async () =>
        reading(manner ?? (before && { failure: false }), () => within(own, () => ask(again))))()
      const done = answer
        .then((found) => came(found, again))
        .catch((error) => {
          console.error(error)
          return came(undefined, again)
        })
        .then((good) => {
          if (good === undefined) return
          shown.reading = undefined
          if (shown.doubts !== doubts) return
          if (good) {
            shown.doubt = undefined
            shown.expected = shown.acted = false
          }
          shown.failed = !good && !!before
        })
      shown.begun = true
      return (shown.reading = done)
    },
  }
}

/**
 * How far a page can be relied on: it is being read again, it could not be (after a change that was made, or may have
 * been), or it shows what has become of a record since it was opened.
 */
export type Freshness = 'fresh' | 'checking' | 'made' | 'unknown' | 'moved'
function freshnessOf(window?: PhoneWindow): Freshness {
  const own = [...all].filter(isIn(window))
  if (own.some(({ moved }) => moved)) return 'moved'
  if (own.some(({ doubt, failed }) => doubt === 'unknown' && !failed)) return 'checking'
  return own.find(({ failed }) => failed)?.doubt ?? 'fresh'
}
const readAgain = (window: PhoneWindow | undefined, how: Manner) =>
  Promise.all(
    [...all].filter(isIn(window)).map(({ doubt, failed, reload, reading: underWay }) => {
      if (doubt === 'unknown' && !failed && underWay) return underWay
      return (doubt === 'unknown' || failed) && reading(how, reload)
    }),
  )

/** For the frame of a page. */
export function usePageFreshness() {
  const own = inject(windowKey)!
  return { freshness: computed(() => freshnessOf(own)), readAgain: () => readAgain(own, {}) }
}

/**
 * For a change that a page is about to make: reads first what may be outdated. Answers why the change must not be
 * made, if so: what the user has decided about is no longer there.
 */
export function whyNot(window: PhoneWindow | undefined) {
  // The later steps of one save, and those of a batch, are not held up.
  if (!window || saving() || freshnessOf(window) === 'fresh') return
  const alterations = () => sum([...all].filter(isIn(window)), 'alterations')
  const before = alterations()
  return readAgain(window, silent).then(() => {
    if (freshnessOf(window) === 'moved' || alterations() !== before) return '内容已有变化，请核对后再操作'
    if (freshnessOf(window) !== 'fresh') return '网络连接失败，请重新尝试一下'
  })
}
