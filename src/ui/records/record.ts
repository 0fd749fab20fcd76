import { computed, reactive, ref, shallowRef } from 'vue'
import { newest, type Reply, type Row } from '@/core/backends'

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
  const last = newest()

  async function reload() {
    state.value = 'loading'
    const reply = await last(Promise.resolve(load() ?? { ok: false, lost: false, returnMessage: '' }))
    if (!reply) return
    const found = reply.ok ? of(reply) : undefined
    if (found) record.value = found
    state.value = found ? 'known' : 'failed'
  }
  void reload()

  return reactive({ record, state, known: computed(() => !!record.value), reload })
}
export type Loaded = Pick<ReturnType<typeof useRecord>, 'state' | 'known' | 'reload'>
