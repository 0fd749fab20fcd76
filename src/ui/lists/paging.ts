import { reactive, ref, shallowRef, watch } from 'vue'
import type { Reply, Row } from '@/core/backends'
import { useFreshness } from '@/core/requests/freshness'
import { noteRows } from '@/core/requests/lost-changes'
import { sentLength } from '@/core/requests/replies'
import type { Manner } from '@/phone/owner'
import { lastAction } from '@/phone/screen/action'
import { rowsMoved } from '@/phone/screen/double-tap'

/** The request fields for a page. */
export interface PageFields {
  pageNumber: number
  limit: number
}

interface Options<T, R extends Reply<any, any>, F = undefined> {
  /** The values of the filter: taken by `query` and `restart`, and passed to `load`, also for a refresh. */
  filter?: () => F
  /** Rows per page. Use 1 if the server decides: only an empty page then ends the list. */
  limit?: number
  /** Returns the rows of a reply, if not `beans`. */
  rows?: (reply: R) => T[] | undefined
  /**
   * A further rule for the last page; `count` is the number of rows so far. Every list ends with an empty page, when
   * `currentPage` reaches `totalPages`, or, in replies without these, with a page that is not full.
   */
  last?: (reply: R, count: number) => boolean
  /** Shows equal rows, as in a parts list. By default a row that comes twice is shown once. */
  repeats?: boolean
  /** False for a list without pages. */
  paged?: boolean
  /** False if nothing is loaded before the first `query`. */
  start?: boolean
  /** For choices and reports, which the user cannot change: they are never reloaded by themselves. */
  fixed?: boolean
  /** Shows the waiting dialog while the first page loads: for reports that are loaded by a button. */
  waiting?: boolean
}

const texts = new WeakMap<object, string>()
/**
 * A row as text, to compare it. Cached, since rows can contain large pictures. Its number in the server's list is left
 * out: that changes when a row above it has gone, or with another filter.
 */
export function contentOf(row: unknown) {
  if (!row || typeof row !== 'object') return String(row)
  if (!texts.has(row)) texts.set(row, JSON.stringify({ ...row, ORACLESTART: undefined }))
  return texts.get(row)!
}

/** `length` is the number of rows on the page. */
export function isLastPage({ bean }: Reply<any, any>, length: number, limit: number) {
  const [current, total] = [Number(bean?.currentPage), Number(bean?.totalPages)]
  return current > 0 && total > 0 ? current >= total : length < limit
}

/**
 * The rows of a list that is loaded page by page:
 *
 *     const pages = usePaging((page) => main.read<Note>('notes/getList', page))
 *     <PagedList v-slot="{ row }" :pages="pages" :row-key="(row) => row.id"><ListCard :title="row.text" /></PagedList>
 *
 * When the filter changes, call one of these:
 * - `query` for another filter or search text: the old rows stay until the answer arrives.
 * - `restart` for another tab or record: the old rows are removed at once.
 *
 * `refresh` reloads all pages that are shown and keeps the scroll position. This happens automatically when the list
 * may be stale (see `core/requests/freshness.ts`), also before the next page is loaded: after a row was removed at the server,
 * that page would otherwise skip one.
 */
