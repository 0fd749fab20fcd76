/*
 * Leads nine paths to one menu component. They match the keys of `menus` in `menus.ts`, so a new
 * menu needs both entries.
 */
import type { Pages } from '@/phone/windows'

const menu = () => import('./BusinessMenu.vue')

export default {
  'service/cashBusiness': menu,
  'service/surrender': menu,
  'service/refundAll': menu,
  'service/replaceRefundAll': menu,
  'service/xexj/dormBusiness': menu,
  'service/xexj/dormBusinessD': menu,
  'service/xexj/employeeCardBusiness': menu,
  'service/xexj/wxCardBusiness': menu,
  'service/xexj/carBusiness': menu,
} satisfies Pages
