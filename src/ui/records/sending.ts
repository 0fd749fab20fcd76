import type { Reply } from '@/core/backends'
import { useWindow } from '@/phone/windows'

/**
 * Ends a page with its change: once that is accepted, the window that opened the page hears `event`, and the page
 * closes. Otherwise it stays with what was typed.
 */
export function useSending(event: string) {
  const { finish } = useWindow()
  return async (change: Promise<Reply>, told?: string) => {
    const reply = await change
    if (reply.ok) await finish(told ?? reply.returnMessage, event)
  }
}
