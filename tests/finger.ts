import { expect, onTestFinished, vi } from 'vitest'
import { cdp, type Locator, page } from 'vitest/browser'
import { messages } from './app'

/** The browser's time, which no test changes: it is also that of the touches. */
const browserTime = performance.now.bind(performance)
let clock = 0
/**
 * A tap `after` milliseconds after the last one, however slow the machine is: between the taps, the app's clock stands
 * still.
 */
export async function tap(x: number, y: number, after = 5000) {
  clock = Math.max(clock, after === 5000 ? performance.timeOrigin + browserTime() : 0) + after
  const now = vi.spyOn(performance, 'now').mockReturnValue(clock - performance.timeOrigin)
  onTestFinished(() => now.mockRestore())
  for (const type of ['touchStart', 'touchEnd'] as const) {
    const touchPoints = type === 'touchStart' ? [{ x, y }] : []
    await cdp().send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: clock / 1000 })
  }
  await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))
}

/** The place of an element, once it has come to rest on the screen: a sheet lies below it for a frame or two. */
export async function placeOf(target: Locator) {
  await target.hover()
  return target.element().getBoundingClientRect()
}

/** Rests a finger on an element until the app answers with a dialog or a toast. */
export async function hold(target: Locator) {
  const { x, y, width, height } = await placeOf(target)
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }]
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  await expect.poll(() => page.getByRole('dialog').elements().length + messages.size).toBeGreaterThan(0)
  // The browser makes a mouse click of the lifted finger, a little later, unless the app prevents it. Between the press
  // and the release of the test's next click, it would undo that one.
  const clicked = new Promise((done) => {
    addEventListener('mouseup', done, { capture: true, once: true })
    setTimeout(done, 1000)
  })
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await clicked
}
