import { computed, getCurrentScope, inject, onScopeDispose, shallowReactive, watch } from 'vue'
import { alert, toast } from '@/phone/dialogs'
import { currentWindow, type Manner, within } from '@/phone/owner'
import { type Action, lastAction } from '@/phone/screen/action'
import { onReturn } from '@/phone/screen/return'
import { isSeen, windowKey } from '@/phone/screen/stack'
import { waits } from '@/phone/waiting'
import type { PhoneWindow } from '@/phone/windows'
import { networkFailure, perhapsMade } from './request'

// After a change, the open pages may show outdated data. `useRecord` and `usePaging` register here, so that no page has
// to care: each knows which changes it has missed since it was read, and is read again as soon as its page is in view.

/** A change that has ended. */
interface Change {
  /** The page that has made it: there, and on the pages from which it was opened, the user expects new data. */
  by?: PhoneWindow
  /** The page that got no answer: the change may have been made. */
  lost?: PhoneWindow
  /** Nothing was changed, but a page has shown newer data than the list from which it was opened. */
  seen?: boolean
}

/** A record or list that a page shows. */
interface Shown {
  window?: PhoneWindow
  /**
   * Only a list has it: whether the rows that the user has tapped last have changed or gone since, so that his change was
   * probably made. `now` asks only for those of his latest tap.
   */
  made?: (now: boolean) => boolean
  reload: (manner: Manner) => unknown
  known: boolean
  missed: Change[]
  /** The request that is under way. */
  reading?: Promise<unknown>
  /** Why the last reload has failed. */
  failed: string
  /**
   * A reload has brought changes that the user did not expect: his own, whose answer was lost, or somebody else's. The
   * page no longer lets him decide.
   */
  altered?: 'his' | 'others'
  /** What he had done last when unexpected data arrived: he did that in view of the old data. */
  during?: Action
}
const all = shallowReactive(new Set<Shown>())
const shownIn = (window?: PhoneWindow) => [...all].filter((shown) => window && shown.window?.key === window.key)
const miss = (shown: Shown, change: Change) => Object.assign(shown, { missed: [...shown.missed, change], failed: '' })
const missEverywhere = (change: Change) => all.forEach((shown) => miss(shown, change))

/** Whether a page is this one, or was opened from it. */
const belongsTo = (own: PhoneWindow | undefined, page?: PhoneWindow): boolean =>
  !!own && !!page && (page.key === own.key || belongsTo(own, page.opener))

const isDoubtful = ({ window, known, failed, missed }: Shown) =>
  known && (!!failed || missed.some(({ by }) => !belongsTo(window, by)))

/** To be called when a page's change has ended. */
export function changeEnded({ ok, lost }: { ok: boolean; lost: boolean }, window?: PhoneWindow) {
  // A refusal may mean that a colleague was faster. A user who has left the page meanwhile may already be deciding on
  // what the change has made outdated.
  missEverywhere({ by: ok && !window?.closed ? window : undefined, lost: lost ? window : undefined })
}
// After a night, the open pages show what was true yesterday.
onReturn(() => missEverywhere({}))

/**
 * What a reload has brought: `moved` means a changed record, on which the user can no longer decide, and `refusal` is
 * the server's message if it does not return the record.
 */
type Brought = 'same' | 'changed' | 'moved' | 'failed' | { refusal: string } | undefined

/** Sends a further request of the same load. With `waiting` it shows the waiting dialog. */
export type Step = <T>(ask: () => T, waiting?: boolean) => T

/**
 * Registers a record or list of the page that is being set up; `reload` reads it again, and passes the manner on to
 * `read`.
 */
