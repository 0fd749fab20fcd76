import { page, type Pages } from '@/phone/windows'

const auditList = () => import('./audits/AuditList.vue')
const audit = () => import('./audits/AuditForm.vue')
const responseList = () => import('./responses/ResponseList.vue')
const response = () => import('./responses/ResponseForm.vue')
const caseList = () => import('./cases/CaseList.vue')
const customerForm = () => import('./customers/CustomerForm.vue')
const binding = () => import('./bindings/BindingDetail.vue')
const picker = () => import('./PickerPage.vue')

export default {
  'service/aftersale/auditAndRepairList': page(auditList, { company: 'QX' }),
  'service/aftersale/auditYYAndRepairList': page(auditList, { company: 'YY' }),
  'service/aftersale/auditAndRepairHandle': page(audit, { company: 'QX' }),
  'service/aftersale/auditYYAndRepairHandle': page(audit, { company: 'YY' }),
  'service/aftersale/auditExceptionDetail': audit,
  'service/aftersale/auditAndRepairDetail': () => import('./audits/AuditedRequest.vue'),
  'service/aftersale/afterSalePersonChoose': page(picker, { of: 'engineers' }),

  'service/aftersale/warrantyBill-list': responseList,
  'service/aftersale/detail-warrantyBill': response,
  'service/aftersale/detail-warrantyBillYY': page(response, { hydraulic: true }),
  'service/aftersale/warrantyBill-list-xcjj': () => import('./responses/SolvedList.vue'),
  'service/aftersale/detail-warrantyBill-xcjj': () => import('./responses/SolvedRequest.vue'),

  'service/aftersale/lookupList': page(caseList, { levels: 'A,B,C' }),
  'service/aftersale/lookupListA': page(caseList, { levels: 'A' }),
  'service/aftersale/lookupListB': page(caseList, { levels: 'A,B' }),
  'service/aftersale/lookupListAll': () => import('./cases/RequestList.vue'),
  'service/aftersale/lookupDetail': () => import('./cases/CaseDetail.vue'),
  'service/aftersale/responseTimeStatistics': page(() => import('../CountsPage.vue'), {
    title: '响应时间统计',
    action: '/app/warrantyBill/responseTimeStatistics',
    subject: '响应时间',
    chartTitle: '反馈问题响应时间分析',
    kinds: ['一小时以内', '两小时以内', '三小时以内', '超过三小时'],
  }),

  'service/aftersale/customer-list': () => import('./customers/CustomerList.vue'),
  'service/aftersale/add-customer': customerForm,
  'service/aftersale/edit-customer': page(customerForm, { edits: true }),
  'service/aftersale/detail-customer': () => import('./customers/CustomerDetail.vue'),
  'service/aftersale/customerChoose': page(picker, { of: 'customers' }),
  'service/aftersale/customerHistory-list': () => import('./customers/SnapshotList.vue'),
  'service/aftersale/detail-customerHistory': () => import('./customers/SnapshotDetail.vue'),

  'service/aftersale/auditBinding': () => import('./bindings/BindingList.vue'),
  'service/aftersale/auditBindingHandle': page(binding, { decides: true }),
  'service/aftersale/auditBindingDetail': binding,
  'service/aftersale/bindContractChoose': page(picker, { of: 'contracts' }),
} satisfies Pages
