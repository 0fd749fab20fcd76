import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { request as ask } from 'node:http'
import { createServer, type Server } from 'node:https'
import { type AddressInfo, createServer as anyServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { phone, serveBuilt } from '../../build/served.js'
import { companySettings, logInByCode } from './steps'

const installed = (program: string) => {
  try {
    return !!execFileSync('which', [program])
  } catch {
    return false
  }
}
const backEnds = ['erp', 'safety']
/** The requests that have reached a back end. */
const heard: string[] = []

/** Certificates for the app and the back ends, signed by our own authority, and one that is not trusted. */
function makeCertificates(folder: string) {
  const names = ['localhost', ...backEnds.map((name) => `${name}.example`)].map((name) => `DNS:${name}`).join()
  const openssl = (...args: string[]) => execFileSync('openssl', args, { cwd: folder, stdio: 'pipe' })
  const key = (name: string) => ['-newkey', 'rsa:2048', '-nodes', '-keyout', `${name}.key`]
  const named = ['-subj', '/CN=phone', '-addext', `subjectAltName=${names}`]
  openssl('req', '-x509', ...key('authority'), '-out', 'authority.pem', '-days', '2', '-subj', '/CN=authority')
  openssl('req', ...key('site'), '-out', 'site.csr', ...named)
  const signing = ['-CA', 'authority.pem', '-CAkey', 'authority.key', '-CAcreateserial', '-copy_extensions', 'copy']
  openssl('x509', '-req', '-in', 'site.csr', '-out', 'site.pem', '-days', '2', ...signing)
  openssl('req', '-x509', ...key('stranger'), '-out', 'stranger.pem', '-days', '2', ...named)
}

/** Serves the sandbox over https as one of the company's back ends. */
async function backEnd(folder: string, certificate: string, app: string, prefix = '') {
  const files = {
    key: readFileSync(`${folder}/${certificate}.key`),
    cert: readFileSync(`${folder}/${certificate}.pem`),
  }
  const server: Server = createServer({ ...files, maxHeaderSize: 262_144 }, (request, answer) => {
    const { method, url } = request
    const size = Math.floor(Number(request.headers['content-length'] ?? 0) / 1e6)
    heard.push(size ? `${url} ${size}` : url!)
    const headers = { ...request.headers, host: new URL(app).host }
    const asked = ask(new URL(prefix + url, app), { method, headers }, (found) => {
      answer.writeHead(found.statusCode!, found.headers)
      found.pipe(answer)
    })
    request.pipe(asked)
  })
  await once(server.listen(0, '127.0.0.1'), 'listening')
  onTestFinished(() => void server.close())
  return (server.address() as AddressInfo).port
}
async function freePort() {
  const server = anyServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  await once(server.close(), 'close')
  return port
}

test('the deployed app works behind the nginx file that comes with it', { timeout: 240_000 }, async ({ skip }) => {
  skip(!installed('nginx') || !installed('openssl'), 'it needs the packages nginx-light and openssl')
  const app = await serveBuilt({ name: 'behind-nginx', mode: 'deploy', settings: companySettings })
  onTestFinished(app.close)
  const folder = mkdtempSync(join(tmpdir(), 'nginx-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  makeCertificates(folder)
  const [erp, safety, stranger] = await Promise.all([
    backEnd(folder, 'site', app.address!),
    backEnd(folder, 'site', app.address!, '/ehs'),
    backEnd(folder, 'stranger', app.address!),
  ])

  const port = await freePort()
  const site = readFileSync('deploy/nginx.conf', 'utf8')
    .replace('listen 443', `listen 127.0.0.1:${port}`)
    .replace('/srv/phone/dist', resolve('node_modules/.behind-nginx'))
    .replace('/etc/ssl/phone/fullchain.pem', `${folder}/site.pem`)
    .replace('/etc/ssl/phone/privkey.pem', `${folder}/site.key`)
    .replace('/etc/ssl/certs/ca-certificates.crt', `${folder}/authority.pem`)
  const servers = { 'erp.example': erp, 'safety.example': safety, 'bid.example': stranger }
  const known = Object.entries(servers).map(([name, at]) => `upstream ${name} { server 127.0.0.1:${at}; }`)
  // Started by root, nginx would switch to a user who cannot read the folder.
  const frame = `${process.getuid?.() === 0 ? 'user root;' : ''} daemon off; pid ${folder}/pid; error_log ${folder}/errors; events {}
http { include /etc/nginx/mime.types; access_log off; client_body_temp_path ${folder}/body; proxy_temp_path ${folder}/proxy;
${known.join('\n')}
${site}}`
  writeFileSync(`${folder}/nginx.conf`, frame)
  const nginx = spawn('nginx', ['-p', folder, '-c', `${folder}/nginx.conf`, '-e', `${folder}/errors`], {
    stdio: 'inherit',
  })
  onTestFinished(async () => void (nginx.kill(), await once(nginx, 'exit')))

  const context = await app.chrome.newContext({ ...phone, ignoreHTTPSErrors: true })
  await context.addCookies([{ name: 'visitor', value: 'behind-nginx', domain: 'localhost', path: '/' }])
  const page = await context.newPage()
  const address = `https://localhost:${port}/`
  await expect
    .poll(() =>
      page.goto(address).then(
        () => true,
        () => false,
      ),
    )
    .toBe(true)
  // The page with the verification codes is not behind nginx.
  await page.route('**/sandbox/**', async (route) => {
    const { pathname } = new URL(route.request().url())
    const headers = { cookie: (await route.request().headerValue('cookie')) ?? '' }
    await route.fulfill({ response: await route.fetch({ url: new URL(pathname, app.address!).href, headers }) })
  })
  await logInByCode(page, '10005')

  // Typed texts and photos reach the servers unchanged, but nothing reaches a server without a trusted certificate.
  const send = (url: string, body?: number) =>
    page.evaluate(
      async ([url, size]) => {
        const body = new FormData()
        if (size) body.append('photo', new Blob([new Uint8Array(size)]))
        return (await fetch(url, size ? { method: 'POST', body } : undefined)).status
      },
      [url, body] as const,
    )
  const long = encodeURIComponent('宽'.repeat(2000))
  await send(`/ehs/refuse/${encodeURIComponent('尺寸 30/40')}`)
  await send(`/tqeweb/pricehead/update?notes=${long}`)
  await send('/tqeweb/pcinfo/doUpload', 20_000_000)
  expect(heard).toEqual(
    expect.arrayContaining([
      '/refuse/%E5%B0%BA%E5%AF%B8%2030%2F40',
      `/tqeweb/pricehead/update?notes=${long}`,
      '/tqeweb/pcinfo/doUpload 20',
    ]),
  )
  expect(await send('/tqebidadminweb/activitiController/traceImage')).toBe(502)
})
