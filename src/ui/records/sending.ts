import type { Reply } from '@/core/backends'
import { useWindow } from '@/phone/windows'

/**
 * Awaits a change, and closes the page if the server has accepted it; the page that opened this one gets `event`. After
 * a failure the page stays as it is.
 */
export function useSending(event: string) {
  const { finish } = useWindow()
  return async (change: Promise<Reply>, message?: string) => {
    const reply = await change
    if (reply.ok) await finish(message ?? reply.returnMessage, event)
  }
}
