import { expect, test, vi } from 'vitest'
import { cdp, page } from 'vitest/browser'
import { type Component, defineComponent, h } from 'vue'
import { Button } from 'vant'
import { main, type Row } from '@/core/backends'
import { signIn } from '@/core/login/login'
import { session } from '@/core/session'
import { confirm } from '@/phone/dialogs'
import { store } from '@/phone/store'
import { startWaiting } from '@/phone/waiting'
import { fire, goBack, openWindow, topWindow, useWindow } from '@/phone/windows'
import PagedList from '@/ui/lists/PagedList.vue'
import { usePaging } from '@/ui/lists/paging'
import Page from '@/ui/page/Page.vue'
import { useRecord } from '@/ui/records/record'
import { billsOf } from '../../sandbox/payments/bills'
import { net, screen, startApp } from '../app'
import { tap } from '../finger'
import { agree, answer, away, button, loseAnswer, openPage, refuse, row, sent, shows, titled, toasted } from '../hands'

// Nothing is decided twice, or before somebody has read it: after lost answers, hasty taps and messages.

const quiet = { waiting: false } as const
const ok = (more = {}) => Response.json({ returnCode: 0, ...more })
const count = (action: string) => net.sent.filter((one) => one.includes(action)).length

/** A tap at this moment; those of `tap` have a time of their own. */
async function touch(x: number, y: number) {
  for (const type of ['touchStart', 'touchEnd'] as const)
    await cdp().send('Input.dispatchTouchEvent', { type, touchPoints: type === 'touchStart' ? [{ x, y }] : [] })
}

async function open(title: string, setup: () => () => unknown) {
  const component: Component = defineComponent(setup as () => () => any)
  openWindow(title, {}, { load: async () => ({ default: component }), opener: topWindow() })
  await titled(title)
}

test('a record that has nothing to load does not keep its page from sending', async () => {
  await startApp({ page: () => h(Page, { title: '清单' }) })
  let lost = true
  net.answer = () => (lost ? Response.error() : ok({ bean: { id: 1 } }))
  await open('审批', () => {
    useRecord(() => undefined)
    return () =>
      h(Page, { title: '审批' }, { foot: () => h('button', { onClick: () => main.change('x/agree') }, '同意') })
  })
  await button('同意').click()
  await toasted('网络连接失败')
  lost = false
  await button('同意').click()
  await agree('提交的“审批”没有收到答复')
  await expect.poll(() => count('x/agree')).toBe(2)
  await expect.element(screen().getByRole('alert')).not.toBeInTheDocument()
})

test('a batch sends nothing that was decided meanwhile, whenever it opens its waiting dialog', async () => {
  const rows = [{ id: 1 }, { id: 2 }]
  let dead = false
  const agree = (id: number) => main.change('x/agree', { id }, { waiting: false })
  const List = defineComponent(() => {
    const pages = usePaging<Row>(() => main.read('x/list', {}, quiet), { paged: false })
    async function all() {
      const tasks = pages.rows.slice()
      const wait = startWaiting('', true)
      for (const { id } of tasks) await agree(id)
      wait.end()
    }
    const foot = () => [h('button', { onClick: () => agree(1) }, '同意'), h('button', { onClick: all }, '全部同意')]
    const line = { default: ({ row }: { row: Row }) => `第${row.id}项` }
    return () => h(Page, { title: '清单' }, { default: () => h(PagedList<Row>, { pages }, line), foot })
  })
  await startApp({
    page: () => h(List),
    answer: ({ url }) => {
      if (dead) return Response.error()
      if (url.includes('x/list')) return ok({ beans: rows })
      if (!url.includes('x/agree')) return
      // The server has made it; then the network is gone.
      rows.shift()
      dead = true
      return Response.error()
    },
  })
  await shows('第1项')
  await button('同意').click()
  await shows('刚才的操作可能已生效')
  dead = false
  expect(count('x/agree')).toBe(1)
  await button('全部同意').click()
  await answer('内容已有变化', '确定')
  await expect.poll(() => net.open).toBe(0)
  expect(count('x/agree')).toBe(1)
})

