import type { Plan as PlanRow, PlanItem } from '@/areas/equipment/maintenance/plans/plans'
import { month } from '@/core/clock'
import { cutPage } from '../../shared/rows'
import { type Company, type Handler, refuse } from '../../company'
import { about, machineOf, roleOf, schedule, sees } from '../machines'
import { equipment, holders, news, type Plan, progressOf } from '../records'
import { badPhoto, byId, denied, gone, isPhoto } from '../rules'

function planRow(plan: Plan): PlanRow {
  const machine = about(plan.machineId)
  const { id, planDate } = plan
  return { ...machine, id, planDate, modelDesc: machine.equipmentDesc, completeProgress: progressOf(plan) }
}
const itemRows = (plan: Plan) =>
  plan.items.map(({ scheduleId, result }): PlanItem => {
    const { position, maintenanceItem: item, maintenanceStandard } = byId(schedule, scheduleId)!
    const { id: planId, planDate, machineId } = plan
    const state = { resultId: result?.id ?? null, status: result?.status ?? null, failRemark: result?.failRemark }
    const completeProgress = progressOf(plan)
    return { planId, planDate, machineId, scheduleId, position, item, maintenanceStandard, completeProgress, ...state }
  })

/** Who decides on a result, by the type of the plan and the state of the result, and which states he can choose. */
const chain: Record<string, Record<string, number[]>> = {
  '1 2': { gqzg: [3, 4] },
  '1 4': { wxzr: [3, 5] },
  '2 2': { wxzr: [3, 4], sbzg: [5] },
  '2 4': { sbzg: [3, 5] },
}

export function plans(company: Company) {
  const { main, actor, employee, now } = company
  const all = () => equipment(company).plans.toSorted((a, b) => a.planDate.localeCompare(b.planDate))
  const asked = ({ type, machineId }: Record<string, string>) =>
    all().filter(
      (plan) => plan.type === Number(type) && (!machineId || plan.machineId === machineOf(machineId)?.machineId),
    )
  /** No tab shows failed plans: they are under way. */
  const tabOf = (plan: Plan) => (progressOf(plan) === 3 ? 2 : progressOf(plan))
  const maintains = () => !!actor()?.isAdmin || !!actor()?.roles.includes('worker')
  function resultOf(id?: string) {
    for (const plan of all())
      for (const { result } of plan.items) if (result && result.id === id) return { plan, result }
  }

  main('product/plan/getList', (fields) => {
    const rows = fields.id
      ? all().filter((plan) => plan.id === fields.id)
      : asked(fields).filter((plan) => sees(actor(), plan.machineId) && tabOf(plan) === Number(fields.completeProgress))
    return { beans: cutPage(rows, fields).map(planRow) }
  })
  main('product/plan/getById', ({ id }) => {
    const plan = byId(all(), id)
    return { object: plan ? planRow(plan) : null }
  })
  main('product/plan/getmaintenance', ({ id }) => ({
    beans: all()
      .filter((plan) => plan.id === id)
      .flatMap(itemRows),
  }))
  main('product/plan/getmaintenance2', (fields) => {
    const tab = Number(fields.completeProgress)
    const found = fields.machineId ? asked(fields) : []
    if (tab !== 1) return { beans: cutPage(found.filter((plan) => tabOf(plan) === tab).flatMap(itemRows), fields) }
    // The first tab lists all that is still to do, but only one periodic plan at a time, starting with the one under
    // way. Missed plans are left out: they can no longer be started, and would block the next one.
    const missed = (plan: Plan) => plan.type === 2 && !plan.started && month(plan.planDate) < month(now())
    const rows = found
      .filter((plan) => !missed(plan))
      .toSorted((a, b) => tabOf(b) - tabOf(a))
      .flatMap(itemRows)
      .filter(({ status }) => !status || status === 3)
    return { beans: cutPage(fields.type === '2' ? rows.filter((row) => row.planId === rows[0]!.planId) : rows, fields) }
  })

  main('product/plan/updateProductMaintenancePlan', ({ id, completeProgress }) => {
    const plan = byId(all(), id)
    if (!plan) return gone
    if (!maintains() || completeProgress !== '2') return denied
    plan.started = true
    return {}
  })

  main('product/maintenance/getById', ({ id }) => ({ object: byId(schedule, id) ?? null }))
  main('product/maintResult/getById', ({ id }) => ({ object: resultOf(id)?.result ?? null }))

  const submit: Handler = ({ planId, scheduleId, maintenanceAlway, participant, resultPicStr = '', statePicStr }) => {
    const plan = byId(all(), planId)
    const item = plan?.items.find((one) => one.scheduleId === scheduleId)
    if (!plan || !item) return gone
    if (!maintains()) return denied
    if (!maintenanceAlway || !participant) return refuse('请填写保养方式和保养人')
    const before = item.result
    const work = { status: 2, maintenanceAlway, participant, resultPic: resultPicStr, employeeNo: employee() }
    if (before && before.status !== 3) return refuse('该项目已经提交')
    if (plan.type === 2 && !plan.started) return refuse('请先申请保养')
    if (plan.type === 1 && month(plan.planDate) > month(now())) return refuse('该部位保养时间不在计划时间内')
    if (!isPhoto(resultPicStr) || (statePicStr && !isPhoto(statePicStr))) return badPhoto
    const { newId, tell } = equipment(company)
    const kept = { id: before?.id ?? newId(), failed: before?.failed }
    item.result = { ...kept, ...work, statePic: statePicStr ?? before?.statePic }
    tell(holders(plan.type === 1 ? 'gqzg' : 'sbzg'), news.plan(plan, '保养结果待确认'))
    return {}
  }
  main('product/maintResult/insertProductMaintResult', submit)
  main('product/maintResult/updateProductMaintResult', (fields, call) => {
    const status = Number(fields.status)
    if (status === 2) return submit(fields, call)
    const found = resultOf(fields.id)
    if (!found) return gone
    const { plan, result } = found
    const failRemark = fields.failRemark?.trim() ?? ''
    if (result.confirmer === employee()) return refuse('您已经确认过该项目')
    if (!chain[`${plan.type} ${result.status}`]?.[roleOf(actor())]?.includes(status)) return refuse('现在不由您确认')
    if (status === 3 && !failRemark) return refuse('请填写不合格原因')
    Object.assign(result, { status, failRemark, confirmer: employee(), failed: result.failed || status === 3 })
    const next = status === 4 ? holders(plan.type === 1 ? 'wxzr' : 'sbzg') : [result.employeeNo]
    const title = status === 3 ? '保养不合格' : status === 4 ? '保养结果待确认' : '保养已确认'
    equipment(company).tell(next, news.plan(plan, title))
    return {}
  })
}
