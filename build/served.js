// The app as it ships, built and served beside the sandbox, with a phone's browser on it.
import { execFileSync } from 'node:child_process'
import { chromium } from 'playwright'
import { preview } from 'vite'
import { browser } from './chromium.js'

export const phone = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' }

/** Who builds at the same time as another needs a `name` of his own. `settings` are `VITE_…` variables. */
export async function serveBuilt({ name = 'served', mode = 'production', settings = {} } = {}) {
  const outDir = `node_modules/.${name}`
  // A process of its own: the surroundings of a test run would change what is built.
  const env = { ...process.env, ...settings, NODE_ENV: 'production', VITEST: '' }
  const build = ['vite', 'build', '--bypass-lock', '--logLevel', 'error', '--outDir', outDir, '--emptyOutDir']
  execFileSync('npx', [...build, '--mode', mode], { env, stdio: 'inherit' })
  const server = await preview({ logLevel: 'silent', build: { outDir }, preview: { host: 'localhost', port: 0 } })
  const chrome = await chromium.launch({ executablePath: browser(), args: ['--js-flags=--expose-gc'] })
  return {
    address: server.resolvedUrls.local[0],
    chrome,
    async close() {
      await chrome.close()
      await server.close()
    },
  }
}
