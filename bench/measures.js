// What several measurements share.

const median = (times) => times.toSorted((a, b) => a - b)[times.length >> 1]
export const usual = (times) => `${median(times).toFixed(0)} ms`

/**
 * In the page: the time from the request of `action` until its `first` element is drawn, and how long a bare request
 * for the same reply takes until it is parsed and a frame drawn.
 */
async function firstScreen([action, first]) {
  // The next task begins when the frame is drawn.
  const drawn = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
  const reply = () => performance.getEntriesByType('resource').findLast(({ name }) => name.includes(action))
  while (!document.querySelector(first)) await new Promise(requestAnimationFrame)
  await drawn()
  const shown = performance.now() - reply().startTime
  await new Promise((done) => setTimeout(done, 1000))
  await (await fetch(reply().name, { cache: 'no-store' })).json()
  await drawn()
  return { shown, bare: performance.now() - reply().startTime }
}

/** Opens a page several times, and compares its first screen with a bare request. */
export async function besideBare(open, action, first = '[data-row]') {
  const times = []
  for (let i = 0; i < 5; i++) {
    const { page, close } = await open()
    times.push(await page.evaluate(firstScreen, [action, first]))
    await close()
  }
  const [shown, bare] = ['shown', 'bare'].map((name) => median(times.map((time) => time[name])))
  return `${(shown / bare).toFixed(1)} (${shown.toFixed(0)} of ${bare.toFixed(0)} ms)`
}
export const besideReach = '1.5 times a bare request'
