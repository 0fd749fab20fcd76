import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { main, type Options, type Row } from '@/core/backends'
import { store } from '@/phone/store'
import { waits } from '@/phone/waiting'
import { fire, goBack, openWindow, topWindow, useWindow } from '@/phone/windows'
import PagedList from '@/ui/lists/PagedList.vue'
import { usePaging } from '@/ui/lists/paging'
import Page from '@/ui/page/Page.vue'
import { net, startApp } from '../app'
import { button, refuse, shows, titled, toasted } from '../hands'

const ok = (more = {}) => Response.json({ returnCode: 0, ...more })
const count = (action: string) => net.sent.filter((one) => one.includes(action)).length

/** What the user has typed into the form that is open, and whether its changes have succeeded. */
let typed = ''
let replies: boolean[] = []
/** Opens a form that stays open after its 提交. */
async function openForm(id: string, options?: () => Options) {
  const onClick = async () => replies.push((await main.change('x/insert', { typed }, options?.())).ok)
  const form = () => h(Page, { title: id }, () => h('button', { onClick }, '提交'))
  openWindow(id, {}, { load: async () => ({ default: form }) })
  await titled(id)
}

test.each([
  ['the same entries on a new page', '录入二', '甲', true],
  ['a correction on the same page', undefined, '乙', true],
  ['another record on a new page', '录入二', '乙', false],
  ['another name on the same page', undefined, '乙', false, () => ({ about: typed })],
  ['another name where a page makes one record only', undefined, '乙', true, () => ({ about: typed, single: true })],
])('after a lost answer, the user is asked about %s: %#', async (_, page, text, asks, options?: () => Options) => {
  await startApp({ page: () => h(Page, { title: '清单' }), answer: () => Response.error() })
  typed = '甲'
  await openForm('录入一', options)
  await button('提交').click()
  await toasted('网络连接失败')
  if (page) await openForm(page)
  typed = text
  net.answer = () => ok()
  await button('提交').click()
  if (asks) await refuse('提交的“录入一”没有收到答复')
  await expect.poll(() => count('x/insert')).toBe(asks ? 1 : 2)
})

test.each([
  ['the same row', [0], '甲', true],
  ['the same row in other words', [0], '乙', true],
  ['another row', [1], '甲', false],
  ['rows of which it is one', [0, 1], '甲', true],
])('after a lost answer for one row of a list, the user is asked about %s', async (_, rows, text, asks) => {
  const List = defineComponent(() => {
    const pages = usePaging<Row>((page) => main.read('x/list', page))
    const send = (ids: unknown) => main.change('x/confirm', { ids, typed })
    async function sendAll() {
      pages.tap(...pages.rows)
      await send('all')
    }
    const line = { default: ({ row }: { row: Row }) => h('button', { onClick: () => send(row.id) }, `确认${row.id}`) }
    return () =>
      h(Page, { title: '清单' }, () => [h(PagedList<Row>, { pages }, line), h('button', { onClick: sendAll }, '全部')])
  })
  const list = () => ok({ beans: [{ id: 0 }, { id: 1 }] })
  await startApp({ page: () => h(List), answer: ({ url }) => (url.includes('x/list') ? list() : Response.error()) })
  typed = '甲'
  await button('确认0').click()
  await toasted('网络连接失败')
  typed = text
  net.answer = ({ url }) => (url.includes('x/list') ? list() : ok())
  await button(rows.length > 1 ? '全部' : `确认${rows[0]}`).click()
  if (asks) await refuse('没有收到答复')
  await expect.poll(() => count('x/confirm')).toBe(asks ? 1 : 2)
})

