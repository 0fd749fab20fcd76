import { page, type Pages } from '@/phone/windows'
import type { Variant } from './records'
import type { Kind } from './workflows'

const tasks = (kind: Kind) => page(() => import('./TaskList.vue'), { kind })
const project = (variant: Variant) => page(() => import('./ProjectDecision.vue'), { variant })

export default {
  'approve/approve-bid-apply-list': tasks('apply'),
  'approve/approve-bid-apply-detail': () => import('./RegistrationDecision.vue'),
  'approve/approve-bid-supplier-info': () => import('./SupplierDetail.vue'),
  'approve/approve-bid-bail-list': tasks('bail'),
  'approve/approve-bid-bail-detail': () => import('./DepositDecision.vue'),
  'approve/approve-bid-project-list': tasks('project'),
  'approve/approve-bid-project-d07': project('d07'),
  'approve/approve-bid-project-d1': project('d1'),
  'approve/approve-bid-project-d2345': project('d2345'),
  'approve/approve-bid-project-dother': project('dother'),
  'approve/approve-project-notice-detail': () => import('./ProjectNotice.vue'),
  'approve/approve-project-cgxx-detail': () => import('./PurchaseItems.vue'),
  'approve/approve-project-supplier-info': () => import('./ProjectSuppliers.vue'),
} satisfies Pages
