import { confirm } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'

/**
 * For a save of two requests: set `half.saved` when the server may have received the first, and clear it after the
 * second. A user who leaves in between has to confirm the `question`, which says what is missing.
 */
export function useHalfSaved(question: string) {
  const half = { saved: false }
  useWindow().beforeBack(() => !half.saved || confirm(question, { title: '警告', buttons: ['否', '是'] }))
  return half
}
