import type { Maintainer } from '@/areas/equipment/workshop/repairs/repairs'
import { dayTime } from '@/core/clock'
import { cutPage } from '../../shared/rows'
import { type Company, refuse } from '../../company'
import { lineOf, unit } from '../../shared/departments'
import type { Person } from '../../shared/people'
import { machineOf, roleOf, sees } from '../machines'
import { equipment, news, type Repair } from '../records'
import { byId, denied, gone, urged } from '../rules'

/** Lists have no photos. */
export const repairRow = (one: Repair): Repair => ({
  ...one,
  STR01: machineOf(one.machineId)!.str01,
  repairImgStr: '',
})

const isHead = (person?: Person) => roleOf(person) === 'wxzr'
const mayRepair = (person?: Person) => isHead(person) || roleOf(person) === 'maintainer'
const givenTo = ({ employeeNo, name }: Person) => ({ acceptEmployeeNo: employeeNo, acceptEmployeeName: name })

export function repairs(company: Company) {
  const { main, actor, employee, person, people, now } = company
  const all = () => equipment(company).repairs
  const tell = (to: string | undefined, order: Repair, title: string) =>
    equipment(company).tell([to], news.repair(order, title))
  const ordersOf = (machineId?: string) => ({
    beans: all()
      .filter((one) => one.machineId === machineId)
      .map(repairRow),
  })

  for (const [action, shows] of [
    ['mylist', (one: Repair) => one.repairEmployeeNo === employee()],
    ['repairList', (one: Repair) => sees(actor(), one.machineId) || one.acceptEmployeeNo === employee()],
  ] as const)
    main(`produce/repair/${action}`, (fields) => {
      const rows = all().filter((one) => one.repairStatus === fields.repairStatus && shows(one))
      return { beans: cutPage(rows, fields).map(repairRow), object: dayTime(now()) }
    })
  main('produce/repair/getById', ({ id }) => {
    const order = byId(all(), id)
    return order ? { object: { ...order, EQUIPMENT_DESC: machineOf(order.machineId)!.equipmentDesc } } : gone
  })
  main('produce/repair/queryOldRecords', ({ id }) => ordersOf(byId(all(), id)?.machineId))
  main('produce/repair/queryOldRecordsByMachineId', ({ machineId }) => ordersOf(machineOf(machineId)?.machineId))

  main('produce/repair/queryWXemplyee', ({ deptNo, empName }) => ({
    beans: people
      .filter((one) => mayRepair(one) && (empName ? one.name.includes(empName.trim()) : one.deptNo === deptNo))
      .map((one): Maintainer => ({
        USERNAME: one.employeeNo,
        NAME: one.name,
        workDesc: lineOf(unit(one.unitId))[2]?.name,
      })),
  }))

  /** The order goes to a maintainer: he takes it himself, or the head of repairs hands it to him. */
  function assign(order: Repair, to: Person | undefined, allowed: boolean) {
    if (!allowed) return denied
    if (!to || !mayRepair(to)) return refuse('该员工不是维修人员')
    if (order.repairStatus !== '1') return refuse(`该报修单已由${order.acceptEmployeeName}接单`)
    Object.assign(order, { repairStatus: '2', ...givenTo(to) })
    if (to !== actor()) tell(to.employeeNo, order, '转给您的报修单')
    return {}
  }
  function delay(order: Repair, delayReason: string) {
    if (order.repairStatus !== '2') return refuse('只有维修中的报修单可以延期')
    if (order.acceptEmployeeNo !== employee()) return denied
    if (!delayReason.trim()) return refuse('请填写延期原因')
    if (order.delayReason) return refuse('该报修单已经延期')
    order.delayReason = delayReason
    return {}
  }
  function complete(order: Repair, me: Person, fields: Record<string, string>) {
    const { handleDesc, analysisReason, analysisType = '', sparePartsLoss = '，，', repairEmplys } = fields
    const mine = order.acceptEmployeeNo === me.employeeNo
    if (order.repairStatus === '3') return refuse('该报修单已经完成')
    if (order.repairStatus === '1' && !isHead(me)) return mayRepair(me) ? refuse('请先接单') : denied
    if (order.repairStatus === '2' && !mine) return denied
    if (!handleDesc || !analysisReason || !repairEmplys || !['1', '2', '3'].includes(analysisType))
      return refuse('请填写故障归类、处理措施、原因分析和参与维修人员')
    const outcome = { handleDesc, analysisReason, analysisType, sparePartsLoss, repairEmplys }
    Object.assign(order, { ...outcome, ...givenTo(me), repairStatus: '3', acceptEndDate: dayTime(now()) })
    tell(order.repairEmployeeNo, order, '维修已完成')
    return {}
  }
  main('produce/repair/updateRepair', (fields) => {
    const { id, repairStatus, acceptEmployeeNo, delayReason } = fields
    const order = byId(all(), id)
    const me = actor()
    if (!order) return gone
    if (!me) return denied
    if (repairStatus === '3') return complete(order, me, fields)
    if (repairStatus === '2') return assign(order, me, mayRepair(me))
    if (acceptEmployeeNo) return assign(order, person(acceptEmployeeNo), isHead(me))
    return delay(order, delayReason ?? '')
  })

  main('produce/repair/delRepairRecord', ({ id }) => {
    const order = byId(all(), id)
    if (!order) return gone
    if (!isHead(actor())) {
      if (order.repairEmployeeNo !== employee()) return refuse('只有报修人和维修主任可以删除')
      if (order.repairStatus === '2') return refuse('正在处理，不能删除')
    }
    all().splice(all().indexOf(order), 1)
    const { messages } = equipment(company)
    messages.splice(0, Infinity, ...messages.filter(({ type, objId }) => type !== 2 || objId !== id))
    return {}
  })

  main('produce/repair/superviseRepairRecord', ({ id }) => {
    const order = byId(all(), id)
    if (!order) return gone
    if (!sees(actor(), order.machineId)) return denied
    if (order.repairStatus !== '2') return refuse('只有维修中的报修单可以督办')
    return urged(tell(order.acceptEmployeeNo, order, '维修督办'))
  })
}