test('all pages of a list that is read again belong to it, also under another page', async () => {
  let hold: Promise<unknown> | undefined
  const List = defineComponent(() => {
    const { on } = useWindow()
    const pages = usePaging<Row>((fields) => main.read('x/list', { ...fields }, quiet), { limit: 2 })
    on('refresh', pages.refresh)
    const line = { default: ({ row }: { row: Row }) => `第${row.id}项` }
    return () => h(Page, { title: '清单' }, () => h(PagedList<Row>, { pages }, line))
  })
  await startApp({
    page: () => h(List),
    answer: async ({ url }) => {
      if (!url.includes('x/list')) return
      const at = Number(new URL(url).searchParams.get('pageNumber')) * 2
      await hold
      return ok({ beans: at > 4 ? [] : [{ id: at - 1 }, { id: at }] })
    },
  })
  await shows('第4项')
  let go = () => {}
  hold = new Promise<void>((done) => (go = done))
  const before = count('x/list')
  fire(topWindow(), 'refresh')
  await expect.poll(() => count('x/list')).toBe(before + 1)
  await open('一行', () => () => h(Page, { title: '一行' }))
  go()
  hold = new Promise<void>((done) => (go = done))
  await expect.poll(() => count('x/list')).toBe(before + 2)
  await goBack()
  go()
  hold = undefined
  await shows('没有更多数据了')
  await expect.element(screen().getByText('加载失败')).not.toBeInTheDocument()
})

test('a mail that was held back goes out without a question, one that was lost does not', async () => {
  let step = 1
  let fate: 'dead' | undefined
  const send = () => main.change('x/mail', {}, {})
  await startApp({ page: () => h(Page, { title: '清单' }) })
  net.answer = ({ url }) => {
    if (fate) return Response.error()
    return ok(url.includes('x/order') ? { bean: { step } } : {})
  }
  await open('邮件', () => {
    const order = useRecord(() => main.read('x/order', {}, quiet), undefined, { live: true })
    const foot = () => [
      h('button', { onClick: send }, '发送'),
      h('button', { onClick: () => main.change('x/note') }, '记录'),
    ]
    return () => h(Page, { title: '邮件', record: order }, { default: () => `第${order.record?.step}步`, foot })
  })
  fate = 'dead'
  await button('记录').click()
  await shows('刚才的操作可能已生效')
  step = 2
  fate = undefined
  await button('发送').click()
  await toasted('内容已有变化')
  expect(count('x/mail')).toBe(0)
  await button('发送').click()
  await expect.poll(() => count('x/mail')).toBe(1)
  fate = 'dead'
  await button('发送').click()
  await toasted('网络连接失败')
  fate = undefined
  await button('发送').click()
  await agree('提交的“发送”没有收到答复，可能已经成功')
  await expect.poll(() => count('x/mail')).toBe(3)
})

test('an error in the code does not pass for one of the network', async () => {
  const report = vi.spyOn(window, 'reportError').mockImplementation(() => {})
  await startApp({ page: () => h(Page, { title: '清单' }), answer: () => ok() })
  const success = () => (undefined as any).missing
  expect(await main.change('x/agree', {}, { success })).toMatchObject({ ok: false })
  expect(report).toHaveBeenCalledOnce()
  await expect.element(page.getByText('网络连接失败')).not.toBeInTheDocument()
  report.mockRestore()
})

test('a parking space whose decision got no answer is not offered again with another amount', async () => {
  const company = await openPage({ page: 'service/crksq-query', as: '10022' })
  await row('董庆生').getByRole('radio').click()
  await button('确认').click()
  await shows('鲁K.D1234')
  net.answer = loseAnswer(company, 'updatecrkcw')
  await button('确认').click()
  await button('刚才的操作可能已生效，点击返回列表').click()
  await titled('车辆出入卡确认')
  expect(sent('updatecrkcw')).toHaveLength(1)
})

