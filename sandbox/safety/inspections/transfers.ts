import type { Transfer } from '@/areas/safety/inspections/transfers/transfer'
import { bare, type Company } from '../../company'
import { unit } from '../../shared/departments'
import { denied, deny, done, nameOf } from '../common'
import { inspections, tabOf, waitingTransfer } from './records'

const log = 'app/ehs/ehsInspectionLog'
/** The units whose people inspect. */
const offered = ['10400101', '104001', '1080']

export function transfers(company: Company) {
  const { safety, employee, people } = company
  const candidates = (deptId = '') =>
    people.filter(
      ({ unitId, employeeNo }) => offered.includes(deptId) && unitId === deptId && employeeNo !== employee(),
    )

  for (const base of [log, 'app/highRiskRecord']) {
    safety(`${base}/queryManagerDept/:id`, () =>
      bare(offered.map((deptId) => ({ deptId, deptName: unit(deptId)!.name }))),
    )
    safety(`${base}/queryManagerUser/:task/:dept`, (_, { path }) =>
      bare(candidates(path.dept).map(({ employeeNo, name }) => ({ userId: employeeNo, userName: name }))),
    )
  }

  safety(`${log}/inspectionTransfer`, ({ inspectionUserId: to = '', inspectionLogId, subDeptId: deptId = '' }) => {
    const { tasks, transfers } = inspections(company)
    const task = tasks.find(({ id, inspector }) => id === inspectionLogId && inspector === employee())
    if (!task) return deny('该任务不是您的巡检任务')
    if (!candidates(deptId).some(({ employeeNo }) => employeeNo === to)) return deny('该人员不能接收此任务')
    if (waitingTransfer(company, task)) return deny('该任务正在转移审核中')
    if (task.checkDate || (task.risk && tabOf(company, task) === 3)) return deny('该任务已结束或已逾期')
    const auditId = `ZY${101 + transfers.length}`
    transfers.unshift({ auditId, task, from: task.inspector, to, deptId, auditor: '10006', state: 1 })
    return done()
  })

  safety(`${log}/getAuditList/:user/:state/:from/:to`, (_, { path }) => {
    const list = inspections(company)
      .transfers.filter(({ auditor, state }) => auditor === employee() && state === Number(path.state))
      .slice(Number(path.from), Number(path.to))
      .map(({ auditId, task, from, to, deptId }): Transfer => ({
        auditId,
        riskName: task.risk?.riskName ?? task.permit!.highRiskCode,
        rName: nameOf(from),
        rdeptName: unit(task.deptId)?.name,
        shiftName: nameOf(to),
        deptName: unit(deptId)?.name,
        checkDeadline: task.deadline,
      }))
    return bare({ code: 0, list })
  })

  function decide({ auditId, reason }: Record<string, string>, state: number) {
    const transfer = inspections(company).transfers.find((one) => one.auditId === auditId)
    if (transfer?.auditor !== employee()) return denied()
    if (transfer.state !== 1) return deny('该转移已被处理，请刷新列表')
    Object.assign(transfer, { state, reason })
    // A permit's task that was finished meanwhile stays with its inspector.
    if (state === 2 && !transfer.task.checkDate) transfer.task.inspector = transfer.to
    return done()
  }
  safety(`${log}/auditConsent/:user/:auditId`, (_, { path }) => decide(path, 2))
  safety(`${log}/refuse/:user/:auditId/:reason`, (_, { path }) => decide(path, 3))
}