test.each([
  ['first', 'x/insert', true],
  ['second', 'x/lines', true],
  ['last', 'none', false],
])('after the app was closed during the %s request of a save, the user is asked: %s', async (_, lost, asks) => {
  let arrive: (answer: Response) => void = () => {}
  const answer = ({ url }: Request) =>
    url.includes(lost) ? new Promise<Response>((arrived) => (arrive = arrived)) : ok()
  const save = async () => (await main.change('x/insert', { typed })).ok && main.change('x/lines')
  const form = () => h(Page, { title: '录入' }, () => h('button', { onClick: save }, '提交'))
  await startApp({ page: form, answer })
  typed = '甲'
  await button('提交').click()
  await expect.poll(() => count(asks ? lost : 'x/lines')).toBe(1)
  await expect.poll(() => waits.length).toBe(asks ? 1 : 0)
  // Another start of the app has another time.
  const kept = store.get('lostChanges')!.replaceAll(String(performance.timeOrigin), '1')
  arrive(ok())
  await expect.poll(() => waits.length).toBe(0)
  await startApp({ page: form, answer: () => ok() })
  store.set('lostChanges', kept)
  await button('提交').click()
  if (asks) await refuse('提交的“录入”没有收到答复')
  await expect.poll(() => count('x/insert')).toBe(asks ? 0 : 1)
})

test('a lost answer is no failure if the page finds out that the change was made', async () => {
  let made = false
  const earlier = async () => (made ? { ok: true, lost: false, returnMessage: '' } : undefined)
  await startApp({ page: () => h(Page, { title: '清单' }), answer: () => Response.error() })
  replies = []
  await openForm('录入', () => ({ earlier }))
  await button('提交').click()
  await toasted('网络连接失败')
  made = true
  await button('提交').click()
  await expect.poll(() => replies).toEqual([false, true])
  expect(count('x/insert')).toBe(1)
  // The next one is another change.
  await button('提交').click()
  await expect.poll(() => replies).toEqual([false, true, true])
  expect(count('x/insert')).toBe(2)
})

test('a page that cannot find out what became of a change does not wait for ever', async () => {
  const report = vi.spyOn(window, 'reportError').mockReturnValue()
  const earlier = () => Promise.reject(new TypeError())
  await startApp({ page: () => h(Page, { title: '清单' }), answer: () => Response.error() })
  await openForm('录入', () => ({ earlier }))
  await button('提交').click()
  await toasted('网络连接失败')
  expect([report.mock.calls.length, waits.length]).toEqual([1, 0])
  report.mockRestore()
})

test('a decided row stays away, also if a reload began before the decision; long lists reload with one request', async () => {
  const rows = Array.from({ length: 45 }, (_, at) => ({ id: at + 1 }))
  const List = defineComponent(() => {
    const { on } = useWindow()
    const pages = usePaging<Row>((page) => main.read('x/list', { ...page }, { waiting: false }))
    on('refresh', pages.refresh)
    on('decided', (id) => (pages.rows = pages.rows.filter((row) => row.id !== id)))
    const line = { default: ({ row }: { row: Row }) => h('p', `第${row.id}项`) }
    return () => h(Page, { title: '清单' }, () => h(PagedList<Row>, { pages }, line))
  })
  let late: (() => void) | undefined
  await startApp({
    page: () => h(List),
    answer: async ({ url }) => {
      if (!url.includes('x/list')) return rows.shift() && ok()
      const { pageNumber, limit } = Object.fromEntries(new URL(url).searchParams) as Record<string, string>
      const beans = rows.slice((+pageNumber! - 1) * +limit!, +pageNumber! * +limit!)
      if (late) await new Promise<void>((go) => (late = go))
      return ok({ beans })
    },
  })
  await shows('没有更多数据了')
  const list = topWindow()
  const before = count('x/list')
  late = () => {}
  fire(list, 'refresh')
  await expect.poll(() => count('x/list')).toBe(before + 1)
  const decide = async () => (await main.change('x/agree')).ok && fire(list, 'decided', 1)
  openWindow(
    '审批',
    {},
    {
      opener: list,
      load: async () => ({ default: () => h(Page, { title: '审批' }, () => h('button', { onClick: decide }, '同意')) }),
    },
  )
  await button('同意').click()
  await expect.poll(() => rows.length).toBe(44)
  await goBack()
  const release = late
  late = undefined
  release()
  await expect.poll(() => net.open).toBe(0)
  await shows('第2项')
  expect(document.body.textContent).not.toContain('第1项')
  expect(count('x/list')).toBe(before + 2)
})
