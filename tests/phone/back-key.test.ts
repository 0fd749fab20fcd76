import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { confirm } from '@/phone/dialogs'
import { quitOnSecondBack } from '@/phone/screen/runtime'
import type { BackHook } from '@/phone/screen/stack'
import { closeWindow, goBack, openWindow, providePages, showWindow, useWindow, windows } from '@/phone/windows'
import { startApp } from '../app'

const ids = () => windows.filter((w) => !w.hidden).map((w) => w.id)
const depth = () => history.state.depth
let hook: BackHook

async function open(...paths: string[]) {
  await startApp({ as: '' })
  const Plain = { setup: () => (useWindow().beforeBack(() => hook()), () => 'page') }
  providePages(async () => async () => ({ default: Plain }))
  hook = () => true
  closeWindow('login')
  // Browsers add no entries that count before the first tap.
  await userEvent.keyboard('{Tab}')
  for (const path of paths) openWindow(path)
  await expect.poll(depth).toBe(paths.length)
  await expect.poll(() => windows.filter((w) => !w.component).map(({ id }) => id)).toEqual([])
}

test('the back key closes one window after the other', async () => {
  await open('a', 'b', 'c')
  history.back()
  await expect.poll(ids).toEqual(['a', 'b'])
  history.back()
  await expect.poll(ids).toEqual(['a'])
  openWindow('d')
  await expect.poll(depth).toBe(2)
  history.back()
  await expect.poll(ids).toEqual(['a'])
})

test('a window that stays takes its place in the history again', async () => {
  await open('a', 'b')
  const asked = vi.fn(() => false)
  hook = asked
  history.back()
  await expect.poll(() => asked).toHaveBeenCalledOnce()
  await expect.poll(depth).toBe(2)
  expect(ids()).toEqual(['a', 'b'])
})

test('what code closes or hides leaves no dead step back', async () => {
  await open('a', 'b', 'c', 'd')
  closeWindow('c')
  await expect.poll(depth).toBe(3)
  showWindow('a')
  await expect.poll(depth).toBe(1)
  expect(ids()).toEqual(['a'])
})

test('going back works through more windows than the browser keeps entries', async () => {
  await open('a')
  for (let more = 0; more < 60; more++) openWindow('b', {}, { fresh: true })
  for (let left = 60; left > 0; left--) {
    history.back()
    await expect.poll(() => [ids().length, depth()], { interval: 5 }).toEqual([left, Math.min(left, 20)])
  }
})

test.each([
  ['stay in the history', 0, 0],
  ['go with the frame, as in Firefox', 3, 3],
  ['go, but fewer than Firefox says', 3, 2],
])('links tapped in a frame are no steps back once it has closed, whether they %s', async (_, said, dropped) => {
  await open('a')
  const { state } = history
  openWindow('b')
  await expect.poll(depth).toBe(2)
  const frame = document.createElement('iframe')
  frame.srcdoc = 'page'
  document.querySelector('[data-window=b]')!.append(frame)
  await new Promise((done) => (frame.onload = done))
  const before = history.length
  for (let taps = 0; taps < 3; taps++) frame.contentWindow!.history.pushState(null, '')
  expect(history.length).toBe(before + 3)

  let gone = said
  const { length, go } = Object.getOwnPropertyDescriptors(History.prototype)
  vi.spyOn(history, 'length', 'get').mockImplementation(
    () => length.get!.call(history) - (frame.isConnected ? 0 : gone),
  )
  vi.spyOn(history, 'go').mockImplementationOnce((steps) => {
    gone = dropped
    go.value!.call(history, steps! - dropped)
  })
  closeWindow('b')
  await expect.poll(() => history.state).toEqual(state)
  vi.restoreAllMocks()
  openWindow('c')
  await expect.poll(depth).toBe(2)
  history.back()
  await expect.poll(ids).toEqual(['a'])
  expect(depth()).toBe(1)
})

test('Safari forgets the state where a page in a frame adds an entry', async () => {
  await open('a')
  const { state } = history
  openWindow('b')
  await expect.poll(depth).toBe(2)
  history.pushState(null, '')
  openWindow('c')
  await expect.poll(depth).toBe(3)
  history.back()
  await expect.poll(ids).toEqual(['a', 'b'])
  closeWindow('b')
  await expect.poll(() => history.state).toEqual(state)
})

test('the back key answers an open question instead of closing the page', async () => {
  await open('a', 'b')
  const answer = confirm('删除吗？')
  await expect.element(page.getByText('删除吗？')).toBeVisible()
  history.back()
  expect(await answer).toBe(false)
  await expect.poll(depth).toBe(2)
  expect(ids()).toEqual(['a', 'b'])
})

test('only the second press within a second quits', async () => {
  const close = vi.spyOn(window, 'close').mockReturnValue()
  await open('a')
  hook = quitOnSecondBack('再按一次退出应用')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await goBack()
  await vi.advanceTimersByTimeAsync(1100)
  await goBack()
  expect(close).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(900)
  await goBack()
  expect(close).toHaveBeenCalledOnce()
  await expect.element(page.getByText('应用已退出')).toBeVisible()
})
