/*
 * Builds the app in deploy mode once, serves it, and checks the result from two sides. Most of the
 * work happens in Chrome: a test takes a fresh context from newPhone, opens tabs in it with
 * openTab, and steers them with the shared login and button helpers. The last tests read the built
 * files in node_modules/.deployed or start a build of their own. The server and that folder are
 * shared by the tests, and the one about a new build rewrites index.html and sw.js there, so what
 * runs after it sees the changed copies.
 */
import { spawnSync } from 'node:child_process'
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import type { BrowserContext, Page } from 'playwright'
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest'
import { phone, serveBuilt } from '../../build/served.js'
import { button, companySettings, logInByCode } from './steps'

let app: Awaited<ReturnType<typeof serveBuilt>>
beforeAll(async () => {
  const settings = { ...companySettings, VITE_PUSH_KEY: 'the-key' }
  app = await serveBuilt({ name: 'deployed', mode: 'deploy', settings })
})
// If the build fails in beforeAll, app is still undefined. The question mark keeps the cleanup
// from adding a second error that hides the first.
afterAll(() => app?.close())

/**
 * A context has its own cookies, storage and service workers, so no login or subscription leaks
 * into the next test. It is closed when the calling test ends, also after a failure.
 */
async function newPhone() {
  const context = await app.chrome.newContext(phone)
  onTestFinished(() => context.close())
  return context
}
/**
 * The path is appended as it is: app.address ends with a slash, so a path must not begin with one.
 */
async function openTab(context: BrowserContext, path = '') {
  const page = await context.newPage()
  await page.goto(app.address + path)
  return page
}
/**
 * Returns the windows that are direct children of #app, in document order. Covered ones count too,
 * so a result of just 'login' proves that no record is left open underneath.
 */
const windowsOf = (page: Page) =>
  page.locator('#app > .window').evaluateAll((all) => all.map((one) => one.dataset.window))

test('two tabs with two employees: the first sends nothing in the name of the second', async () => {
  const context = await newPhone()
  const first = await openTab(context)
  await logInByCode(first, '10002')
  await button(first, '审批').click()
  await first.getByText('发运单', { exact: true }).click()
  await first.getByRole('button', { name: /运费/ }).first().click()
  await button(first, '同意').waitFor()

  // The same employee can use several tabs.
  const second = await openTab(context)
  // The logout is only asked for here, not confirmed. Until the confirmation the first tab must
  // keep its open record, which the check of its button shows.
  await button(second, '我的').click()
  await button(second, '退出登录').click()
  expect(await button(first, '同意').isVisible()).toBe(true)

  // Recording starts after the first tab has loaded its record and before the logout is confirmed.
  // Earlier requests, which were rightful, would otherwise fail the check below.
  const sent: string[] = []
  first.on('request', (request) => sent.push(request.url()))
  await button(second, '确定').click()
  await first.getByText('登录状态已在其他窗口中改变').waitFor()
  expect(await windowsOf(first)).toEqual(['login'])
  await logInByCode(second, '10001')
  // The calls for the client's binding and the logout name no decision of an employee and may go
  // out. Any other request to the main server from the first tab would travel with the session of
  // the second.
  expect(sent.filter((url) => /tqeweb/.test(url) && !/getByClientId|logout/.test(url))).toEqual([])

  // Another user logs in without a logout: the second tab must not combine the old password with the new account.
  second.on('request', (request) => sent.push(`second ${request.url()}`))
  await logInByCode(first, '10003')
  await second.getByText('登录状态已在其他窗口中改变').waitFor()
  expect(await windowsOf(second)).toEqual(['login'])
  // Both tabs write to the same list. The prefix tells them apart, since the first tab has just
  // sent a login of its own.
  expect(sent.filter((line) => /^second .*applogin\/login/.test(line))).toEqual([])
  await first.getByText('王志强').first().waitFor()
})

