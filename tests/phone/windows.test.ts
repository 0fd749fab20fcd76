import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { alert, confirm, prompt, toast } from '@/phone/dialogs'
import { closeWindow, fire, openWindow, showWindow, topWindow, useWindow, windows } from '@/phone/windows'
import BottomSheet from '@/ui/page/BottomSheet.vue'
import Page from '@/ui/page/Page.vue'
import { screen, startApp } from '../app'

const blank = () => h(Page, { title: '菜单' })
const code = (component: object) => ({ load: async () => ({ default: component }) })
const button = (name: string) => screen().getByRole('button', { name })

test('a picker that was put away hands its pick to the form that has opened it last', async () => {
  await startApp({ page: blank })
  const picks: string[] = []
  const Picker = defineComponent(() => {
    const { self } = useWindow()
    const onClick = () => (showWindow(self.opener!), fire(self.opener, 'picked'))
    return () => h('button', { onClick }, '选定')
  })
  const Form = defineComponent(() => {
    const { id, open, on } = useWindow()
    on('picked', () => picks.push(id))
    return () => h('button', { onClick: () => open('picker', {}, code(Picker)) }, '选择')
  })
  for (const id of ['first', 'second']) {
    openWindow(id, {}, code(Form))
    await button('选择').click()
    await button('选定').click()
    expect(topWindow()!.id).toBe(id)
  }
  expect(picks).toEqual(['first', 'second'])
})

test('a page that throws while it is drawn anew can be loaded again and left, whatever stands on it', async () => {
  const errors = vi.spyOn(window, 'reportError').mockImplementation(() => {})
  onTestFinished(() => errors.mockRestore())
  await startApp({ page: blank })
  const row = ref<{ name: string } | null>({ name: '液压支架' })
  const Faulty = defineComponent(() => {
    useWindow().beforeBack(() => false)
    return () => h(Page, { title: '详情' }, () => [h(BottomSheet, { show: true }, () => '选项'), row.value!.name])
  })
  openWindow('faulty', {}, code(Faulty))
  for (const way of ['重新加载', '返回']) {
    await expect.element(screen().getByText('液压支架')).toBeInTheDocument()
    row.value = null
    await expect.element(screen().getByText('页面出错了')).toBeVisible()
    row.value = { name: '液压支架' }
    await button(way).click()
  }
  await expect.element(screen().getByRole('heading', { name: '菜单' })).toBeVisible()
  expect([windows.length, errors.mock.calls.length]).toEqual([1, 2])

  const address = '/missing/page.js'
  openWindow('missing', {}, { load: () => import(/* @vite-ignore */ address) })
  await expect.element(screen().getByText('页面没有打开，请检查网络')).toBeVisible()
})

test('alerts at once become one with every text, and a question is asked once', async () => {
  await startApp({ page: blank })
  const ok = page.getByRole('button', { name: '确定' })
  const alerts = [alert('厂区加载失败'), alert('厂区加载失败')]
  await expect.element(ok).toBeVisible()
  alerts.push(alert('人员加载失败'))
  await expect.poll(() => page.getByText('人员加载失败').query()?.textContent).toBe('厂区加载失败\n人员加载失败')
  await ok.click()
  await Promise.all(alerts)

  const answers = Promise.all([confirm('全部通过吗？'), confirm('全部通过吗？')])
  await expect.element(page.getByText('全部通过吗？')).toBeVisible()
  await ok.click()
  expect(await answers).toEqual([true, false])
})

test('a question stays with its page when a push message opens another one', async () => {
  await startApp({ page: blank })
  const text = (name: string) => page.getByText(name)
  const choose = (name: string) => page.getByRole('button', { name }).click()
  const asked = prompt('请输入意见')
  await page.getByRole('textbox').fill('同意')
  const pushed = openWindow('pushed', {}, code({ render: () => h(Page, { title: '详情' }) }))
  await expect.element(text('请输入意见')).not.toBeVisible()

  // Questions and alerts of the other page do not wait for it.
  const other = confirm('提交吗？')
  await expect.element(text('提交吗？')).toBeVisible()
  await choose('确定')
  expect(await other).toBe(true)
  // Going back leaves the page, and does not answer the hidden question.
  await button('返回').click()
  expect(pushed.closed).toBe(true)
  await expect.element(page.getByRole('textbox')).toHaveValue('同意')
  await choose('确定')
  expect(await asked).toBe('同意')

  // A question whose page has closed meanwhile would ask about something else.
  const unanswered = confirm('删除吗？')
  await expect.element(text('删除吗？')).toBeVisible()
  const form = topWindow()!
  openWindow('pushed', {}, code({ render: () => h(Page, { title: '详情' }) }))
  closeWindow(form)
  expect(await unanswered).toBe(false)
})

test('a page whose save has succeeded closes, also while it asks whether to leave', async () => {
  await startApp({ page: blank })
  let saved = false
  let finish = async () => {}
  const Form = defineComponent(() => {
    const own = useWindow()
    own.mayLose(() => !saved && '还没有保存')
    finish = own.finish
    return () => h(Page, { title: '表单' })
  })
  openWindow('form', {}, code(Form))
  await button('返回').click()
  await expect.element(page.getByText('还没有保存')).toBeVisible()
  saved = true
  await finish()
  expect(windows.length).toBe(1)
})

test('the same message shown twice stands its full time twice', async () => {
  await startApp({ page: blank })
  const controls = await import('@/phone/screen/dialog-controls')
  toast('准备')
  await expect.element(page.getByText('准备')).toBeVisible()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const standsAfter = async (time: number) => {
    await vi.advanceTimersByTimeAsync(time)
    const { classList, style } = document.querySelector<HTMLElement>('.van-toast')!
    return style.display !== 'none' && !classList.contains('van-fade-leave-active')
  }
  controls.toast('请输入数量', false)
  expect(await standsAfter(2000)).toBe(true)
  controls.toast('请输入数量', false)
  expect([await standsAfter(2000), await standsAfter(300)]).toEqual([true, false])
})