test('the second tap of a hasty finger decides nothing on the page that has just opened', async () => {
  const company = await openPage({ page: 'service/crksq-query', as: '10022' })
  await row('董庆生').getByRole('radio').click()
  const { x, y, width, height } = button('确认').element().getBoundingClientRect()
  const finger = [x + width / 2, y + height / 2] as const
  await tap(...finger)
  await expect.element(button('驳回')).toBeVisible()
  await tap(...finger, 700)
  await toasted('内容刚刚显示')
  expect(sent('updatecrkcw')).toEqual([])
  const bill = billsOf(company).bills.find((one) => one.userName === '董庆生' && one.payType === '6')!
  expect(bill.crkState).toBeFalsy()
  await button('确认').click()
  await toasted('添加车位成功')
})

test('a tap that comes with a long awaited record decides nothing', async () => {
  const company = await openPage({ page: 'service/crksq-query', as: '10022' })
  await row('董庆生').getByRole('radio').click()
  const { x, y } = button('确认').element().getBoundingClientRect()
  net.answer = async (request) => {
    if (!request.url.includes('getByBillNo2')) return
    await new Promise((done) => setTimeout(done, 1700))
    return company.fetch(request)
  }
  await button('确认').click()
  await expect.element(button('驳回')).toBeVisible()
  await touch(x + 50, y + 20)
  await toasted('内容刚刚显示')
  expect(sent('updatecrkcw')).toEqual([])
})

test('what his own decision has altered is no surprise after a later loss', async () => {
  let step = 1
  await startApp({ page: () => h(Page, { title: '清单' }) })
  net.answer = ({ url }) => {
    if (url.includes('x/other')) return Response.error()
    if (url.includes('x/agree')) step++
    return ok({ bean: { step } })
  }
  await open('审批', () => {
    const record = useRecord(() => main.read('x/order', {}, quiet))
    const foot = () => h('button', { onClick: () => main.change('x/agree') }, '同意')
    return () => h(Page, { title: '审批', record }, { default: () => `第${record.record?.step}步`, foot })
  })
  await button('同意').click()
  await expect.poll(() => step).toBe(2)
  await screen().getByText('第1步').click()
  await open(
    '别的',
    () => () => h(Page, { title: '别的' }, () => h('button', { onClick: () => main.change('x/other') }, '试')),
  )
  await button('试').click()
  await toasted('网络连接失败')
  await goBack()
  await shows('第2步')
  await expect.element(screen().getByRole('alert')).not.toBeInTheDocument()
})

test('a question that stood open while the record changed sends nothing', async () => {
  let step = 1
  await startApp({ page: () => h(Page, { title: '清单' }), answer: () => ok({ bean: { step } }) })
  const agreeToIt = async () => (await confirm('确定同意吗？')) && main.change('x/agree')
  await open('审批', () => {
    const record = useRecord(() => main.read('x/order', {}, quiet))
    const foot = () => h('button', { onClick: agreeToIt }, '同意')
    return () => h(Page, { title: '审批', record }, { default: () => `第${record.record?.step}步`, foot })
  })
  await button('同意').click()
  await expect.element(page.getByText('确定同意吗？')).toBeVisible()
  step = 2
  away(20)
  await shows('第2步')
  await agree('确定同意吗？')
  await toasted('内容已有变化')
  expect(count('x/agree')).toBe(0)
})

