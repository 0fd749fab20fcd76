import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openApproveCell } from '@/areas/main/tabs/approve-cells'
import { toProducePage } from '@/core/push/routing'
import { store } from '@/phone/store'
import { findWindow, fire, goBack, openWindow, topWindow, windows } from '@/phone/windows'
import { messages, net, screen, startApp } from '../app'
import { waitingFor } from '../../sandbox/approvals/flow'
import { hold } from '../finger'
import { approve, away, toasted } from '../hands'

const tab = (name: string) => page.getByRole('navigation').last().getByRole('button', { name, exact: true })
const cell = (name: string) => screen().getByRole('button', { name })
/** The number of requests for an action. */
const asked = (action: string) => net.sent.filter((line) => line.includes(action)).length
const dialog = page.getByRole('dialog')
const json = (body: unknown) => new Response(JSON.stringify(body))
/** Changes the answer to one action. */
function answer(action: string, reply: () => Response) {
  net.answer = (request) => (request.url.includes(action) ? reply() : undefined)
}

async function startMain(options: Parameters<typeof startApp>[0] = {}) {
  const company = await startApp({ page: 'main', ...options })
  await expect.element(tab('首页')).toHaveAttribute('aria-current', 'page')
  await expect.poll(() => asked('queryMenusTree')).toBe(3)
  return company
}

test('tabs keep their state, and update their counts when they are opened', async () => {
  await startMain()
  expect(windows.filter((w) => w.parent?.id === 'main').map((w) => w.id)).toEqual([
    'tab-webview-home',
    'tab-webview-approve',
    'tab-webview-count',
    'tab-webview-service',
    'tab-webview-my',
  ])
  await expect.element(tab('审批')).toHaveAccessibleDescription('有新内容')
  expect(asked('getuNNumByEmpAndCode?')).toBe(1)

  await tab('审批').click()
  await expect.element(cell('合同生效')).toHaveTextContent('3')
  await expect.poll(() => net.open).toBe(0)
  const counted = asked('getuNNumByEmpAndCode?')
  await tab('审批').click()
  await expect.poll(() => net.open).toBe(0)
  // The tap refreshes the dot, but the tab itself does not count again.
  expect(asked('getuNNumByEmpAndCode?')).toBe(counted + 1)

  await tab('查询').click()
  await expect.element(tab('查询')).toHaveAttribute('aria-current', 'page')
  await expect.element(cell('备案查询')).toBeVisible()
  await expect.element(cell('合同生效')).not.toBeInTheDocument()
  fire('main', 'gohome')
  await expect.element(tab('首页')).toHaveAttribute('aria-current', 'page')
})

test('after a night, the tabs count again once there is a network, and report no failure of that', async () => {
  const company = await startMain()
  await tab('审批').click()
  await expect.element(cell('合同生效')).toHaveTextContent('3')
  approve(company, waitingFor(company, '10001', 'HTSX')[0]!.billNo, '10001')
  net.answer = () => Response.error()
  const before = net.sent.length
  away(600)
  expect(net.sent.length).toBeGreaterThan(before)
  await expect.poll(() => net.open).toBe(0)
  expect([...messages]).toEqual([])

  net.answer = undefined
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  away(600)
  online.mockRestore()
  dispatchEvent(new Event('online'))
  await expect.element(cell('合同生效')).toHaveTextContent('2')
})

test('going back twice quits the app', async () => {
  await startMain()
  // However slow the machine is, less than a second passes.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await goBack()
  expect(topWindow()?.id).toBe('main')
  await goBack()
  expect(topWindow()).toBeUndefined()
})

