import { ref, shallowRef } from 'vue'
import { newest, type Reply, type Row } from '@/core/backends'

/** The rows of a report that is answered as a whole, from its first query on; a failure leaves those shown. */
export function useRows<T = Row>(load: () => Promise<Reply<T>>) {
  const rows = shallowRef<T[]>()
  /** An answer is on its way. */
  const busy = ref(false)
  const latest = newest()
  async function query() {
    busy.value = true
    const reply = await latest(load())
    if (reply) busy.value = false
    if (reply?.ok) rows.value = reply.beans ?? []
  }
  /** Another record is meant now: the rows go, and so does an answer that is still on its way. */
  function clear() {
    rows.value = undefined
    busy.value = false
    void latest(Promise.resolve())
  }
  return { rows, busy, query, clear }
}
