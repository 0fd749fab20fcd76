import { page, type Pages } from '@/phone/windows'

export default {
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
