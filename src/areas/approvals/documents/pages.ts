import { page, type Pages } from '@/phone/windows'
import type { LineKind, TableKind } from './documents'

const lines = (kind: LineKind) => page(() => import('./DocumentLines.vue'), { kind })
const table = (kind: TableKind) => page(() => import('./DocumentTable.vue'), { kind })

export default {
  'approve/approve-audit_trans-detail': lines('audit_trans'),
  'approve/approve-bb-detail': lines('bb'),
  'approve/approve-buy-detail': lines('buy'),
  'approve/approve-fyht-detail': lines('fyht'),
  'approve/approve-item-detail': lines('item'),
  'approve/approve-pack_bill-detail': lines('pack_bill'),
  'approve/approve-wage_gz1-detail': lines('wage_gz1'),
  'approve/approve-wlhsj-detail': lines('wlhsj'),
  'approve/approve-wwhtqp-detail': lines('wwhtqp'),
  'approve/approve-xsht-detail': lines('xsht'),
  'approve/approve-fydsh-detail': lines('fydsh'),
  'approve/approve-transport-head-detail': lines('transport-head'),
  'approve/approve-contract-detail': lines('contract'),
  'approve/approve-mat_out-detail': lines('mat_out'),
  'approve/approve-chaoe-detail': table('chaoe'),
  'approve/approve-htbg-detail': table('htbg'),
  'approve/approve-zqzy-detail': table('zqzy'),
  'approve/approve-contractbg-detail': table('contractbg'),
  'approve/approve-supplybg-detail': table('supplybg'),
  'approve/approve-fxpg-yc-detail': () => import('./ScoreTable.vue'),
  'approve/wlcl-img-detail': () => import('./VehiclePictures.vue'),
  'approve/approve-zjcs-detail': () => import('./CostEstimate.vue'),
} satisfies Pages
