import { cdp } from 'vitest/browser'

// Only a finger, or a mouse's real double click, is guarded: the single clicks of other tests may come as fast as they like.
let clock = 0
/** A finger's tap, `after` milliseconds behind the last one by the touch screen's clock, however busy the machine is. */
export async function tap(x: number, y: number, after = 5000) {
  clock = Math.max(clock, after === 5000 ? Date.now() : 0) + after
  for (const type of ['touchStart', 'touchEnd'] as const) {
    const touchPoints = type === 'touchStart' ? [{ x, y }] : []
    await cdp().send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: clock / 1000 })
  }
  await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))
}
