import { computed, shallowRef } from 'vue'
import { main } from '@/core/backends'
import { alert } from '@/phone/dialogs'
import { startWaiting } from '@/phone/waiting'
import { useRowEntries } from '@/ui/lists/entries'
import type { Paging } from '@/ui/lists/paging'

/** The user's entries for a row. */
interface Entry {
  ticked: boolean
  quantity: string
  note: string
}

interface Rules<T> {
  key: (row: T) => string
  /** The quantity that is entered when a row is ticked. */
  full: (row: T) => unknown
  /** The initial entries of a row. */
  first?: (row: T) => Partial<Entry>
  /** Reloads the list after a successful change. */
  reload: () => Promise<unknown>
}

interface Sending<T> {
  tell?: (text: string) => unknown
  sent?: T[]
}

/**
 * Ticks, quantities and notes for the rows of a list (`useRowEntries`). Only entries for rows that are shown are sent.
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
    /** Typing ticks the row: only ticked rows are sent. */
    type(row: T, typed: Partial<Entry>) {
      if (!of(row).ticked) tick(row, true)
      enter(row, typed)
    },
    text,
    tick,
    all: computed({
      get: () => pages.rows.length > 0 && pages.rows.every((row) => of(row).ticked),
      // Rows that are ticked already keep their typed quantity.
      set: (ticked) => pages.rows.forEach((row) => of(row).ticked !== ticked && tick(row, ticked)),
    }),
    /** The row with an error. */
    wrong,
    /** Shows an error message and marks the row. */
    refuse(row: T, text: string) {
      wrong.value = row
      return alert(text)
    },
    /** The ticked rows with their entries; if there are none, shows a message and returns undefined. */
    chosen() {
      wrong.value = undefined
      const chosen = pages.rows.filter((row) => of(row).ticked).map((row) => ({ row, key: key(row), ...of(row) }))
      if (chosen.length) return chosen
      void alert('请至少选择一条数据进行操作')
    },
    forget: () => changes.clear(),
    /**
     * Reloads the rows before a save that also sends unchanged ones, which could undo the changes of a colleague.
     * Returns false after an error, or if a row that the user has edited no longer exists.
     */
    async upToDate() {
      // After a failed query, the reload returns other rows than those that are shown.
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
    /** Sends the change, and afterwards clears the entries of the rows in `sent`, by default the ticked ones. */
    async send(action: string, fields: Record<string, string>, done: string, { tell = alert, sent }: Sending<T> = {}) {
      const rows = sent ?? pages.rows.filter((row) => of(row).ticked)
      const reply = await main.change(action, fields, { method: 'GET', timeout: 150_000 })
      if (!reply.ok) return
      for (const row of rows) changes.delete(key(row))
      await reload()
      tell(done)
    },
  }
}
export type Entries<T> = ReturnType<typeof useEntries<T>>

/**
 * The format of `idqtys`: the parts of a row are joined by ".", and the rows by ",". In typed notes, both signs are
 * replaced by their full-width forms.
 */
export const note = (typed: string) => typed.trim().replaceAll(',', '，').replaceAll('.', '．')
export const idqtys = (rows: string[][]) => rows.map((parts) => parts.join('.')).join(',')
