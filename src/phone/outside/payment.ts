import { watch } from 'vue'
import { framable, webAddress } from './frame'
import { closeKeyboard } from '../screen/keyboard'
import { openWindow } from '../windows'

export interface PaymentChannel {
  id: 'alipay' | 'wxpay'
  description: string
  /**
   * Lets the user pay an order. False if he has left before the result was known: he may have paid. Rejects with the
   * channel's error code.
   */
  pay: (order: string) => Promise<boolean>
}

/** Opens the cashier's page over the app; it answers with a message `{ paid: true }` or `{ error }`. */
async function payAt(address: URL) {
  let said: { paid?: unknown; error?: unknown } = {}
  const answer = (told: typeof said) => (said = told)
  closeKeyboard()
  const cashier = openWindow(
    'cashier',
    { address, answer },
    { load: () => import('./CashierOverlay.vue'), fresh: true },
  )
  await new Promise((closed) => watch(() => cashier.closed, closed, { once: true, flush: 'sync' }))
  if (said.paid === true) return true
  if (said.error) throw new Error(String(said.error))
  return false
}

const names = { wxpay: '微信支付', alipay: '支付宝支付' }

export const payment = {
  /**
   * The available payment channels. In a browser, the page at `cashier` handles all of them; it gets `channel` and
   * `order` as query parameters.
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
