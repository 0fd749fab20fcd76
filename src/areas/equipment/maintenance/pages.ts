import { page, type Pages } from '@/phone/windows'
import type { PageCell } from '@/ui/menus/MenuPage.vue'
import { menu } from '../menu'

const planQueries: PageCell[] = [
  { text: '定期保养', path: 'maintenance/period-query-plan', glyph: 'calendar' },
  { text: '计划保养', path: 'maintenance/precise-query-plan', glyph: 'wrench' },
]

// Planned (1) and periodic (2) maintenance share their pages.
const machineWork = () => import('./plans/MachineWork.vue')
const planList = () => import('./plans/PlanList.vue')
const planItems = () => import('./plans/PlanItems.vue')
const resultForm = () => import('./plans/ResultForm.vue')
const resultReview = () => import('./plans/ResultReview.vue')

export default {
  'service/equipment/check/czg-check': menu(
    '点检',
    { text: '点检', path: 'check/check_point' },
    { text: '列表', path: 'check/czg-check-list' },
    { text: '异常', path: 'exception/op_exception-list', window: 'op_exception-list', glyph: 'warning' },
  ),
  'service/equipment/check/check_point': () => import('./checks/CheckPage.vue'),
  'service/equipment/check/czg-check-list': () => import('./checks/CheckList.vue'),
  'service/equipment/check/detail': () => import('./checks/CheckDetail.vue'),
  'service/equipment/check/excep-check-list': () => import('./checks/AttentionList.vue'),

  'service/equipment/inspection/insp-gl': menu(
    '巡检',
    { text: '巡检', path: 'inspection/inspection' },
    { text: '列表', path: 'inspection/list' },
  ),
  'service/equipment/inspection/inspection': () => import('./patrols/FindingForm.vue'),
  'service/equipment/inspection/list': () => import('./patrols/MyFindings.vue'),
  'service/equipment/inspection/detail': () => import('./patrols/FindingDetail.vue'),
  'service/equipment/inspection/op_list': () => import('./patrols/MachineFindings.vue'),
  'service/equipment/inspection/op_detail': () => import('./patrols/HandlingForm.vue'),
  'service/equipment/inspection/op_inspection': () => import('./patrols/MachineLookUp.vue'),

  'service/equipment/maintenance/plan': menu(
    '保养',
    { text: '定期保养', path: 'maintenance/period-list', glyph: 'calendar' },
    { text: '计划保养', path: 'maintenance/precise-list', glyph: 'wrench' },
  ),
  'service/equipment/maintenance/plan-m': menu('保养', ...planQueries),
  'service/equipment/maintenance/plan-m-a': menu('保养', ...planQueries, {
    text: '调整申请',
    path: 'maintenance/apply',
    glyph: 'swap',
  }),
  'service/equipment/maintenance/plan-m-l': menu('保养', ...planQueries, {
    text: '申请批准',
    path: 'maintenance/apply-list',
  }),
  'service/equipment/maintenance/precise-list': page(machineWork, { type: 1 }),
  'service/equipment/maintenance/precise-query-plan': page(planList, { type: 1 }),
  'service/equipment/maintenance/plan-detail-list': page(planItems, { type: 1 }),
  'service/equipment/maintenance/main-detail': page(resultForm, { type: 1 }),
  'service/equipment/maintenance/main-detail-m': page(resultReview, { type: 1 }),
  'service/equipment/maintenance/period-list': page(machineWork, { type: 2 }),
  'service/equipment/maintenance/period-query-plan': page(planList, { type: 2 }),
  'service/equipment/maintenance/period-plan-detail-list': page(planItems, { type: 2 }),
  'service/equipment/maintenance/period-main-detail': page(resultForm, { type: 2 }),
  'service/equipment/maintenance/period-main-detail-m': page(resultReview, { type: 2 }),

  'service/equipment/maintenance/apply': () => import('./swaps/SwapForm.vue'),
  'service/equipment/maintenance/apply-list': () => import('./swaps/SwapList.vue'),
  'service/equipment/maintenance/apply-confirm': () => import('./swaps/SwapDecision.vue'),
  'service/equipment/maintenance/apply-detail': () => import('./plans/PlanDetail.vue'),
} satisfies Pages
