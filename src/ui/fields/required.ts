import { computed } from 'vue'
import { toText } from '@/core/values'
import { alert } from '@/phone/dialogs'

/** A value that must not be empty, and the message if it is; by default an alert. */
type Check = [value: unknown, message: string, tell?: (text: string) => unknown]

const isFilled = (value: unknown) =>
  value !== false && (Array.isArray(value) ? value.length > 0 : !!toText(value).trim())

/**
 * The required fields of a page without `useForm`, in the order in which they are checked. One table gives both the
 * stars and the messages, also where they depend on other fields:
 *
 *     const { required, check } = useRequired(() => ({
 *       text: [text.value, '请输入内容'],
 *       photos: damaged.value && [photos.value, '请拍照！', toast],
 *     }))
 *     <PhotoField v-model="photos" label="照片" :required="required.photos" />
 *     if (check()) await main.change('notes/insert', { text: text.value })
 */
export function useRequired<K extends string>(checks: () => { [name in K]?: Check | false }) {
  const table = computed(() => Object.entries<Check | false | undefined>(checks()))
  return {
    required: computed(
      () => Object.fromEntries(table.value.map(([name, needed]) => [name, !!needed])) as Record<K, boolean>,
    ),
    /** Shows the first message that applies; true if all fields are filled in. */
    check() {
      for (const [, needed] of table.value) {
        if (!needed || isFilled(needed[0])) continue
        const [, message, tell = alert] = needed
        tell(message)
        return false
      }
      return true
    },
  }
}
