import { computed, reactive, shallowRef } from 'vue'

/** The fields of a filter panel, and (`applied`) the filter of the current list, which its further pages need. */
export function usePanel<T extends Record<string, string>>(empty: T) {
  const fields = reactive({ ...empty }) as T
  const applied = shallowRef(empty)
  return reactive({
    fields,
    applied,
    narrowed: computed(() => Object.values(applied.value).some(Boolean)),
    clear: () => void Object.assign(fields, empty),
    take: () => void (applied.value = { ...fields }),
    /** Removes the filter. */
    drop: () => void (applied.value = empty),
  })
}
