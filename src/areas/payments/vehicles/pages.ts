/*
 * Maps paths to the vehicle card pages, imported on demand. The application form and the deposit
 * payment each serve two paths, one under `service/xexj/`.
 */
import type { Pages } from '@/phone/windows'

const application = () => import('./ApplicationForm.vue')
const payment = () => import('./DepositPayment.vue')

export default {
  'service/add-crksq': application,
  'service/crksq-query': () => import('./ApplicationList.vue'),
  'service/add-crksqcw': () => import('./ParkingDecision.vue'),
  'service/crksqdetail': payment,
  'service/xexj/add-clcrk': application,
  'service/xexj/zf-clcrk': payment,
} satisfies Pages
