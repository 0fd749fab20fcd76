import { computed, reactive, shallowRef } from 'vue'

/** The fields of a filter panel, and what the list on show was asked for with: every further page keeps to that. */
export function usePanel<T extends Record<string, string>>(empty: T) {
  const fields = reactive({ ...empty }) as T
  const asked = shallowRef(empty)
  return reactive({
    fields,
    asked,
    narrowed: computed(() => Object.values(asked.value).some(Boolean)),
    clear: () => void Object.assign(fields, empty),
    take: () => void (asked.value = { ...fields }),
    /** The list is asked for without the panel. */
    drop: () => void (asked.value = empty),
  })
}
