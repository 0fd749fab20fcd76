/*
 * Registers the handlers of the repair pages on a company and adds their menu entries, each with
 * the roles it is meant for.
 */
import type { Company } from '../../company'
import bindings from './bindings'
import customers from './customers'
import mine from './mine'
import requests from './requests'
import times from './times'

export default (company: Company) => {
  for (const part of [requests, times, customers, bindings, mine]) part(company)

  // The id defaults to the page name. The three audit entries pass their own, because the badges
  // in `requests` and `bindings` are registered under `bxsh`, `yybxsh` and `BDSH`; both sides must
  // change together.
  const cell = (page: string, text: string, roles: string[], id = page) =>
    company.menu('service', { id, text, group: '售后服务', url: `service/aftersale/${page}`, roles })
  const office = ['areaManager', 'hydraulic', 'manager']
  cell('auditAndRepairList', '报修审核', ['areaManager'], 'bxsh')
  cell('auditYYAndRepairList', '报修审核(液压)', ['hydraulic'], 'yybxsh')
  cell('auditBinding', '绑定审核', ['areaManager'], 'BDSH')
  cell('warrantyBill-list', '响应列表', ['service'])
  cell('warrantyBill-list-xcjj', '现场解决', ['service', ...office])
  cell('lookupList', '有效反馈', ['service', ...office])
  cell('lookupListA', '有效反馈(A)', ['manager'])
  cell('lookupListB', '有效反馈(AB)', ['manager', 'factory'])
  cell('lookupListAll', '反馈单(全部)', office)
  cell('responseTimeStatistics', '响应时间统计', office)
  cell('customer-list', '客户列表', ['service', 'areaManager'])
}
