/*
 * Runs the deployed app behind a real nginx with the configuration from deploy/nginx.conf, and
 * checks what gets through to the servers behind it. The requests go from Chrome or Node to nginx,
 * from there to small https servers that stand for the company's back ends, and from those to the
 * app's sandbox. Each back end notes what arrives in the shared list heard, which many tests
 * search afterwards. deploy sets all this up once and signs in; the tests share that session, so
 * they depend on the last one alone ending it.
 */
import { execFileSync, spawn } from 'node:child_process'
import { createHash, X509Certificate } from 'node:crypto'
import { once } from 'node:events'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { request as ask } from 'node:http'
import { createServer, request as askSafely, type Server } from 'node:https'
import { type AddressInfo, createServer as anyServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import type { BrowserContext, Page } from 'playwright'
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest'
import { phone, serveBuilt } from '../../build/served.js'
import { button, companySettings, logInByCode } from './steps'

/**
 * which ends with an error code if the program is not found. execFileSync then throws, and that
 * counts as not installed.
 */
const installed = (program: string) => {
  try {
    return !!execFileSync('which', [program])
  } catch {
    return false
  }
}
const backEnds = ['erp', 'safety', 'bid', 'bus', 'oa']
/** What ends after the tests, the last started first. */
const ending: (() => unknown)[] = []
/** The requests that have reached a back end. */
const heard: string[] = []

/** Certificates for the app and the back ends, signed by our own authority, and one that is not trusted. */
function makeCertificates(folder: string) {
  // Gives one list for the certificate, such as DNS:localhost,DNS:erp.example, so the same one
  // serves the app and the back ends.
  const names = ['localhost', ...backEnds.map((name) => `${name}.example`)].map((name) => `DNS:${name}`).join()
  const openssl = (...args: string[]) => execFileSync('openssl', args, { cwd: folder, stdio: 'pipe' })
  // The option -nodes leaves the key without a password, so that the servers can start unattended.
  const key = (name: string) => ['-newkey', 'rsa:2048', '-nodes', '-keyout', `${name}.key`]
  const named = ['-subj', '/CN=phone', '-addext', `subjectAltName=${names}`]
  openssl('req', '-x509', ...key('authority'), '-out', 'authority.pem', '-days', '2', '-subj', '/CN=authority')
  openssl('req', ...key('site'), '-out', 'site.csr', ...named)
  // Signing drops the extensions of a request unless told to copy them. The certificate would then
  // lack its host names.
  const signing = ['-CA', 'authority.pem', '-CAkey', 'authority.key', '-CAcreateserial', '-copy_extensions', 'copy']
  openssl('x509', '-req', '-in', 'site.csr', '-out', 'site.pem', '-days', '2', ...signing)
  // It carries the same names as the site's certificate but signs itself, so the missing authority
  // is what sets it apart.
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
    // Whole megabytes, rounded down: a photo of 20,000,000 bytes with its form around it gives 20.
    // Small requests give 0, which the filter below removes from the note.
    const size = Math.floor(Number(request.headers['content-length'] ?? 0) / 1e6)
    // Noted before any refusal or broken connection, so a request counts as heard even if it gets
    // no proper answer. A line looks like "/tqeweb/pcinfo/doUpload 20", or ends in "no cookie".
    heard.push([url, size, !request.headers.cookie && 'no cookie'].filter(Boolean).join(' '))
    // Some servers refuse what does not come from their own pages.
    const { origin, referer, host } = request.headers
    const from = origin ?? referer
    if (from && new URL(from).host !== host) return answer.writeHead(403).end()
    // Cuts the connection without an answer, so nginx cannot know whether the request was carried
    // out.
    if (url!.includes('lost')) return request.socket.destroy()
    if (url!.includes('moved')) {
      // The second header would make nginx itself ask the main server, with the employee's cookies.
      const headers = { location: `https://${host}/app/there`, 'x-accel-redirect': '/tqeweb/address' }
      return answer.writeHead(302, { ...headers, 'set-cookie': 'own=1; Path=/' }).end()
    }
    // This and the next line send back what nginx has told the server, the caller's address and
    // the host name, so that a test can read it.
    if (url!.includes('address')) return answer.end(request.headers['x-forwarded-for'])
    if (url!.includes('named')) return answer.end(host)
    const headers = { ...request.headers, host: new URL(app).host }
    // The prefix restores the folder that nginx has cut off. The app's /ehs/app/list arrives here
    // as /app/list, and the sandbox is asked for /ehs/app/list again.
    const asked = ask(new URL(prefix + url, app), { method, headers }, (found) => {
      // As Java servers do: a cookie for the server's own folder.
      const cookies = found.headers['set-cookie']?.map((cookie) => cookie.replace('Path=/;', 'Path=/tqeweb;'))
      // Browsers keep a file with this date, unless they are told not to.
      const dated = { ...found.headers, 'last-modified': 'Wed, 01 Jan 2025 08:00:00 GMT' }
      // Later entries win, so the changed cookies replace the original ones. Without cookies the
      // header is left out altogether.
      answer.writeHead(found.statusCode!, { ...dated, ...(cookies && { 'set-cookie': cookies }) })
      found.pipe(answer)
    })
    request.pipe(asked)
  })
  // Port 0 lets the system choose a free one. The number is known only once the server listens.
  await once(server.listen(0, '127.0.0.1'), 'listening')
  ending.push(() => server.close())
  return (server.address() as AddressInfo).port
}
/**
 * The number must stand in the nginx file before nginx starts. The listener is closed completely
 * before the return, because nginx binds the port itself.
 */
