import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

/** Hashes of the inline scripts in `index.html`. */
const inlineScripts = (html: string) =>
  [...html.matchAll(/<script>(.*?)<\/script>/gs)]
    .map(([, script]) => `'sha256-${createHash('sha256').update(script!.replaceAll('\r\n', '\n')).digest('base64')}'`)
    .join(' ')

let handbook = ''
/** The Content Security Policy of the built app: only its own scripts run; pages of other systems open in frames. */
export const contentPolicy: Plugin = {
  name: 'content-policy',
  apply: 'build',
  configResolved({ env }) {
    // The only file that the app may fetch from another host.
    if (env.VITE_OLD_HANDBOOK) handbook = new URL(env.VITE_OLD_HANDBOOK).origin
  },
  transformIndexHtml(html) {
    const policy = {
      'default-src': `'none'`,
      'script-src': `'self' 'wasm-unsafe-eval' ${inlineScripts(html)}`,
      'style-src': `'self'`,
      'style-src-attr': `'unsafe-inline'`,
      'img-src': `'self' data: blob:`,
      'media-src': `'self' blob:`,
      'font-src': `'self'`,
      'connect-src': `'self' blob: ${handbook}`,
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
