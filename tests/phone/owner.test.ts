import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { type Component, defineComponent, h, ref, watch } from 'vue'
import { main } from '@/core/backends'
import { removeLocalStorage } from '@/core/session'
import { actionSheet } from '@/phone/dialogs'
import { downloadFile } from '@/phone/files'
import { within } from '@/phone/owner'
import { closeWindow, fire, goBack, openWindow, topWindow, useTimer, useWindow, windows } from '@/phone/windows'
import Page from '@/ui/page/Page.vue'
import { net, screen, startApp } from '../app'
import { toasted } from '../hands'

/** Opens a page with this `setup`, which returns the handler of its button. */
async function show(title: string, setup: () => (() => unknown) | void = () => {}) {
  const component: Component = defineComponent(() => {
    const onClick = setup() ?? undefined
    return () => h(Page, { title }, () => h('button', { onClick }, '执行'))
  })
  const opened = openWindow(title, {}, { load: async () => ({ default: component }), opener: topWindow() })
  await expect.element(screen().getByRole('heading', { name: title })).toBeVisible()
  return opened
}
const run = () => screen().getByRole('button', { name: '执行' }).click()
const waiting = () => page.getByRole('status', { name: '请稍候' })

/** A server whose answers the test triggers. */
async function start() {
  await startApp({ page: () => h(Page, { title: '菜单' }) })
  const held = new Map<string, { signal: AbortSignal; answer: (body: object) => void }>()
  const fetchBefore = window.fetch
  net.answer = () => Response.json({})
  window.fetch = (input, init) => {
    const name = /\/held\/(\w+)/.exec(String(input))?.[1]
    if (!name) return fetchBefore(input, init)
    const signal = init!.signal!
    return new Promise((resolve, reject) => {
      held.set(name, { signal, answer: (body) => resolve(Response.json(body)) })
      signal.addEventListener('abort', () => reject(signal.reason))
    })
  }
  return async (name: string) => {
    await expect.poll(() => [...held.keys()]).toContain(name)
    return held.get(name)!
  }
}

test('the reads of a page that is left end with it, and neither complain nor open anything', async () => {
  const request = await start()
  const ended = vi.fn()
  await show('报表', () => {
    const { open } = useWindow()
    const firstOf = async () => (await main.read('held/first')).ok
    return async () => {
      await firstOf()
      ended((await main.read('held/second')).ok)
      open('count/backlog-list')
    }
  })
  await run()
  const first = await request('first')
  await expect.element(waiting()).toBeInTheDocument()
  // A page that was opened by a push message is not blocked, and does not get the later requests of the first one.
  const message = await show('消息')
  await expect.element(waiting()).not.toBeInTheDocument()
  first.answer({ returnCode: 0 })
  const second = await request('second')
  closeWindow(message)
  await expect.element(waiting()).toBeInTheDocument()
  expect(second.signal.aborted).toBe(false)

  await goBack()
  expect(second.signal.aborted).toBe(true)
  await expect.poll(() => ended.mock.calls).toEqual([[false]])
  await expect.element(waiting()).not.toBeInTheDocument()
  expect(windows).toHaveLength(1)
  expect(document.body.innerText).not.toContain('网络连接失败')
})

test('a save goes on through all its steps after its window has closed, and tells its failure', async () => {
  const request = await start()
  const form = await show('表单', () => async () => {
    if (!(await main.change('held/insert')).ok) return
    if ((await main.read('held/number')).ok) await main.change('held/upload')
  })
  await run()
  const insert = await request('insert')
  closeWindow(form)
  insert.answer({ returnCode: 0 })
  ;(await request('number')).answer({ returnCode: 0 })
  const upload = await request('upload')
  await expect.element(waiting()).not.toBeInTheDocument()
  upload.answer({ returnCode: 1, returnMessage: '附件过大' })
  await toasted('附件过大')
})

test('no step of a save follows once its user has gone', async () => {
  const request = await start()
  const done = vi.fn()
  const form = await show('表单', () => async () => {
    await main.change('held/first')
    done()
  })
  await run()
  const first = await request('first')
  closeWindow(form)
  removeLocalStorage()
  first.answer({ returnCode: 0 })
  await toasted('登录状态已改变，提交可能没有完成，请核对')
  expect(done).not.toHaveBeenCalled()
})

test('a change that is still under way says so when it is sent again much later', async () => {
  const request = await start()
  void main.change('held/slow')
  const slow = await request('slow')
  const later = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 20_000)
  const again = main.change('held/slow')
  later.mockRestore()
  expect((await again).ok).toBe(false)
  await toasted('上一次提交仍在处理，请稍候')
  slow.answer({ returnCode: 0 })
})

test('a choice of actions gives way to the page that a message opens, and comes back after it', async () => {
  await start()
  const chosen = actionSheet(['拍照', '相册'])
  await expect.element(page.getByText('拍照')).toBeVisible()
  const message = await show('消息')
  await expect.element(page.getByText('拍照')).not.toBeInTheDocument()
  closeWindow(message)
  await page.getByText('拍照').click()
  expect(await chosen).toBe(0)
})

test('what a page beneath asks for outlives the editor above it, and ends with that page', async () => {
  const request = await start()
  const picked = ref(0)
  const list = await show('列表', () => {
    const { self, on } = useWindow()
    on('early', () => main.read('held/early'))
    on('saved', () => main.read('held/reload'))
    watch(picked, () => within(self, () => main.read('held/watched')))
    let polled = false
    useTimer(() => {
      if (topWindow()?.id === '编辑' && !polled) polled = !!main.read('held/poll', {}, { waiting: false })
    }, 10)
  })
  await show('编辑', () => {
    const { finish, beforeBack } = useWindow()
    beforeBack(() => {})
    return async () => {
      await main.read('held/check')
      picked.value++
      await finish('', 'saved')
    }
  })
  fire(list, 'early')
  await request('poll')
  await run()
  ;(await request('check')).answer({ returnCode: 0 })
  const reads = await Promise.all(['early', 'poll', 'reload', 'watched'].map(request))
  await expect.element(screen().getByRole('heading', { name: '列表' })).toBeVisible()
  expect(reads.map(({ signal }) => signal.aborted)).toEqual([false, false, false, false])
  await goBack()
  expect(reads.map(({ signal }) => signal.aborted)).toEqual([true, true, true, true])
})

test('a download ends when nothing arrives any more', async () => {
  await start()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const arrived = downloadFile('/held/file')
  await vi.advanceTimersByTimeAsync(30_000)
  vi.useRealTimers()
  expect(await arrived).toBe(false)
  await expect.element(page.getByText('下载失败！')).toBeVisible()
})
