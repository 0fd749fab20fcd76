// An invoice photographed with a phone's camera.
import { usual } from './measures.js'

/** In the page: a photo of 12 megapixels, as many bytes as a camera makes of it. */
async function takePicture() {
  const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 })
  const pen = canvas.getContext('2d')
  for (let at = 0; at < 60_000; at++) {
    // The factors scatter the 60,000 rectangles without chance, so each run draws the same: at = 1
    // gives hue 137, x = 3919, y = 2729.
    pen.fillStyle = `hsl(${(at * 137) % 360} 40% ${30 + (at % 60)}%)`
    pen.fillRect((at * 7919) % 4000, (at * 104_729) % 3000, 60, 40)
  }
  const photo = await new Promise((done) => canvas.toBlob(done, 'image/jpeg', 0.8))
  const bytes = new Uint8Array(await photo.arrayBuffer())
  let text = ''
  // Spread in pieces of 8192, since a whole photo's bytes would be too many arguments for one
  // call.
  for (let at = 0; at < bytes.length; at += 8192) text += String.fromCharCode(...bytes.subarray(at, at + 8192))
  return btoa(text)
}

/** In the page: answers how long after the pick the upload began. */
function watchUpload() {
  const send = window.fetch
  // Resolves with the first request whose address holds `invoiceOcr`, less the time of the last
  // `change` before it; later calls of `done` have no effect. Both hooks must stand before the
  // picking starts.
  window.uploadBegun = new Promise((done) => {
    let picked
    document.addEventListener('change', () => (picked = performance.now()), true)
    window.fetch = (...request) => {
      if (String(request[0]).includes('invoiceOcr')) done(performance.now() - picked)
      return send(...request)
    }
  })
}

export default [
  {
    what: 'invoice photo of 12 megapixels: picked to upload begun',
    reach: '600 ms',
    async measure(openPhone) {
      const times = []
      let buffer
      for (let i = 0; i < 5; i++) {
        const { page, logIn, close } = await openPhone()
        await logIn()
        // Drawn in the first round only; the other four pick the same bytes, so their times can be
        // compared.
        buffer ??= Buffer.from(await page.evaluate(takePicture), 'base64')
        await page.evaluate(watchUpload)
        // Must be registered before the taps, as the last of them opens the chooser.
        page.on('filechooser', (chooser) => chooser.setFiles({ name: '发票.jpg', mimeType: 'image/jpeg', buffer }))
        await page.getByRole('button', { name: '业务', exact: true }).click()
        for (const tap of ['个人发票', '拍照', '增值税发票', '从相册中选择'])
          await page.locator('button:visible').getByText(tap, { exact: true }).last().click()
        times.push(await page.evaluate(() => window.uploadBegun))
        await close()
      }
      return `${usual(times)} for ${(buffer.length / 1e6).toFixed(1)} MB`
    },
  },
]
