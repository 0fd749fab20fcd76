/*
 * Maps page paths to components behind dynamic imports. The outside platforms share one component
 * and differ only in title, address parameter and, for three of them, the path of a list.
 */
import { page, type Pages } from '@/phone/windows'

const outside = (title: string, parameter: string, list?: string) =>
  page(() => import('./OutsidePage.vue'), { title, parameter, list })

export default {
  codeValidate: () => import('./CodePage.vue'),
  'app-yhxy': outside('用户协议及隐私政策', 'clptUrl'),
  'my/accountbook-switch': () => import('./AccountBookSwitch.vue'),
  webview_oa: outside('OA平台', 'oaptUrl', 'service/oa-approve-list'),
  webview_travel: outside('差旅平台', 'clptUrl', 'service/travel-approve-list'),
  webview_ykt: outside('一卡通平台', 'yktPTUrl'),
  webview_zhzj: outside('资金平台', 'zhzjPTUrl', 'service/zhzj-approve-list'),
} satisfies Pages