test('a new main window replaces the old one, and handles each message once', async () => {
  await startMain()
  openWindow('main', {}, { fresh: true })
  await expect.poll(() => windows.filter((w) => w.id === 'main').length).toBe(1)
  await expect.poll(() => windows.filter((w) => w.id === 'tab-webview-approve').length).toBe(1)

  const push = new BroadcastChannel('push')
  const send = (event: string, type: unknown, proType = 'produce') =>
    push.postMessage({ event, payload: { proType, type, objId: '77' } })
  send('click', 2)
  await expect.poll(() => windows.filter((w) => w.id === 'detail').length).toBe(1)
  await cell('返回').click()
  await expect.element(tab('审批')).toHaveAttribute('aria-current', 'page')

  const before = asked('getuNNumByEmpAndCode?')
  send('receive', '3')
  send('receive', 9)
  send('receive', 1, 'news')
  await expect.poll(() => asked('getuNNumByEmpAndCode?')).toBe(before + 3)
  expect(topWindow()?.id).toBe('main')

  store.remove('username')
  const heard = new BroadcastChannel('push')
  const arrived = new Promise((done) => (heard.onmessage = done))
  send('click', 2)
  await arrived
  expect(topWindow()?.id).toBe('main')
  for (const channel of [push, heard]) channel.close()
})

test.each([
  [2, 'service/equipment/repair/detail', { reapirId: '77' }],
  [6, 'service/equipment/check/detail', { recordId: '77' }],
  [7, 'service/equipment/shift/shift', {}],
  ['2', undefined, undefined],
  [9, undefined, undefined],
])('a push message of type %j opens %s', async (type, path, params) => {
  await startApp({ page: 'login' })
  toProducePage({ proType: 'produce', type, objId: '77' })
  const { path: opened, params: given } = findWindow('detail') ?? {}
  expect([opened, given]).toEqual([path, params])
})

test('favourites are added and removed by a long tap, for each account book', async () => {
  const company = await startMain()
  await tab('查询').click()
  await hold(cell('奖品兑换').first())
  await expect.element(dialog).toHaveTextContent('添加 奖品兑换 到常用功能？')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => cell('奖品兑换').elements().length).toBe(2)
  await hold(cell('奖品兑换').last())
  await expect.element(dialog).toHaveTextContent('奖品兑换 已在常用功能中')

  // The next main window has the stored menu and favourites, and does not request the menu.
  await dialog.getByRole('button', { name: '确定' }).click()
  const menus = asked('queryMenusTree')
  openWindow('main', {}, { fresh: true })
  await expect.element(tab('首页')).toHaveAttribute('aria-current', 'page')
  await tab('查询').click()
  await expect.poll(() => cell('奖品兑换').elements().length).toBe(2)
  expect(asked('queryMenusTree')).toBe(menus)

  const kept = store.get('jtcycx')!
  await startMain({ company, book: 'YYDK' })
  for (const code of ['APPSP', 'APPCX', 'APPYW'])
    await expect.poll(() => net.sent.join()).toContain(`menuCode=${code}YYDK`)
  await tab('查询').click()
  await expect.poll(() => cell('奖品兑换').elements().length).toBe(1)

  store.set('yycycx', kept)
  store.remove('countCXMenuInfo')
  openWindow('main', {}, { fresh: true })
  await tab('查询').click()
  await expect.poll(() => cell('奖品兑换').elements().length).toBe(2)
  await hold(cell('奖品兑换').first())
  await expect.element(dialog).toHaveTextContent('从常用功能删除 奖品兑换')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => store.get('yycycx')).toBe('[]')
})

test('a menu that has failed can be reloaded, and a refusal removes its favourites', async () => {
  await startApp({ page: 'login' })
  const favourite = JSON.stringify([{ id: 'x', text: '老功能', url: '' }])
  for (const key of ['jtcycx', 'jtcyyw']) store.set(key, favourite)
  answer('APPCX', () => new Response('', { status: 502 }))
  openWindow('main')
  await tab('查询').click()
  await cell('老功能').click()
  await expect.element(dialog).toHaveTextContent('该功能尚未开发，请等待~')
  await dialog.getByRole('button', { name: '确定' }).click()

  answer('APPCX', () => json(null))
  await cell('重新加载').click()
  await toasted('操作没有成功')
  await expect.element(cell('老功能')).toBeVisible()

  answer('APPCX', () => json({ returnCode: 1, returnMessage: '您没有此菜单的权限' }))
  await cell('重新加载').click()
  await toasted('您没有此菜单的权限')
  await expect.element(cell('老功能')).not.toBeInTheDocument()
  expect([store.get('jtcycx'), store.get('jtcyyw')]).toEqual([null, favourite])

  net.answer = undefined
  await cell('重新加载').click()
  await expect.element(cell('备案查询')).toBeVisible()
})

