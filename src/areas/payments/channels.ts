import { shallowRef } from 'vue'
import { main } from '@/core/backends'
import { cashier } from '@/core/settings'
import { alert } from '@/phone/dialogs'
import { payment, type PaymentChannel } from '@/phone/outside/payment'
import { useWindow } from '@/phone/windows'

export const orderFailure = '获取订单信息失败！'

/** The phone's payment channels, and how an order is paid with them. */
export function useChannels() {
  const { self } = useWindow()
  const channels = shallowRef<PaymentChannel[]>([])
  const listed = payment.getChannels(cashier).then(
    (found) => void (channels.value = found),
    (error) => void alert(`获取支付通道失败：${error.message}`),
  )

  /** Returns a channel; if the phone does not have it, the user is told. */
  async function find(id: PaymentChannel['id'], name: string) {
    await listed
    const channel = channels.value.find((one) => one.id === id)
    if (!channel) void alert(`本机暂不支持${name}`)
    return channel
  }
  /** Loads the order string for a channel, which can be empty. */
  async function orderString(action: string, fields: Record<string, string> = {}, failure = orderFailure) {
    const reply = await main.read(action, fields, {
      reply: 'text',
      success: () => true,
      timeout: false,
      waiting: false,
      failure: failure ? () => alert(failure) : false,
    })
    // If the user has left the page, he pays the same order when he returns.
    return reply.ok && !self.closed ? (reply.body as string) : undefined
  }
  /** Opens a channel. Returns whether the user has paid, or undefined if that is unknown. */
  async function handOver(channel: PaymentChannel, order: string) {
    const [paid, outcome] = await channel.pay(order).then(
      (paid) =>
        paid
          ? ([true, '支付成功！'] as const)
          : ([undefined, '没有收到支付结果。如已付款，请先在缴费记录中核对，不要重复支付'] as const),
      (error: Error) => [false, `支付失败：${error.message}`] as const,
    )
    // Closed by a logout, or by the login of another user.
    if (self.closed) return
    await alert(outcome)
    return paid
  }
  return { channels, find, orderString, handOver }
}
