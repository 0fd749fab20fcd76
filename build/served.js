// Builds the app, serves it with the sandbox behind it and starts a browser: for the bench and the tests of the built app.
import { execFileSync } from 'node:child_process'
import { chromium } from 'playwright'
import { preview } from 'vite'
import { browser } from './chromium.js'
import { clickAsScript } from './quick-clicks.js'

export const phone = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' }

/** Builds that run at the same time need different names. `settings` are `VITE_…` variables, `args` those of the browser. */
export async function serveBuilt({
  name = 'served',
  mode = 'production',
  settings = {},
  args = ['--js-flags=--expose-gc'],
} = {}) {
  const outDir = `node_modules/.${name}`
  // Built in a process of its own: the environment variables of a test run would change the result.
  const env = { ...process.env, ...settings, NODE_ENV: 'production', VITEST: '' }
  const build = ['vite', 'build', '--bypass-lock', '--logLevel', 'error', '--outDir', outDir, '--emptyOutDir']
  execFileSync('npx', [...build, '--mode', mode], { env, stdio: 'inherit' })
  const server = await preview({ logLevel: 'silent', build: { outDir }, preview: { host: 'localhost', port: 0 } })
  // Compiles the sandbox: on a busy machine this takes longer than the app waits for a login.
  await fetch(server.resolvedUrls.local[0])
  const chrome = await chromium.launch({ executablePath: browser(), args })
  // Longer than any step takes on a busy machine.
  chrome.on('context', (context) => {
    context.setDefaultTimeout(60_000)
    void context.addInitScript(clickAsScript)
  })
  return {
    address: server.resolvedUrls.local[0],
    chrome,
    async close() {
      await chrome.close()
      await server.close()
    },
  }
}
