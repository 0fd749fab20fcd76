import type { Company } from '../../company'
import feedback from './feedback'
import reports from './reports'
import returns from './returns'

export default (company: Company) => {
  for (const part of [reports, returns, feedback]) part(company)

  const cell = (page: string, text: string, roles: string[], id = page) =>
    company.menu('service', { id, text, group: '售后服务', url: `service/aftersale/${page}`, roles })
  cell('exceptionInfo-list', '异常列表', ['service'])
  cell('auditExceptionList', '异常反馈审核', ['manager'], 'yhfksh')
  cell('auditExceptionList-manager', '异常反馈审核', ['areaManager'], 'yhfksh')
  cell('backFactory-list', '返厂发运', ['store'])
  cell('oldFeedbackTableVindicate-list', '反馈单维护', ['factory', 'purchase'])
  cell('questionTypeStatistics', '问题类型统计', ['service', 'areaManager', 'manager'])
  const url = 'count/shzlwtwh-list'
  company.menu('query', { id: url, text: '质量问题维护', group: '项目与质量', url, roles: ['manager'] })
}
