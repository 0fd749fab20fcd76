import type { Pages } from '@/phone/windows'

export default {
  'count/report': () => import('./ReportViewer.vue'),
  'count/report-detail': () => import('./ReportDetail.vue'),
  'count/report-zjcs': () => import('./TenderEstimate.vue'),
} satisfies Pages