test('a push message reaches a closed app, and a tap on it opens its record', async () => {
  const context = await newPhone()
  await context.grantPermissions(['notifications'])
  // A real subscription needs the internet.
  await context.addInitScript(() => {
    // The script runs anew in each page of the context, so a variable would forget the answer.
    // localStorage keeps it across reloads and shares it between the tabs.
    const granted = () => !!localStorage.getItem('asked')
    Object.defineProperty(Notification, 'permission', { get: () => (granted() ? 'granted' : 'default') })
    Notification.requestPermission = async () => (localStorage.setItem('asked', 'yes'), 'granted')
    PushManager.prototype.subscribe = async (options) => {
      const endpoint = `https://push.test/${options!.applicationServerKey}/${localStorage.getItem('endpoint') ?? 1}`
      return { toJSON: () => ({ endpoint, keys: { p256dh: 'p', auth: 'a' } }) } as unknown as PushSubscription
    }
    const unsubscribe = async () => (localStorage.setItem('unsubscribed', 'yes'), true)
    PushManager.prototype.getSubscription = async () => ({ unsubscribe }) as unknown as PushSubscription
  })
  let page = await openTab(context)
  await button(page, '登 录').waitFor()
  // Opening the login page must not ask for the permission: requestPermission would have stored
  // 'asked', and the state would be 'granted'.
  expect(await page.evaluate(() => Notification.permission)).toBe('default')
  await logInByCode(page, '10005')
  await button(page, '首页').click()

  // This page has the same origin as the app, so it shares its storage and service worker. It
  // stays open while the app's own page is closed, and gives the test a place to run code from.
  const tester = await openTab(context, 'sandbox')
  /** The employee who is registered with this phone and this subscription. */
  const boundTo = (number: number) =>
    tester.evaluate(async (number) => {
      const query = new URLSearchParams({
        clientId: JSON.parse(localStorage.pushClient).clientid,
        deviceToken: `{"endpoint":"https://push.test/the-key/${number}","keys":{"p256dh":"p","auth":"a"}}`,
      })
      // The result is undefined as long as nobody is registered, so polling simply goes on.
      return (await (await fetch(`/tqeweb/applogin/getByClientIdAndDeviceToken?${query}`)).json()).object?.empNo
    }, number)
  await expect.poll(() => boundTo(1)).toBe('10005')
  await page.close()

  // The listener is attached before the domain is enabled, because the events with the
  // registrations start then. An update may carry an empty list, which is passed over; after the
  // first id further calls change nothing.
  const devtools = await context.newCDPSession(tester)
  const registered = new Promise<string>((found) =>
    devtools.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [one] }) => {
      if (one) found(one.registrationId)
    }),
  )
  await devtools.send('ServiceWorker.enable')
  const registrationId = await registered
  const shown = () =>
    tester.evaluate(async () =>
      (await (await navigator.serviceWorker.ready).getNotifications()).map(({ title, body }) => `${title} ${body}`),
    )
  /** Delivers a message again if the browser does not show it, which happens on a busy machine. */
  async function deliver(message: object) {
    // A message counts as shown when the number of notifications grows. Each of up to 20 attempts
    // looks every 100 ms for 3 seconds, about a minute in all. If none succeeds, the function
    // returns quietly and the next expectation fails.
    const before = (await shown()).length
    for (let attempt = 0; attempt < 20; attempt++) {
      await devtools.send('ServiceWorker.deliverPushMessage', {
        origin: new URL(app.address!).origin,
        registrationId,
        data: JSON.stringify(message),
      })
      for (const end = Date.now() + 3000; Date.now() < end; await tester.waitForTimeout(100))
        if ((await shown()).length > before) return
    }
  }
  /** Simulates a tap on a notification, and returns what the service worker would open. */
  const tap = () =>
    context.serviceWorkers()[0]!.evaluate(`new Promise(async (done) => {
      clients.openWindow = done
      WindowClient.prototype.focus = async () => done('the open app')
      const [notification] = await registration.getNotifications()
      const event = new NotificationEvent('notificationclick', { notification })
      dispatchEvent(Object.assign(event, { waitUntil() {} }))
    })`)

  await deliver({ title: '交接班', body: '请接班', payload: { proType: 'produce', type: 7 } })
  await expect.poll(shown).toEqual(['交接班 请接班'])
  // In the worker, tap replaces openWindow and focus by functions that report back, so nothing
  // really opens. An address as the answer means that the worker chose to open a window instead of
  // focusing one.
  expect(await tap()).toBe('/')
  // The browser has replaced the subscription meanwhile.
  await tester.evaluate(() => localStorage.setItem('endpoint', '2'))
  page = await context.newPage()
  await page.addInitScript(() => {
    // Noted as it appears: the page behind it belongs to another area, and may close again.
    new MutationObserver(() => {
      if (document.querySelector('[data-window=detail]')) window.name = 'routed'
    }).observe(document, { childList: true, subtree: true })
  })
  // The tap opened no window, so the test visits the address itself. The app must find the tapped
  // message on its own and go to the approvals.
  await page.goto(app.address!)
  const currentTab = () => page.locator('.main-bar [aria-current=page]').textContent()
  await expect.poll(currentTab).toBe('审批')
  await expect.poll(() => page.evaluate(() => window.name)).toBe('routed')
  // The app must notice at its start that the endpoint now ends in 2, and register the employee
  // with it.
  await expect.poll(() => boundTo(2)).toBe('10005')

  // A tap is handled once; an open app receives the next message directly.
  await page.reload()
  await expect.poll(currentTab).toBe('首页')
  // The startup requests have to be over first, or one of them could be taken for the reaction to
  // the message. The wait for the request begins before the delivery, so that a quick one is not
  // missed.
  await page.waitForLoadState('networkidle')
  const recounted = page.waitForRequest(/getAppVersionInfo/)
  await deliver({ title: '待审批' })
  await recounted
  expect(await currentTab()).toBe('首页')
  // A message without a body gets a standard text. The list also shows that the first notification
  // is gone since its tap.
  await expect.poll(shown).toEqual(['待审批 您有一条新消息'])
  expect(await tap()).toBe('the open app')
  await expect.poll(currentTab).toBe('审批')

  // Nothing reaches the phone for somebody who has left it.
  await deliver({ title: '工资' })
  await button(page, '我的').click()
  await button(page, '退出登录').click()
  await button(page, '确定').click()
  // The message delivered just before the logout must disappear with it, and the subscription must
  // be given up as well.
  await expect.poll(shown).toEqual([])
  await expect.poll(() => page.evaluate(() => localStorage.getItem('unsubscribed'))).toBe('yes')
})

