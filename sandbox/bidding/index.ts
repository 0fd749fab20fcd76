/*
 * Registers the bidding area with a company: approval cells first, then the routes and actions of
 * each part, and last the procurement menu entries.
 */
import { approvalCell } from '../approvals/flow'
import type { Company } from '../company'
import { publicFiles } from './bidders'
import { procurementPlans } from './plans'
import { projectRecords } from './projects'
import { tenderSteps } from './steps'
import { supplierDesk } from './supplier-desk'
import { workflow } from './tasks'

export default (company: Company) => {
  approvalCell(company, 'apply', '供应商报名', '招标投标')
  approvalCell(company, 'bail', '投标保证金', '招标投标')
  approvalCell(company, 'project', '招标项目', '招标投标')
  for (const part of [workflow, projectRecords, publicFiles, tenderSteps, procurementPlans, supplierDesk]) part(company)

  // The address doubles as the menu id, so page names must differ; 'addplan' becomes
  // service/cgjh/addplan.
  const cell = (page: string, text: string) => {
    const url = `service/cgjh/${page}`
    company.menu('service', { id: url, text, group: '招标采购', url, roles: ['purchase', 'manager'] })
  }
  cell('serchplan', '采购计划')
  cell('addplan', '新增采购计划')
  cell('suppliercheck', '供应商审核')
}
