import type { Page } from 'playwright'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { phone, serveBuilt } from '../../build/served.js'

let app: Awaited<ReturnType<typeof serveBuilt>>
beforeAll(async () => void (app = await serveBuilt()), 180_000)
afterAll(() => app?.close())

async function logIn(page: Page, account: string) {
  await page.goto(app.address!)
  await page.getByPlaceholder('请输入账号').fill(account)
  await page.getByPlaceholder('请输入ERP密码').fill('coal2026')
  await page.getByRole('button', { name: '登 录' }).click()
}

test('an employee logs in on the built app, and its content policy holds', { timeout: 60_000 }, async () => {
  const page = await (await app.chrome.newContext(phone)).newPage()
  const faults: string[] = []
  page.on('console', (message) => message.type() === 'error' && faults.push(message.text()))
  page.on('pageerror', (error) => faults.push(String(error)))
  page.on('response', (answer) => answer.status() >= 400 && faults.push(`${answer.status()} ${answer.url()}`))

  await logIn(page, '10001')
  const field = page.getByPlaceholder('请输入验证码')
  await field.waitFor()
  const codes = await page.evaluate(async () => (await fetch('/sandbox/codes')).json())
  await field.fill(codes[0].code)
  await page.getByRole('button', { name: '提 交' }).click()
  for (const tab of ['审批', '查询', '业务', '我的', '首页'])
    await page.getByRole('button', { name: tab, exact: true }).click()
  // The links to its attachments come from the server with handlers in them.
  await page.getByRole('button', { name: '审批', exact: true }).click()
  await page.getByText('发运单', { exact: true }).click()
  await page.getByRole('button', { name: /运费/ }).first().click()
  await page.getByRole('button', { name: '发货清单.pdf' }).waitFor()
  await page.waitForLoadState('networkidle')
  expect(faults).toEqual([])

  // What markup could smuggle in does not run.
  const smuggled = () => {
    document.body.append(Object.assign(document.createElement('script'), { textContent: 'document.title = "!"' }))
    return document.title
  }
  expect(await page.evaluate(smuggled)).toBe('掌上办公')
  await expect.poll(() => faults.join()).toContain('Content Security Policy')
})

test('a page whose code went away with an update offers a new start', { timeout: 60_000 }, async () => {
  const page = await (await app.chrome.newContext(phone)).newPage()
  await logIn(page, '90001')
  await page.getByRole('button', { name: '查询', exact: true }).click()
  await page.route('**/assets/reports-receipts-*', (route) => route.fulfill({ status: 404 }))
  await page.getByRole('button', { name: '工单' }).click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByRole('button', { name: '重新加载' }).waitFor()
  expect(await page.getByText('应用已更新').count()).toBe(0)

  const html = await (await page.request.get(app.address!)).text()
  await page.route(app.address!, (route) => route.fulfill({ body: html.replace(/index-[\w-]+\.js/, 'index-new.js') }))
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByText('应用已更新').waitFor()
  await page.unroute(app.address!)
  await page.getByRole('button', { name: '重新打开' }).click()
  await page.getByRole('button', { name: '查询', exact: true }).waitFor()
})

test('a change in one page renames no other', async () => {
  const html = await (await fetch(app.address!)).text()
  const base = /assets\/base-[\w-]+\.js/.exec(html)![0]
  expect(await (await fetch(app.address + base)).text()).not.toMatch(/pages-[\w-]+\.js/)
})
