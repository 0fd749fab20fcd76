import { confirm } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'

/**
 * For a save of two requests: set `half.saved` once the first may have arrived, and take it back after the second.
 * Whoever leaves in between is told by the `question` what is still missing.
 */
export function useHalfSaved(question: string) {
  const half = { saved: false }
  useWindow().beforeBack(() => !half.saved || confirm(question, { title: '警告', buttons: ['否', '是'] }))
  return half
}
