import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { type Component, defineComponent, h, ref } from 'vue'
import { main, type Row } from '@/core/backends'
import { goBack, openWindow, topWindow, useWindow } from '@/phone/windows'
import PagedList from '@/ui/lists/PagedList.vue'
import { usePaging } from '@/ui/lists/paging'
import Page from '@/ui/page/Page.vue'
import { useRecord } from '@/ui/records/record'
import { net, screen, startApp } from '../app'

const silent = { waiting: false } as const
/** A server with one order; each change moves it to its next step. */
const order = { step: 1, changes: 0 }
/** What happens to the next change: it does not reach the server, its answer is lost, or it is refused. */
let fate: 'dead' | 'lost' | 'refused' | undefined

const List = defineComponent(() => {
  const pages = usePaging<Row>(() => main.read('shop/list', {}, silent), { paged: false })
  return () =>
    h(Page, { title: '清单' }, () =>
      h(PagedList<Row>, { pages }, { default: ({ row }: { row: Row }) => `第${row.step}步` }),
    )
})
const Decision = defineComponent(() => {
  const { finish } = useWindow()
  const record = useRecord(() => main.read('shop/order', {}, silent))
  const typed = ref('')
  const onClick = async () => (await main.change('shop/agree', {}, { idempotent: true })).ok && finish('已办')
  const content = () => [
    h('p', `现在第${record.record?.step}步`),
    h('input', { 'aria-label': '意见', onInput: (event: any) => (typed.value = event.target.value) }),
  ]
  return () =>
    h(
      Page,
      { title: '审批', record, refreshable: true },
      { default: content, foot: () => h('button', { onClick }, '同意') },
    )
})
async function open(component: Component) {
  openWindow('审批', {}, { load: async () => ({ default: component }), opener: topWindow() })
  await expect.element(screen().getByText('现在第1步')).toBeVisible()
}
const agree = () => screen().getByRole('button', { name: '同意', exact: true })
const notice = () => screen().getByRole('alert').getByRole('button')

async function start() {
  Object.assign(order, { step: 1, changes: 0 })
  fate = undefined
  await startApp({ page: () => h(List) })
  net.answer = ({ url }) => {
    if (url.includes('shop/list')) return Response.json({ returnCode: 0, beans: [{ step: order.step }] })
    if (url.includes('shop/order')) return Response.json({ returnCode: 0, bean: { step: order.step } })
    if (!url.includes('shop/agree')) return
    const now = fate
    fate = undefined
    if (now === 'dead') return Response.error()
    if (now === 'refused') return Response.json({ returnCode: 1, returnMessage: '请先盖章' })
    order.step++
    order.changes++
    return now === 'lost' ? Response.error() : Response.json({ returnCode: 0 })
  }
  await open(Decision)
  await screen().getByLabelText('意见').fill('尽快')
}

test('a decision whose answer was lost is shown as made, and the next one is not under the finger', async () => {
  await start()
  fate = 'lost'
  await agree().click()
  await expect.element(screen().getByText('现在第2步')).toBeVisible()
  await expect.element(agree()).not.toBeInTheDocument()
  await expect.element(screen().getByLabelText('意见')).toHaveValue('尽快')
  await goBack()
  await expect.element(screen().getByText('第2步')).toBeVisible()
  expect(order.changes).toBe(1)
})

test.each(['dead', 'refused'] as const)('a change that was not made (%s) can be made again at once', async (what) => {
  await start()
  fate = what
  await agree().click()
  await expect.element(page.getByText(what === 'dead' ? '网络连接失败' : '请先盖章')).toBeVisible()
  await agree().click()
  await expect.element(screen().getByText('第2步')).toBeVisible()
  expect(order.changes).toBe(1)
})

test('what could not be read again says so, and is read before the next change', async () => {
  await start()
  const answer = net.answer!
  fate = 'lost'
  net.answer = (request) => (request.url.includes('shop/order') ? Response.error() : answer(request))
  await agree().click()
  await expect.element(notice()).toHaveTextContent('刚才的操作可能已生效')
  await agree().click()
  await expect.element(page.getByText('网络连接失败')).toBeVisible()
  expect(order.changes).toBe(1)
  net.answer = answer
  await agree().click()
  await expect.element(notice()).toHaveTextContent('刚才的操作可能已生效')
  expect(order.changes).toBe(1)
  await notice().click()
  await expect.element(agree()).toBeVisible()
})
