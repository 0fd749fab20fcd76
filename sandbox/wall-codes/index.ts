import type { Company } from '../company'
import { safe } from '../main/entry/web-page'

/** QR codes for a section of `/sandbox`. One shows at a time: a camera would read its neighbour too. */
export function wallCodes(summary: string, codes: [text: string, caption: string][]) {
  const folded = codes.map(
    ([text, caption]) =>
      `<details name="code" style="padding:8px 0 0 16px"><summary>${safe(caption)}</summary>
        <img src="/sandbox/code?text=${encodeURIComponent(text)}" alt="${safe(text)}" width="240" height="240" loading="lazy"></details>`,
  )
  return `<details><summary>${safe(summary)}</summary>${folded.join('')}</details>`
}

export default ({ app }: Company) => {
  app.get('/sandbox/code', async (c) => {
    const { default: codes } = await import('qrcode')
    return c.body(await codes.toString(c.req.query('text') || ' ', { type: 'svg' }), 200, {
      'Content-Type': 'image/svg+xml',
    })
  })
}
