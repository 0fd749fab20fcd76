import { page, type Pages } from '@/phone/windows'

const report = (report: string) => page(() => import('./SupplyReport.vue'), { report })

export default {
  'approve/gxgsdayreport': report('salesDay'),
  'count/gxgsdayreport': report('salesDay'),
  'count/gxcgzqreport': report('purchaseCycle'),
  'count/gxhelylreport': report('fulfilment'),
  'count/gxhtmxreport': report('contracts'),
  'count/gxinforeport': report('overview'),
  'count/gxinforeportdetail': () => import('./CustomerSales.vue'),
  'count/gxjzjgreport': report('benchmarkPrices'),
  'count/gxjzjgdetailreport': () => import('./PriceDetails.vue'),
  'count/gxkykcreport': report('stock'),
  'count/gxzjphreport': report('funds'),
  'count/gxzyphreport': report('resources'),
} satisfies Pages
