import type { Pages } from '@/phone/windows'

export default {
  'approve/approve-bid-bidManage-l-z-z-j-list': () => import('./StepList.vue'),
  'approve/approve-bid-bidManage-l-z-z-j-details': () => import('./StepDecision.vue'),
} satisfies Pages
