import { expect, test, vi } from 'vitest'
import { cdp, page } from 'vitest/browser'
import { h, ref, withDirectives } from 'vue'
import { vLongTap } from '@/phone/screen/long-tap'
import PlainTable from '@/ui/tables/PlainTable.vue'
import { startApp } from '../app'

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

test('lifting the finger after a long tap taps nothing, whatever has come up beneath it', async () => {
  const tapped = vi.fn()
  const held = ref(false)
  const button = (text: string) =>
    h('button', { style: 'position: fixed; inset: 0', onClick: () => tapped(text) }, text)
  await startApp({
    page: () => [withDirectives(button('功能'), [[vLongTap, () => (held.value = true)]]), held.value && button('取消')],
  })
  await expect.element(page.getByText('功能')).toBeVisible()
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 100, y: 400 }] })
  await expect.element(page.getByText('取消')).toBeVisible()
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await pause(300)
  expect(tapped).not.toHaveBeenCalled()
  await page.getByText('取消').click()
  expect(tapped.mock.calls).toEqual([['取消']])
})

test('a finger that rests on a row of a table takes that row', async () => {
  const held = vi.fn()
  const rows = [{ name: '陈建国' }, { name: '李慧敏' }]
  await startApp({
    page: () => h(PlainTable as any, { columns: [{ title: '员工', value: 'name' }], rows, onHold: held }),
  })
  await expect.element(page.getByText('李慧敏')).toBeVisible()
  const { x, y } = page.getByText('李慧敏').element().getBoundingClientRect()
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 5, y: y + 5 }] })
  await expect.poll(() => held.mock.calls).toEqual([[rows[1]]])
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
})
