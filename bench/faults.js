// Five photos of 12 megapixels, picked at once for a report of a fault.

/** As grainy as a camera's: a plain picture would be read in no time. */
async function cameraPhoto(page) {
  // Only plain values come back from `evaluate`, so the photo travels as the base64 part of its
  // data URL, after the comma.
  const text = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 })
    const pen = canvas.getContext('2d')
    const grain = pen.createImageData(500, 500)
    // Every fourth byte is the opacity and stays 255; the others are a random grey or tint from 90
    // to 130. One tile of 500 by 500 is filled, then laid 8 * 6 = 48 times over the canvas.
    for (let at = 0; at < grain.data.length; at++) grain.data[at] = at % 4 === 3 ? 255 : 90 + Math.random() * 40
    for (let x = 0; x < 4000; x += 500) for (let y = 0; y < 3000; y += 500) pen.putImageData(grain, x, y)
    return canvas.toDataURL('image/jpeg', 0.88).split(',')[1]
  })
  return Buffer.from(text, 'base64')
}

async function pickFive(openPhone) {
  const { page, logIn, close } = await openPhone()
  const buffer = await cameraPhoto(page)
  await logIn()
  await page.getByRole('button', { name: '业务', exact: true }).click()
  await page.getByText('异常列表').click()
  await page.getByRole('button', { name: '添加', exact: true }).click()
  await page.getByRole('button', { name: '上传图片' }).click()
  // The wait for the chooser begins together with the click; begun after it, it could miss the
  // event.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('从相册选择').click()])
  await page.evaluate(() => {
    // Set up before the files are handed over, and kept on `window` so that a later `evaluate` can
    // await it. Listening in the capture phase starts the clock ahead of the input's own
    // listeners.
    window.watched = new Promise((picked) => addEventListener('change', picked, { capture: true })).then(async () => {
      const start = performance.now()
      let last = start
      let longest = 0
      for (let shown = false; !shown;) {
        // A picture only one pixel wide does not count as shown.
        shown = [...document.querySelectorAll('.photo img')].filter((photo) => photo.naturalWidth > 1).length === 5
        await new Promise(requestAnimationFrame)
        longest = Math.max(longest, performance.now() - last)
        last = performance.now()
      }
      return { all: last - start, longest }
    })
  })
  await chooser.setFiles([1, 2, 3, 4, 5].map((n) => ({ name: `${n}.jpg`, mimeType: 'image/jpeg', buffer })))
  const times = await page.evaluate(() => window.watched)
  await close()
  return times
}
/**
 * Holds the promise, not the result, so both measurements below share a single run.
 */
let measured
const times = (openPhone) => (measured ??= pickFive(openPhone))

export default [
  {
    what: 'five photos of 12 megapixels picked at once: all shown',
    reach: '3 s',
    measure: async (openPhone) => `${((await times(openPhone)).all / 1000).toFixed(1)} s`,
  },
  {
    what: 'the longest frame meanwhile',
    reach: '200 ms',
    measure: async (openPhone) => `${(await times(openPhone)).longest.toFixed(0)} ms`,
  },
]
