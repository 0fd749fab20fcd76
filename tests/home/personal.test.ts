import { BarcodeDetector } from 'barcode-detector/ponyfill'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { signInAddress } from '@/areas/home/events/sign-in'
import { findWindow, openWindow } from '@/phone/windows'
import { payPassword } from '../../sandbox/home/personal'
import { holdCode } from '../camera'
import { net, screen } from '../app'
import { ask, button, lose, openPage, shows, titled, toasted } from '../hands'

const months = () =>
  screen()
    .getByRole('tab')
    .elements()
    .map((tab) => tab.textContent + (tab.ariaSelected === 'true' ? '*' : ''))
const password = () => screen().getByLabelText('请输入密码：')
async function openPay() {
  await password().fill(payPassword('10001'))
  await button('确定').click()
  await titled('工资收入')
}

test.each([
  ['2026-03-24T20:00', '12月 01月 02月*', '2026年02月'],
  ['2026-03-25T08:00', '01月 02月 03月*', '2026年03月'],
  ['2026-01-31T08:00', '11月 12月 01月*', '2026年01月'],
])('at %s the months are %s', async (now, bar, date) => {
  await openPage({ page: 'my/paybillbefore', now })
  await openPay()
  await shows(date)
  expect(months().join(' ')).toBe(bar)
})

test('pay is shown with its own password, only to the employee himself, and stays right after a failure', async () => {
  const company = await openPage({ page: 'my/paybillbefore', now: '2026-03-26T08:00', book: 'YYDK' })
  await password().fill('coal2026')
  await button('确定').click()
  await toasted('工资密码错误')
  await expect.element(password()).toHaveValue('coal2026')
  expect(findWindow('paybill')).toBeUndefined()
  const slip = { empNo: '10001', year: '2026', month: '03' }
  expect(await ask(company, '10001', 'myinfo/getMyMonthSalary', slip)).toMatchObject({ returnCode: 1 })

  // The session has ended meanwhile.
  company.signIn()
  await openPay()
  await expect.element(password()).not.toBeInTheDocument()
  await shows('岗薪：')
  net.answer = lose('getMyMonthSalary')
  await screen().getByRole('tab', { name: '01月' }).click()
  await toasted('网络连接失败，请重新尝试一下')
  await expect.poll(months).toEqual(['01月', '02月', '03月*'])
  await shows('2026年03月')
  // A refusal must not look like a month without pay.
  net.answer = ({ url }) =>
    url.includes('getMyMonthSalary') ? Response.json({ success: false, msg: '登录已超时' }) : undefined
  await screen().getByRole('tab', { name: '02月' }).click()
  await toasted('登录已超时')
  net.answer = undefined
  await screen().getByRole('tab', { name: '01月' }).click()
  await shows('2026年01月')

  for (const action of ['getMyMonthSalary', 'getMyDetailInfo', 'getMyPostInfo'])
    expect(await ask(company, '10002', `myinfo/${action}`, slip)).toMatchObject({ returnCode: 1 })
})

test('of an identity number, only the birthday is shown', async () => {
  await openPage({ page: 'my/info' })
  await shows('19780512')
  expect(screen().element().textContent).not.toMatch(/\d{15}/)
})

test('an employee signs in to an event once; other codes are refused, and scanning goes on', async () => {
  const event = (id: number) => `http://signin.group.example/event/sign?eventId=${id}`
  const scan = async (code: string) => {
    await holdCode(code)
    openWindow('my/signin')
  }
  await openPage({ page: 'my/about' })
  const fetched = vi.spyOn(window, 'fetch')
  const called = () =>
    fetched.mock.calls.map(([address]) => String(address)).filter((address) => /event/i.test(address))
  await scan('http://prizes.example/win?eventId=31')
  await toasted('这不是签到二维码')
  expect(called()).toEqual([])

  await button('返回').click()
  await scan(event(30))
  await toasted('签到已结束')
  // The camera still sees the code.
  const looks = vi.spyOn(BarcodeDetector.prototype, 'detect')
  await expect.poll(() => looks.mock.calls.length).toBeGreaterThan(2)
  expect(called()).toEqual([`${location.origin}/outside/event/sign?eventId=30&empNo=10001`])

  await button('返回').click()
  net.answer = lose('event/sign')
  await scan(event(31))
  const failure = page.getByRole('dialog', { name: '错误' })
  await expect.element(failure).toBeVisible()
  net.answer = undefined
  // The camera still sees the code, which is read again.
  await failure.getByRole('button', { name: 'OK' }).click()
  for (const heading of ['恭喜您，签到成功！', '您已签过到了，无需重复签到~']) {
    if (!findWindow('my/signin')) await scan(event(31))
    await titled(heading)
    await shows('37')
    await button('确定').click()
    await titled('联系我们')
    expect(findWindow('my/signin')).toBeUndefined()
  }
})

test.each<[code: string, path?: string]>([
  ['http://sign.example/event/in?id=1', '/sign/in?id=1'],
  ['http://sign.example:80/event/in/now?id=1#top', '/sign/in/now?id=1'],
  ['http://sign.example/event/other/../in?id=1', '/sign/in?id=1'],
  ['https://sign.example/event/in?id=1'],
  ['http://sign.example.evil.example/event/in?id=1'],
  ['http://sign.example/event/input?id=1'],
  ['http://sign.example/event/in/../../tqeweb/applogin/login?id=1'],
  ['http://sign.example/event/in/%2e%2e%2f%2e%2e%2ftqeweb/x?id=1'],
  ['http://sign.example/event/in/..;/..;/tqeweb/x?id=1'],
  ['javascript:alert(1)'],
  ['4006381333931'],
])('the code %s is called at %s', (code, path) => {
  const address = signInAddress(code, ['http://sign.example/event/in', '/sign/in'])
  expect(address).toBe(path && location.origin + path)
})

test('the service can have a host of its own', () => {
  const code = 'http://sign.example/in?id=1'
  expect(signInAddress(code, ['http://sign.example/', '/sign/'])).toBe(`${location.origin}/sign/in?id=1`)
  expect(signInAddress(code, ['http://sign.example/'])).toBe(code)
  expect(signInAddress(code, [''])).toBeUndefined()
})
