import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { removeLocalStorage } from '@/core/session'
import { oauth } from '@/phone/outside/oauth'
import { setToken } from '@/phone/outside/push'
import { store } from '@/phone/store'
import { vault } from '@/phone/vault'
import { findWindow, goBack, openWindow, topWindow, windows } from '@/phone/windows'
import type { Company } from '../../sandbox/company'
import { net, screen, startApp } from '../app'
import { agree, answer, button, toasted } from '../hands'

const top = () => topWindow()?.id
const sent = (action: string) => net.sent.filter((line) => line.includes(action))
const newestCode = async (company: Company) =>
  (await (await company.fetch(new Request('http://phone/sandbox/codes'))).json())[0].code as string

async function fillIn(account: string, password = 'coal2026') {
  await screen().getByPlaceholder('请输入账号').fill(account)
  await screen().getByPlaceholder('请输入ERP密码').fill(password)
  await button('登 录').click()
}
/** Logs in with a code, which registers the phone for this employee. */
async function logInByCode(company: Company, account = '10001') {
  await fillIn(account)
  const field = screen().getByPlaceholder('请输入验证码')
  // The code has been sent when its page opens.
  await expect.element(field).toBeVisible()
  await field.fill(await newestCode(company))
  await button('提 交').click()
  await expect.poll(top).toBe('main')
}

test('an employee logs in with a code, and automatically the next time', async () => {
  const company = await startApp({ as: '' })
  await fillIn('10001')
  await expect.element(screen().getByRole('button', { name: /^重新发送\((60|5\d)s\)$/ })).toBeDisabled()
  expect(store.get('username')).toBeNull()
  expect(document.querySelector<HTMLInputElement>('[type=password]')!.value).toBe('')
  await button('提 交').click()
  await page.getByRole('button', { name: 'OK' }).click()
  const field = screen().getByPlaceholder('请输入验证码')
  await field.fill('000000')
  await button('提 交').click()
  await answer('验证码输入有误，请重新输入', 'OK')
  await field.fill(await newestCode(company))
  await button('提 交').click()
  await expect.poll(top).toBe('main')
  expect(findWindow('codeValidate')).toBeUndefined()
  expect([store.get('username'), store.get('cname'), store.get('deptNo'), vault.get('password')]).toEqual([
    '10001',
    '陈建国',
    '1010',
    'coal2026',
  ])
  await expect.poll(() => sent('updateBadge')).toHaveLength(1)
  expect(Object.values(localStorage).join()).not.toContain('coal2026')

  openWindow('login', {}, { fresh: true })
  await expect.poll(() => windows.filter((w) => !w.parent).map((w) => w.id)).toEqual(['login', 'login', 'main'])
  expect(sent('getIDentifyCodeInfo')).toHaveLength(1)
})

test('a code is valid for five minutes', async () => {
  const company = await startApp({ as: '' })
  await fillIn('10001')
  await expect.poll(top).toBe('codeValidate')
  const field = screen().getByPlaceholder('请输入验证码')
  // The code has been sent when its page opens.
  await expect.element(field).toBeVisible()
  await field.fill(await newestCode(company))
  company.setClock(new Date(Date.now() + 301_000))
  await button('提 交').click()
  await answer('验证码已超时，请重新获取', 'OK')
  expect(store.get('username')).toBeNull()
})

test('a code that could not be sent can be requested again at once', async () => {
  await startApp({ as: '' })
  net.answer = ({ url }) => (url.includes('getIDentifyCodeInfo') ? Response.error() : undefined)
  await fillIn('10001')
  await toasted('网络连接失败，请重新尝试一下')
  await expect.element(button('重新获取')).toBeEnabled()
  const sentNote = screen().getByText('微信验证码已发送')
  expect(sentNote.query()).toBeNull()
  net.answer = undefined
  await button('重新获取').click()
  await expect.element(screen().getByRole('button', { name: /^重新发送\((60|5\d)s\)$/ })).toBeDisabled()
  await expect.element(sentNote).toBeVisible()

  net.answer = ({ url }) =>
    url.includes('checkIDentifyCode') ? Response.json({ returnCode: 9, returnMessage: '系统维护中' }) : undefined
  await screen().getByPlaceholder('请输入验证码').fill('123456')
  await button('提 交').click()
  await toasted('系统维护中')
})

test('an administrator needs no code, and no badge is reset', async () => {
  await startApp({ as: '' })
  await fillIn('90001')
  await expect.poll(top).toBe('main')
  expect(store.get('username')).toBe('90001')
  expect([...sent('getIDentifyCodeInfo'), ...sent('updateBadge')]).toEqual([])
})

