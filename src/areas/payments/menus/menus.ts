/*
 * Defines the payment menus by path, each as a tuple with the title first and its cells after it.
 * The cells of both sets of pages are built by `cell`; `second` only puts `xexj/` before the name.
 * `forMyself` and `forColleague` are called here just to fix the payment type: each returns a
 * function, and the employee is requested only when that function runs. It yields undefined if no
 * employee is found, so there are then no parameters for an order.
 */
import { forColleague, forMyself } from '../orders/look-ups'
import type { PageCell } from '@/ui/menus/MenuPage.vue'
import { innerCard, outerCard, rent } from '../records'

/**
 * The path "xexj/add-dormRent" becomes "service/xexj/add-dormRent", with its last segment
 * "add-dormRent" as `window`. The text doubles as the key, so two cells with the same text in one
 * menu would share a key.
 */
const cell = (text: string, path: string, params?: PageCell['params'], glyph?: PageCell['glyph']): PageCell => ({
  key: text,
  text,
  path: `service/${path}`,
  window: path.split('/').pop(),
  params,
  glyph,
})
/** An entry of the second set of pages, which has a copy of each form. */
const second = (text: string, name: string, ...rest: [PageCell['params']?, PageCell['glyph']?]) =>
  cell(text, `xexj/${name}`, ...rest)

/** Titles and entries of the menus by their paths. */
export const menus: Record<string, [title: string, ...cells: PageCell[]]> = {
  'service/cashBusiness': [
    '现金业务',
    cell('房租续交', 'add-cashBusiness', forMyself(rent)),
    cell('车辆出入卡申请', 'add-crksq', {}, 'car'),
    cell('补卡(内部员工)', 'add-cashBusiness', forMyself(innerCard)),
    cell('补卡(外协单位)', 'add-cashBusiness', forMyself(outerCard)),
    cell('车辆出入卡支付', 'crksqdetail'),
  ],
  'service/surrender': [
    '代缴业务',
    cell('代交房租', 'add-surrender', forColleague(rent)),
    cell('代补卡(内部)', 'add-surrender', forColleague(innerCard)),
    cell('代补卡(外部)', 'add-surrender', forColleague(outerCard)),
  ],
  'service/refundAll': [
    '退款申请',
    cell('宿舍押金退款', 'checkout'),
    cell('车辆出入卡退款', 'ClcrkRefund'),
    cell('补卡退款', 'BKRefund'),
    cell('宿舍押金退至银行卡', 'sxtkByBank'),
  ],
  // Vehicle cards have no refund on behalf of a colleague.
  'service/replaceRefundAll': [
    '代办退款',
    cell('代退宿舍押金', 'checkoutRep'),
    cell('代退补卡费', 'BKRefundReplace'),
    cell('代退宿舍押金至银行卡', 'checkoutBankRep'),
  ],
  'service/xexj/dormBusiness': [
    '宿舍业务',
    second('房租续交', 'add-dormRent', forMyself(rent)),
    second('代交房租', 'add-dormRentD', forColleague(rent)),
    second('押金退款', 'refund-dormApp'),
    second('押金退至银行卡', 'refund-dormXj'),
  ],
  'service/xexj/dormBusinessD': [
    '代办宿舍业务',
    second('代退押金', 'refund-dormDApp'),
    second('代退押金至银行卡', 'refund-dormDXj'),
  ],
  'service/xexj/employeeCardBusiness': [
    '员工卡业务',
    second('补卡', 'add-employeecardN', forMyself(innerCard)),
    second('代补卡', 'add-employeecardDZ', forColleague(innerCard)),
    second('代补卡(子公司)', 'add-employeecardDZ', forColleague(outerCard)),
    second('补卡退款', 'refund-employeecardN'),
    second('代退补卡费', 'refund-employeecardDZ'),
  ],
  'service/xexj/wxCardBusiness': [
    '外协单位卡业务',
    second('补卡', 'add-wxcard', forMyself(outerCard)),
    second('补卡退款', 'refund-wxcard'),
  ],
  'service/xexj/carBusiness': [
    '车辆出入卡业务',
    second('申请', 'add-clcrk', {}, 'car'),
    second('支付押金', 'zf-clcrk'),
    second('退卡退款', 'refund-clcrk'),
  ],
}
