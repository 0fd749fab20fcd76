import { computed, reactive, ref, shallowRef } from 'vue'
import type { Reply, Row } from '@/core/backends'

/**
 * The one record that a page is about. Give it to `Page`, which shows its content once the record is there and
 * offers to load again what did not come. `load` answers nothing where there is nothing to ask for; `of` tells where
 * the record stands in the reply, if not in `bean` or `object`.
 */
export function useRecord<Bean = Row, T = Bean>(
  load: () => Promise<Reply<Bean, any>> | undefined,
  of: (reply: Reply<Bean, any>) => T | undefined = (reply) => (reply.bean ?? reply.object) as T | undefined,
) {
  const record = shallowRef<T>()
  const state = ref<'loading' | 'failed' | 'known'>('loading')
  let question = 0

  async function reload() {
    state.value = 'loading'
    const own = ++question
    let found: T | undefined
    try {
      const reply = await load()
      if (own === question && reply?.ok) found = of(reply)
    } catch (error) {
      console.error(error)
    }
    if (own !== question) return
    if (found) record.value = found
    state.value = found ? 'known' : 'failed'
  }
  void reload()

  return reactive({ record, state, known: computed(() => !!record.value), reload })
}
export type Loaded = Pick<ReturnType<typeof useRecord>, 'state' | 'known' | 'reload'>

/** Several records as one, for a page that needs them all; what is missing is asked for again. */
export function allOf(...parts: Loaded[]): Loaded {
  const state = () =>
    (['loading', 'failed'] as const).find((one) => parts.some((part) => part.state === one)) ?? 'known'
  return reactive({
    state: computed(state),
    known: computed(() => parts.every(({ known }) => known)),
    reload: async () => void (await Promise.all(parts.map((part) => part.known || part.reload()))),
  })
}

/** A list that is part of a page, and can be asked for again. */
export const useList = <T = Row>(load: () => Promise<Reply<any, any>>) =>
  useRecord<T, T[]>(load, ({ beans = [] }) => beans)
