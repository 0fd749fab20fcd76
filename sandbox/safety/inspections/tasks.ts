import type { Item, Task as TaskRow, TaskCounts, TaskSheet, WholeTask } from '@/areas/safety/inspections/tasks/records'
import { dayTime } from '@/core/clock'
import { bare, type Company, type Row } from '../../company'
import { denied, deny, done, nameOf, officerOf, photosFit, placeOf, timeIn } from '../common'
import { faultOf, fileDanger } from '../dangers'
import { classId } from '../dictionaries'
import { risksOf } from '../risks'
import { inspections, tabOf, type Task, waitingTransfer } from './records'

const log = 'app/ehs/ehsInspectionLog'

export function tasks(company: Company) {
  const { safety, employee, badge, now } = company
  const taskOf = (id?: string) => inspections(company).tasks.find((task) => task.id === id)
  const own = (id?: string) => [taskOf(id)].find((task) => task?.inspector === employee())
  const notHis = () => deny('该任务不是您的巡检任务')

  function row(task: Task): TaskRow {
    const { id, risk, permit, deptId } = task
    const place = placeOf(deptId)
    const transfer = waitingTransfer(company, task)
    const common = {
      inspectionUserName: nameOf(task.inspector),
      checkDeadline: task.deadline,
      checkDate: task.checkDate,
      astatus: transfer ? 1 : null,
      receiveName: nameOf(transfer?.auditor),
    }
    if (!risk)
      return {
        ...common,
        highriskLogId: id,
        highriskTaskId: permit!.id,
        highRiskCode: permit!.highRiskCode,
        deptName: place.deptName,
        auditStatus: common.astatus,
        highRiskcompanyId: place.companyId,
        highRiskfactoryId: place.factoryId,
        highRiskdeptId: deptId,
      }
    return {
      ...common,
      inspectionLogId: id,
      riskId: risk.riskId,
      riskName: risk.riskName,
      safety: risk.safety,
      assetsNo: risk.assetsNo,
      riskComponey: place.companyName,
      riskBranchFactory: place.factoryName,
      riskWorkArea: place.workAreaName,
      riskTeam: place.groupName,
      riskComponeyId: place.companyId,
      riskBranchFactoryId: place.factoryId,
      riskSubDeptId: deptId,
      riskClassifityId: classId(risk.className),
      riskClassifityName: risk.className,
    }
  }

  function sheet({ id, risk, permit, items, deptId, inspector }: Task): TaskSheet {
    if (!risk)
      return {
        highRiskCode: permit!.highRiskCode,
        highRiskInspLogContents: items.map((item): Item => ({
          inspectionLogContentId: item.id,
          highriskLogId: id,
          highriskContent: item.standard,
          inspectionResult: item.result,
        })),
      }
    const { factoryId, companyId } = placeOf(deptId)
    return {
      riskId: risk.riskId,
      riskName: risk.riskName,
      riskTaskId: id,
      riskClassifityId: classId(risk.className),
      riskClassifityName: risk.className,
      subDeptId: deptId,
      factoryId,
      companyId,
      inspectionUserId: inspector,
      inspLogContents: items.map((item, at): Item => ({
        inspectionLogContentId: item.id,
        inspectionLogId: id,
        riskContentId: `${risk.riskId}-${at + 1}`,
        riskContent: `${item.scope}：${item.standard}`,
        riskInfluenceScope: `${item.scope}：${item.standard}`,
        inspectionResult: item.result,
      })),
    }
  }

  function check(task: Task | undefined, itemId: string | undefined, fields: Row) {
    const item = task?.items.find(({ id }) => id === itemId)
    if (!task || !item) return notHis()
    const result = Number(fields.inspectionResult)
    if (task.risk && waitingTransfer(company, task)) return deny('正在转移审核中无法巡检')
    if (tabOf(company, task) > 1) return deny('该任务已结束或已逾期')
    if (item.result) return deny('该检查项已有巡检结果')
    if (![1, 2, 3].includes(result)) return deny('请选择巡检结果')
    if (result > 1) {
      if (!officerOf(task.deptId)) return bare(3)
      const found = { ...fields, deptId: task.deptId, beforeImgStr: fields.scenePhotosStr }
      const fault = faultOf(found) ?? (!photosFit(found.beforeImgStr) && '照片无法识别，请重新添加')
      if (fault) return deny(fault)
      fileDanger(company, found)
    }
    item.result = result
    if (task.items.every((one) => one.result)) task.checkDate = dayTime(now())
    return bare(task.checkDate ? 2 : 1)
  }

  const kinds = [
    { base: log, about: 'risk', detail: 'getDeptSelectData', id: 'inspectionLogId', photo: 'checkImgStr' },
    {
      base: 'app/highRiskRecord',
      about: 'permit',
      detail: 'gethighRiskData',
      id: 'highriskLogId',
      photo: 'checkImgUrl',
    },
  ] as const
  for (const { base, about, detail, id, photo } of kinds) {
    const under = (tab: number, inspector = employee()) =>
      inspections(company)
        .tasks.filter((task) => task[about] && task.inspector === inspector && tabOf(company, task) === tab)
        .sort((a, b) =>
          tab === 1
            ? a.deadline.localeCompare(b.deadline)
            : (b.checkDate ?? b.deadline).localeCompare(a.checkDate ?? a.deadline),
        )
    if (about === 'risk') badge('WDXJRW', (employeeNo) => under(1, employeeNo).length)

    safety(`${base}/queryMyLogNum/:user`, () =>
      bare({
        noComplete: under(1).length,
        complete: under(2).length,
        overdue: under(3).length,
      } satisfies TaskCounts),
    )
    safety(`${base}/getInspectionLogTaskList/:user/:tab/:from/:to`, (_, { path }) =>
      path.user === employee()
        ? bare({ code: 0, list: under(Number(path.tab)).slice(Number(path.from), Number(path.to)).map(row) })
        : denied(),
    )
    const ofOwn = (action: string, answer: (task: Task) => unknown) =>
      safety(`${base}/${action}/:id`, (_, { path }) => {
        const task = own(path.id)
        return task ? bare(answer(task)) : notHis()
      })
    ofOwn(detail, (task): WholeTask => ({
      ...row(task),
      ...placeOf(task.deptId),
      subDeptId: task.deptId,
      checkState: task.checkDate ? 2 : 1,
    }))
    ofOwn('selectImage', (task) => (task.photo ? 1 : 0))
    ofOwn('getInspectionLogContentMessageByTaskId', sheet)
    safety(`${base}/insertImage`, (fields) => {
      const task = own(fields[id])
      if (!task) return notHis()
      if (!fields[photo]?.startsWith('iVBOR')) return deny('照片无法识别，请重新拍摄')
      task.photo = fields[photo]
      return done()
    })
  }

  safety(`${log}/getNowUserInspectionLogMsgByRiskId`, ({ riskId, inspectionLogId }) => {
    const risk = risksOf(company).find((one) => one.riskId === riskId && one.approvalStatus === 1)
    if (!risk) return bare(null)
    if (inspectionLogId) {
      const task = own(inspectionLogId)
      return task?.risk === risk ? bare(sheet(task)) : notHis()
    }
    // A scan continues the user's open task at this point, or starts a new inspection.
    const { tasks, addTask } = inspections(company)
    const isOpen = (task: Task) => tabOf(company, task) < 2 && !waitingTransfer(company, task)
    const task =
      tasks.find((one) => one.risk === risk && one.inspector === employee() && isOpen(one)) ??
      Object.assign(addTask({ risk }, employee(), timeIn(company, 0, '23:59:59')), { byScan: true })
    return bare(sheet(task))
  })
  safety(`${log}/spotCheckMsg`, (fields) => check(own(fields.inspectionLogId), fields.inspectionLogContentId, fields))
  safety(`${log}/spotHighRiskCheckMsg`, (fields) =>
    check(own(fields.highriskLogId), fields.highRiskInspectionLogContentId, fields),
  )
}