export function usePaging<T = Row, R extends Reply<any, any> = Reply<T>, F = undefined>(
  load: (page: PageFields, filter: F) => Promise<R & Reply<T, any>>,
  {
    filter,
    limit = 10,
    rows: rowsOf = (reply) => reply.beans,
    last = () => false,
    repeats = false,
    paged = true,
    start = true,
    fixed = false,
    waiting = false,
  }: Options<T, R, F> = {},
) {
  const rows = shallowRef<T[]>([])
  const state = ref<'idle' | 'loading' | 'failed' | 'done'>('idle')
  /** The first page has arrived: only then can the list be called empty. */
  const known = ref(false)
  /** The latest reply. */
  const reply = shallowRef<R>()
  /** The first reply to the current query, for `answer` of `QueryFields`. */
  const answer = shallowRef<R>()
  /** The rows shown belong to an earlier query. */
  const outdated = ref(false)
  let loaded = 0
  /** The length of the first page. */
  let usual = limit
  let latest = 0
  let applied = filter?.() as F
  /** A refresh has not succeeded: the next page might not continue the rows shown. */
  let mustRefresh = false
  let tapped: { rows: T[]; below?: T; since?: number } = { rows: [] }
  const freshness = useFreshness(read, (now) => {
    if (now && tapped.since !== lastAction().since) return false
    const left = new Set(rows.value)
    // New rows may only have pushed them to the next page.
    const isWhole = state.value === 'done' || left.has(tapped.below!)
    return isWhole && tapped.rows.length > 0 && !tapped.rows.some((row) => left.has(row))
  })
  if (fixed) freshness.setAside()
  watch(rows, (now, before) => {
    const changed = before.filter((row, at) => row !== now[at])
    // A single changed row, such as a message that was read, has kept its place.
    if (changed.length > 1 || now.length < before.length) rowsMoved()
  })

  interface Answer {
    got: R
    all: T[]
    /** The number of its last page. */
    number: number
    done: boolean
  }
  /** Loads a page, and those after it until one has brought a new row. */
  async function ask(number: number, before: T[], own: number, again = false, pages = 1): Promise<Answer | undefined> {
    const fields = { pageNumber: number, limit: limit * pages }
    const got = await freshness.step(() => load(fields, applied), waiting && number === 1)
    if (own !== latest || !got.ok) return
    const page = rowsOf(got) ?? []
    let length = sentLength(page)
    if (pages === 1 && number === 1) usual = length
    // Some servers send a page of the usual length all the same.
    else if (pages > 1 && length > usual) {
      number = Math.ceil(length / limit)
      length -= (number - 1) * limit
    }
    const seen = new Set(before.map(contentOf))
    let fresh = number === 1 ? page : page.filter((row) => !seen.has(contentOf(row)))
    if (repeats && JSON.stringify(page) !== JSON.stringify(before.slice(-page.length))) fresh = page
    const all = [...before, ...fresh]
    const done = !paged || !page.length || isLastPage(got, length, limit) || last(got, all.length)
    // New rows at the top have pushed a page of known ones down. A server without pages sends the same ones for ever.
    if (!fresh.length && !done && !again) return ask(number + 1, before, own, true)
    return { got, all, number, done: done || !fresh.length }
  }
  function show({ got, all, number, done }: Answer) {
    if (!loaded) answer.value = got
    reply.value = got
    rows.value = all
    loaded = number
    mustRefresh = outdated.value = false
    known.value = true
    state.value = done ? 'done' : 'idle'
  }
  /** Keeps the objects of unchanged rows, so that they stay ticked and unfolded. They only get their new numbers. */
  function recognised(all: T[]) {
    const before = new Map(rows.value.map((row) => [contentOf(row), row as Row]))
    return all.map((row) => {
      const known = before.get(contentOf(row))
      if (known?.ORACLESTART) known.ORACLESTART = (row as Row).ORACLESTART
      return (known as T) ?? row
    })
  }

  async function next() {
    if (state.value === 'loading' || state.value === 'done') return
    if (mustRefresh || freshness.isStale()) return refresh()
    state.value = 'loading'
    const own = latest
    const page = await ask(loaded + 1, rows.value, own).catch(console.error)
    if (own !== latest) return
    // The rows before it may have been decided meanwhile.
    if (freshness.isStale()) return refresh()
    if (page) show(page)
    else state.value = 'failed'
  }
  function query() {
    applied = filter?.() as F
    loaded = 0
    freshness.forget()
    outdated.value = rows.value.length > 0
    return refresh()
  }
  function restart() {
    rows.value = []
    reply.value = undefined
    known.value = false
    return query()
  }
  /** Reads all pages that are shown, if possible with one request. */
  function read(again?: Manner) {
    const own = ++latest
    const wanted = Math.max(loaded, 1)
    mustRefresh = true
    state.value = 'loading'
    return freshness.read(
      async () => {
        let page = await ask(1, [], own, false, limit > 1 ? wanted : 1)
        while (page && !page.done && page.number < wanted) page = await ask(page.number + 1, page.all, own)
        return page
      },
      (page) => {
        if (!page) return (state.value = 'failed')
        const before = rows.value
        show(repeats ? page : { ...page, all: recognised(page.all) })
        const same = before.length === rows.value.length && before.every((row, at) => row === rows.value[at])
        return same || repeats ? 'same' : 'changed'
      },
      again,
    )
  }
  const refresh = async () => void (await read())
  if (start) void refresh()

  /** To be called with the rows that a tap concerns: after a lost answer they show whether it has counted. */
  function tap(...those: T[]) {
    tapped = { rows: those, below: rows.value[rows.value.indexOf(those.at(-1)!) + 1], since: lastAction().since }
    noteRows(those.map(contentOf))
  }

  return reactive({ rows, state, known, reply, answer, outdated, next, query, restart, refresh, tap })
}
export type Paging<T = any> = Pick<ReturnType<typeof usePaging<T>>, 'rows' | 'state' | 'known' | 'next'> & {
  tap?: (...rows: any[]) => void
  answer?: unknown
  outdated?: boolean
}
