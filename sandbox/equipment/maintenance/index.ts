import type { Company } from '../../company'
import { roleCodes } from '../machines'
import { cell } from '../rules'
import { checks } from './checks'
import { findings } from './findings'
import { plans } from './plans'
import { swaps } from './swaps'

export default (company: Company) => {
  for (const answer of [checks, findings, plans, swaps]) answer(company)
  company.menu(
    'service',
    cell('点检', 'check/czg-check'),
    cell('异常点检', 'check/excep-check-list', roleCodes),
    cell('巡检', 'inspection/insp-gl', roleCodes),
    cell('巡检问题', 'inspection/op_list', ['worker']),
    cell('扫码查设备', 'inspection/op_inspection', ['worker']),
    cell('设备保养', 'maintenance/plan', ['worker']),
    cell('保养管理', 'maintenance/plan-m-a', ['gqzg']),
    cell('保养确认', 'maintenance/plan-m', ['wxzr', 'sbzg']),
    cell('保养审批', 'maintenance/plan-m-l', ['plantManage', 'sbbz']),
  )
}
