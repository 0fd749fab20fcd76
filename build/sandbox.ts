import { randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { type Connect, createServer, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'
import { people } from '../sandbox/shared/people.ts'

// The company stands in China, wherever its server runs.
process.env.TZ = 'Asia/Shanghai'

type Sandbox = typeof import('../sandbox/visitors')
type Served = Pick<ViteDevServer | PreviewServer, 'middlewares' | 'httpServer' | 'config'>

const files = /^\/(invoiceFolder|uploadfile|oa\/static|jy\/img|tqebidweb|tqebidadminweb\/+upload|ehs\/profile)\//
const actions =
  /^\/(?!tqeweb\/(privacypolicy\/|DownLoadApp)|tqebidadminweb\/+activitiController\/traceImage)(tqeweb|tqebidadminweb|ehs)\//
/** Whether a request for a file or an action does not come from the app itself; `deploy/nginx.conf` has the same rules. */
function isRefused({ url, headers }: Connect.IncomingMessage) {
  const purpose = ['site', 'mode', 'dest'].map((name) => headers[`sec-fetch-${name}`] ?? '').join(' ')
  if (files.test(url!)) return /script|worker|style|-site/.test(purpose)
  return actions.test(url!) && !['same-origin cors empty', '  '].includes(purpose)
}

/**
 * Serves the sandbox company as the app's back end. Each visitor has a company of his own, known by a cookie. The page
 * gets scripts that let the app see the codes on `/sandbox`, and the company's time if a tester has set it.
 */
function serve({ middlewares, httpServer, config }: Served, load: () => Promise<Sandbox>, page: () => Promise<string>) {
  // Accepts addresses as long as `deploy/nginx.conf` does.
  Object.assign(httpServer ?? {}, { maxHeaderSize: 32 * 1024 })
  async function answerFrom(request: Connect.IncomingMessage, answer: ServerResponse) {
    const known = /visitor=([\w-]+)/.exec(request.headers.cookie ?? '')?.[1]
    const visitor = known ?? randomUUID()
    // Set with the page itself, since the first requests, sent at once, would each open a company.
    const own = `visitor=${visitor}; Path=/; HttpOnly; SameSite=Lax`
    if (!known) answer.setHeader('Set-Cookie', own)
    const { companyOf, isServed } = await load()
    const company = await companyOf(visitor)
    if (isServed(request.url!)) {
      if (isRefused(request)) {
        answer.writeHead(403).end('403 Forbidden')
        return true
      }
      // As in `deploy/nginx.conf`: a file from a back end must not run scripts under the app's origin.
      if (!/^\/(sandbox|outside)/.test(request.url!)) answer.setHeader('Content-Security-Policy', 'sandbox')
      async function fetch(asked: Request) {
        const reply = await company.fetch(asked)
        // A login sets a cookie of its own, which would replace the one above.
        if (!known) reply.headers.append('Set-Cookie', own)
        return reply
      }
      // Otherwise the adapter replaces the global `Response`, and no longer recognises what the handlers return.
      await getRequestListener(fetch, { overrideGlobalObjects: false })(request, answer)
      return true
    }
    const isPage = /^\/(index\.html)?(\?|$)/.test(request.url!)
    const scripts = [
      Math.abs(company.now().getTime() - Date.now()) > 1000 && 'clock',
      // Tests and measurements get the built page as it is.
      config.logLevel !== 'silent' && 'camera',
    ].filter(Boolean)
    if (!isPage || !scripts.length) return false
    const tags = scripts.map((name) => `<script src="/sandbox/${name}.js"></script>`).join('')
    answer.setHeader('Content-Type', 'text/html; charset=utf-8')
    answer.end((await page()).replace('<title>', `${tags}<title>`))
    return true
  }
  // An error in the sandbox is shown in the browser and does not stop the server.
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
    // The sandbox runs from its TypeScript sources, which a preview server cannot load.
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
