/*
 * Drives the built app in Chrome through Playwright, for what depends on real page loads, several
 * tabs, native dialogs, touch input or the names of the built files. One server and one browser
 * serve the whole file, and a test opens a context of its own, so logins do not leak between
 * tests. Routes stand in for a bad network: a handler can hold, abort or replace a request. Since
 * `app.address` ends with a slash, paths are appended without one.
 */
import type { Page, Route } from 'playwright'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { phone, serveBuilt } from '../../build/served.js'
import { button, logInByCode } from './steps'

let app: Awaited<ReturnType<typeof serveBuilt>>
beforeAll(async () => void (app = await serveBuilt()))
// The question mark matters if the server has not started: `app` is undefined then, and a second
// error would hide the first.
afterAll(() => app?.close())

/**
 * Ends with the tap and does not wait for the result, because the callers expect different things:
 * the start page, a question for a code, or an error.
 */
async function logIn(page: Page, account: string) {
  await page.goto(app.address!)
  await page.getByPlaceholder('请输入账号').fill(account)
  await page.getByPlaceholder('请输入ERP密码').fill('coal2026')
  await page.getByRole('button', { name: '登 录' }).click()
}

test('an employee logs in on the built app, and its content policy holds', async () => {
  const page = await (await app.chrome.newContext(phone)).newPage()
  // Gathers errors of the console, uncaught exceptions and failed answers. The listeners must be
  // there before the first page load, or early faults would be missed.
  const faults: string[] = []
  page.on('console', (message) => message.type() === 'error' && faults.push(message.text()))
  page.on('pageerror', (error) => faults.push(String(error)))
  page.on('response', (answer) => answer.status() >= 400 && faults.push(`${answer.status()} ${answer.url()}`))

  await logIn(page, '10001')
  const field = page.getByPlaceholder('请输入验证码')
  await field.waitFor()
  // Fetches the code that the sandbox has sent, from within the page and so with its cookies.
  const codes = await page.evaluate(async () => (await fetch('/sandbox/codes')).json())
  await field.fill(codes[0].code)
  await page.getByRole('button', { name: '提 交' }).click()
  for (const tab of ['审批', '查询', '业务', '我的', '首页'])
    await page.getByRole('button', { name: tab, exact: true }).click()
  // The server sends links to attachments with inline handlers.
  await page.getByRole('button', { name: '审批', exact: true }).click()
  await page.getByText('发运单', { exact: true }).click()
  await page.getByRole('button', { name: /运费/ }).first().click()
  await page.getByRole('button', { name: '发货清单.pdf' }).waitFor()
  await page.waitForLoadState('networkidle')
  // Must come before the smuggled script, which causes a fault on purpose.
  expect(faults).toEqual([])

  // Scripts in HTML from the server must not run.
  const smuggled = () => {
    document.body.append(Object.assign(document.createElement('script'), { textContent: 'document.title = "!"' }))
    return document.title
  }
  expect(await page.evaluate(smuggled)).toBe('掌上办公')
  // The browser reports the blocked script to the console a little later, hence the poll.
  await expect.poll(() => faults.join()).toContain('Content Security Policy')
})

test('a login ends although the employee signs in in another tab meanwhile', async () => {
  const context = await app.chrome.newContext(phone)
  const slow = await context.newPage()
  // Resolves with the route as soon as the login is sent. Until `continue()` is called the request
  // hangs, which leaves time for a complete login in the other tab.
  const request = new Promise<Route>((held) => void slow.route('**/applogin/login', held))
  await logIn(slow, '10001')
  const login = await request
  const other = await context.newPage()
  await other.goto(app.address!)
  await other.locator('select').selectOption('YYDK')
  await other.locator('select').selectOption('JT')
  await logInByCode(other, '10001')
  await login.continue()
  // The held login now ends after the other one, and the first tab must still reach the start
  // page.
  await button(slow, '首页').waitFor()
})

test('a first login goes on after the phone has dropped the page, or lost an answer', async () => {
  const page = await (await app.chrome.newContext(phone)).newPage()
  await logIn(page, '10001')
  const field = page.getByPlaceholder('请输入验证码')
  await field.waitFor()
  await page.reload()
  await page.getByText('微信验证码已发送').waitFor()
  const codes = await page.evaluate(async () => (await fetch('/sandbox/codes')).json())
  // A single code shows that the reloaded page went on with the login it had begun, and did not
  // have another code sent.
  expect(codes).toHaveLength(1)

  await page.route('**/checkIDentifyCode**', async (route) => {
    // The server handles the code, but the page sees a broken connection. So the second 提 交 sends
    // a code that has been used, and the login must succeed all the same.
    await route.fetch()
    await route.abort()
  })
  await field.fill(codes[0].code)
  await button(page, '提 交').click()
  await page.getByText('网络连接失败').waitFor()
  await page.unrouteAll()
  await button(page, '提 交').click()
  await button(page, '首页').waitFor()
  // The login has to outlast another reload.
  await page.reload()
  await button(page, '首页').waitFor()
})

