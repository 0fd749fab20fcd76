// The app as it ships, built and served beside the sandbox, with a phone's browser on it.
import { execFileSync } from 'node:child_process'
import { chromium } from 'playwright'
import { preview } from 'vite'
import { browser } from './chromium.js'

const outDir = 'node_modules/.served'
export const phone = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' }

export async function serveBuilt() {
  // A process of its own: the surroundings of a test run would change what is built.
  const env = { ...process.env, NODE_ENV: 'production', VITEST: '' }
  const build = ['vite', 'build', '--bypass-lock', '--logLevel', 'error', '--outDir', outDir, '--emptyOutDir']
  execFileSync('npx', build, { env, stdio: 'inherit' })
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
