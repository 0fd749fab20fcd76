import type { Pages } from '@/phone/windows'

export default {
  'service/cgjh/serchplan': () => import('./PlanList.vue'),
  'service/cgjh/plan_detail': () => import('./PlanDetail.vue'),
  'service/cgjh/addplan': () => import('./PlanForm.vue'),
  'service/cgjh/suppliercheck': () => import('./SupplierList.vue'),
  'service/cgjh/tocheck': () => import('./SupplierReview.vue'),
} satisfies Pages
