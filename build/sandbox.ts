import { randomUUID } from 'node:crypto'
import { getRequestListener } from '@hono/node-server'
import { type Connect, type Plugin, runnerImport } from 'vite'

type Sandbox = typeof import('../sandbox/visitors')

/** Puts the sandbox company behind the app; each visitor has one of his own, known by a cookie. */
function serve(middlewares: Connect.Server, load: () => Promise<Sandbox>) {
  middlewares.use(async (request, answer, next) => {
    const known = /visitor=([\w-]+)/.exec(request.headers.cookie ?? '')?.[1]
    const visitor = known ?? randomUUID()
    // With the page itself: three first requests at once would open three companies.
    if (!known) answer.setHeader('Set-Cookie', `visitor=${visitor}; Path=/; HttpOnly; SameSite=Lax`)
    const { companyOf, isServed } = await load()
    if (!isServed(request.url!)) return next()
    await getRequestListener((await companyOf(visitor)).fetch)(request, answer)
  })
}

const welcome = (urls?: { local: string[] } | null) =>
  console.log(
    `\n  Open ${urls?.local[0] ?? ''}\n  Accounts and passwords: README.md; codes and push messages: ${urls?.local[0]}sandbox\n`,
  )

export const sandbox: Plugin = {
  name: 'sandbox',
  configureServer(server) {
    if (process.env.VITEST) return
    serve(server.middlewares, () => server.ssrLoadModule('/sandbox/visitors.ts') as Promise<Sandbox>)
  },
  async configurePreviewServer(server) {
    const { module } = await runnerImport<Sandbox>('./sandbox/visitors.ts', {
      resolve: { alias: server.config.resolve.alias },
    })
    serve(server.middlewares, async () => module)
    server.httpServer.once('listening', () => setTimeout(() => welcome(server.resolvedUrls)))
  },
}
