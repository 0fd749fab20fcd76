import { type Ref, shallowRef, watch } from 'vue'
import type { Row } from '@/core/backends'

/**
 * What is typed into the rows of a query. The same row, told by its `key`, finds it again in the next query, whatever
 * was asked for in between; `all` also has what stands under rows that are not in sight.
 */
export function useEntries<Entry>(
  rows: Ref<Row[] | undefined>,
  key: (row: Row, at: number) => unknown,
  make: (row: Row, before?: Entry) => Entry,
) {
  const kept = new Map<unknown, Entry>()
  const entries = shallowRef<Entry[]>([])
  watch(rows, (found = []) => {
    entries.value = found.map((row, at) => {
      const entry = make(row, kept.get(key(row, at)))
      kept.set(key(row, at), entry)
      return entry
    })
  })
  return { entries, all: () => [...kept.values()] }
}
