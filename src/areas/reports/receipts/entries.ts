import { computed, shallowRef } from 'vue'
import { changeByGet, type Reply } from '@/core/backends'
import { alert, confirm } from '@/phone/dialogs'
import { startWaiting } from '@/phone/waiting'
import { type Ticked, useRowEntries } from '@/ui/lists/entries'
import type { Paging } from '@/ui/lists/paging'
import type { Turning } from './turning'

/** The user's entries for a row. */
interface Entry extends Ticked {
  quantity: string
  note: string
}
/** A row that is sent. */
export interface Line<T> extends Entry {
  row: T
  key: string
  /** The quantity that is entered when it is ticked. */
  full: string
  /** The user has entered something. */
  changed: boolean
}

interface Rules<T> {
  key: (row: T) => string
  /** What the user calls a row. */
  name: (row: T) => string
  /** The quantity that is entered when a row is ticked. */
  full?: (row: T) => unknown
  /** Entries that the server has stored. They are sent again with those of the user. */
  stored?: (row: T) => Partial<Entry>
  /** Sends the rows without a tick, too. */
  unticked?: boolean
  /** For a list that shows one page at a time. */
  turning?: Turning<T>
  /** Reloads the list after a receipt. */
  reload: () => Promise<unknown>
}

export interface Receipt<T> {
  action: string
  fields: (lines: Line<T>[]) => Record<string, string>
  /** The message after a success. */
  done: string
  tell?: (text: string) => unknown
  /** Why a line cannot be sent. */
  refuse?: (line: Line<T>) => string | false
  /** What to ask before the lines are sent. */
  question?: (lines: Line<T>[]) => string | false
}

/**
 * Ticks, quantities and notes for the rows of a receipt list. Only a tick decides that a row is sent, on whichever page
 * it is, and typing a quantity ticks it. Each page goes out in a request of its own, since the rows travel in the
 * address, whose length is limited.
 */
export function useEntries<T>(
  pages: Paging<T> & { refresh(): Promise<void> },
  { key, name, full, stored, unticked = false, turning, reload }: Rules<T>,
) {
  const initial = (row: T): Entry => ({ ticked: false, quantity: '', note: '', ...stored?.(row) })
  const { changes, of, enter, tick, fill, upToDate, sending, outcome } = useRowEntries(pages, key, name, initial)
  const text = (row: T) => String(full?.(row) ?? '').trim()
  /** Nothing is stored for the row. */
  function isBlank(row: T) {
    const { ticked, quantity, note } = initial(row)
    return !ticked && !Number(quantity) && !note
  }
  const tickWhole = (row: T, ticked: boolean) =>
    tick(row, ticked, { quantity: ticked ? text(row) : initial(row).quantity })
  const lineOf = (row: T): Line<T> => ({
    row,
    key: key(row),
    full: text(row),
    changed: changes.has(key(row)),
    ...of(row),
  })

  const sheets = () => turning?.sheets.value ?? [pages.rows]
  const shown = () => turning?.shown.rows ?? pages.rows
  /** What a receipt sends: the page that is shown, and those on which the user has entered something. */
  const parts = computed(() =>
    sheets()
      .filter((rows) => rows === shown() || rows.some((row) => changes.has(key(row))))
      .map((rows) => rows.map(lineOf).filter(({ ticked }) => ticked || unticked))
      .filter(({ length }) => length),
  )

  /** The row with an error. */
  const wrong = shallowRef<T>()
  function checked(refuse: Receipt<T>['refuse']) {
    wrong.value = undefined
    const line = refuse && parts.value.flat().find(refuse)
    if (!line) {
      if (parts.value.length) return parts.value
      return void alert('请至少选择一条数据进行操作')
    }
    void turning?.pager.turn(sheets().findIndex((rows) => rows.includes(line.row)) + 1)
    wrong.value = line.row
    void alert(refuse(line))
  }

  /** He is correcting the row with an error. */
  const correct = (row: T) => wrong.value === row && (wrong.value = undefined)
  /** 全选 leaves the other rows alone. */
  const blank = computed(() => shown().filter(isBlank))

  return {
    of,
    tick(row: T, ticked: boolean) {
      correct(row)
      tickWhole(row, ticked)
    },
    type(row: T, typed: Partial<Entry>) {
      correct(row)
      // A remark does not tick the row: he may not have received it.
      if (typed.quantity === undefined) return enter(row, typed)
      const was = initial(row)
      fill(row, typed, ({ quantity }) => (quantity === was.quantity ? was.ticked : !!quantity.trim()))
    },
    blank,
    all: computed({
      get: () => blank.value.length > 0 && blank.value.every((row) => of(row).ticked),
      // Rows that are ticked already keep their typed quantity.
      set: (ticked) => blank.value.forEach((row) => of(row).ticked !== ticked && tickWhole(row, ticked)),
    }),
    /** The number of rows that a receipt changes, if some of them are on other pages. */
    count: computed(() =>
      parts.value.some((lines) => !shown().includes(lines[0]!.row))
        ? parts.value.flat().filter(({ changed }) => changed).length
        : undefined,
    ),
    wrong,
    async send({ action, fields, done, tell = alert, refuse, question }: Receipt<T>) {
      let sent = checked(refuse)
      // What the server has stored is sent again, which could undo the changes of a colleague.
      if (sent && stored) sent = (await upToDate()) ? checked(refuse) : undefined
      if (!sent) return
      const asked = question?.(sent.flat())
      if (asked && !(await confirm(asked))) return

      /** What the request would contain for a row with these entries. */
      const content = (row: T, entry: Entry) => JSON.stringify(fields([{ ...lineOf(row), ...entry }]))
      const wait = startWaiting('', true)
      let arrived = 0
      let reply: Reply | undefined
      for (const lines of sent) {
        if (sent.length > 1) wait.tell(`正在提交 ${arrived + 1}/${sent.length}`)
        const rows = lines.map(({ row }) => row)
        reply = await changeByGet(action, fields(lines), {
          timeout: 150_000,
          waiting: false,
          earlier: sending(rows, stored && ((row, entry) => content(row, initial(row)) === content(row, entry))),
          // Later failures are told together with what has arrived.
          ...(arrived && { failure: false, refusal: false }),
        })
        if (!reply.ok) break
        arrived++
        for (const line of lines) changes.delete(line.key)
      }
      wait.end(!arrived)
      if (!arrived) return
      if (arrived === sent.length) {
        // Of the rows that were left out, only typed notes still wait.
        for (const row of pages.rows) if (of(row).note === initial(row).note) changes.delete(key(row))
        await reload()
        return (changes.size ? alert : tell)(outcome(done))
      }
      await pages.refresh()
      const received = sent.slice(0, arrived).flat()
      const count = received.filter(({ changed }) => changed).length
      void alert(`已提交 ${count} 条。其余：${reply?.returnMessage || '网络连接失败，请核对后再提交'}`)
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