async function freePort() {
  const server = anyServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  await once(server.close(), 'close')
  return port
}

let folder: string
let context: BrowserContext
let page: Page
/** The app's address, and the one without https. */
let address: string
let plainAddress: string

/** Serves the deployed app with the nginx file that comes with it, and signs in. */
async function deploy() {
  // The folder holds the keys, the logs and the nginx file. Its removal is registered first and so
  // runs last, when no server uses it any more.
  folder = mkdtempSync(join(tmpdir(), 'nginx-'))
  ending.push(() => rmSync(folder, { recursive: true }))
  makeCertificates(folder)
  // Of a site that it does not trust, the browser keeps no copies.
  const { publicKey } = new X509Certificate(readFileSync(`${folder}/site.pem`))
  // Chrome identifies an accepted certificate by the SHA-256 hash of its public key in DER form,
  // written in base64.
  const key = createHash('sha256').update(publicKey.export({ type: 'spki', format: 'der' }))
  const args = [`--ignore-certificate-errors-spki-list=${key.digest('base64')}`]
  const app = await serveBuilt({ name: 'behind-nginx', mode: 'deploy', settings: companySettings, args })
  ending.push(app.close)
  // All four pass requests on to the same sandbox. They differ in the prefix and, for the last, in
  // the certificate.
  const [erp, safety, bus, stranger] = await Promise.all([
    backEnd(folder, 'site', app.address!),
    backEnd(folder, 'site', app.address!, '/ehs'),
    backEnd(folder, 'site', app.address!, '/outside'),
    backEnd(folder, 'stranger', app.address!),
  ])

  const port = await freePort()
  const plainPort = await freePort()
  // Only addresses, ports and paths are exchanged, so the rules under test stay those of the real
  // file. A plain replace changes the first match alone, while the app's own address is exchanged
  // wherever it occurs.
  let site = readFileSync('deploy/nginx.conf', 'utf8')
    .replaceAll('https://phone.example', `https://localhost:${port}`)
    .replace('listen 443', `listen 127.0.0.1:${port}`)
    .replace('listen 80', `listen 127.0.0.1:${plainPort}`)
    .replace('/var/log/nginx', folder)
    .replace('/srv/phone/dist', resolve('node_modules/.behind-nginx'))
    .replace('/etc/ssl/phone/fullchain.pem', `${folder}/site.pem`)
    .replace('/etc/ssl/phone/privkey.pem', `${folder}/site.key`)
    .replace('/etc/ssl/certs/ca-certificates.crt', `${folder}/authority.pem`)
  // Three names lead to the same port, so the Host header is what tells these servers apart.
  const servers = {
    'erp.example': erp,
    'safety.example': safety,
    'bus.example': bus,
    'bid.example': erp,
    'oa.example': erp,
    'lean.example': stranger,
  }
  for (const [name, at] of Object.entries(servers)) {
    const found = `server ${name}:443`
    const here = `server 127.0.0.1:${at}`
    site = site.includes(found) ? site.replace(found, here) : `upstream ${name} { ${here}; }\n${site}`
  }
  // Started by root, nginx would switch to a user who cannot read the folder.
  const frame = `${process.getuid?.() === 0 ? 'user root;' : ''} daemon off; pid ${folder}/pid; error_log ${folder}/errors; events {}
http { include /etc/nginx/mime.types; access_log off; client_body_temp_path ${folder}/body; proxy_temp_path ${folder}/proxy;
${site}}`
  writeFileSync(`${folder}/nginx.conf`, frame)
  const nginx = spawn('nginx', ['-p', folder, '-c', `${folder}/nginx.conf`, '-e', `${folder}/errors`], {
    stdio: 'inherit',
  })
  // Waits for the exit, since nginx still writes to the folder that is removed later.
  ending.push(async () => void (nginx.kill(), await once(nginx, 'exit')))

  context = await app.chrome.newContext({ ...phone, ignoreHTTPSErrors: true })
  await context.addCookies([{ name: 'visitor', value: 'behind-nginx', domain: 'localhost', path: '/' }])
  page = await context.newPage()
  address = `https://localhost:${port}/`
  plainAddress = `http://localhost:${plainPort}/`
  // nginx needs a moment to start.
  await vi.waitFor(() => page.goto(address), 60_000)
  // The page with the verification codes is not behind nginx.
  await page.route('**/sandbox/**', async (route) => {
    // Asks the sandbox directly under the same path, without the query. The cookie is handed over
    // explicitly because the request goes to another address.
    const { pathname } = new URL(route.request().url())
    const headers = { cookie: (await route.request().headerValue('cookie')) ?? '' }
    await route.fulfill({ response: await route.fetch({ url: new URL(pathname, app.address!).href, headers }) })
  })
  // Comes last, as it needs the running nginx and the route to the codes. The session opened here
  // serves the tests below.
  await logInByCode(page, '10005')
}

