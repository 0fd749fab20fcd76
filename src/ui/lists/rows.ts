import { shallowRef } from 'vue'
import { newest, type Reply, type Row } from '@/core/backends'

/** The rows of a report that is answered as a whole, from its first query on; a failure leaves those shown. */
export function useRows<T = Row>(load: () => Promise<Reply<T>>) {
  const rows = shallowRef<T[]>()
  const latest = newest()
  async function query() {
    const reply = await latest(load())
    if (reply?.ok) rows.value = reply.beans ?? []
  }
  /** Another record is meant now: the rows go, and so does an answer that is still on its way. */
  function clear() {
    rows.value = undefined
    void latest(Promise.resolve())
  }
  return { rows, query, clear }
}
