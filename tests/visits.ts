import { afterEach, beforeEach } from 'vitest'
import { waits } from '@/phone/waiting'
import { net } from './app'

/** For tests that open many pages: collects their errors in place of failing at the first. */
export function collectErrors() {
  const errors: string[] = []
  const note = (event: ErrorEvent | PromiseRejectionEvent) => {
    // A picture that did not load: the company answers requests only.
    if (event.target instanceof HTMLElement) return
    const error = 'reason' in event ? event.reason : (event.error ?? event.message)
    errors.push(`throws ${error?.message ?? error}`)
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  beforeEach(() => {
    addEventListener('error', note, true)
    addEventListener('unhandledrejection', note, true)
  })
  afterEach(() => {
    removeEventListener('error', note, true)
    removeEventListener('unhandledrejection', note, true)
  })
  return errors
}

export const idle = () => !net.open && !waits.length

/** Waits until the app has been idle, and `ready`, three times in a row; for a minute at most. */
export async function settle(ready = () => true, pause = 5) {
  for (let quiet = 0, since = performance.now(); quiet < 3 && performance.now() - since < 60_000;) {
    await new Promise((resolve) => setTimeout(resolve, pause))
    quiet = idle() && ready() ? quiet + 1 : 0
  }
}
