import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref, type VNode } from 'vue'
import { main } from '@/core/backends'
import type { Photo } from '@/phone/camera/pictures'
import { alert, confirm } from '@/phone/dialogs'
import { within } from '@/phone/owner'
import { startWaiting, waits } from '@/phone/waiting'
import { openWindow, windows } from '@/phone/windows'
import DateField from '@/ui/fields/DateField.vue'
import PhotoField from '@/ui/files/PhotoField.vue'
import Page from '@/ui/page/Page.vue'
import { net, screen, startApp } from '../app'
import { placeOf, tap } from '../finger'
import { button, titled, toasted } from '../hands'

const tapped = ref<string[]>([])
const row = (text: string, key: string | number = text) =>
  h('button', { key, style: 'display: block; width: 100%; height: 50px', onClick: () => tapped.value.push(text) }, text)
const saveAtOnce = () => startWaiting('', true).end()
const saveInVain = () => startWaiting('', true).end(true)
const line = (text: string, key: number) =>
  h('li', { key, style: 'display: block' }, h('button', { ...row(text, key).props }, '×'))
/** What the user enters after his first tap on a form. */
const entered = ref(false)
const typed = () => (entered.value ? '漏油' : '')
const untapped = () => ['甲', '乙', '丙'].filter((text) => !tapped.value.includes(text))

test.each<[string, () => VNode[], y: number, after: number, string[]]>([
  ['not what has come up since', () => [row('甲', tapped.value.length)], 40, 500, ['甲']],
  ['not the row that has slid under it', () => untapped().map((text) => row(text)), 40, 120, ['甲']],
  ['not a row that shows another record now', () => untapped().map(row), 40, 120, ['甲']],
  ['not what has just sent a change', () => [h('p', { onClick: saveAtOnce }, row('甲'))], 40, 300, ['甲']],
  [
    'what has tried in vain to send a change',
    () => [h('p', { onClick: saveInVain }, row('甲'))],
    40,
    300,
    ['甲', '甲'],
  ],
  ['not the × of the row that took its place', () => untapped().map(line), 40, 120, ['甲']],
  ['the same "+"', () => [row('+')], 40, 120, ['+', '+']],
  ['the key beside the first', () => [row('1'), row('2')], 65, 120, ['1', '2']],
  ['what is new, after a look at it', () => untapped().map((text) => row(text)), 40, 700, ['甲', '乙']],
])('a second tap reaches %s', async (_, rows, y, after, expected) => {
  tapped.value = []
  await startApp({ page: () => h('div', rows()) })
  await expect.element(page.getByRole('button').first()).toBeVisible()
  await tap(100, 40)
  await tap(104, y, after)
  expect(tapped.value).toEqual(expected)
})

test.each([
  ['at once', [650], 0],
  ['on and on', [650, 650, 650], 0],
  ['on and on, a little faster', [590, 590, 590], 0],
  ['again after the warning', [650, 900], 1],
  ['after a look at it', [1100], 1],
  ['after a look at it, while the page below counts', [1100], 1, 'x/count'],
])('a finger that taps where a decision comes up: %s', async (_, gaps, sent, below = '') => {
  const place = 'position: fixed; inset: 200px 0 auto; height: 60px'
  const decision = () => h('button', { style: place, onClick: () => main.change('x/agree') }, '同意')
  const load = async () => ({ default: () => h(Page, { title: '审批' }, decision) })
  await startApp({
    page: () => h('button', { style: place, onClick: () => openWindow('审批', {}, { load }) }, '审批'),
    answer: () => Response.json({ returnCode: 0 }),
  })
  await expect.element(screen().getByText('审批')).toBeVisible()
  await tap(100, 230)
  await expect.element(screen().getByText('同意')).toBeVisible()
  if (below) {
    vi.mocked(performance.now).mockReturnValue(performance.now() + 900)
    await within(windows[0], () => main.read(below))
  }
  for (const gap of gaps) await tap(100, 230, gap)
  await expect.poll(() => waits.length).toBe(0)
  expect(net.sent.filter((one) => one.includes('x/agree'))).toHaveLength(sent)
})

test('an impatient tap decides nothing that a dialog has just covered', async () => {
  await startApp({
    page: () => h('button', { style: 'position: fixed; inset: 0', onClick: () => main.change('x/agree') }, '同意'),
    answer: () => Response.json({ returnCode: 0 }),
  })
  void alert('列表已更新')
  const { x, y } = await placeOf(page.getByRole('dialog').getByRole('button', { name: '确定' }))
  await tap(x + 20, y + 20)
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await tap(x + 20, y + 20, 800)
  await toasted('内容刚刚显示')
  await tap(x + 20, y + 20, 1100)
  await expect.poll(() => net.sent.filter((one) => one.includes('x/agree')).length).toBe(1)
})

test('a switch that saves at once can be turned back at once', async () => {
  const on = ref(false)
  const turn = () => main.change('x/set', { on: (on.value = !on.value) })
  await startApp({
    page: () => h('button', { style: 'position: fixed; inset: 0', onClick: turn }, '推送'),
    answer: () => Response.json({ returnCode: 0 }),
  })
  await expect.element(screen().getByText('推送')).toBeVisible()
  await tap(100, 230)
  await expect.poll(() => waits.length).toBe(0)
  await tap(100, 230, 700)
  await expect.poll(() => net.sent.filter((one) => one.includes('x/set')).length).toBe(2)
})

