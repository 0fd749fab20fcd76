import { main, networkFailure } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import type { InfoField } from '@/ui/records/info'

/** A machine in the asset register, which keeps some values in fields that were named for something else. */
export interface MachineCard {
  EQUIPMENT_DESC?: string
  EQUIPMENT_NO?: string
  MODEL_CODE?: string
  DATE_IN?: string
  DEPT_NAME?: string
  STR01?: string
  FR_PERIOD?: string
  GROUP_ID?: string
  LABLE?: string
  MADE_FACTRY?: string
  MANAGER_TEAM?: string
  OPERATE_TEAM?: string
  REPAIR_TEAM?: string
  SR_PERIOD?: string
  USE_STATUS?: string
  PLAN_ID?: string
  DEPT_YESNO?: string
  STR05?: string
  STR06?: string
}

export const noCard = '该设备不存在，请联系管理员！'

/** The card is the first of `beans`. Without one, a message is shown. */
export async function readCard(machineId: string) {
  const options = { waiting: false, refusal: () => toast(networkFailure) }
  const reply = await main.read<MachineCard>('produce/repair/getByMachineId', { machineId }, options)
  if (reply.ok && !reply.beans?.length) toast(noCard)
  return reply
}

const uses = new Map(
  Object.entries({
    0: '运行',
    1: '封存',
    2: '报废',
    3: '停机',
    4: '新增',
    5: '闲置',
    6: '转让',
    7: '调拨',
    8: '报废再用',
    9: '长期停用',
    a: '租赁',
    b: '出借',
    x: '无实物',
  }),
)

export const cardFields: InfoField<MachineCard>[] = [
  ['设备名称：', 'EQUIPMENT_DESC'],
  ['设备编号：', 'EQUIPMENT_NO'],
  ['设备类型：', 'MODEL_CODE'],
  ['安装日期：', 'DATE_IN'],
  ['使用部门：', 'DEPT_NAME'],
  ['安装位置：', 'STR01'],
  ['是否重点：', 'FR_PERIOD'],
  ['设备类别：', 'GROUP_ID'],
  ['出厂编号：', 'LABLE'],
  ['制造厂名：', 'MADE_FACTRY'],
  ['设备型号：', 'MANAGER_TEAM'],
  ['电机总功率：', 'OPERATE_TEAM'],
  ['设备重量：', 'REPAIR_TEAM'],
  ['是否精密：', 'SR_PERIOD'],
  ['使用状态：', ({ USE_STATUS }) => uses.get(String(USE_STATUS))],
  ['设备状态：', 'PLAN_ID'],
  ['资产状态：', 'DEPT_YESNO'],
  ['两率考核：', 'STR05'],
  ['复杂系数：', 'STR06'],
]
