import { page, type Pages } from '@/phone/windows'

const form = () => import('./reports/ReportForm.vue')
const view = () => import('./reports/ReportView.vue')
const audits = () => import('./reports/AuditList.vue')

export default {
  'service/aftersale/exceptionInfo-list': () => import('./reports/ReportList.vue'),
  'service/aftersale/add-exceptionInfo': form,
  'service/aftersale/edit-exceptionInfo': page(form, { stored: true }),
  'service/aftersale/detail-exceptionInfo': page(view, { title: '查看反馈单信息' }),

  'service/aftersale/auditExceptionList-manager': page(audits, { manager: true }),
  'service/aftersale/detail-exceptionAudit-manage': page(view, {
    title: '异常反馈审核',
    audit: { of: 'M', pass: 'N', reject: 'U' },
  }),
  'service/aftersale/auditExceptionList': audits,
  'service/aftersale/detail-exceptionAudit': page(view, {
    title: '异常反馈审批详情页',
    audit: { of: 'N', pass: 'Y', reject: 'F', last: true },
  }),

  'service/aftersale/add-backFactory': () => import('./returns/ReturnForm.vue'),
  'service/aftersale/backFactory-list': () => import('./returns/ShippingList.vue'),
  'service/aftersale/add-backtrans': () => import('./returns/ShippingForm.vue'),
  'service/aftersale/detail-backFactory': page(view, { title: '返厂发运信息', short: true }),

  'service/aftersale/oldFeedbackTableVindicate-list': () => import('./feedback/FeedbackList.vue'),
  'service/aftersale/detail-feedbackTableVindicate': () => import('./feedback/FeedbackDetail.vue'),
  'service/aftersale/edit-feedbackTableVindicate': () => import('./feedback/FeedbackForm.vue'),
  'service/aftersale/searchfeedbackTableVindicate': () => import('./feedback/OldOrderList.vue'),
  'count/shzlwtwh-list': () => import('./quality/QualityList.vue'),
  'count/shzlwtwh-detail': () => import('./quality/QualityForm.vue'),
  'service/aftersale/questionTypeStatistics': page(() => import('../CountsPage.vue'), {
    title: '问题类型统计',
    action: '/app/ExceptionInfo/getQuestionTypeStatistics',
    subject: '问题类型',
    chartTitle: '异常反馈问题类型分析',
    kinds: [
      ['立柱', '立柱类'],
      ['千斤顶', '千斤顶类'],
      ['结构件', '结构件类'],
      '液压系统',
      '镀层问题',
      '连接件(连接头、销轴)',
      '运输(损坏、丢失、缺件)',
      '其他',
    ],
  }),
} satisfies Pages
