/*
 * Maps page paths to the components for orders and payments, each behind a function, so that its
 * code is imported only when that function is called. Several paths share one component; where
 * they need other headings or a fixed rent, `page` pairs the import with those values.
 */
import { page, type Pages } from '@/phone/windows'
import type { PayType } from '../records'

/**
 * Builds an entry for one kind alone: `heading('4', text)` gives `{ headings: { 4: text } }`, and
 * the other kinds get no entry.
 */
const heading = (kind: PayType, text: string) => ({ headings: { [kind]: text } })
const own = () => import('./OrderForm.vue')
const onBehalf = () => import('./BehalfForm.vue')
const payment = () => import('./PaymentPage.vue')

export default {
  'service/Recharge': payment,
  'service/add-cashBusiness': own,
  'service/add-cashBusiness2': () => import('./OlderOrderForm.vue'),
  'service/add-surrender': onBehalf,
  'service/paymentHistory': () => import('./History.vue'),
  'service/xexj/Recharge': payment,
  'service/xexj/add-dormRent': page(own, heading('3', '补卡(内部)')),
  'service/xexj/add-employeecardN': page(own, heading('3', '补卡(内部)')),
  'service/xexj/add-wxcard': page(own, heading('4', '补卡（外协单位）')),
  'service/xexj/add-dormRentD': onBehalf,
  'service/xexj/add-employeecardDZ': page(onBehalf, heading('4', '代补卡(子公司)')),
  'service/leave/add-cashBusiness': page(own, { monthlyRent: 200 }),
} satisfies Pages
