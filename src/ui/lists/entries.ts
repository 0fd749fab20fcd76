import { shallowReactive, watch } from 'vue'
import { made } from '@/core/backends'
import { alert } from '@/phone/dialogs'
import { startWaiting } from '@/phone/waiting'
import { useWindow } from '@/phone/windows'
import { contentOf, type Paging } from './paging'

export interface Ticked {
  ticked: boolean
  /** Something that was entered has ticked the row. If it is taken back, the tick goes, too. */
  byEntry?: true
}

/** What the user has entered for a row. */
interface Change<T, E> {
  /** The row as it was then. */
  row: T
  entered: Partial<E>
  /** Set if it was sent without an answer, and not edited since: whether the row now shows it. */
  isSaved?: (now: T) => unknown
}

/**
 * What the user enters for the rows of a list, such as ticks and quantities, until it is saved. Entries are kept by the
 * key of the record, so that they survive a reload and another filter. If a reload shows that a row has changed or gone,
 * its entries go, too, and a dialog names it. Nobody leaves the page with unsaved entries before he is asked.
 *
 *     const { changes, of, tick, fill, outcome } = useRowEntries(bills, (bill) => bill.BILL_NO, (bill) => bill.CUSTOMER_NAME, (bill) => ({ ticked: false, fee: bill.BID_MONEY }))
 *     of(bill).fee; fill(bill, { fee: '50' }, ({ fee }) => !!fee); changes.delete(bill.BILL_NO); alert(outcome('保存成功'))
 */
export function useRowEntries<T, E extends Ticked>(
  pages: Paging<T> & { refresh(): Promise<void> },
  key: (row: T) => string,
  /** What the user calls a row. */
  name: (row: T) => string,
  stored: (row: T) => E,
  /** The part of a row that his entries depend on. */
  content: (row: T) => string = contentOf,
) {
  const changes = shallowReactive(new Map<string, Change<T, E>>())
  const of = (row: T): Readonly<E> => ({ ...stored(row), ...changes.get(key(row))?.entered })
  function enter(row: T, entered: Partial<E>) {
    const was = stored(row)
    const differing = Object.entries({ ...changes.get(key(row))?.entered, ...entered }).filter(
      ([name, value]) => value !== was[name as keyof E],
    )
    if (differing.length) changes.set(key(row), { row, entered: Object.fromEntries(differing) as Partial<E> })
    else changes.delete(key(row))
  }
  const tick = (row: T, ticked: boolean, entered?: Partial<E>) =>
    enter(row, { ...entered, ticked, byEntry: undefined } as Partial<E>)
  /** Enters something that ticks the row, as long as `filled` says that it stands there. */
  function fill(row: T, entered: Partial<E>, filled: (entry: E) => boolean) {
    const { ticked, byEntry } = of(row)
    const is = filled({ ...of(row), ...entered })
    const own = (is && !stored(row).ticked) || undefined
    enter(row, !ticked || byEntry ? { ...entered, ticked: is, byEntry: own } : entered)
  }

  watch(
    () => [pages.rows, pages.answer] as const,
    ([rows, answer], [before, earlier]) => {
      if (!pages.known || !changes.size) return
      const now = new Set(rows.map(key))
      const entered = (row: T) => changes.get(key(row))
      const changed = rows.filter((row) => entered(row) && content(entered(row)!.row) !== content(row))
      // New rows at the top may have pushed the last ones out of the part that is loaded. Another filter hides some.
      const last = before.findLastIndex((row) => now.has(key(row)))
      const isGone = (row: T, at: number) =>
        entered(row) && !now.has(key(row)) && (pages.state === 'done' || at < last || entered(row)!.isSaved)
      const dropped = [...changed, ...(answer === earlier ? before.filter(isGone) : [])]
      const lost = dropped.filter((row) => !entered(row)!.isSaved?.(row))
      for (const row of dropped) changes.delete(key(row))
      if (lost.length) void alert(`以下各条已有变化，勾选或填写已清除：${lost.map(name).join('、')}`)
    },
  )

  /** The rows on show that have entries. */
  const edited = () => pages.rows.map(key).filter((one) => changes.has(one))
  /**
   * Reads the rows again before a save that sends stored values, too: it could undo what a colleague has saved. Returns
   * false after an error, or if the user does not see all his entries any more.
   */
  async function upToDate() {
    // After a failed query, the reload returns other rows than those that are shown.
    const { outdated } = pages
    const { length } = edited()
    const wait = startWaiting('', true)
    await pages.refresh()
    wait.end()
    if (pages.state === 'failed') return false
    if (!outdated && edited().length === length) return true
    void alert('列表已有变化，请核对后再提交')
    return false
  }
  /**
   * To be called when rows are sent. Returns `earlier` for their request: it has been made if the list shows all that was
   * entered, as `isStored` says. Without that nobody knows, since a colleague can have dealt with a row that is gone.
   */
  function sending(rows: T[], isStored?: (now: T, entered: E) => unknown) {
    const entered = new Map(rows.map((row) => [key(row), of(row)]))
    const isSaved = (now: T) => entered.has(key(now)) && isStored?.(now, entered.get(key(now))!)
    return async () => {
      for (const row of rows) Object.assign(changes.get(key(row)) ?? {}, { isSaved })
      if (!isStored) return 'unclear'
      await pages.refresh()
      return pages.state !== 'failed' && pages.rows.filter(isSaved).length === rows.length ? made : 'unclear'
    }
  }

  useWindow().mayLose(() => changes.size > 0 && '勾选或填写的内容还没有提交，离开后需要重新填写')
  return {
    changes,
    of,
    enter,
    tick,
    fill,
    upToDate,
    sending,
    /** What to say after a success: entries that were not part of it are still waiting. */
    outcome: (done: string) => (changes.size ? `${done}。另有 ${changes.size} 条勾选或填写的还没有提交` : done),
  }
}
