import { reactive, watch } from 'vue'
import { useWindow } from '@/phone/windows'
import type { Paging } from './paging'

export interface Ticked {
  ticked: boolean
  /** Something that was entered has ticked the row. If it is taken back, the tick goes, too. */
  byEntry?: true
}

/**
 * What the user enters for the rows of a list, such as ticks and quantities, until it is saved. Entries are kept by the
 * key of the record, so that they survive a reload and another filter; unchanged values follow the server. Nobody leaves
 * the page with unsaved entries before he is asked.
 *
 *     const { changes, of, tick, fill, outcome } = useRowEntries(bills, (bill) => bill.BILL_NO, (bill) => ({ ticked: false, fee: bill.BID_MONEY }))
 *     of(bill).fee; fill(bill, { fee: '50' }, ({ fee }) => !!fee); changes.delete(bill.BILL_NO); alert(outcome('保存成功'))
 */
export function useRowEntries<T, E extends Ticked>(pages: Paging<T>, key: (row: T) => string, stored: (row: T) => E) {
  const changes = reactive(new Map<string, Partial<E>>()) as Map<string, Partial<E>>
  const of = (row: T): Readonly<E> => ({ ...stored(row), ...changes.get(key(row)) })
  function enter(row: T, entered: Partial<E>) {
    const was = stored(row)
    const differing = Object.entries({ ...changes.get(key(row)), ...entered }).filter(
      ([name, value]) => value !== was[name as keyof E],
    )
    if (differing.length) changes.set(key(row), Object.fromEntries(differing) as Partial<E>)
    else changes.delete(key(row))
  }
  const tick = (row: T, ticked: boolean, entered?: Partial<E>) =>
    enter(row, { ...entered, ticked, byEntry: undefined } as Partial<E>)
  /** Enters something that ticks the row, as long as `filled` says that it stands there. */
  function fill(row: T, entered: Partial<E>, filled: (entry: E) => boolean) {
    const { ticked, byEntry } = of(row)
    const is = filled({ ...of(row), ...entered })
    enter(row, !ticked || byEntry ? { ...entered, ticked: is, byEntry: is || undefined } : entered)
  }

  // If a reload no longer finds a row, it has been dealt with, and its entries go, too.
  watch(
    () => [pages.rows, pages.answer] as const,
    ([rows, answer], [before, earlier]) => {
      if (answer !== earlier || !pages.known) return
      const keys = rows.map(key)
      const last = keys.at(-1)
      // New rows at the top have pushed the last ones out of the part that is loaded.
      if (pages.state !== 'done' && before.some((row) => key(row) === last)) return
      for (const row of before) if (!keys.includes(key(row))) changes.delete(key(row))
    },
  )

  useWindow().mayLose(() => changes.size > 0 && '勾选或填写的内容还没有提交，离开后需要重新填写')
  return {
    changes,
    of,
    enter,
    tick,
    fill,
    /** What to say after a success: entries that were not part of it are still waiting. */
    outcome: (done: string) => (changes.size ? `${done}。另有 ${changes.size} 条勾选或填写的还没有提交` : done),
  }
}
