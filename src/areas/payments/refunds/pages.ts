/*
 * Maps paths to the refund pages. Four components serve nearly all of them: each helper pairs one
 * with the name of an application or an office, and that name selects the definition to use. The
 * names are typed by the keys of `applications` and `offices`, so renaming a key there makes the
 * type check fail here until the map follows.
 */
import { page, type Pages } from '@/phone/windows'
import type { ApplicationName } from './applications'
import type { OfficeName } from './decisions'

const own = (application: ApplicationName) => page(() => import('./OwnApplication.vue'), { application })
const onBehalf = (application: ApplicationName) => page(() => import('./BehalfApplication.vue'), { application })
const list = (office: OfficeName) => page(() => import('./RefundList.vue'), { office })
const decision = (office: OfficeName) => page(() => import('./RefundDecision.vue'), { office })

/**
 * Several paths may choose the same definition: `refund-employeecardDZ` and `refund-wxcard` both
 * use `cardOnBehalf`, so a change to it affects both. The paths with `decision` end in the `page`
 * of their office.
 */
export default {
  'service/checkout': own('deposit'),
  'service/BKRefund': own('card'),
  'service/ClcrkRefund': own('vehicle'),
  'service/sxtkByBank': own('depositToCard'),
  'service/xexj/refund-dormApp': own('deposit'),
  'service/xexj/refund-employeecardN': own('card'),
  'service/xexj/refund-clcrk': own('vehicle'),
  'service/xexj/refund-dormXj': own('depositToCard'),

  'service/checkoutRep': onBehalf('depositOnBehalf'),
  'service/BKRefundReplace': onBehalf('cardOnBehalf'),
  'service/ClcrkRefundRep': onBehalf('vehicleOnBehalf'),
  'service/checkoutBankRep': onBehalf('depositToCardOnBehalf'),
  'service/checkoutReplace': onBehalf('olderDepositOnBehalf'),
  'service/xexj/refund-dormDApp': onBehalf('depositOnBehalf'),
  'service/xexj/refund-dormDXj': onBehalf('depositToCardOnBehalf'),
  'service/xexj/refund-employeecardDZ': onBehalf('cardOnBehalf'),
  'service/xexj/refund-wxcard': onBehalf('cardOnBehalf'),

  'service/checkoutTable': list('dormitory'),
  'service/CrkRefundTable': list('vehicles'),
  'service/XXZX-BKRefundTable': list('cards'),
  'service/BKRefundTable': list('finance'),
  'service/checkoutConfirm': decision('dormitory'),
  'service/CrkoutConfirm': decision('vehicles'),
  'service/XXZX-checkoutConfirm': decision('cards'),
  'service/financeConfirm': decision('finance'),
  'service/tkcxByBank': () => import('./RefundStatus.vue'),
} satisfies Pages
