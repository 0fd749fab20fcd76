import type { Company } from '../../company'
import { dangers } from './dangers'
import { permits } from './permits'
import { records } from './records'

export default (company: Company) => {
  for (const part of [dangers, permits, records]) part(company)

  const cells = (group: string, roles: string[] | undefined, ...rows: [text: string, page: string, id?: string][]) =>
    rows.forEach(([text, page, id]) => {
      const url = `service/ehs/${page}`
      company.menu('service', { id: id ?? url, text, group, url, roles })
    })
  cells(
    '双重预防',
    undefined,
    ['隐患录入', 'trouble-inter'],
    ['违章录入', 'violation-inter'],
    ['我负责的隐患', 'trouble-list', 'WFZYH'],
    ['我发现的隐患', 'my-trouble-list'],
    ['高危作业申请', 'highrisk-inter'],
    ['我的高危作业', 'highrisk-trouble-list', 'WDGWZF'],
    ['高危申请(旧版)', 'index'],
    ['高危作业记录', 'highRisk-list'],
  )
  cells(
    '安全管理',
    ['safety', 'safetyHead', 'manager'],
    ['高危作业审核', 'highRisk-verify'],
    ['延期整改的隐患', 'Hidden-danger-extension-application'],
  )
}