export function useFreshness(reload: (manner: Manner) => unknown, made?: Shown['made']) {
  const own = currentWindow()
  const shown: Shown = shallowReactive({ window: own, made, reload, known: false, missed: [], failed: '' })
  let manner: Manner = 'load'
  let counts = !!getCurrentScope()
  let latest = 0
  if (counts) {
    all.add(shown)
    onScopeDispose(() => {
      all.delete(shown)
      if (shown.known && !made)
        // The page may have asked for a reload just before it closed.
        for (const other of shownIn(own?.opener)) if (other.made && !other.reading) miss(other, { by: own, seen: true })
    })
  }
  const step: Step = (ask, waiting = false) => within(own, ask, waiting ? undefined : manner)

  // After its own change, a page reloads what it needs to.
  const due = () =>
    shown.known &&
    !shown.failed &&
    !shown.reading &&
    !!own &&
    isSeen(own) &&
    shown.missed.some(({ by }) => by?.key !== own.key) &&
    !waits.some(({ change }) => change)
  watch(due, async (is) => {
    if (!is) return
    // The next request of the same save, or of a batch, starts right after the last one.
    await new Promise((next) => setTimeout(next))
    if (due()) reload('silent')
  })

  function arrived(brought: Brought, missed: Change[], again: boolean) {
    const hadFailed = shown.failed
    shown.reading = undefined
    shown.failed = brought === 'failed' ? networkFailure : typeof brought === 'object' ? brought.refusal : ''
    if (shown.failed) return
    shown.known = counts && !!brought
    shown.missed = shown.missed.slice(missed.length)
    if (!again || !brought || brought === 'same') return
    const expected = missed.some(({ by }) => belongsTo(own, by))
    if (!expected || hadFailed) shown.during = lastAction()
    if (brought === 'moved' && !expected) {
      const lost = missed.some((change) => belongsTo(own, change.lost))
      shown.altered = lost ? 'his' : 'others'
      toast(lost && perhapsMade)
    }
  }

  return {
    /** The data on show may lack the effect of a change. */
    isStale: () => shown.known && shown.missed.length > 0,
    /** From now on it is never reloaded, like the record that a form has started from. */
    setAside() {
      counts = false
      all.delete(shown)
    },
    /** The next answer replaces data that belongs to something else. */
    forget: () => void (shown.known = false),
    step,
    /**
     * Sends a request, and passes the answer to `came` unless there is a newer request. `ask` returns undefined if there
     * is nothing to load. An automatic reload has a `how`.
     */
    read<T>(ask: () => Promise<T> | undefined, came: (answer: T | undefined) => Brought, how?: Manner) {
      const own = ++latest
      const covered = shown.missed.length
      manner = how ?? (shown.known && covered ? 'silent' : 'load')
      async function answer(): Promise<unknown> {
        let request: Promise<T> | undefined
        let found: T | undefined
        try {
          request = step(ask)
          found = await request
        } catch (error) {
          console.error(error)
        }
        if (own !== latest) return
        // The server may have read it before the latest change.
        if (shown.known && shown.missed.length > covered) return reload(how ?? 'silent')
        const brought = came(found)
        arrived(request && brought, shown.missed.slice(0, covered), !!how)
      }
      return (shown.reading = answer())
    },
  }
}

/**
 * To be called when the answer to a change was lost: reads again what the page shows. The change was `made` if the rows
 * that it concerns have changed or gone, on this page, or on the list from which the user has opened a record that is
 * gone, too. Otherwise the list may have `changed` elsewhere, or the record: that is `shown` by its page.
 */
export async function lookAgain(window?: PhoneWindow): Promise<'made' | 'changed' | 'shown' | undefined> {
  const readAgain = (those: Shown[]) =>
    Promise.all(those.map(({ known, reading, reload }) => known && (reading ?? reload('silent'))))
  const here = shownIn(window)
  const isGone = ({ failed }: Shown) => !!failed && failed !== networkFailure
  await readAgain(here)
  const opener = here.some(isGone) ? shownIn(window?.opener) : []
  await readAgain(opener)
  const made = (lists: Shown[], now: boolean) => lists.some((one) => !one.failed && one.made?.(now))
  if (made(here, true) || made(opener, false)) return 'made'
  if (here.some(({ altered }) => altered === 'his')) return 'shown'
  return here.some(({ made, during }) => made && during === lastAction()) ? 'changed' : undefined
}

/** For `Page`. */
export function usePageFreshness() {
  const own = inject(windowKey)!
  const failed = () => shownIn(own).filter(({ known, failed }) => known && failed)
  return {
    altered: computed(() => shownIn(own).find((one) => one.altered)?.altered),
    checking: computed(() => shownIn(own).some((one) => one.reading && isDoubtful(one))),
    /** The changes whose effect the page does not show, since a reload has failed. */
    missed: computed(() => failed().flatMap(({ missed }) => missed.filter(({ seen }) => !seen))),
    reload: () => failed().forEach(({ reload }) => reload('load')),
    /** Whether the page was opened from a list or record, not from a menu. */
    hasList: () => shownIn(own.opener).length > 0,
  }
}

/**
 * Why the user must not send a change, since he has decided on outdated data; undefined if he may. What is in doubt is
 * read again first.
 */
export function outdatedReason(window: PhoneWindow | undefined) {
  const shown = shownIn(window)
  const doubtful = shown.filter(isDoubtful)
  function changed() {
    // He may have answered a question that was open before the record changed.
    const found = shown.filter(({ altered, during }) =>
      altered ? during?.since === lastAction().since : during === lastAction(),
    )
    if (!found.length) return
    const reason = '内容已有变化，请核对后再操作'
    // In a list, he is about to tap again where there may be another row now.
    if (found.some(({ made }) => made)) void alert(reason)
    return reason
  }
  if (!doubtful.length) return changed()
  // A request that is under way may hang since the network was lost: he would wait for its time-out.
  return Promise.all(doubtful.map(({ reload }) => reload('silent'))).then(
    () => changed() ?? doubtful.find(({ failed }) => failed)?.failed,
  )
}
