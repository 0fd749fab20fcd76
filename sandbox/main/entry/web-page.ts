/**
 * Gives the pages outside the app their common frame and style, and the escaping for text put into
 * them. `webPage` escapes the title only; its body is inserted as HTML, so callers pass names and
 * other values through `safe` first.
 */
const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
/**
 * Null and undefined become an empty text, while 0 stays '0'. Single quotes are left alone, so
 * attributes with such values need double quotes. All signs are replaced in one pass, so the `&`
 * of a new `&lt;` is not escaped again.
 */
export const safe = (text: unknown) => String(text ?? '').replace(/[&<>"]/g, (sign) => signs[sign]!)

/**
 * Pages rely on the classes `row` for links that look like sections and `plain` for secondary
 * buttons.
 */
const style = `
  * { box-sizing: border-box }
  body { max-width: 760px; margin: 0 auto; padding: 20px 16px 40px; color: #1d2329; background: #f4f5f7; font: 15px/1.6 -apple-system, 'PingFang SC', 'Noto Sans CJK SC', 'Microsoft YaHei', sans-serif }
  h1 { margin: 4px 0 16px; font-size: 22px } h2 { margin: 0 0 10px; font-size: 17px } p { margin: 0 0 12px }
  section, a.row { display: block; margin-bottom: 12px; padding: 16px; border-radius: 10px; color: inherit; background: #fff; text-decoration: none }
  small { display: block; color: #6b7480 } table { width: 100%; border-collapse: collapse } td, th { padding: 7px 8px 7px 0; border-bottom: 1px solid #e4e7eb; text-align: left }
  button, select, input { min-height: 44px; padding: 0 12px; border: 1px solid #c9d0d8; border-radius: 8px; background: #fff; font: inherit }
  button { border: 0; color: #fff; background: #2f689f } button.plain { color: #2f689f; background: #e8f0f7 }
  form { display: flex; flex-wrap: wrap; gap: 8px; align-items: center } code { font-size: 18px; letter-spacing: .1em }`

/** A simple web page outside the app. */
export const webPage = (title: string, body: string) =>
  new Response(
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${safe(title)}</title><style>${style}</style>${body}</html>`,
    { headers: { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' } },
  )
