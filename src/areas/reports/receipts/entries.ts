import { computed, shallowRef } from 'vue'
import { main } from '@/core/backends'
import { alert } from '@/phone/dialogs'
import { startWaiting } from '@/phone/waiting'
import { useRowEntries } from '@/ui/lists/entries'
import type { Paging } from '@/ui/lists/paging'

/** What the user has entered for one row of a receipt list. */
export interface Entry {
  ticked: boolean
  quantity: string
  note: string
}

interface Rules<T> {
  key: (row: T) => string
  /** The quantity that ticking a row enters. */
  full: (row: T) => unknown
  /** How a row stands when it arrives. */
  first?: (row: T) => Partial<Entry>
  /** Starts the list over when a change is accepted: the rows on show are no longer true. */
  reload: () => Promise<unknown>
}

interface Sending<T> {
  tell?: (text: string) => unknown
  sent?: T[]
}

/**
 * Ticks, quantities and notes beside the rows of a list (`useRowEntries`). What is entered for a row that is not on
 * show is never sent.
 */
export function useEntries<T>(pages: Paging<T> & { refresh(): Promise<void> }, { key, full, first, reload }: Rules<T>) {
  const text = (row: T) => String(full(row) ?? '').trim()
  const { changes, of, enter } = useRowEntries(key, (row: T): Entry => ({
    ticked: false,
    quantity: '',
    note: '',
    ...first?.(row),
  }))
  const wrong = shallowRef<T>()
  const tick = (row: T, ticked: boolean) => enter(row, { ticked, quantity: ticked ? text(row) : '' })
  return {
    of,
    enter,
    text,
    tick,
    all: computed({
      get: () => pages.rows.length > 0 && pages.rows.every((row) => of(row).ticked),
      // Rows that stand so already keep the quantity that was typed for them.
      set: (ticked) => pages.rows.forEach((row) => of(row).ticked !== ticked && tick(row, ticked)),
    }),
    /** The row that the last refusal was about. */
    wrong,
    /** Tells why nothing is sent, and which row is to blame: among forty nobody finds it by the text alone. */
    refuse(row: T, text: string) {
      wrong.value = row
      return alert(text)
    },
    /** The ticked rows with their entries; undefined, and told, when there are none. */
    chosen() {
      wrong.value = undefined
      const chosen = pages.rows.filter((row) => of(row).ticked).map((row) => ({ row, key: key(row), ...of(row) }))
      if (chosen.length) return chosen
      void alert('请至少选择一条数据进行操作')
    },
    forget: () => changes.clear(),
    /**
     * Reads the rows once more before a save that also sends what the user left alone: it would take back what a
     * colleague has saved since. False, and told, when that failed or a row that the user changed has gone.
     */
    async upToDate() {
      // After a query that failed, other rows will come than those on show.
      const { outdated } = pages
      const changed = pages.rows.map(key).filter((one) => changes.has(one))
      const wait = startWaiting('', true)
      await pages.refresh()
      wait.end()
      if (pages.state !== 'done') return false
      const gone = (outdated ? [] : changed).filter((one) => !pages.rows.some((row) => key(row) === one))
      for (const one of gone) changes.delete(one)
      if (!outdated && !gone.length) return true
      void alert('列表已有变化，请核对后再提交')
      return false
    },
    /** Sends the change; when it is accepted what was entered for `sent`, else the ticked rows, is done with. */
    async send(action: string, fields: Record<string, string>, done: string, { tell = alert, sent }: Sending<T> = {}) {
      const rows = sent ?? pages.rows.filter((row) => of(row).ticked)
      const reply = await main.change(action, fields, { method: 'GET', timeout: 150_000 })
      // Only the answer may be lost, or a colleague was first: the list tells, and what was entered stays.
      if (!reply.ok) return pages.refresh()
      for (const row of rows) changes.delete(key(row))
      await reload()
      tell(done)
    },
  }
}
export type Entries<T> = ReturnType<typeof useEntries<T>>

/**
 * One row in `idqtys`: its parts joined by ".", the rows joined by ",". In what was typed freely both travel as
 * their wide forms, so that no part of a note reads as another row's entry.
 */
export const note = (typed: string) => typed.trim().replaceAll(',', '，').replaceAll('.', '．')
export const idqtys = (rows: string[][]) => rows.map((parts) => parts.join('.')).join(',')