test('six quick taps on a date wheel move it by six', async () => {
  const date = ref('2026-03-01')
  await startApp({
    page: () =>
      h(DateField, {
        label: '日期',
        modelValue: date.value,
        'onUpdate:modelValue': (day: string) => (date.value = day),
      }),
  })
  await screen().getByLabelText('日期').click()
  await expect.poll(() => document.getAnimations().length).toBe(0)
  const { x, y, height } = screen()
    .getByRole('button', { name: '01', exact: true })
    .last()
    .element()
    .getBoundingClientRect()
  for (let more = 0; more < 6; more++) await tap(x + 20, y + height * 1.5, more ? 250 : undefined)
  await screen().getByRole('button', { name: '确认' }).click()
  expect(date.value).toBe('2026-03-07')
})

test('a message after a question closes with a quick tap', async () => {
  await startApp({ page: () => h('p') })
  const closed = vi.fn()
  void confirm('删除吗？')
    .then(() => alert('删除成功'))
    .then(closed)
  const ok = page.getByRole('button', { name: '确定' })
  await expect.element(ok).toBeVisible()
  await expect.poll(() => document.querySelector('.van-dialog-bounce-enter-active')).toBeNull()
  const { x, y } = ok.element().getBoundingClientRect()
  await tap(x + 20, y + 20)
  await expect.element(page.getByText('删除成功')).toBeVisible()
  await tap(x + 20, y + 20, 700)
  await expect.poll(() => closed.mock.calls.length).toBe(1)
})

test('a double tap answers one question, not the next one as well', async () => {
  await startApp({ page: () => h('p') })
  const answered: string[] = []
  for (const text of ['保存吗？', '提交吗？']) void confirm(text).then(() => answered.push(text))
  const ok = page.getByRole('button', { name: '确定' })
  await expect.element(ok).toBeVisible()
  await expect.poll(() => document.querySelector('.van-dialog-bounce-enter-active')).toBeNull()
  const { x, y } = ok.element().getBoundingClientRect()
  await tap(x + 20, y + 20)
  await expect.element(page.getByText('提交吗？')).toBeVisible()
  await tap(x + 20, y + 20, 300)
  expect(answered).toEqual(['保存吗？'])
})

test.each<[string, Record<string, () => VNode>, number]>([
  ['closes both pages', { default: () => h('input', { type: 'checkbox' }) }, 0],
  ['closes a form with the values that it starts with', { default: () => h('textarea', { value: '漏油' }) }, 0],
  ['spares a typed text', { default: () => h('textarea', { value: typed() }) }, 1],
  ['spares a comment beside the buttons', { foot: () => h('textarea', { value: typed() }) }, 1],
  ['spares a tick', { default: () => h('input', { type: 'checkbox', checked: !!typed() }) }, 1],
  [
    'spares a photo',
    { default: () => h(PhotoField, { label: '照片', modelValue: typed() ? [{ picture: 'data:,' } as Photo] : [] }) },
    1,
  ],
])('返回 tapped twice in a row %s', async (_, entry, left) => {
  entered.value = false
  await startApp({ page: () => h(Page, { title: '清单' }) })
  const form = () => h(Page, { title: '表单' }, entry)
  openWindow('表单', {}, { load: async () => ({ default: form }) })
  await titled('表单')
  await tap(200, 600)
  entered.value = true
  openWindow('附页', {}, { load: async () => ({ default: () => h(Page, { title: '附页' }) }) })
  await titled('附页')
  const { x, y } = button('返回').element().getBoundingClientRect()
  await tap(x + 20, y + 20)
  await tap(x + 20, y + 20, 200)
  expect(windows).toHaveLength(1 + left)
})

test.each([
  ['not by a double tap', [500], 0],
  ['by a steady finger', [700], 1],
  ['by an impatient one', [400, 400], 1],
])('a question whose 确定 comes up under the finger is answered %s', async (_, gaps, sent) => {
  const remove = async () => (await confirm('删除吗？')) && main.change('x/delete')
  await startApp({
    page: () => h('button', { style: 'position: fixed; inset: 0', onClick: remove }, '删除'),
    answer: () => Response.json({ returnCode: 0 }),
  })
  const ok = page.getByRole('button', { name: '确定' })
  const shown = async () => {
    await expect.element(ok).toBeVisible()
    await expect.poll(() => document.querySelector('.van-dialog-bounce-enter-active')).toBeNull()
    return ok.element().getBoundingClientRect()
  }
  await screen().getByText('删除').click()
  const { x, y } = await shown()
  await page.getByRole('button', { name: '取消' }).click()
  await expect.element(ok).not.toBeInTheDocument()
  await tap(x + 20, y + 20)
  await shown()
  for (const gap of gaps) await tap(x + 20, y + 20, gap)
  await expect.poll(() => net.sent.filter((one) => one.includes('x/delete')).length).toBe(sent)
  expect(ok.elements()).toHaveLength(sent ? 0 : 1)
})
