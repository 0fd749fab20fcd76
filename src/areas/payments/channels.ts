import { shallowRef } from 'vue'
import { main } from '@/core/backends'
import { cashier } from '@/core/settings'
import { alert } from '@/phone/dialogs'
import { payment, type PaymentChannel } from '@/phone/outside/payment'
import { useWindow } from '@/phone/windows'

export const orderFailure = '获取订单信息失败！'

/** The phone's payment channels, and what leads an order through one of them. */
export function useChannels() {
  const { self } = useWindow()
  const channels = shallowRef<PaymentChannel[]>([])
  const listed = payment.getChannels(cashier).then(
    (found) => void (channels.value = found),
    (error) => void alert(`获取支付通道失败：${error.message}`),
  )

  /** Waits for the list of channels and returns this one. If the phone does not have it, a message says so. */
  async function find(id: PaymentChannel['id'], name: string) {
    await listed
    const channel = channels.value.find((one) => one.id === id)
    if (!channel) void alert(`本机暂不支持${name}`)
    return channel
  }
  /** The order string for the channel, which is passed on unchanged, even if it is empty. */
  async function orderString(action: string, fields: Record<string, string> = {}, failure = orderFailure) {
    const reply = await main.read(action, fields, {
      reply: 'text',
      success: () => true,
      timeout: false,
      waiting: false,
      failure: failure ? () => alert(failure) : false,
    })
    // A user who has left the page pays the same order when he comes back.
    return reply.ok && !self.closed ? (reply.body as string) : undefined
  }
  /** Whether the user has paid, after he has read the message; undefined if that is unknown. */
  async function handOver(channel: PaymentChannel, order: string) {
    const [paid, outcome] = await channel.pay(order).then(
      (paid) =>
        paid
          ? ([true, '支付成功！'] as const)
          : ([undefined, '没有收到支付结果。如已付款，请先在缴费记录中核对，不要重复支付'] as const),
      (error: Error) => [false, `支付失败：${error.message}`] as const,
    )
    // All pages have closed at once: another user, or a logout.
    if (self.closed) return
    await alert(outcome)
    return paid
  }
  return { channels, find, orderString, handOver }
}
