import type { Pages } from '@/phone/windows'

export default {
  'count/house-sort': () => import('./WarehouseStock.vue'),
  'count/dataAnalysis': () => import('./WarehouseChart.vue'),
  'count/bom-info': () => import('./BomExpansion.vue'),
  'count/bom-info-sub': () => import('./MaterialPicker.vue'),
  'count/fixtures': () => import('./KittingByDate.vue'),
  'count/fixtures1': () => import('./KittingByOrder.vue'),
  'count/fixtures-detail': () => import('./KittingParts.vue'),
  'count/fixtures-detail1': () => import('./KittingDays.vue'),
  'count/threePrincipalInfo': () => import('./MaterialStock.vue'),
  'count/zcmx': () => import('./MaterialClass.vue'),
} satisfies Pages
