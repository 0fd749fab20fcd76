import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { payment } from '@/phone/outside/payment'
import { startApp } from '../app'

/** Starts a payment; returns its result, and a function that sends messages as the cashier's page. */
async function handOver(cashier: string) {
  await startApp({ page: () => null })
  const [, alipay] = await payment.getChannels(cashier)
  const outcome = alipay!.pay('a=1&b=2').then(
    (paid) => (paid ? 'paid' : 'unknown'),
    (error: Error) => error.message,
  )
  const frame = page.getByTitle('支付', { exact: true })
  await expect.element(frame).toBeInTheDocument()
  const { src, contentWindow, sandbox } = frame.element() as HTMLIFrameElement
  const say = (data: unknown, origin: string, source: Window | null = contentWindow) =>
    dispatchEvent(new MessageEvent('message', { data, origin, source }))
  return { outcome, src: new URL(src), rights: [...sandbox], say }
}

test("only the cashier's own page can say that an order is paid", async () => {
  const { outcome, src, say, rights } = await handOver('https://cashier.example/pay?shop=7')
  expect(Object.fromEntries(src.searchParams)).toEqual({ shop: '7', channel: 'alipay', order: 'a=1&b=2' })
  expect(rights).toContain('allow-same-origin')
  say({ paid: true }, 'https://evil.example')
  say({ paid: true }, 'https://cashier.example', window)
  say({ ready: true }, 'https://cashier.example')
  say({ error: 6001 }, 'https://cashier.example')
  expect(await outcome).toBe('6001')
})

test('a cashier on our own origin gets no access to the app, and who leaves it may have paid', async () => {
  const { outcome, rights } = await handOver(`${location.origin}/outside/cashier`)
  expect(rights).not.toContain('allow-same-origin')
  await page.getByRole('button', { name: '返回' }).click()
  expect(await outcome).toBe('unknown')
  expect(await payment.getChannels('')).toEqual([])
})
