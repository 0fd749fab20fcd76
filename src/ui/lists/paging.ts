import { reactive, ref, shallowRef } from 'vue'
import type { Reply, Row } from '@/core/backends'
import { useFreshness } from '@/core/freshness'
import { sentLength } from '@/core/replies'

/** The fields that ask for a page, as the servers name them. */
export interface PageFields {
  pageNumber: number
  limit: number
}

interface Options<T, R extends Reply<any, any>> {
  /** Rows that fill a page; 1 where the server decides on that, so that only an empty page ends the list. */
  limit?: number
  /** Where the rows stand in the reply. */
  rows?: (reply: R) => T[] | undefined
  /**
   * An end rule of the list's own; `count` is how many rows it has with this page. Every list ends at a page without
   * new rows, and where `currentPage` reaches `totalPages` or, in a reply without these, at a short page.
   */
  last?: (reply: R, count: number) => boolean
  /** Equal rows are rows of their own, as in an expanded parts list; without it a row is shown once. */
  repeats?: boolean
  /** False for a list that comes whole, without a page number. */
  paged?: boolean
  /** False for a list that waits for its first query. */
  start?: boolean
  /** A choice or a report: nothing that is done with the phone alters it. */
  fixed?: boolean
}

const texts = new WeakMap<object, string>()
/** All that a row says. Rows may carry pictures: each is written out once, not again with every page. */
export function contentOf(row: unknown) {
  if (!row || typeof row !== 'object') return String(row)
  if (!texts.has(row)) texts.set(row, JSON.stringify(row))
  return texts.get(row)!
}

function isLastPage({ bean }: Reply<any, any>, page: unknown[], limit: number) {
  const [current, total] = [Number(bean?.currentPage), Number(bean?.totalPages)]
  return current > 0 && total > 0 ? current >= total : sentLength(page) < limit
}

/**
 * The rows of a list that comes page by page. `load` sends the request, best without the waiting dialog:
 * the list itself shows that it is loading. It is asked with the filter of the moment, so every change of that
 * wants one of:
 * - `query`: another filter or search text. It starts over, and the rows on show stay until it is answered.
 * - `restart`: another tab or record. The rows on show go at once.
 *
 * `refresh` reads the pages on show once more and keeps the place in the list. It happens by itself after a change
 * whose outcome is unknown, and before the next page is asked for after any other: when a row has left the list at the
 * server, another has moved up out of that page.
 */
export function usePaging<T = Row, R extends Reply<any, any> = Reply<T>>(
  load: (page: PageFields) => Promise<R>,
  {
    limit = 10,
    rows: rowsOf = (reply) => reply.beans,
    last = () => false,
    repeats = false,
    paged = true,
    start = true,
    fixed = false,
  }: Options<T, R> = {},
) {
  const rows = shallowRef<T[]>([])
  const state = ref<'idle' | 'loading' | 'failed' | 'done'>('idle')
  /** The first page has been answered; before that nothing can be said about the list. */
  const known = ref(false)
  /** The newest reply. */
  const reply = shallowRef<R>()
  /** The first reply to the query on show: the `answer` of `QueryFields`. */
  const answer = shallowRef<R>()
  /** The rows on show are those of an earlier query. */
  const outdated = ref(false)
  let loaded = 0
  let question = 0
  /** A refresh has failed: the pages on show need not join up with the next one. */
  let torn = false
  const freshness = useFreshness(refresh, { aside: fixed })

  async function ask(pageNumber: number, before: T[], own: number) {
    const got = await load({ pageNumber, limit })
    if (own !== question || !got.ok) return
    const page = rowsOf(got) ?? []
    const seen = new Set(before.map(contentOf))
    let fresh = pageNumber === 1 ? page : page.filter((row) => !seen.has(contentOf(row)))
    if (repeats && JSON.stringify(page) !== JSON.stringify(before.slice(-page.length))) fresh = page
    const all = [...before, ...fresh]
    return { got, all, done: !paged || !fresh.length || isLastPage(got, page, limit) || last(got, all.length) }
  }
  type Answer = Awaited<ReturnType<typeof ask>>

  function show({ got, all, done }: NonNullable<Answer>, pages: number) {
    if (!loaded) answer.value = got
    reply.value = got
    rows.value = all
    loaded = pages
    torn = outdated.value = false
    known.value = true
    state.value = done ? 'done' : 'idle'
  }
  /** Rows that say what they said before are the same: their ticks and what was unfolded in them stay. */
  function recognised(all: T[]) {
    const before = new Map(rows.value.map((row) => [JSON.stringify(row), row]))
    const known = all.map((row) => before.get(JSON.stringify(row)) ?? row)
    if (known.length !== rows.value.length || known.some((row, at) => row !== rows.value[at]))
      freshness.altered({ rows: true })
    return known
  }

  async function next() {
    if (state.value === 'loading' || state.value === 'done') return
    if (torn || freshness.doubted()) return refresh()
    state.value = 'loading'
    const own = question
    const page = await ask(loaded + 1, rows.value, own).catch(console.error)
    if (own !== question) return
    if (page) show(page, loaded + 1)
    else state.value = 'failed'
  }
  function query() {
    loaded = 0
    outdated.value = rows.value.length > 0
    return refresh()
  }
  function restart() {
    rows.value = []
    reply.value = undefined
    known.value = false
    return query()
  }
  function refresh() {
    const own = ++question
    const wanted = Math.max(loaded, 1)
    let number = 0
    torn = true
    state.value = 'loading'
    return freshness.read(
      async () => {
        let page: Answer
        do page = await ask(++number, page?.all ?? [], own)
        while (page && !page.done && number < wanted)
        return page
      },
      (page, again) => {
        if (own !== question) return
        if (page) show(again && !repeats ? { ...page, all: recognised(page.all) } : page, number)
        else state.value = 'failed'
        return !!page
      },
    )
  }
  if (start) void refresh()

  return reactive({ rows, state, known, reply, answer, outdated, next, query, restart, refresh })
}
export type Paging<T = any> = Pick<ReturnType<typeof usePaging<T>>, 'rows' | 'state' | 'known' | 'next'> & {
  answer?: unknown
  outdated?: boolean
}
