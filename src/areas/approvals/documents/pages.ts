import type { Pages } from '@/phone/windows'

export default {
  'approve/approve-zjcs-detail': () => import('./CostEstimate.vue'),
} satisfies Pages
