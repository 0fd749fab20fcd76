import { watch } from 'vue'
import { framable, webAddress } from './frame'
import { openWindow } from '../windows'

export interface PaymentChannel {
  id: 'alipay' | 'wxpay'
  description: string
  /** Lets the user pay what the order string says; rejects with the channel's error code when he does not. */
  pay: (order: string) => Promise<void>
}

/** The cashier's page lies over the app and answers with `{ paid: true }` or `{ error }`; who leaves it has not paid. */
async function payAt(address: URL) {
  let paid = false
  let error = '已取消'
  const answer = (said: { paid?: unknown; error?: unknown }) => {
    paid = said.paid === true
    error = String(said.error || error)
  }
  // The keyboard of the field typed in last would cover half of it.
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  const cashier = openWindow(
    'cashier',
    { address, answer },
    { load: () => import('./CashierOverlay.vue'), fresh: true },
  )
  await new Promise((closed) => watch(() => cashier.closed, closed, { once: true, flush: 'sync' }))
  if (!paid) throw new Error(error)
}

const names = { wxpay: '微信支付', alipay: '支付宝支付' }

export const payment = {
  /**
   * The payment channels of this phone. A browser has none of its own: the page at `cashier` stands in for all, and
   * gets `channel` and `order` in its address.
   */
  getChannels: async (cashier: string): Promise<PaymentChannel[]> => {
    const address = webAddress(cashier)
    if (!address || !framable(address)) return []
    return Object.entries(names).map(([id, description]) => ({
      id: id as PaymentChannel['id'],
      description,
      pay(order) {
        const page = new URL(address)
        page.searchParams.set('channel', id)
        page.searchParams.set('order', order)
        return payAt(page)
      },
    }))
  },
}
