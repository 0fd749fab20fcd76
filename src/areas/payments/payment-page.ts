import { form } from '@/core/backends'
import { useWindow } from '@/phone/windows'
import type { PaymentParams } from './records'

interface Order extends Omit<PaymentParams, 'cdata' | 'money' | 'created'> {
  money: string | number
  fields: Record<string, unknown>
}

/** Opens the payment page for an order; each of the two sets of pages has its own. */
export function usePaymentPage() {
  const { self, open } = useWindow()
  const path = self.path.startsWith('service/xexj/') ? 'service/xexj/Recharge' : 'service/Recharge'
  const created: PaymentParams['created'] = new Map()
  return ({ fields, money, ...order }: Order, fresh = true) =>
    open(path, { ...order, money: String(money), cdata: form(fields).toString(), created }, { id: 'Recharge', fresh })
}
/** With this title, the payment page pays an existing order. */
export const vehicleDeposit = '车辆出入卡押金'