test('a refused or lost login keeps what was typed', async () => {
  await startApp({ as: '' })
  await fillIn('10001', 'wrong')
  await toasted('账号或密码错误')
  net.answer = () => Response.error()
  await button('登 录').click()
  await expect.element(page.getByRole('dialog').filter({ hasText: 'OK' })).toHaveTextContent('网络连接失败')
  await page.getByRole('button', { name: 'OK' }).click()
  await expect.element(screen().getByPlaceholder('请输入ERP密码')).toHaveValue('wrong')
  expect(store.get('userId')).toBeNull()

  net.sent = []
  await screen().getByRole('checkbox').click()
  await button('登 录').click()
  await agree('请阅读并勾选用户协议及隐私政策！')
  expect(net.sent).toEqual([])
})

test('the login of a returning employee does not wait for the bound account or the badge', async () => {
  const company = await startApp({ page: 'codeValidate', as: '10001', book: 'YYDK' })
  const employee = company.person('10001')!
  employee.password = 'new-password'
  onTestFinished(() => void (employee.password = 'coal2026'))
  const never = new Promise<Response>(() => {})
  let body = ''
  net.answer = async (request) => {
    if (/getByClientId|updateBadge|cityjson/.test(request.url)) return never
    if (!request.url.includes('applogin/login')) return
    body = await request.clone().text()
    const reply = await (await company.fetch(request)).json()
    // The server may send the employee's number as a number.
    if (reply.object) reply.object.employeeNo = Number(reply.object.employeeNo)
    return Response.json(reply)
  }
  openWindow('login')
  // The stored password is an old one.
  await expect.poll(() => sent('applogin/login')).toHaveLength(1)
  await expect.element(screen().getByLabelText('公司类型')).toHaveValue('YYDK')
  await expect.element(screen().getByPlaceholder('请输入账号')).toHaveValue('10001')
  await screen().getByPlaceholder('请输入ERP密码').fill('new-password')
  await button('登 录').click()
  await expect.poll(top).toBe('main')
  expect(vault.get('password')).toBe('new-password')
  expect(body).toContain('dataSource=dataSource3&companyCode=105')
})

test('an automatic login sends the public address of the phone', async () => {
  let body = ''
  await startApp({
    answer: async (request) => void (request.url.includes('applogin/login') && (body = await request.text())),
  })
  await expect.poll(top).toBe('main')
  expect(body).toContain('clientIp=203.0.113.24')
})

test('WeChat signs in to the account for which the phone is registered', async () => {
  const company = await startApp({ as: '' })
  const login = vi.fn(async () => ({ openid: 'wx-10001' }))
  vi.spyOn(oauth, 'getServices').mockResolvedValue([{ id: 'weixin', login }])
  await button('微信登录').click()
  await toasted('没有您的TOKEN信息')
  expect(login).not.toHaveBeenCalled()

  await logInByCode(company)
  store.remove('username', 'userId')
  store.set('isAdmin', '1')
  // A new push subscription that the server does not know yet.
  await expect.poll(() => store.get('boundToken')).toBeTruthy()
  setToken('new')
  const answers: string[] = []
  net.answer = async (request) => {
    if (!request.url.includes('getByClientId')) return undefined
    const answer = await company.fetch(request)
    answers.push(await answer.clone().text())
    return answer
  }
  openWindow('login', {}, { fresh: true })
  await button('微信登录').click()
  await expect.poll(top).toBe('main')
  expect([store.get('username'), store.get('userId'), store.get('isAdmin')]).toEqual(['10001', '10001', null])
  expect(JSON.parse(vault.get('loginInfo')!)).toMatchObject({ employeeNo: '10001', name: '陈建国' })
  // Anybody can request the bound account.
  expect(answers.join()).toContain('陈建国')
  expect(answers.join()).not.toMatch(/coal2026|wx-/)

  // Without a stored password, the account book needs one.
  openWindow('my/accountbook-switch', {}, { id: 'accountbook-switch' })
  await screen().getByRole('checkbox', { name: '液压电控' }).click()
  await screen().getByPlaceholder('请输入ERP密码').fill('coal2026')
  await button('保存').click()
  await expect.poll(() => [top(), store.get('companyType')]).toEqual(['main', 'YYDK'])

  removeLocalStorage()
  login.mockResolvedValue({ openid: 'wx-10005' })
  openWindow('login', {}, { fresh: true })
  await button('微信登录').click()
  await toasted('该微信号与绑定的账号不符')
  expect(top()).toBe('login')
})

