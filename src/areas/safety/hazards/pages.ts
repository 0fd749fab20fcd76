import { page, type Pages } from '@/phone/windows'

const report = () => import('./dangers/ReportForm.vue')
const dangers = () => import('./dangers/DangerList.vue')
const wizard = () => import('./permits/Application.vue')
const permit = () => import('./permits/PermitDetail.vue')

export default {
  'service/ehs/trouble-inter': report,
  'service/ehs/violation-inter': page(report, { violation: true }),
  'service/ehs/trouble-list': dangers,
  'service/ehs/my-trouble-list': page(dangers, { found: true }),
  'service/ehs/dangrectinfor': () => import('./dangers/Decision.vue'),
  'service/ehs/dangrectDetail': () => import('./dangers/DangerDetail.vue'),
  'service/ehs/shouldChangeDangrectinfor': () => import('./dangers/Rectification.vue'),
  'service/ehs/my-trouble-list-apply': () => import('./dangers/Appeal.vue'),
  'service/ehs/dangerTransfer': () => import('./dangers/Transfer.vue'),
  'service/ehs/applicationForExtension': () => import('./dangers/ExtensionForm.vue'),
  'service/ehs/Hidden-danger-extension-application': () => import('./dangers/ExtensionList.vue'),

  'service/ehs/highrisk-inter': wizard,
  'service/ehs/highrisk-trouble-list': () => import('./permits/WaitingPermits.vue'),
  'service/ehs/highRisk-verify': () => import('./permits/ReviewedPermits.vue'),
  'service/ehs/highrisk-Transfer': () => import('./permits/Approval.vue'),
  'service/ehs/highrisk-detail': page(permit, { voidable: true }),
  'service/ehs/highrisk-details': permit,
  'service/ehs/index': page(wizard, { earlier: true }),
  'service/ehs/highrisk-Transfer-old': () => import('./permits/EarlierApproval.vue'),

  'service/ehs/highRisk-list': () => import('./records/WorkList.vue'),
  'service/ehs/apply': () => import('./records/WorkForm.vue'),
  'service/ehs/highEducation': () => import('./records/WorkCheck.vue'),
} satisfies Pages
