import { set } from 'idb-keyval'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '@/phone/store'
import { openVault, vault } from '@/phone/vault'
import { openWindow } from '@/phone/windows'
import { waitingFor } from '../../sandbox/approvals/flow'
import { net, screen, startApp } from '../app'
import { button, titled } from '../hands'

const refuse = () => {
  throw new DOMException('', 'QuotaExceededError')
}
const fill = () => vi.spyOn(Storage.prototype, 'setItem').mockImplementation(refuse)
const block = () => vi.spyOn(window, 'localStorage', 'get').mockImplementation(refuse)
const blank = () => '首页'
const tab = (name: string) => page.getByRole('navigation').last().getByRole('button', { name, exact: true })

test.each([
  ['full', fill],
  ['blocked', block],
])('with a storage that is %s, an employee logs in and works in the account book he has chosen', async (_, fail) => {
  const company = await startApp({ page: blank, as: '' })
  const failing = fail()
  onTestFinished(() => failing.mockRestore())
  openWindow('login')
  await screen().getByLabelText('公司类型').selectOptions('液压电控')
  await screen().getByPlaceholder('请输入账号').fill('10001')
  await screen().getByPlaceholder('请输入ERP密码').fill('coal2026')
  await button('登 录').click()
  const code = screen().getByPlaceholder('请输入验证码')
  await expect.element(code).toBeVisible()
  const codes = await (await company.fetch(new Request('http://phone/sandbox/codes'))).json()
  await code.fill(codes[0].code)
  await button('提 交').click()
  await expect.element(tab('首页')).toBeVisible()
  await expect.poll(() => net.sent.join()).toContain('menuCode=APPYWYYDK')

  openWindow('service/aftersale/add-exceptionInfo')
  await expect.element(screen().getByText('手机存储不可用')).toBeVisible()
})

test('a refused text does not leave an older one for the next start', () => {
  store.set('username', '10001')
  const full = fill()
  store.set('username', '10003')
  full.mockRestore()
  expect(store.get('username')).toBe('10003')
  store.forget()
  expect(store.get('username')).toBeNull()
})

test.each([
  ['jtcyyw', '{}', 'main'],
  ['jtcyyw', '[null]', 'main'],
  ['serviceYWMenuInfo', '{"id":1}', 'main'],
  ['ls-moreItems', '{"', 'service/aftersale/add-exceptionInfo'],
  ['ls-unfinished', 'null', 'service/aftersale/add-exceptionInfo'],
])('a damaged entry counts as absent: %s = %s', async (key, text, path) => {
  await startApp({ page: blank, as: '10008' })
  store.set(key, text)
  openWindow(path)
  if (path !== 'main') return void (await titled('提交反馈单'))
  await tab('业务').click()
  await expect.element(screen().getByText('长按下方的功能').last()).toBeVisible()
  await expect.element(screen().getByRole('button', { name: '出差申请' })).toBeVisible()
})

test('a damaged choice of winners counts as none', async () => {
  const company = await startApp({ page: blank })
  const task = waitingFor(company, '10001').find(({ processCode }) => processCode === 'TENDER_PSJL')!
  store.set(`kaibiaoSelectCompany${task.lineNo}`, '{"companys":null}')
  openWindow('approve/approve-operation-c', { ...task })
  await expect.element(button('选择中标厂家')).toBeVisible()
})

test('the vault gets over a damaged key, and does not wait for a database that never answers', async () => {
  await startApp({ page: blank, as: '' })
  await set('vault', {})
  await openVault([])
  vault.set('password', 'coal2026')
  await openVault(['password'])
  expect(vault.get('password')).toBe('coal2026')

  const late = { onsuccess: () => {} } as unknown as IDBRequest & { onsuccess(): void }
  const silent = vi.spyOn(IDBObjectStore.prototype, 'get').mockReturnValue(late)
  await openVault(['password'], 100)
  silent.mockRestore()
  expect(vault.get('password')).toBeNull()
  // What is typed meanwhile counts, and is stored once the database answers.
  vault.set('password', 'coal2027')
  late.onsuccess()
  await vault.settled()
  expect(vault.get('password')).toBe('coal2027')
  await openVault(['password'])
  expect(vault.get('password')).toBe('coal2027')
})
