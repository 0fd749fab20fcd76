import { createHash } from 'node:crypto'
import { loadEnv, type Plugin } from 'vite'

/** Origins of the back ends and outside services that the build settings name. */
function origins(mode: string) {
  const settings = Object.values(loadEnv(mode, process.cwd(), 'VITE_'))
  const found = settings.flatMap((value) => (/^https?:/.test(value) ? [new URL(value).origin] : []))
  return [...new Set(found)].join(' ')
}

/** Hashes of the inline scripts in `index.html`. */
const inlineScripts = (html: string) =>
  [...html.matchAll(/<script>(.*?)<\/script>/gs)]
    .map(([, script]) => `'sha256-${createHash('sha256').update(script!.replaceAll('\r\n', '\n')).digest('base64')}'`)
    .join(' ')

let mode = 'production'
/** The Content Security Policy of the built app: only its own scripts run; pages of other systems open in frames. */
export const contentPolicy: Plugin = {
  name: 'content-policy',
  apply: 'build',
  configResolved(config) {
    mode = config.mode
  },
  transformIndexHtml(html) {
    const servers = origins(mode)
    const policy = {
      'default-src': `'none'`,
      'script-src': `'self' 'wasm-unsafe-eval' ${inlineScripts(html)}`,
      'style-src': `'self'`,
      'style-src-attr': `'unsafe-inline'`,
      'img-src': `'self' data: blob: ${servers}`,
      'media-src': `'self' blob: ${servers}`,
      'font-src': `'self'`,
      'connect-src': `'self' ${servers}`,
      'frame-src': 'http: https:',
      'worker-src': `'self'`,
      'manifest-src': `'self'`,
      'base-uri': `'none'`,
      'form-action': `'none'`,
    }
    const content = Object.entries(policy).map(([name, value]) => `${name} ${value}`.trim())
    return [
      {
        tag: 'meta',
        attrs: { 'http-equiv': 'Content-Security-Policy', content: content.join('; ') },
        injectTo: 'head-prepend',
      },
    ]
  },
}
