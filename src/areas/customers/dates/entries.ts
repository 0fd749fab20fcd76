import { type Ref, shallowRef, watch } from 'vue'

/**
 * Keeps what is typed into the rows of a query. When a later query returns the same `key`, `make` gets the earlier
 * entry as `before`. `entries` belong to the rows shown, `all` includes those of earlier queries.
 */
export function useEntries<Row, Entry>(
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
