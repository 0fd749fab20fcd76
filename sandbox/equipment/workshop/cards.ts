import type { MachineCard } from '@/areas/equipment/workshop/machines/machine-card'
import { chance } from '../../shared/random'
import type { Company } from '../../company'
import { type Machine, machineOf, special } from '../machines'

/** A machine in the asset register, which has its own names for the fields. */
function card({ machineId, machineFamily, equipmentDesc, factoryDesc, str01 }: Machine): MachineCard {
  const upTo = (most: number, what: string) => 1 + Math.floor(chance(machineId, what) * most)
  const precise = /数控|中心|试验/.test(machineFamily)
  return {
    EQUIPMENT_DESC: machineFamily,
    EQUIPMENT_NO: machineId,
    MODEL_CODE: /床|中心/.test(machineFamily) ? '金属切削机床' : '专用设备',
    DATE_IN: `${2010 + upTo(12, 'year')}-0${upTo(9, 'month')}-${10 + upTo(18, 'day')}`,
    DEPT_NAME: factoryDesc,
    STR01: str01,
    FR_PERIOD: precise ? '是' : '否',
    GROUP_ID: precise ? 'A类' : 'B类',
    LABLE: String(100_000 + upTo(899_999, 'serial')),
    MADE_FACTRY: ['北原机床厂', '江川重型机械厂', '岭东机电设备厂'][upTo(3, 'maker') - 1],
    MANAGER_TEAM: equipmentDesc,
    OPERATE_TEAM: `${5 + upTo(60, 'power')} kW`,
    REPAIR_TEAM: `${upTo(200, 'weight') / 10} t`,
    SR_PERIOD: precise ? '是' : '否',
    USE_STATUS: { [special.noWorkArea]: 'a', [special.noCarer]: '5' }[machineId] ?? '0',
    PLAN_ID: '完好',
    DEPT_YESNO: '在册',
    STR05: precise ? '考核' : '不考核',
    STR06: String(5 + upTo(30, 'complexity')),
  }
}

export function cards({ main }: Company) {
  main('produce/repair/getByMachineId', ({ machineId }) => {
    const machine = machineOf(machineId)
    return { beans: machine ? [card(machine)] : [] }
  })
}