test("a favourite of another employee opens the page of today's menu, also if that comes late", async () => {
  const company = await startApp({ page: 'login', as: '10003' })
  const [own, others] = company.cells.service.filter((one) => one.text === '异常反馈审核')
  store.set('jtcyyw', JSON.stringify([others]))
  let release = () => {}
  const late = new Promise<undefined>((done) => (release = () => done(undefined)))
  net.answer = (request) => (request.url.includes('menuCode=APPYW') ? late : undefined)
  openWindow('main')
  await tab('业务').click()
  await cell('异常反馈审核').click()
  release()
  await expect.poll(() => topWindow()?.path).toBe(own!.url)
})

test.each([
  ['apply', 'approve/approve-bid-apply-list'],
  ['jgsp', 'approve/approve-bid-bidManage-l-z-z-j-list'],
  ['WDDB', 'service/jy-my-backlog'],
  ['DJSP', 'service/vyb-bills-list'],
  ['BRAND_NEW', 'approve/approve-list-c'],
])('the approve cell %s opens %s', async (id, path) => {
  const open = vi.fn()
  await openApproveCell({ id, text: ' 待批 ' }, open)
  expect(open).toHaveBeenCalledWith(path, { title: '待批', serviceId: id })
})

test('outside systems open at the personal address; without one only the bank platform stays closed', async () => {
  await startMain()
  const open = vi.fn()
  await openApproveCell({ id: 'OAPT', text: 'OA' }, open)
  expect(open).toHaveBeenLastCalledWith('webview_oa', { oaptUrl: expect.stringMatching(/^http.*10001$/) })

  answer('krvx', () => json({ returnCode: 0, returnMessage: '未开通资金平台' }))
  await openApproveCell({ id: 'YKTPTFK', text: '访客' }, open)
  expect(open).toHaveBeenLastCalledWith('webview_ykt', { yktPTUrl: '', title: '访客审批' })
  await toasted('网络连接失败，请重新尝试一下')
  await openApproveCell({ id: 'ZHZJPT', text: '资金' }, open)
  expect(open).toHaveBeenCalledTimes(2)
  await toasted('未开通资金平台')
})

test('the service tab shows the numbers of open tasks, and keeps them if a count is refused', async () => {
  const company = await startMain({ as: '90001' })
  company.badge('bxsh', () => 4)
  company.badge('FXSH', () => 6)
  await tab('业务').click()
  await expect.element(cell('报修审核').first()).toHaveTextContent('4')
  await expect.element(cell('风险审核')).toHaveTextContent('6')
  net.answer = ({ url }) => {
    if (url.includes('getPushCount')) return json({ returnCode: 1 })
    if (url.includes('queryEHSCode')) return json({ returnCode: 0, bean: { mytask: 8, myfuze: null, myverify: 0 } })
  }
  fire('tab-webview-service', 'restNoServiceNumEvent')
  await expect.element(cell('我的巡检任务')).toHaveTextContent('8')
  await expect.element(cell('风险审核')).not.toHaveTextContent('6')
  await expect.element(cell('报修审核').first()).toHaveTextContent('4')
})

test('a logout removes the session, the main window and stored choices, but keeps drafts and favourites', async () => {
  await startMain()
  for (const key of ['bomItemNo', 'ls-solution', 'jtcysp']) store.set(key, '[]')
  await tab('我的').click()
  await cell('退出登录').click()
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => topWindow()?.id).toBe('login')
  expect(findWindow('main')).toBeUndefined()
  expect(['username', 'deptNo', 'appVersion'].map(store.get)).toEqual([null, '1010', '1.0.3.1'])
  expect(['bomItemNo', 'ls-solution', 'jtcysp'].map(store.get)).toEqual([null, '[]', '[]'])
})
