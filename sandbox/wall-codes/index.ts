import type { Company } from '../company'
import { safe } from '../main/entry/web-page'

/** QR codes for a section of `/sandbox`. One shows at a time: a camera would read its neighbour too. */
export function wallCodes(summary: string, codes: [text: string, caption: string][]) {
  const folded = codes.map(
    ([text, caption]) =>
      `<details name="code" ontoggle="hold()" style="padding:8px 0 0 16px"><summary>${safe(caption)}</summary>
        <img src="/sandbox/code?text=${encodeURIComponent(text)}" alt="${safe(text)}" width="240" height="240" loading="lazy"></details>`,
  )
  return `<details><summary>${safe(summary)}</summary>
    <small>点开后，同一浏览器中的应用扫码时就会看到它，不需要摄像头。</small>${folded.join('')}</details>`
}

/** Replaces the app's camera while a code is open on `/sandbox`. */
const camera = `{
  const devices = navigator.mediaDevices
  const real = devices?.getUserMedia.bind(devices)
  async function getUserMedia(wanted) {
    const code = await (await fetch('/sandbox/camera')).text()
    if (!code && !real) throw new DOMException('', 'NotSupportedError')
    if (!code) return real(wanted)
    const picture = new Image(400, 400)
    picture.src = '/sandbox/code?text=' + encodeURIComponent(code)
    await picture.decode()
    const canvas = Object.assign(document.createElement('canvas'), { width: 400, height: 400 })
    canvas.getContext('2d').drawImage(picture, 0, 0, 400, 400)
    return canvas.captureStream(10)
  }
  // On the prototype: Safari drops the object itself, with its changes, when nobody holds it.
  if (real) MediaDevices.prototype.getUserMedia = getUserMedia
  else Object.defineProperty(navigator, 'mediaDevices', { value: { getUserMedia } })
}`

export default ({ app }: Company) => {
  let held = ''
  app.get('/sandbox/camera', (c) => c.text(held))
  app.post('/sandbox/camera', async (c) => c.text((held = await c.req.text())))
  app.get('/sandbox/camera.js', (c) => c.body(camera, 200, { 'Content-Type': 'text/javascript' }))
  app.get('/sandbox/code', async (c) => {
    const { renderSVG } = await import('uqr')
    return c.body(renderSVG(c.req.query('text') || ' ', { border: 4 }), 200, { 'Content-Type': 'image/svg+xml' })
  })
}
