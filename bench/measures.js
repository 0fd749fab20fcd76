// What several measurements share.

export const median = (times) => times.toSorted((a, b) => a - b)[times.length >> 1]
export const usual = (times) => `${median(times).toFixed(0)} ms`

/** In the page: how long after the reply to `action` the first rows of a table were drawn. */
export async function firstScreen(action) {
  while (!document.querySelector('[data-row]')) await new Promise(requestAnimationFrame)
  // The next task begins when the frame is drawn.
  await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
  const now = performance.now()
  return now - performance.getEntriesByType('resource').findLast(({ name }) => name.includes(action)).responseEnd
}
