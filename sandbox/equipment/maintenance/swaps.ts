import { dayTime } from '@/core/clock'
import { cutPage } from '../../shared/rows'
import { type Company, refuse } from '../../company'
import { machineOf, roleOf, sees } from '../machines'
import { equipment, holders, news, type Plan, progressOf, type Swap } from '../records'
import { byId, denied, gone } from '../rules'

export function swaps(company: Company) {
  const { main, actor, employee, now } = company
  const all = () => equipment(company).swaps
  const planOf = (id?: string) => byId(equipment(company).plans, id)
  const begun = (...plans: Plan[]) => plans.some((plan) => progressOf(plan) > 1)
  const turnOf = (swap: Swap) => (swap.sbbzEmployeeNo ? undefined : swap.fczgEmployeeNo ? 'sbbz' : 'plantManage')
  const outOfTurn = refuse('现在不由您审批')

  main('product/apply/insertPlanExchange', ({ planId, bePlanId, applyReason }) => {
    const me = actor()
    const [plan, other] = [planOf(planId), planOf(bePlanId)]
    if (!me || !(roleOf(me) || me.isAdmin)) return denied
    if (plan?.type !== 2 || other?.type !== 2) return refuse('只能调换定期保养计划', -1)
    if (plan === other) return refuse('不能与同一个计划调换', -1)
    const { workId, factoryId } = machineOf(plan.machineId)!
    if (workId !== machineOf(other.machineId)!.workId) return refuse('两台设备不在同一个工区', -1)
    if (begun(plan, other)) return refuse('计划已经开始，不能调整', -1)
    if (!applyReason?.trim()) return refuse('请填写申请理由', -1)
    const waiting = all().find(
      (one) => turnOf(one) && [one.planId, one.bePlanId].some((id) => id === plan.id || id === other.id),
    )
    if (waiting) return refuse('该计划已有调整申请在审批中', -1)
    const { newId, tell } = equipment(company)
    const sides = { planId: plan.id, machineId: plan.machineId, bePlanId: other.id, beMachineId: other.machineId }
    const filed = { id: newId(), createDate: dayTime(now()), employeeNo: me.employeeNo, employeeName: me.name }
    all().unshift({ ...sides, ...filed, factoryId, applyReason })
    tell(holders('plantManage'), news.swap(all()[0]!, '计划调整申请'))
    return {}
  })

  main('product/apply/queryList', (fields) => {
    const rows = all().filter((one) => sees(actor(), one.machineId))
    return { beans: cutPage(rows, fields) }
  })
  main('product/apply/getById', ({ id }) => {
    const swap = byId(all(), id)
    return swap ? { object: swap } : gone
  })

  main('product/apply/updateProductPlanExchange', ({ id }) => {
    const swap = byId(all(), id)
    if (!swap) return gone
    if (turnOf(swap) !== roleOf(actor())) return outOfTurn
    const [plan, other] = [planOf(swap.planId)!, planOf(swap.bePlanId)!]
    if (begun(plan, other)) return refuse('计划已经开始，不能调整')
    const { tell } = equipment(company)
    if (!swap.fczgEmployeeNo) {
      swap.fczgEmployeeNo = employee()
      tell(holders('sbbz'), news.swap(swap, '计划调整申请'))
      return {}
    }
    swap.sbbzEmployeeNo = employee()
    ;[plan.planDate, other.planDate] = [other.planDate, plan.planDate]
    tell([swap.employeeNo], news.swap(swap, '计划已调整'))
    return {}
  })
  main('product/apply/deleteProductPlanExchange', ({ id }) => {
    const swap = byId(all(), id)
    if (!swap) return gone
    if (turnOf(swap) !== roleOf(actor())) return outOfTurn
    all().splice(all().indexOf(swap), 1)
    return {}
  })
}
