import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { main } from '@/core/backends'
import { goBack, topWindow } from '@/phone/windows'
import { net, screen, startApp } from '../app'
import { toasted } from '../hands'

const slowly = (time: number) => (request: Request) =>
  new Promise<Response>((resolve, reject) => {
    request.signal.onabort = () => reject(request.signal.reason)
    setTimeout(() => resolve(Response.json({ returnCode: 0 })), time)
  })

test('a large body has the time that a slow line takes, a small one only its time-out', async () => {
  await startApp({ page: () => null })
  net.answer = slowly(500)
  const send = (photos: string) => main.change('aqhb/bginsert', { photos }, { timeout: 100 })
  const [small, large] = await Promise.all([send('/9j/'), send('/9j/'.repeat(4000))])
  expect(small).toMatchObject({ ok: false, lost: true })
  expect(large.ok).toBe(true)
})

test('an empty list is sent as one', async () => {
  await startApp({ page: () => null })
  let body = ''
  net.answer = async (request) => ((body = await request.text()), Response.json({ returnCode: 0 }))
  await main.change('ocr/insertInvoiceListDetail', [], { body: 'json' })
  expect(body).toBe('[]')
})

test("the first attempt's failure does not stand over the success of the second", async () => {
  await startApp({ page: () => null })
  // The message would stand for ever.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const failure = page.getByText('网络连接失败')
  net.answer = () => Promise.reject(new TypeError('Failed to fetch'))
  await main.change('aqhb/bginsert')
  await expect.element(failure).toBeVisible()
  net.answer = () => Response.json({ returnCode: 0 })
  await main.change('aqhb/bginsert')
  await expect.element(failure).not.toBeVisible()
})

test.each([
  ['a text too long for an address', 414, '内容太长'],
  ['a code that was tried too often', 429, '操作太频繁'],
])('%s is not blamed on the network', async (_, status, told) => {
  await startApp({ page: () => null })
  net.answer = () => new Response('', { status })
  await main.change('pricehead/updatePriceHead', {}, { method: 'GET' })
  await toasted(told)
})

test('a long reply is read while it keeps coming; one that stops is lost', async () => {
  await startApp({ page: () => null })
  const reply = [...'{"returnCode":0}']
  const inParts = (parts: string[]) => (request: Request) => {
    const body = new ReadableStream({
      async start(stream) {
        request.signal.onabort = () => stream.error(request.signal.reason)
        for (const part of parts) {
          await new Promise((next) => setTimeout(next, 50))
          stream.enqueue(new TextEncoder().encode(part))
        }
        if (parts === reply) stream.close()
      },
    })
    return new Response(body)
  }
  net.answer = inParts(reply)
  expect(await main.read('aqhb/getIllegalMsgById', {}, { timeout: 300 })).toMatchObject({ ok: true })
  net.answer = inParts(reply.slice(0, 3))
  expect(await main.read('aqhb/getIllegalMsgById', {}, { timeout: 300 })).toMatchObject({ lost: true })
})

test('a form that is being sent for long is left only by who knows what he loses', async () => {
  await startApp({ page: 'service/aqhb/bgt' })
  await expect.element(screen().getByLabelText('厂区')).toHaveValue('液压支架厂区')
  net.answer = slowly(60_000)
  void main.change('aqhb/bginsert')
  await goBack()
  await goBack()
  expect(topWindow()?.id).toBe('service/aqhb/bgt')
  const now = performance.now()
  vi.spyOn(performance, 'now').mockImplementation(() => now + 20_000)
  await goBack()
  await expect.element(page.getByText('再按一次返回离开')).toBeVisible()
  expect(topWindow()?.id).toBe('service/aqhb/bgt')
  await goBack()
  expect(topWindow()).toBeUndefined()
  vi.restoreAllMocks()
})
