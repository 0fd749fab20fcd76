import type { Asset } from '@/areas/equipment/machine'
import type { Role } from '@/areas/equipment/role'
import { dayTime } from '@/core/clock'
import { type Company, refuse } from '../company'
import { lineOf, unit } from '../shared/departments'
import { about, machineOf, roleOf } from './machines'
import { equipment, holders, news } from './records'
import { badPhoto, denied, isPhoto, noMachine } from './rules'
import { forTesters } from './tester'

// Actions for `maintenance` and `workshop`: machines, roles, and the report of a fault.
export default (company: Company) => {
  const { main, actor, now } = company
  forTesters(company)

  main('produce/eqpt/getInfoByMachine', ({ machineId }) => {
    const machine = machineOf(machineId)
    if (machine && !machine.workId) return refuse('该设备没有所属工区', -1)
    return { object: machine ? about(machine.machineId) : null }
  })
  main('produce/eqpt/getByMachineId', ({ machineId }) => {
    const machine = machineOf(machineId)
    if (!machine) return { object: null }
    const { machineId: MACHINE_ID, equipmentDesc: EQUIPMENT_DESC, machineFamily: MACHINE_FAMILY, str01 } = machine
    return { object: { MACHINE_ID, EQUIPMENT_DESC, MACHINE_FAMILY, STR01: str01 } satisfies Asset }
  })

  main('product/workmanage/getEmployee', () => {
    const me = actor()
    if (!me) return denied
    const workId = lineOf(unit(me.unitId))[2]?.id ?? ''
    const noPush = Number(equipment(company).noPush.has(me.employeeNo))
    return { object: { roleCode: roleOf(me), factoryId: me.deptNo, workId, noPush } satisfies Role }
  })

  main('produce/repair/saveRepair', ({ machineId, repairDesc = '', faultType = '', repairImgStr = '' }) => {
    const me = actor()
    const machine = machineOf(machineId)
    if (!me) return denied
    if (!machine) return noMachine
    if (!repairDesc.trim() || !['1', '2'].includes(faultType)) return refuse('请填写故障描述和故障类型')
    if (repairImgStr && !isPhoto(repairImgStr)) return badPhoto
    const { repairs, newId, tell } = equipment(company)
    const report = { machineId: machine.machineId, repairEmployeeNo: me.employeeNo, repairDesc, faultType }
    const filed = { id: newId(), repairDate: dayTime(now()), repairEmployeeName: me.name, repairStatus: '1' }
    repairs.unshift({ ...report, ...filed, repairImgStr })
    tell(holders('maintainer', 'wxzr'), news.repair(repairs[0]!, '新的报修单'))
    return { object: filed.id }
  })
}