test('a new build takes over while the user is away, and starts when he returns after a while', async () => {
  const page = await openTab(await newPhone())
  await page.getByPlaceholder('请输入账号').fill('90001')
  await page.getByPlaceholder('请输入ERP密码').fill('coal2026')
  await button(page, '登 录').click()
  await button(page, '首页').waitFor()
  // A first worker must be active before the files change. Otherwise the changed one would be
  // installed as the first and never have to wait. The void is there because a registration cannot
  // be passed out of the page.
  await page.evaluate(async () => void (await navigator.serviceWorker.ready))

  const build = `${Date.now()}`
  const change = (file: string, from: RegExp, to: string) => {
    const path = `node_modules/.deployed/${file}`
    writeFileSync(path, readFileSync(path, 'utf8').replace(from, to))
  }
  // The optional group also matches an id that an earlier change has left, so a repeated change
  // replaces it instead of adding a second one.
  change('index.html', /<html( id="\d+")?/, `<html id="${build}"`)
  // The changed bytes of sw.js let the browser recognise a new worker, and the new revision makes
  // that worker fetch index.html again.
  change('sw.js', /(url:"index.html",revision:)"\w+"/, `$1"${build}"`)
  // The page is hidden at the current time, then the clock is moved, then the page is shown. The
  // clock stays moved and stands still until a reload, so calls add up: after away(11), away(1)
  // hides at +11 minutes and returns at +12.
  const away = (minutes: number) =>
    page.evaluate((minutes) => {
      const now = Date.now()
      for (const hidden of [true, false]) {
        Object.defineProperty(document, 'hidden', { configurable: true, value: hidden })
        document.dispatchEvent(new Event('visibilitychange'))
        Date.now = () => now + minutes * 60_000
      }
    }, minutes)
  const waits = () => page.evaluate(async () => !!(await navigator.serviceWorker.ready).waiting)
  await away(11)
  await expect.poll(waits).toBe(true)
  // The short absence lets the waiting worker take over, but the page keeps running with the old
  // index.html. Only the next long absence loads the new one.
  await away(1)
  await expect.poll(waits).toBe(false)
  expect(await page.locator('html').getAttribute('id')).not.toBe(build)
  await away(11)
  await page.locator(`[id="${build}"]`).waitFor()
  await button(page, '首页').waitFor()
})

test('a page among the files of a back end cannot read what the app has stored', async () => {
  const page = await openTab(await newPhone(), 'tqeweb/privacypolicy/app.html')
  // In a sandboxed document without an origin of its own the browser throws on any access to
  // localStorage, and its message contains this word.
  await expect(page.evaluate(() => localStorage.length)).rejects.toThrow('sandboxed')
})

test('an address that is typed or linked to acts for nobody', async () => {
  const page = await (await newPhone()).newPage()
  const answer = await page.goto(`${app.address}tqeweb/contract/contractConfirm?contractNo=GX260007`)
  expect(answer!.status()).toBe(403)
})

