import { afterAll, beforeAll, expect, test } from 'vitest'
import { phone, serveBuilt } from '../../build/served.js'
import { button } from './steps'

let app: Awaited<ReturnType<typeof serveBuilt>>
beforeAll(async () => void (app = await serveBuilt({ name: 'phones' })))
afterAll(() => app?.close())

/** Logs the administrator in, who needs no verification code. */
async function logIn(userAgent: string) {
  const page = await (await app.chrome.newContext({ ...phone, userAgent })).newPage()
  await page.goto(app.address!)
  await page.getByPlaceholder('请输入账号').fill('90001')
  await page.getByPlaceholder('请输入ERP密码').fill('coal2026')
  await button(page, '登 录').click()
  await button(page, '首页').waitFor()
  return page
}
const iPhone =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 Version/17.4 Mobile Safari/604.1'
const huawei = 'Mozilla/5.0 (Linux; Android 12; HUAWEI NOH-AN00) AppleWebKit/537.36 Chrome/114.0 Mobile Safari/537.36'

test('an iPhone shows the titles it has kept, and asks for new ones when one is missing or the list is pulled', async () => {
  const page = await logIn(iPhone)
  await page.getByText('关于调整作息时间的通知').waitFor()
  let asked = 0
  page.on('request', (request) => void (asked += Number(request.url().includes('getNewById'))))
  const returnHome = async () => {
    await button(page, '审批').click()
    const answered = page.waitForResponse(/getColumnList/)
    await button(page, '首页').click()
    await answered
  }
  // There are no reminders, so that their title ('dbcbxx') is never stored.
  await returnHome()
  expect(asked).toBe(1)
  await page.evaluate(() => {
    localStorage.setItem('dbcbxx', '催办一件')
    localStorage.setItem('gstz', '保存的标题')
  })
  await returnHome()
  await page.getByText('保存的标题').waitFor()
  expect(asked).toBe(1)

  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] })
  await touch('touchStart', 300)
  for (let y = 310; y <= 440; y += 10) await touch('touchMove', y)
  await page.getByText('释放立即刷新').waitFor()
  await touch('touchEnd')
  await page.getByText('关于调整作息时间的通知').waitFor()
  expect(asked).toBe(2)
})

test.each([
  ['an iPhone', iPhone, '去更新'],
  ['a Huawei phone without its market', huawei, '去应用市场'],
])('%s is handed over for the update, and the login page opens', async (_, userAgent, link) => {
  const page = await logIn(userAgent)
  await page.evaluate(() => fetch('/sandbox/version', { method: 'POST', body: new URLSearchParams({ number: '2.0' }) }))
  await button(page, '我的').click()
  await page.getByRole('button', { name: '版本更新' }).click()
  const outside = userAgent === iPhone && page.waitForEvent('popup')
  await button(page, link).click()
  if (outside) expect((await outside).url()).toContain('/outside/distribution')
  else await page.getByText('请先安装华为市场，感谢支持').waitFor()
  await page.getByPlaceholder('请输入账号').last().waitFor()
  expect(await page.evaluate(() => localStorage.getItem('username'))).toBeNull()
})
