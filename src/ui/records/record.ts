import { computed, reactive, ref, shallowRef } from 'vue'
import { made, type Reply, type Row } from '@/core/backends'
import { type Step, useFreshness } from '@/core/requests/freshness'
import type { Manner } from '@/phone/owner'

/**
 * Loads the record of a page, which shows its content when it has loaded, or offers to try again:
 *
 *     const note = useRecord(() => main.read<Note>('notes/getById', { id }))
 *     <Page title="便签" :record="note"><InfoList :fields="fields" :record="note.record" /></Page>
 *
 * `load` returns undefined if there is nothing to load; a second request, after an `await`, is sent with `step`. `of`
 * reads the record from the reply, if it is not in `bean` or `object`.
 *
 * A record that may be stale is reloaded automatically (see `core/requests/freshness.ts`). If it has changed meanwhile, the page
 * hides its foot until it is opened again. Options:
 * - `fixed` for a record that the page changes itself: it is never reloaded automatically.
 * - `live` for rows or counts that change all the time: the page stays usable when they do. A function tells it for one
 *   change of the record, and returns `same` if that change matters to nobody.
 */
export function useRecord<Bean = Row, T = Bean, Value = any>(
  load: (step: Step) => Promise<Reply<Bean, Value>> | undefined,
  of: (reply: Reply<Bean, Value>) => T | undefined = (reply) => (reply.bean ?? reply.object) as T | undefined,
  { fixed = false, live = false }: { fixed?: boolean; live?: boolean | ((now: T, before: T) => boolean | 'same') } = {},
) {
  const record = shallowRef<T>()
  const state = ref<'loading' | 'failed' | 'known'>('loading')
  /** The server's message if it refuses the record, which may have been deleted. */
  const refusal = ref('')
  const prefills: ((record: T) => unknown)[] = []
  const freshness = useFreshness(read)
  if (fixed) freshness.setAside()

  function read(again?: Manner) {
    return freshness.read(
      () => {
        if (!again || !record.value) state.value = 'loading'
        return load(freshness.step)
      },
      (reply) => {
        const found = reply?.ok ? of(reply) : undefined
        const before = record.value
        refusal.value = reply && !reply.ok && !reply.lost ? reply.returnMessage : ''
        if (again && before && !found)
          return !reply || reply.lost ? 'failed' : { refusal: refusal.value || '该记录已不存在' }
        state.value = found ? 'known' : 'failed'
        if (!found) return 'failed'
        if (again && JSON.stringify(found) === JSON.stringify(before)) return 'same'
        record.value = found
        for (const fill of prefills.splice(0)) fill(found)
        if (!again || !before) return 'same'
        const usable = typeof live === 'function' ? live(found, before) : live || Array.isArray(before)
        return usable === 'same' ? usable : usable ? 'changed' : 'moved'
      },
      again,
    )
  }
  const reload = async () => void (await read())
  void reload()
  /** Reads it again. If that fails, the page keeps what it shows. */
  const look = async () => void (await read('silent'))

  /**
   * Fills a form from the record, once it has loaded. From then on it is never reloaded, so that nothing replaces what
   * was typed.
   */
  function prefill(fill: (record: T) => unknown) {
    freshness.setAside()
    prefills.push(fill)
  }
  return reactive({ record, state, known: computed(() => !!record.value), refusal, reload, look, prefill })
}
export interface Loaded<T = unknown> {
  record?: T
  state: 'loading' | 'failed' | 'known'
  known: boolean
  refusal?: string
  reload: () => unknown
  prefill?: (fill: (record: T) => unknown) => void
}

/** Combines several records for a page that needs all of them; `reload` loads those that are missing. */
export function allOf<T extends unknown[]>(...parts: { [at in keyof T]: Loaded<T[at]> }) {
  const state = () =>
    (['loading', 'failed'] as const).find((one) => parts.some((part) => part.state === one)) ?? 'known'
  const all: Required<Loaded<T>> = reactive({
    record: computed(() => parts.map(({ record }) => record) as T),
    state: computed(state),
    known: computed(() => parts.every(({ known }) => known)),
    refusal: computed(() => parts.find(({ refusal }) => refusal)?.refusal ?? ''),
    reload: async () => void (await Promise.all(parts.map((part) => part.known || part.reload()))),
    /** Fills a form from all records, once the last of them has loaded. */
    prefill(fill: (records: T) => unknown) {
      for (const part of parts) part.prefill?.(() => all.known && fill(all.record))
    },
  })
  return all
}

/** Loads a list that is part of a page. */
export const useList = <T = Row>(load: () => Promise<Reply<T, any>> | undefined) =>
  useRecord<T, T[]>(load, ({ beans = [] }) => beans)

export type List<T> = ReturnType<typeof useList<T>>

/**
 * `earlier` for the deletion of a row: it has been made if the list, read again, no longer has the row. The page waits for
 * the list, however slow: the next row would take the place of a row that goes later, and a second attempt would hit it.
 */
export const unlessThere = (list: Pick<List<unknown>, 'look'>, isThere: () => unknown) => async () => {
  await list.look()
  return isThere() ? 'unclear' : made
}
