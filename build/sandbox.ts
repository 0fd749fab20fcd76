import { randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { type Connect, createServer, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'
import { people } from '../sandbox/shared/people.ts'

type Sandbox = typeof import('../sandbox/visitors')
type Served = Pick<ViteDevServer | PreviewServer, 'middlewares' | 'httpServer'>

/**
 * Puts the sandbox company behind the app; each visitor has one of his own, known by a cookie.
 * Where a tester has set the company's clock, `page` gets the script that sets the app's.
 */
function serve({ middlewares, httpServer }: Served, load: () => Promise<Sandbox>, page: () => Promise<string>) {
  // As long an address as the README's server lines allow.
  Object.assign(httpServer ?? {}, { maxHeaderSize: 32 * 1024 })
  async function answerFrom(request: Connect.IncomingMessage, answer: ServerResponse) {
    const known = /visitor=([\w-]+)/.exec(request.headers.cookie ?? '')?.[1]
    const visitor = known ?? randomUUID()
    // With the page itself: three first requests at once would open three companies.
    if (!known) answer.setHeader('Set-Cookie', `visitor=${visitor}; Path=/; HttpOnly; SameSite=Lax`)
    const { companyOf, isServed } = await load()
    const company = await companyOf(visitor)
    if (isServed(request.url!)) {
      // As in `deploy/nginx.conf`: no file of a back end runs as a page of ours.
      if (!/^\/(sandbox|outside)/.test(request.url!))
        answer.setHeader('Content-Security-Policy', 'sandbox allow-scripts allow-forms allow-modals allow-downloads')
      // With a `Response` of its own, a handler's `Response.json` would no longer be known for one.
      await getRequestListener(company.fetch, { overrideGlobalObjects: false })(request, answer)
      return true
    }
    const isPage = /^\/(index\.html)?(\?|$)/.test(request.url!)
    if (!isPage || Math.abs(company.now().getTime() - Date.now()) < 1000) return false
    answer.setHeader('Content-Type', 'text/html; charset=utf-8')
    answer.end((await page()).replace('<title>', '<script src="/sandbox/clock.js"></script><title>'))
    return true
  }
  // A slip in the sandbox shows in the browser and ends no server.
  middlewares.use((request, answer, next) => {
    answerFrom(request, answer).then((answered) => answered || next(), next)
  })
}

function welcome(address = '') {
  const accounts = people.map(
    ({ employeeNo, password, name, deptName }) => `  ${employeeNo}  ${password}  ${name}，${deptName}`,
  )
  console.log(`
  ${address}sandbox  verification codes, push messages, the company's clock

${accounts.join('\n')}
`)
}

export const sandbox: Plugin = {
  name: 'sandbox',
  configureServer(server) {
    if (process.env.VITEST) return
    serve(
      server,
      () => server.ssrLoadModule('/sandbox/visitors.ts') as Promise<Sandbox>,
      async () => server.transformIndexHtml('/', await readFile('index.html', 'utf8')),
    )
  },
  async configurePreviewServer(server) {
    // The company is run from its sources, so a preview needs a second server that reads TypeScript.
    const sources = await createServer({
      configFile: false,
      appType: 'custom',
      logLevel: 'warn',
      resolve: { alias: { '@': '/src' } },
      server: { middlewareMode: true, hmr: false, ws: false, watch: null },
      optimizeDeps: { noDiscovery: true },
    })
    server.httpServer.once('close', () => void sources.close())
    serve(
      server,
      () => sources.ssrLoadModule('/sandbox/visitors.ts') as Promise<Sandbox>,
      () => readFile(`${server.config.build.outDir}/index.html`, 'utf8'),
    )
    if (server.config.logLevel === 'silent') return
    server.httpServer.once('listening', () => setTimeout(() => welcome(server.resolvedUrls?.local[0])))
  },
}