test('a page that a message opens over a form does not take the tap that was meant for the form', async () => {
  await startApp({
    page: () => h(Page, { title: '录入' }, { foot: () => h(Button, () => '提交') }),
    answer: () => ok(),
  })
  await expect.element(button('提交')).toBeVisible()
  const { x, y } = button('提交').element().getBoundingClientRect()
  const foot = () => h(Button, { onClick: () => main.change('x/swap') }, () => '同意')
  // The page has appeared just now, also on a busy machine.
  const now = performance.now.bind(performance)
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => now() + 5000)
  openWindow('换班', {}, { load: async () => ({ default: () => h(Page, { title: '换班' }, { foot }) }) })
  await titled('换班')
  clock.mockRestore()
  await touch(x + 20, y + 20)
  await button('同意').click()
  await expect.poll(() => count('x/swap')).toBe(1)
})

test('a change that may have arrived is asked about, also after a restart, but not the next employee', async () => {
  let lost = true
  const form = () => h(Page, { title: '申请' }, { foot: () => h(Button, { onClick: send }, () => '提交') })
  const send = () => main.change('x/insert')
  const company = await startApp({ page: form, answer: () => (lost ? Response.error() : ok()) })
  await button('提交').click()
  await toasted('网络连接失败')
  lost = false
  await button('提交').click()
  await refuse('提交的“申请”没有收到答复')
  expect(count('x/insert')).toBe(1)
  const stored = store.get('lostChanges')!
  await startApp({ page: form, company, answer: () => ok() })
  store.set('lostChanges', stored)
  await button('提交').click()
  await refuse('提交的“申请”没有收到答复')
  store.set('username', '10002')
  await button('提交').click()
  await expect.poll(() => count('x/insert')).toBe(1)
  // Weeks later, the same content is something new.
  store.set('username', '10001')
  store.set('lostChanges', stored.replace(/"time":[\d.]+/, '"time":1'))
  await button('提交').click()
  await expect.poll(() => count('x/insert')).toBe(2)
})

test('a batch ends when the account book changes', async () => {
  let go = () => {}
  await startApp({ page: () => h(Page, { title: '清单' }) })
  net.answer = async () => {
    await new Promise<void>((done) => (go = done))
    return ok()
  }
  const batch = (async () => {
    for (let task = 0; task < 3; task++) await main.change('x/agree', { task })
  })()
  await expect.poll(() => count('x/agree')).toBe(1)
  signIn(session.loginInfo!)
  go()
  await toasted('登录状态已改变')
  expect(count('x/agree')).toBe(1)
  void batch
})

test('the question about a lost change names its button, unless that only says 提交', async () => {
  const foot = () => ['发送邮件', '提交'].map((text) => h(Button, { onClick: () => send(text) }, () => text))
  const send = async (text: string) => (await confirm('确定？')) && main.change('x/insert', {}, { about: text })
  await startApp({ page: () => h(Page, { title: '详情' }, { foot }), answer: () => Response.error() })
  for (const [text, named] of [
    ['发送邮件', '发送邮件'],
    ['提交', '详情'],
  ] as const) {
    await button(text).click()
    await agree('确定？')
    await toasted('网络连接失败')
    await button(text).click()
    await agree('确定？')
    await refuse(`提交的“${named}”没有收到答复`)
  }
})

test.each([
  ['a list', () => usePaging(() => main.read('x/list', {}, quiet)), '点击返回列表'],
  ['a menu', () => undefined, '点击刷新后再处理'],
])('a changed record that was opened from %s says what to do next', async (_, shows, advice) => {
  let step = 1
  const opener = defineComponent(() => (shows(), () => h(Page, { title: '业务' })))
  const foot = () => h('button', { onClick: () => main.change('x/agree') }, '同意')
  await startApp({
    page: () => h(opener),
    answer: (request) =>
      request.url.includes('x/agree') ? (step++, Response.error()) : ok({ bean: { step }, beans: [] }),
  })
  await open('审批', () => {
    const record = useRecord(() => main.read('x/record', {}, quiet))
    return () => h(Page, { title: '审批', record }, { foot })
  })
  await button('同意').click()
  await button(`刚才的操作可能已生效，${advice}`).click()
})
