import type { Pages } from '@/phone/windows'

export default {
  'count/htcx': () => import('./ContractQuery.vue'),
  'count/huikuan': () => import('./CollectionQuery.vue'),
  'count/yingshou': () => import('./ReceivableQuery.vue'),
} satisfies Pages
