/*
 * Loads the loan and tender views on demand; only `bond` distinguishes the two pages that share
 * `application`.
 */
import { page, type Pages } from '@/phone/windows'

const application = () => import('./LoanForm.vue')

export default {
  'service/jiekuan': application,
  'service/jiekuan1': page(application, { bond: true }),
  'service/bidcon': () => import('./BillList.vue'),
  'service/bidcon-sub': () => import('./RepaymentList.vue'),
} satisfies Pages
