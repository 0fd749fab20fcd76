import type { Pages } from '@/phone/windows'

export default {
  'service/yqxg/add-fzsq': () => import('./ReturnForm.vue'),
  'service/yqxg/add-yqqkStatistics': () => import('./HealthForm.vue'),
} satisfies Pages
