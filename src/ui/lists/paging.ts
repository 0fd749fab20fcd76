import { reactive, ref, shallowRef } from 'vue'
import type { Reply, Row } from '@/core/backends'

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
  /** An end rule of the list's own, beside a short page and a page without new rows. */
  last?: (reply: R) => boolean
  /** Equal rows are rows of their own, as in an expanded parts list; without it a row is shown once. */
  repeats?: boolean
  /** False for a list that comes whole, without a page number. */
  paged?: boolean
  /** False for a list that waits for its first query. */
  start?: boolean
}

/**
 * The rows of a list that comes page by page. `load` sends the request, best without the waiting dialog:
 * the list itself shows that it is loading. It is asked with the filter of the moment, so `restart` after
 * every change of the filter; `refresh` reads the pages on show once more and keeps the place in the list.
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
  }: Options<T, R> = {},
) {
  const rows = shallowRef<T[]>([])
  const state = ref<'idle' | 'loading' | 'failed' | 'done'>('idle')
  /** The first page has been answered; before that nothing can be said about the list. */
  const known = ref(false)
  const reply = shallowRef<R>()
  let loaded = 0
  let question = 0
  /** The pages on show no longer join up with the next one: rows may have left them at the server. */
  let stale = false
  /** Rows may carry pictures: each is written out once, not again with every page. */
  const texts = new Map<T, string>()
  function textOf(row: T) {
    const text = texts.get(row) ?? JSON.stringify(row)
    texts.set(row, text)
    return text
  }

  async function ask(pageNumber: number, before: T[], own: number) {
    const answer = await load({ pageNumber, limit })
    if (own !== question) return
    if (!answer.ok) {
      state.value = 'failed'
      return
    }
    const page = rowsOf(answer) ?? []
    const seen = new Set(before.map(textOf))
    let fresh = pageNumber === 1 ? page : page.filter((row) => !seen.has(textOf(row)))
    if (repeats && JSON.stringify(page) !== JSON.stringify(before.slice(-page.length))) fresh = page
    const done = !paged || page.length < limit || !fresh.length || last(answer)
    return { answer, done, all: [...before, ...fresh] }
  }
  function show(next: { answer: R; done: boolean; all: T[] }, pages: number) {
    reply.value = next.answer
    rows.value = next.all
    loaded = pages
    stale = false
    known.value = true
    state.value = next.done ? 'done' : 'idle'
  }

  async function next() {
    if (state.value === 'loading' || state.value === 'done') return
    if (stale) return refresh()
    state.value = 'loading'
    const page = await ask(loaded + 1, rows.value, question)
    if (page) show(page, loaded + 1)
  }
  async function restart() {
    question++
    texts.clear()
    rows.value = []
    known.value = false
    loaded = 0
    stale = false
    state.value = 'idle'
    await next()
  }
  async function refresh() {
    const own = ++question
    texts.clear()
    stale = true
    const wanted = Math.max(loaded, 1)
    state.value = 'loading'
    let all: T[] = []
    for (let number = 1; number <= wanted; number++) {
      const page = await ask(number, all, own)
      if (!page) return
      all = page.all
      if (page.done || number === wanted) return show(page, number)
    }
  }
  if (start) void next()

  return reactive({ rows, state, known, reply, next, restart, refresh })
}
export type Paging<T = any> = Pick<ReturnType<typeof usePaging<T>>, 'rows' | 'state' | 'known' | 'next'>