/** Sends a request from the app's page, with a file of so many bytes, and returns the status. */
const send = (url: string, body?: number) =>
  page.evaluate(
    async ([url, size]) => {
      // Without a size this is a plain GET. With one it is a form with a single file of zeros,
      // sent by POST.
      const body = new FormData()
      if (size) body.append('photo', new Blob([new Uint8Array(size)]))
      return (await fetch(url, size ? { method: 'POST', body } : undefined)).status
    },
    [url, body] as const,
  )
/**
 * Uses the cookies of the signed-in context but is no page, and it returns a redirect itself
 * instead of following it.
 */
const get = (url: string) => context.request.get(url, { maxRedirects: 0 })

// They need the packages nginx-light and openssl.
describe.skipIf(!installed('nginx') || !installed('openssl'))('behind the nginx file that comes with the app', () => {
  beforeAll(deploy)
  afterAll(async () => {
    // One after the other in reverse order: nginx first, then the back ends and the app, and the
    // folder at the end.
    for (const end of ending.reverse()) await end()
  })

  // The texts hold characters that a proxy might decode, merge or cut: quotes, semicolons, percent
  // signs, dots and doubled slashes. The third is long: each of its 400 parts takes 20 characters
  // when encoded, 8,000 in all.
  test.each([
    ['/ehs/app/refuse/', '尺寸 30/40; "甲[1]" ..\\乙 100%2e'],
    ['/ehs//app/refuse/', '..甲/乙...'],
    ['/tqeweb/pricehead/update?notes=', '宽;/../'.repeat(400)],
    ['/uploadfile/', '合同;甲[1]..(2) 100%.jpg'],
    ['/ehs/profile/', '课件#1?.pdf'],
    ['/oa/static/upload/', '50%折扣.pdf'],
  ])('what the app sends reaches the servers unchanged: %s%s', async (folder, text) => {
    const path = folder + encodeURIComponent(text)
    await send(path)
    // nginx removes the folder of the safety and the OA server but must not touch the encoding:
    // /ehs/profile/ with "#1?" arrives as /profile/ with "%231%3F".
    expect(heard).toContain(path.replace(/^\/(ehs|oa)/, ''))
  })

  test('photos reach the servers, but no server without a trusted certificate', async () => {
    await send('/tqeweb/pcinfo/doUpload', 20_000_000)
    expect(heard).toContain('/tqeweb/pcinfo/doUpload 20')
    // This path leads to the server with the self-signed certificate. nginx must break off and
    // answer with an error of its own.
    expect(await send('/jy/img/lean/oil.jpg')).toBe(502)
  })

  test('the safety and the bidding server know the session that the main server has opened', async () => {
    for (const action of ['ehs/app/highRiskRecord/partyTheThird', 'tqebidadminweb/system/dic/queryDicsByGCode'])
      expect(await (await get(address + action)).text()).toMatch(/^(\[|\{"returnCode":0)/)
  })

  test('each server is called by its own name, also after the main server was asked for the session', async () => {
    // A body of 20,000 bytes, so that the name is also checked for a request that carries data.
    const upload = { method: 'POST', data: 'photo'.repeat(4000) }
    const named = async (path: string, options = {}) => (await context.request.fetch(address + path, options)).text()
    expect(await named('tqebidadminweb/named')).toBe('bid.example')
    expect(await named('ehs/profile/named')).toBe('safety.example')
    expect(await named('ehs/app/named', upload)).toBe('safety.example')
  })

  test('no link, picture or frame makes an employee act; pictures and the agreement load', async () => {
    const actions = [
      'tqeweb/act',
      'tqeweb//act',
      'ehs/app/act',
      'ehs/app;x/act',
      // Servers read these paths in several ways: decoded once more, cut at ";", with "\\" as "/".
      'uploadfile/..;/tqeweb/act',
      'uploadfile/%2f..;/tqeweb/act',
      'uploadfile/%2e%2e/tqeweb/act',
      'uploadfile/x%5c..%5c..%5ctqeweb/act',
      'uploadfile/%252e%252e/tqeweb/act',
      'uploadfile/%25%32%65%25%32%65/tqeweb/act',
      'tqeweb/act;%2f..%2f..%2fuploadfile%2fx',
      'tqeweb/act%23%2f..%2fDownLoadApp',
      'tqebidadminweb/act;%2f..%2factivitiController/traceImage',
      'ehs/app/..%2f..%2fuploadfile/..%252f..%252ftqeweb/act',
    ]
    // Nobody needs a login for these, so nginx forwards only the folders that the app uses.
    const closed = [
      'oa/act',
      'oa%2fstatic/act',
      'oa/static/..%2fact',
      'oa/static/x%5c..%5c..%5cact',
      'oa/act%3f%2f..%2fstatic/x',
      'ehs/system/act',
      'ehs/app/..;/act',
      'ehs/app/x%2f..%2f..%2fact',
      'ehs/app/..%2f..%2foa/static/..%252f..%252fact',
    ]
    // The answers do not matter here. These paths contain "act" like the ones above, so the search
    // in heard covers both lists.
    for (const path of closed) await get(address + path)
    // All that some browsers tell of a request that another site has redirected, or of a WebSocket.
    await context.request.get(`${address}tqeweb/act`, { headers: { origin: 'https://other.example' } })
    // The new page stays blank, so it stands for a foreign site, while page is the app itself.
    // Both belong to the same context and share its cookies.
    const elsewhere = await context.newPage()
    for (const place of [page, elsewhere])
      await place.evaluate(
        async ([address, actions]) => {
          const load = (tag: 'img' | 'iframe' | 'script', path: string) =>
            new Promise((done) => {
              const element = document.body.appendChild(document.createElement(tag))
              // A refused address ends the wait like a loaded one. What counts is whether a server
              // has heard of it.
              element.onload = element.onerror = done
              element.src = address + path
            })
          for (const path of actions) await Promise.all([load('img', path), load('iframe', path)])
          await load('script', 'uploadfile/act.js')
          for (const path of ['uploadfile/sh-1.jpg', 'tqebidadminweb/upload/notice/plan.png']) await load('img', path)
          await load('iframe', 'tqeweb/privacypolicy/app.html')
        },
        [address, actions] as const,
      )
    for (const path of actions) {
      await elsewhere.setContent(`<a href="${address}${path}">奖品</a>`)
      // Both waits start together, so the load event cannot pass before somebody listens for it.
      await Promise.all([elsewhere.waitForEvent('load'), elsewhere.getByText('奖品').click()])
    }
    // The word boundaries find act, act.js and act%23 but not activitiController.
    expect(heard.filter((line) => /\bact\b/.test(line))).toEqual([])
    // Keeps what follows the last slash, including the note about the cookie. The order is that of
    // the loop: first the app's page, then the foreign one.
    expect(heard.filter((line) => /sh-1|plan|privacy/.test(line)).map((line) => line.split('/').at(-1))).toEqual([
      // The app loads a picture that fails once more, since the session may have ended.
      'sh-1.jpg',
      'sh-1.jpg',
      'plan.png',
      'app.html',
      // Other sites get no pictures.
      'app.html no cookie',
    ])
    // An uploaded page may neither run scripts nor send forms.
    const uploaded = await elsewhere.goto(`${address}uploadfile/page.html`)
    // Several policies may apply at once. One of them must be exactly "sandbox", without any
    // exception added to it.
    expect(uploaded!.headers()['content-security-policy']!.split('\n')).toContain('sandbox')
  })

  test('photos and invoices reach nobody who is not signed in', async () => {
    // A new context has no cookies, so nginx sees somebody without a session.
    const stranger = await context.browser()!.newContext({ ignoreHTTPSErrors: true })
    for (const folder of ['uploadfile', 'invoiceFolder', 'ehs/profile', 'tqebidadminweb/upload'])
      expect((await stranger.request.get(`${address}${folder}/secret.jpg`)).status()).toBe(401)
    expect(heard.filter((line) => line.includes('secret'))).toEqual([])
  })

  test('nothing is stored for who is not signed in: his upload is refused before it arrives', async () => {
    const headers = { 'content-length': 20_000_000 }
    const upload = askSafely(`${address}tqeweb/pcinfo/doUpload`, { method: 'POST', headers, rejectUnauthorized: false })
    // Sends the headers alone. They announce 20 MB that never follow, so an answer at this point
    // proves that nginx decides before it has the file.
    upload.flushHeaders()
    const [answer] = await once(upload, 'response')
    upload.destroy()
    expect(answer.statusCode).toBe(401)
    // Even the signed-in employee cannot upload to a folder that is only read: 20,000 bytes are
    // already too many there.
    expect(await send('/oa/static/upload/', 20_000)).toBe(413)
  })

  test('nobody can try thousands of codes, nor use up the tries of a colleague', async () => {
    /** How many of these tries reach the server. */
    const reaching = (tries: string[]) =>
      page.evaluate(async (tries) => {
        const answers = await Promise.all(tries.map((one) => fetch(`/tqeweb/identifycode${one}`, { method: 'POST' })))
        // Status 429 is the refusal of nginx for too many tries. Any other status counts as having
        // reached the server.
        return answers.filter(({ status }) => status !== 429).length
      }, tries)
    const many = Array.from({ length: 100 }, (_, at) => at)
    // Servers cut a path at ";", and some decode it twice; they take the first of several numbers.
    const ways = ['/checkIDentifyCode', ';%0a/checkIDentifyCode', '/checkIDentifyCod%2565']
    // The same number with 0 to 99 zeros in front, so 10001 and 010001 must share one allowance.
    // The spelling of the path must not matter either: Cod%2565 becomes Cod%65 when decoded once,
    // and Code when decoded twice.
    expect(await reaching(many.map((at) => `${ways[at % 3]}?empNo=${'0'.repeat(at)}10001&`))).toBeLessThan(20)
    // Here a first parameter in another spelling changes with each try, as in EmpNo=5&empNo=10001.
    // It must not open a new allowance.
    expect(await reaching(many.map((at) => `${ways[at % 3]}?EmpNo=${at}&empNo=10001&`))).toBeLessThan(20)
    // A hundred different employees, 20000 to 20099, try once each. All get through, so the limit
    // is kept per employee and not for the phone's address.
    expect(await reaching(many.map((at) => `/checkIDentifyCode?empNo=${20_000 + at}&`))).toBe(100)
  })

  test('no other site steers the window of the app, but a page that the app opens can answer', async () => {
    const elsewhere = await context.newPage()
    // A window cannot be passed out of the page, so it is kept as a property there for the check
    // that follows.
    await elsewhere.evaluate((address) => void Object.assign(window, { app: window.open(address) }), address)
    // To its opener, the window looks closed.
    await expect.poll(() => elsewhere.evaluate(() => (window as unknown as { app: Window }).app.closed)).toBe(true)

    const script = "opener.postMessage('signed in', '*')"
    // The test answers for the outside address itself, with a page that writes to its opener at
    // once.
    await context.route('https://weixin.example/', (route) =>
      route.fulfill({ contentType: 'text/html', body: `<script>${script}</script>` }),
    )
    const answer = page.evaluate(
      () =>
        new Promise((heard) => {
          // The listener is added before the window opens, so that the message cannot come too
          // early.
          addEventListener('message', ({ data }) => heard(data), { once: true })
          window.open('https://weixin.example/')
        }),
    )
    expect(await answer).toBe('signed in')
  })

  test('a request whose answer is lost is not sent again, and no log holds its address', async () => {
    await send('/ehs/app/list')
    expect(await send('/ehs/app/lost?identity=3714021990')).toBe(502)
    // The back end notes a request before it cuts the connection, so a second try by nginx would
    // stand here as a second line.
    expect(heard.filter((line) => line.includes('lost'))).toHaveLength(1)
    const logs = readFileSync(`${folder}/errors`, 'utf8') + readFileSync(`${folder}/phone-failures.log`, 'utf8')
    // Shows first that the failure was logged at all. With empty logs the next check would prove
    // nothing.
    expect(logs).toContain('safety.example')
    expect(logs).not.toContain('3714021990')
  })

  test("the servers learn the phone's address, and their redirects and cookies lead to the app's own paths", async () => {
    for (const path of ['tqeweb/address', 'outside/cityjson'])
      expect(await (await get(address + path)).text()).toContain('127.0.0.1')
    const places = [
      `${address}tqeweb/moved`,
      `${address}ehs/app/moved`,
      `${address}outside/moved`,
      `${plainAddress}?tab=my`,
    ]
    // The back ends redirect to /app/there on their own host. The safety server's target must get
    // its folder back, and the plain address must lead to https with its query kept.
    const leadTo = await Promise.all(places.map(async (place) => (await get(place)).headers().location))
    expect(leadTo).toEqual([
      `${address}app/there`,
      `${address}ehs/app/there`,
      `${address}outside/`,
      'https://localhost/?tab=my',
    ])
  })

  test('cookies leave only over https, and files set none', async () => {
    const headers = async (path: string) => (await get(address + path)).headers()
    const safety = await headers('ehs/app/moved')
    // The back end has sent only "own=1; Path=/". nginx narrows the path to the server's folder
    // and adds the remaining attributes.
    expect(safety['set-cookie']).toBe('own=1; Path=/ehs/; Secure; HttpOnly; SameSite=Strict')
    for (const path of ['uploadfile/moved', 'oa/static/moved', 'outside/moved'])
      expect(await headers(path)).not.toHaveProperty('set-cookie')
    for (const answer of [safety, await headers('')])
      expect(answer).toMatchObject({
        'strict-transport-security': 'max-age=31536000',
        'x-content-type-options': 'nosniff',
      })
  })

  test('services outside the company get no cookies', async () => {
    await send('/outside/189/bus/busline')
    // The page is signed in and fetch sends its cookies to nginx, so the note proves that nginx
    // has removed them on the way.
    expect(heard.at(-1)).toBe('/189/bus/busline no cookie')
    expect(await page.evaluate(() => performance.getEntriesByType('navigation')[0]!.toJSON().nextHopProtocol)).toBe(
      'h2',
    )
  })

  test('the login page does not ask whose WeChat account is bound where there is no page for it', async () => {
    // The list goes back to the login in deploy, so the first visit to the login page is covered
    // as well.
    expect(heard.filter((line) => line.includes('getByClientId'))).toEqual([])
  })

  // Ends the session that the other tests use, so it has to stay the last one.
  test('after a logout the cookie of the session is gone, and no photo opens again', async () => {
    const photo = await context.newPage()
    const openPhoto = async () => (await photo.goto(`${address}uploadfile/sh-oil.jpg`))!.status()
    expect(await openPhoto()).toBe(200)
    // As a cookie that scripts cannot see, it can be removed only by an answer from the server,
    // not by the app's own code.
    await context.addCookies([{ name: 'JSESSIONID', value: '1', domain: 'localhost', path: '/tqeweb', httpOnly: true }])
    const cookies = async () => (await context.cookies(`${address}tqeweb/`)).map(({ name }) => name)
    const elsewhere = await context.newPage()
    await elsewhere.setContent(`<a href="${address}tqeweb/applogin/logout">奖品</a>`)
    // A link on a foreign page must not log the employee out, so the cookie has to survive this
    // click.
    await Promise.all([elsewhere.waitForEvent('load'), elsewhere.getByText('奖品').click()])
    expect(await cookies()).toContain('JSESSIONID')
    await button(page, '我的').click()
    await button(page, '退出登录').click()
    await button(page, '确定').click()
    await expect.poll(cookies).not.toContain('JSESSIONID')
    expect(await openPhoto()).toBe(401)
  })
})
