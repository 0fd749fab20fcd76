import { ref, shallowRef } from 'vue'
import { newest, type Reply, type Row } from '@/core/backends'

/** The rows of a report without pages. They stay if a new query fails. */
export function useRows<T = Row>(load: () => Promise<Reply<T>>) {
  const rows = shallowRef<T[]>()
  /** Loading. */
  const busy = ref(false)
  const latest = newest()
  async function query() {
    busy.value = true
    const reply = await latest(load())
    if (reply) busy.value = false
    if (reply?.ok) rows.value = reply.beans ?? []
  }
  /** Removes the rows, and ignores an answer that is still on its way. */
  function clear() {
    rows.value = undefined
    busy.value = false
    void latest(Promise.resolve())
  }
  return { rows, busy, query, clear }
}
