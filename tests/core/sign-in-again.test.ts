/*
 * Ends the session on the server side while the app still believes it is signed in, and checks how
 * requests recover. With a usable stored password the app signs in again unasked and the request
 * goes on; otherwise the employee is asked for a password or a code above his page. The tests
 * mostly judge by the log of sent requests, where a repeated request or login shows up as an extra
 * entry. Calling signIn on the company without an employee is what ends the session.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { bidding, main, safety } from '@/core/backends'
import { removeLocalStorage } from '@/core/session'
import { downloadFile } from '@/phone/files'
import { vault } from '@/phone/vault'
import { topWindow } from '@/phone/windows'
import { net, screen, signIn, startApp } from '../app'
import { button, field, lose, savedFiles, toasted } from '../hands'
import { addPhotos, pickField, pictures } from '../safety/steps'

const sent = (action: string) => net.sent.filter((one) => one.includes(action))

/** A form that an employee has filled in when the servers end his session. */
async function filledForm() {
  const company = await startApp({ page: 'service/aqhb/bgt', as: '10005' })
  await expect.element(pickField('厂区')).toHaveValue('液压支架厂区')
  await field('资产编号').fill('ZJ-9001')
  await field('问题描述').fill('吊具钢丝绳断丝')
  await addPhotos('red')
  company.signIn()
  return company
}
const isAsked = () => expect.element(page.getByRole('dialog', { name: '重新登录' })).toBeVisible()
async function typePassword(password: string) {
  await isAsked()
  await page.getByPlaceholder('请输入ERP密码').fill(password)
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

test('after the end of a session, the requests to all back ends go on with a single login', async () => {
  const company = await startApp({ page: () => null })
  const files = savedFiles()
  company.signIn()
  // The five requests start together, so they all meet the ended session before a new login is
  // there.
  const replies = await Promise.all([
    main.read('myinfo/getAppVersionInfo'),
    bidding.read('activitiController/getDataForApp'),
    safety.read('app/ehsDictionaryInterface/getehsOperationTypeList'),
    main.change('app/push/updateBadge', { empNo: '10001' }),
    downloadFile('/tqeweb/member-book-v2.docx'),
  ])
  // The download yields a plain true, the other four a reply whose lost flag must be false.
  expect(replies.map((reply) => (typeof reply === 'boolean' ? reply : reply.lost))).toEqual([
    ...Array(4).fill(false),
    true,
  ])
  expect(files()).toEqual(['member-book-v2.docx'])
  // The change goes out once in vain and once after the login, while one login serves all five
  // requests.
  expect(sent('updateBadge')).toHaveLength(2)
  expect(sent('applogin')).toHaveLength(1)
})

test('an upload is sent once: a server that refuses it may cut it off', async () => {
  const company = await startApp({ page: () => null })
  company.signIn()
  const file = new File([new Uint8Array(200_000)], '合同.pdf')
  await main.change('pcinfo/doUpload', { file }, { body: 'multipart' })
  expect(sent('applogin/login')).toHaveLength(1)
  // Unlike the small change above, which is sent twice, the file goes out a single time beside the
  // one login.
  expect(sent('doUpload')).toHaveLength(1)
})

test('a login that is on its way when the employee logs out does not reach the next one', async () => {
  const company = await startApp({ page: () => null, as: '10001' })
  // Holds the login back until the test calls arrive. Resolving with undefined then lets it get
  // its normal answer.
  let arrive = () => {}
  const late = new Promise<undefined>((resolve) => (arrive = () => resolve(undefined)))
  net.answer = ({ url }) => (url.includes('applogin/login') ? late : undefined)
  company.signIn()
  // Not awaited, because it cannot finish while the login is held back.
  void main.change('aqhb/bginsert', { note: 'by 10001' })
  // The logout below must happen while the login is under way, so the test waits until it has been
  // sent.
  await expect.poll(() => sent('applogin/login')).toHaveLength(1)
  removeLocalStorage()
  signIn(company, '10002')
  arrive()
  // Once no request is open, the late login has had its chance to do damage, and the checks below
  // mean something.
  await expect.poll(() => net.open).toBe(0)
  expect(company.employee()).toBe('10002')
  // The change of 10001 was sent before the logout and must not be repeated in the name of 10002.
  expect(sent('bginsert')).toHaveLength(1)
})

test('a change counts as refused if the login fails: the next attempt needs no question', async () => {
  await filledForm()
  net.answer = lose('applogin/login')
  await button('提交').click()
  await toasted('网络连接失败，请重新尝试一下')
  net.answer = undefined
  await button('提交').click()
  await toasted('曝光成功')
  // The first attempt was sent once, and its login got lost. The second was refused too, then
  // repeated after a login that worked: 1 + 2 = 3.
  expect(sent('bginsert')).toHaveLength(3)
})

test('without a valid password the employee is asked for it, and his form stays', async () => {
  const company = await filledForm()
  // The stored password is outdated, so the silent login fails and the dialog has to appear.
  vault.set('loginInfo', JSON.stringify({ employeeNo: '10005', name: '刘大伟', password: 'old' }))
  await button('提交').click()
  await isAsked()
  await page.getByRole('button', { name: '取消' }).click()
  await toasted('登录已过期，操作没有完成')
  await expect.element(field('问题描述')).toHaveValue('吊具钢丝绳断丝')
  expect(pictures()).toHaveLength(1)

  // The second attempt goes straight to the dialog. The logins are therefore 'old', 'wrong' and
  // 'coal2026', three in all.
  await button('提交').click()
  await typePassword('wrong')
  await expect.element(page.getByText('账号或密码错误。请刘大伟（10005）重新输入密码')).toBeVisible()
  await typePassword('coal2026')
  await toasted('曝光成功')
  // The refused password was sent once, and the new one is remembered.
  expect(sent('applogin/login')).toHaveLength(3)
  // Ends the session once more. This read succeeds without a dialog only if the new password was
  // stored.
  company.signIn()
  expect((await main.read('myinfo/getAppVersionInfo')).ok).toBe(true)
})

test('an employee who needs a code enters it over his page', async () => {
  const company = await filledForm()
  let verified = false
  net.answer = async (request) => {
    // Login and code requests pass at all times. Everything else gets a 401 until a code has been
    // checked, and from then on the flag stays true.
    if (/applogin|identifycode/.test(request.url)) verified ||= request.url.includes('checkIDentifyCode')
    else if (!verified) return new Response('', { status: 401 })
    return undefined
  }
  await button('提交').click()
  await expect.poll(() => topWindow()!.id).toBe('codeValidate')
  const [{ code }] = await (await company.fetch(new Request('http://x/sandbox/codes'))).json()
  await screen().getByPlaceholder('请输入验证码').fill(code)
  // This button belongs to the code page and has a space in its name. The form's own button is not
  // tapped again, yet its change goes through.
  await button('提 交').click()
  await toasted('曝光成功')
})
