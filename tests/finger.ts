import { cdp } from 'vitest/browser'

// The guard against double taps ignores the single mouse clicks of other tests, however fast they are.
let clock = 0
/** A tap with a time stamp `after` milliseconds later than the last one, however slow the machine is. */
export async function tap(x: number, y: number, after = 5000) {
  clock = Math.max(clock, after === 5000 ? Date.now() : 0) + after
  for (const type of ['touchStart', 'touchEnd'] as const) {
    const touchPoints = type === 'touchStart' ? [{ x, y }] : []
    await cdp().send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: clock / 1000 })
  }
  await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))
}
