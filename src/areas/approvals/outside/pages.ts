import { page, type Pages } from '@/phone/windows'
import type { SystemName } from './systems'

const list = (system: SystemName) => page(() => import('./OutsideList.vue'), { system })

export default {
  'service/oa-approve-list': list('oa'),
  'service/travel-approve-list': list('travel'),
  'service/zhzj-approve-list': list('funds'),
  'service/vyb-bills-list': () => import('./BillList.vue'),
  'service/vyb-dj-detail': () => import('./BillPage.vue'),
} satisfies Pages
