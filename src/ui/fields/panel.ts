import { computed, reactive, shallowRef } from 'vue'

/** The fields of a filter panel, and (`asked`) the filter of the current list, which its further pages need. */
export function usePanel<T extends Record<string, string>>(empty: T) {
  const fields = reactive({ ...empty }) as T
  const asked = shallowRef(empty)
  return reactive({
    fields,
    asked,
    narrowed: computed(() => Object.values(asked.value).some(Boolean)),
    clear: () => void Object.assign(fields, empty),
    take: () => void (asked.value = { ...fields }),
    /** Removes the filter. */
    drop: () => void (asked.value = empty),
  })
}