test('a logout is repeated until it has reached the servers, before the next login', async () => {
  const company = await startApp({ page: 'login', as: '10005' })
  await expect.poll(top).toBe('main')
  const order = () => sent('applogin').flatMap((line) => /login|logout$/.exec(line.split('/').at(-1)!)?.[0] ?? [])
  net.answer = async ({ url }) => {
    if (url.includes('logout')) throw new Error('no network')
    return undefined
  }
  removeLocalStorage()
  openWindow('login', {}, { fresh: true })
  await expect.poll(order).toEqual(['login', 'logout'])
  expect(company.employee()).toBe('10005')

  net.answer = undefined
  await logInByCode(company)
  expect(order()).toEqual(['login', 'logout', 'logout', 'login'])
  expect(company.employee()).toBe('10001')

  // Without a logout, a colleague signs in on the same phone.
  store.set('bomItemNo', 'chosen by 10001')
  vault.remove('password')
  openWindow('login', {}, { fresh: true })
  await logInByCode(company, '10005')
  expect(order().slice(4)).toEqual(['logout', 'login'])
  expect(store.get('bomItemNo')).toBeNull()

  removeLocalStorage()
  openWindow('login', {}, { fresh: true })
  await expect.poll(() => company.employee()).toBe('')
  const salary = await company.fetch(new Request('http://phone/tqeweb/myinfo/getMyMonthSalary?empNo=10005'))
  expect(await salary.json()).toMatchObject({ returnCode: 1, returnMessage: '登录已超时，请重新登录' })
})

test('no phone is bound without an accepted code', async () => {
  const company = await startApp({ as: '' })
  const bind = async (query: string) =>
    (await (await company.fetch(new Request(`http://phone/tqeweb/applogin/insertPhoneInfo?${query}`))).json())
      .returnCode
  expect(await bind('userId=10001&clientId=1&deviceToken=1')).toBe(1)
  expect(await bind('userId=10001&clientId=1&deviceToken=1&openId=wx')).toBe(1)
})

test('the account book changes only with an accepted login', async () => {
  await startApp({ page: 'main', book: 'GXGS' })
  await expect.element(button('首页')).toBeVisible()
  openWindow('my/accountbook-switch', {}, { id: 'accountbook-switch' })
  await expect.element(screen().getByText('当前账套：')).toHaveTextContent('供销公司')
  await button('保存').click()
  await page.getByRole('button', { name: '确定' }).click()
  expect(sent('applogin/login')).toEqual([])

  await screen().getByRole('checkbox', { name: '液压电控' }).click()
  net.answer = ({ url }) =>
    url.includes('login') ? Response.json({ returnCode: 1, returnMessage: '没有该账套的权限' }) : undefined
  await button('保存').click()
  await toasted('没有该账套的权限')
  expect(store.get('companyType')).toBe('GXGS')

  net.answer = undefined
  const old = findWindow('main')!.key
  await button('保存').click()
  await expect.poll(top).toBe('main')
  expect(findWindow('main')!.key).not.toBe(old)
  await expect.poll(() => findWindow('accountbook-switch')).toBeUndefined()
  expect(store.get('companyType')).toBe('YYDK')
})

test('outside pages have no access to the app, and the right lists reload afterwards', async () => {
  await startApp({ page: 'main' })
  openWindow('webview_oa', { oaptUrl: '' })
  await expect.element(screen().getByText('没有可以打开的地址')).toBeVisible()
  openWindow('webview_oa', { oaptUrl: 'javascript:alert(1)' })
  await expect.element(screen().getByText('没有可以打开的地址')).toBeVisible()
  await goBack()

  const heard = vi.fn()
  findWindow('tab-webview-approve')!.handlers.set('restNoApproveNumEvent', new Set([heard]))
  const rights = () => document.querySelector('iframe.outside')?.getAttribute('sandbox')
  openWindow('webview_zhzj', { zhzjPTUrl: `${location.origin}/images/icon.svg` })
  await expect.poll(rights).toContain('allow-scripts')
  expect(rights()).not.toContain('allow-same-origin')
  await expect.element(screen().getByText('在浏览器中打开')).not.toBeInTheDocument()
  await goBack()
  expect(heard).toHaveBeenCalledOnce()
  openWindow('webview_zhzj', { zhzjPTUrl: `${location.origin}/images/icon.svg`, tentranceType: 'sp' })
  await expect.poll(rights).toBeTruthy()
  await goBack()
  expect(heard).toHaveBeenCalledOnce()
})

test('a system that refuses to be framed can be opened in the browser', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  await startApp({ page: 'webview_oa', params: { oaptUrl: 'http://localhost:1/oa?ticket=7' } })
  await screen().getByText('在浏览器中打开').click()
  expect(open.mock.calls.map(String)).toEqual(['http://localhost:1/oa?ticket=7,_blank,noopener,noreferrer'])
  open.mockRestore()
})
