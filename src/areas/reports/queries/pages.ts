import type { Pages } from '@/phone/windows'

export default {
  'count/zgkh': () => import('./ManagerAssessment.vue'),
  'count/gongjiao': () => import('./BusLine.vue'),
  'count/share': () => import('./ShareQuote.vue'),
  'count/test': () => import('./TestTable.vue'),
  'count/zbap': () => import('./TenderPlan.vue'),
  'count/homeworkreport': () => import('./JobLog.vue'),
} satisfies Pages
