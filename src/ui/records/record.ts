import { computed, reactive, ref, shallowRef } from 'vue'
import type { Reply, Row } from '@/core/backends'
import { useFreshness } from '@/core/freshness'

/**
 * The one record that a page is about. Give it to `Page`, which shows its content once the record is there and
 * offers to load again what did not come. `load` answers nothing where there is nothing to ask for; `of` tells where
 * the record stands in the reply, if not in `bean` or `object`.
 *
 * After a change whose outcome is unknown it is read again by itself. When that finds another record than the user had
 * before him, the page offers no decision until it is opened anew. With `edited` a form starts from the record: it is
 * read once, so that nothing replaces what was typed. With `moving` it holds rows or counts that change as the work
 * goes on.
 */
export function useRecord<Bean = Row, T = Bean>(
  load: () => Promise<Reply<Bean, any>> | undefined,
  of: (reply: Reply<Bean, any>) => T | undefined = (reply) => (reply.bean ?? reply.object) as T | undefined,
  { edited = false, moving = false } = {},
) {
  const record = shallowRef<T>()
  const state = ref<'loading' | 'failed' | 'known'>('loading')
  /** Why the server gives no record, in its own words: it may be gone. */
  const refusal = ref('')
  let question = 0
  const freshness = useFreshness(reload, { aside: edited })

  function reload() {
    const own = ++question
    return freshness.read(
      (again) => {
        if (!again || !record.value) state.value = 'loading'
        return load()
      },
      (reply, again) => {
        if (own !== question) return
        const found = reply?.ok ? of(reply) : undefined
        const before = record.value
        refusal.value = reply && !reply.ok && !reply.lost ? reply.returnMessage : ''
        if (again && before) {
          if (!reply) return true
          if (!found) return false
          if (JSON.stringify(found) === JSON.stringify(before)) return true
          freshness.altered({ record: !moving && !Array.isArray(before) })
        }
        if (found) record.value = found
        state.value = found ? 'known' : 'failed'
        return !!found
      },
    )
  }
  void reload()

  return reactive({ record, state, known: computed(() => !!record.value), refusal, reload })
}
export type Loaded = Pick<ReturnType<typeof useRecord>, 'state' | 'known' | 'reload'> & { refusal?: string }

/** Several records as one, for a page that needs them all; what is missing is asked for again. */
export function allOf(...parts: Loaded[]): Loaded {
  const state = () =>
    (['loading', 'failed'] as const).find((one) => parts.some((part) => part.state === one)) ?? 'known'
  return reactive({
    state: computed(state),
    known: computed(() => parts.every(({ known }) => known)),
    refusal: computed(() => parts.find(({ refusal }) => refusal)?.refusal),
    reload: async () => void (await Promise.all(parts.map((part) => part.known || part.reload()))),
  })
}

/** A list that is part of a page, and can be asked for again. */
export const useList = <T = Row>(load: () => Promise<Reply<T, any>> | undefined) =>
  useRecord<T, T[]>(load, ({ beans = [] }) => beans)