test('a session that has ended is renewed once for two tabs, and pictures load again', async () => {
  const context = await app.chrome.newContext(phone)
  // Two pages of one context share cookies and storage, as two tabs of a browser do.
  const [first, second] = [await context.newPage(), await context.newPage()]
  await logIn(first, '90001')
  await button(first, '首页').waitFor()
  await second.goto(app.address!)
  await button(second, '首页').waitFor()
  await second.waitForLoadState('networkidle')
  let logins = 0
  // Counts from here on, when both tabs are signed in, so the first login is not included.
  context.on('request', (request) => void (request.url().includes('applogin/login') && logins++))
  await first.evaluate(() => fetch('/sandbox/end-session', { method: 'POST' }))
  // Pictures are refused until a new login has been sent, and any later request gets a real image.
  await context.route('**/uploadfile/**', (route) =>
    route.fulfill(logins ? { path: 'public/images/logo.svg' } : { status: 401 }),
  )
  const load = (page: Page) =>
    page.evaluate(async () => {
      // Waits for the first load or error that reaches the picture. If the 401 came through as an
      // error, the width would be 0 and the result false, so true means that the app has renewed
      // the session and loaded the picture again.
      const picture = Object.assign(new Image(), { src: '/uploadfile/1.svg' })
      document.body.append(picture)
      await new Promise((done) => (picture.onload = picture.onerror = done))
      return picture.naturalWidth > 0
    })
  // Both tabs meet the ended session at the same time, which is what could lead to two logins.
  expect(await Promise.all([load(first), load(second)])).toEqual([true, true])
  expect(logins).toBe(1)
})

/** Node says only the mode of a request, and browsers everything. */
const asTheApp = { 'Sec-Fetch-Site': 'same-origin', 'Sec-Fetch-Dest': 'empty' }
test('the served safety back end refuses who is not signed in', async () => {
  const answer = await fetch(`${app.address}ehs//app/highRiskRecord/toVoid`, { method: 'POST', headers: asTheApp })
  expect(answer.status).toBe(401)
})

test('a text of 2,000 letters fits an address', async () => {
  // One 煤 takes three bytes in UTF-8 and nine characters when encoded, such as %E7, so the text
  // alone has 18,000. That is above Node's default limit of 16 KB for headers. The 404 shows that
  // the server has read the address and merely found nothing there.
  const address = `${app.address}tqeweb/app/none?text=${encodeURIComponent('煤'.repeat(2000))}`
  const answer = await fetch(address, { headers: asTheApp })
  expect(answer.status).toBe(404)
})

test('a page whose code does not load offers a new start, also after an update', async () => {
  const page = await (await app.chrome.newContext(phone)).newPage()
  await logIn(page, '90001')
  await page.getByRole('button', { name: '查询', exact: true }).click()
  // Breaks the code of one page only, while the rest of the app goes on working.
  await page.route('**/assets/reports-receipts-*', (route) => route.fulfill({ status: 404 }))
  await page.getByRole('button', { name: '工单' }).click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByText('页面没有加载成功').waitFor()
  await page.getByRole('button', { name: '稍后' }).click()

  const html = await (await page.request.get(app.address!)).text()
  // Gives the start page another name for its main script, which is how the app can tell that it
  // has been updated.
  await page.route(app.address!, (route) => route.fulfill({ body: html.replace(/index-[\w-]+\.js/, 'index-new.js') }))
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByText('应用已更新').waitFor()
  // Must come before the app is opened again, since the invented script does not exist and the
  // start would fail.
  await page.unroute(app.address!)
  await page.getByRole('button', { name: '重新打开' }).click()
  await page.getByRole('button', { name: '查询', exact: true }).waitFor()
})

test('a wrong password is reported even if the code of the dialogs does not load', async () => {
  const page = await (await app.chrome.newContext(phone)).newPage()
  await page.route('**/assets/dialog-controls-*', (route) => route.abort())
  await page.goto(app.address!)
  await page.getByPlaceholder('请输入账号').fill('10001')
  await page.getByPlaceholder('请输入ERP密码').fill('wrong')
  // Waits for a native dialog, which the app must fall back to without its own. The wait begins
  // before the tap, so that the event cannot be missed.
  const told = page.waitForEvent('dialog')
  // A native dialog stops the page until it is answered, so the click must not wait for what
  // follows it.
  await page.getByRole('button', { name: '登 录' }).click({ noWaitAfter: true })
  const dialog = await told
  expect(dialog.message()).toContain('密码错误')
  await dialog.accept()
})

