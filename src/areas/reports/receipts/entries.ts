import { computed, reactive, shallowRef, watch } from 'vue'
import { main } from '@/core/backends'
import { alert } from '@/phone/dialogs'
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
  /** Starts the list over when a change is accepted. */
  reload: () => Promise<unknown>
}

/** Ticks, quantities and notes beside the rows of a list; they stay until they are sent, whatever the list shows. */
export function useEntries<T>(pages: Pick<Paging<T>, 'rows'>, { key, full, first, reload }: Rules<T>) {
  const entries = reactive(new Map<string, Entry>())
  const text = (row: T) => String(full(row) ?? '').trim()
  watch(
    () => pages.rows,
    (rows) => {
      for (const row of rows)
        if (!entries.has(key(row))) entries.set(key(row), { ticked: false, quantity: '', note: '', ...first?.(row) })
    },
    { immediate: true, flush: 'sync' },
  )
  const of = (row: T) => entries.get(key(row))!
  const wrong = shallowRef<T>()
  function tick(row: T, ticked: boolean) {
    Object.assign(of(row), { ticked, quantity: ticked ? text(row) : '' })
  }
  return {
    of,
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
    forget: () => entries.clear(),
    /** Sends the change; when it is accepted what was entered for the rows shown and ticked is done with. */
    async send(action: string, fields: Record<string, string>, done: string, tell: (text: string) => unknown = alert) {
      const reply = await main.change(action, fields, { method: 'GET', timeout: 150_000 })
      if (!reply.ok) return
      for (const row of pages.rows) if (of(row).ticked) entries.delete(key(row))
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