test('a browser that is too old says so', async () => {
  const context = await newPhone()
  // Set before the page's own scripts run, this makes each feature query there fail.
  await context.addInitScript(() => (CSS.supports = () => false))
  const page = await openTab(context)
  await page.waitForLoadState('networkidle')
  // The dot matches no line break, so the notice must be the only text on the page, in a single
  // line.
  expect(await page.locator('body').innerText()).toMatch(/^浏览器版本太旧.*以上。$/)
})

test('the build stops at a setting that is missing or malformed, and names it', () => {
  const settings = { VITE_PHONE_3: '', VITE_CASHIER: 'http://cashier.example/', VITE_WEIXIN: 'weixin.example/sign' }
  // Later entries win, so the three faulty settings replace the good ones. VITEST is emptied
  // because the child process would inherit it from this test run.
  const env = { ...process.env, VITEST: '', ...companySettings, ...settings }
  const { status, stderr } = spawnSync('npx', ['vite', 'build', '--mode', 'deploy'], { env, encoding: 'utf8' })
  expect(status).toBe(1)
  // An empty setting counts as missing, and one run names all three faults instead of ending at
  // the first.
  expect(stderr.match(/VITE_\w+ .*/g)).toEqual([
    'VITE_PHONE_3 is missing',
    'VITE_CASHIER must begin with https://',
    'VITE_WEIXIN must begin with https://',
  ])
})

test('settings stand in the page alone: a changed one makes phones download no script anew', async () => {
  const page = await openTab(await newPhone())
  await button(page, '登 录').waitFor()
  const folder = 'node_modules/.deployed/assets'
  // The folder also holds binary files such as the font. Read as latin1, each byte becomes one
  // character, and the plain text searched for is still found.
  const scripts = readdirSync(folder).map((file) => readFileSync(`${folder}/${file}`, 'latin1'))
  expect(scripts.filter((text) => /<VITE_|the-key|cashier\.example/.test(text))).toEqual([])
  // Without a page for it, there is no login with WeChat.
  await page.waitForLoadState('networkidle')
  expect(await button(page, '微信登录').count()).toBe(0)
})

test('the icons are there without a network', () => {
  // The name carries a hash, so it is looked up. Without any font the text would be
  // assets/undefined, and the test would fail as it should.
  const font = readdirSync('node_modules/.deployed/assets').find((file) => file.endsWith('.woff2'))
  expect(readFileSync('node_modules/.deployed/sw.js', 'utf8')).toContain(`assets/${font}`)
})

test('an area fetches no other, the list of pages none, and no two files wait for each other', () => {
  const folder = 'node_modules/.deployed/assets'
  const files = readdirSync(folder).filter((file) => file.endsWith('.js'))
  // Finds static imports only: from"./a-1.js" and import"./a-1.js" both give a-1.js, while
  // import("./a-1.js") has a bracket before the quote and is left out, since it loads on demand.
  const importsIn = (code: string) =>
    [...code.matchAll(/(?:from|import) ?["']\.\/([^"']+\.js)["']/g)].map(([, to]) => to!)
  const imports = new Map(files.map((file) => [file, importsIn(readFileSync(`${folder}/${file}`, 'utf8'))]))
  const areas = readdirSync('src/areas')
  const areaOf = (file: string) => areas.find((area) => file.startsWith(`${area}-`))
  // Guards the pattern above. If it matched nothing, each list would be empty and the check below
  // would pass without testing anything.
  expect(imports.get(files.find((file) => file.startsWith('reports-stock-'))!)).not.toEqual([])

  const faults: string[] = []
  for (const file of files) {
    const needed = new Set(imports.get(file))
    // A Set that grows during the loop also visits the new entries, so this collects indirect
    // imports: if a needs b and b needs c, a gets both. Entries are unique, so circles end too.
    for (const one of needed) for (const next of imports.get(one)!) needed.add(next)
    const lists = file.startsWith('pages-')
    // A file that reaches itself is part of a circle. Otherwise only files with pages count, so an
    // area may use helpers that are named after another area.
    for (const one of needed)
      if (one === file || ((lists || areaOf(file)) && isGroup(one) && areaOf(one) !== areaOf(file)))
        faults.push(`${file} needs ${one}`)
  }
  expect(faults).toEqual([])

  /** Whether a built file contains pages. */
  function isGroup(file: string) {
    return !!areaOf(file) && readFileSync(`${folder}/${file}`, 'utf8').includes('__name:')
  }
})