test('a double tap on a task opens it and decides nothing; on 返回 it closes one page', async () => {
  const page = await (await app.chrome.newContext(phone)).newPage()
  const decisions: string[] = []
  page.on('request', (request) => request.url().includes('updateAuditType') && decisions.push(request.url()))
  await logIn(page, '10001')
  const code = page.getByPlaceholder('请输入验证码')
  await code.waitFor()
  await code.fill((await page.evaluate(async () => (await fetch('/sandbox/codes')).json()))[0].code)
  await page.getByRole('button', { name: '提 交' }).click()
  await page.getByRole('button', { name: '审批', exact: true }).click()
  await page.getByText('发运单', { exact: true }).click()
  const agree = page.getByRole('button', { name: '同意', exact: true })
  const back = page.locator('#app > .window:not([inert])').getByRole('button', { name: '返回' })
  // Matches cards whose name has some text, a space and a date, such as "… 2026-03-05".
  const tasks = page.getByRole('button', { name: /^.+ \d{4}-\d\d-\d\d/ })

  // The taps have fixed time stamps, which do not depend on the speed of the machine.
  const screen = await page.context().newCDPSession(page)
  let clock = Date.now() / 1000
  // Sends two taps at one point, `gap` milliseconds apart by their time stamps: 120 puts the
  // second 0.12 seconds after the first. `between` runs after the first tap and waits until the
  // new page is there, so the second tap really hits it. The clock moves on by at least two
  // seconds for each pair, so that two pairs are not taken for one.
  async function doubleTap(point: { x: number; y: number }, gap: number, between: () => Promise<unknown>) {
    async function tap(timestamp: number) {
      await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [point], timestamp })
      await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp })
    }
    clock = Math.max(clock + 2, Date.now() / 1000)
    await tap(clock)
    await between()
    await tap(clock + gap / 1000)
    // Two frames give the page time to react to the second tap before anything is checked.
    await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))))
  }
  // Does not use `click({ trial: true })`, which would count as another tap.
  const underFinger = () => page.evaluate(() => document.elementFromPoint(200, 810)!.textContent!.trim())
  // Tries a quick and a slow double tap. On the way back the gaps are a third, 40 and about 167
  // milliseconds.
  for (const gap of [120, 500]) {
    // The row is at the place where 同意 will be.
    await tasks.nth(7).evaluate((row) => row.scrollIntoView({ block: 'end' }))
    await tasks.nth(7).click({ trial: true })
    await doubleTap({ x: 200, y: 810 }, gap, () => expect.poll(underFinger).toBe('同意'))
    // The button is still under the finger, so the second tap has neither decided the task nor
    // closed its page.
    expect(await underFinger()).toBe('同意')
    await doubleTap({ x: 36, y: 24 }, gap / 3, () => agree.waitFor({ state: 'detached' }))
    // The list still has its own 返回 and its tasks. Had the second tap counted, it would have
    // closed the list, too.
    await back.waitFor()
    await tasks.first().waitFor()
  }
  expect(decisions).toEqual([])
})

test('who leaves a report that takes minutes works on at once', async () => {
  const page = await (await app.chrome.newContext(phone)).newPage()
  await logIn(page, '90001')
  // A handler that does nothing leaves the request open, like a report that takes very long.
  await page.route('**/huikuan/getHuiKuanList1*', () => {})
  // A locator is looked up at each use, so this means whichever window is in front at that moment.
  const top = page.locator('#app > .window:not([inert])')
  await page.getByRole('button', { name: '查询', exact: true }).click()
  await top.getByRole('button', { name: '合同查询' }).click()
  // The tab and the report both have a button named 查询, so the search is limited to the window of
  // the report.
  await page.locator('[data-window="count/htcx"]').getByRole('button', { name: '查询', exact: true }).click()
  const waiting = page.getByRole('status', { name: '请稍候' })
  await waiting.waitFor()
  // Listens before the page is left, as the request is aborted at once by that.
  const aborted = page.waitForEvent('requestfailed', (one) => one.url().includes('getHuiKuanList1'))
  await top.getByRole('button', { name: '返回' }).click()
  await aborted
  await top.getByRole('button', { name: '工单' }).click()
  await page.locator('[data-window="count/workorder"] .header-title').waitFor()
  // The user ended this request himself, so it must not be reported as a failure of the network.
  expect(await page.getByText('网络连接失败').count()).toBe(0)
})

test('an outside system that does not answer is given up', async () => {
  const page = await (await app.chrome.newContext(phone)).newPage()
  // Replaces the timers before the page loads, so that the 20 seconds below pass without real
  // waiting.
  await page.clock.install()
  const answer = { returnCode: 0, object: 'https://oa.example/' }
  await page.route('**/getOAPTUrl*', (route) => route.fulfill({ json: answer }))
  // The address of the outside system is never answered, so the frame appears but stays empty.
  await page.route(answer.object, () => {})
  await logIn(page, '90001')
  await page.getByRole('button', { name: '审批', exact: true }).click()
  await page.getByRole('button', { name: 'OA平台' }).click()
  await page.locator('iframe').waitFor()
  await page.clock.runFor(20_000)
  await page.getByText('页面没有打开，请检查网络').waitFor()
})

test('a change in one page renames no other', async () => {
  const html = await (await fetch(app.address!)).text()
  const base = /assets\/base-[\w-]+\.js/.exec(html)![0]
  // File names carry a hash of the contents. If the base file named the files of pages, a change
  // in one page would alter the base as well, and with it the names of files that import it, so
  // phones would have to load them again.
  expect(await (await fetch(app.address + base)).text()).not.toMatch(/pages-[\w-]+\.js/)
})
