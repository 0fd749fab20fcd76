import type { CheckItem } from '@/areas/equipment/maintenance/checks/checks'
import type { ScheduleItem as ShownItem } from '@/areas/equipment/maintenance/plans/results'
import { lineOf, unit } from '../shared/departments'
import { machines as known } from '../shared/machines'
import type { Person } from '../shared/people'

/** A machine as equipment management knows it. */
export interface Machine {
  machineId: string
  /** Its name. */
  machineFamily: string
  /** Its model. */
  equipmentDesc: string
  /** Its work area and department; all empty for a machine without a work area. */
  workId: string
  workDesc: string
  factoryId: string
  factoryDesc: string
  /** Where it stands. */
  str01: string
  /** Number of the operator who looks after it; empty where nobody does. */
  carer: string
  checkItems: CheckItem[]
}
/** `maintenanceType` 1 is planned, 2 periodic. */
interface ScheduleItem extends ShownItem {
  position: string
  maintenanceItem: string
  maintenanceStandard: string
}

/** Machines for special cases. */
export const special = {
  halfChecked: 'ZJ-0376',
  manyItems: 'ZJ-0369',
  noCheck: 'ZJ-0395',
  noCarer: 'GB-1054',
  noWorkArea: 'LS-0007',
}

const positions: Record<string, string[]> = {
  润滑系统: ['油位在上下刻线之间', '油路畅通，接头无渗漏', '油液清洁，无乳化'],
  操作面板: ['急停按钮灵敏可靠', '指示灯和仪表显示正常', '按键无破损、无卡滞'],
  主轴箱: ['运转无异响', '温升不超过 40℃', '变速准确到位'],
  导轨: ['表面无拉伤', '刮屑板完好', '移动平稳无爬行'],
  刀库: ['换刀动作顺畅', '刀套无松动', '机械手无变形'],
  冷却系统: ['液位正常', '喷嘴畅通', '过滤网无堵塞'],
  气动系统: ['气压 0.5 至 0.7 MPa', '水分离器已排水', '气管无漏气'],
  电气柜: ['柜门关闭严密', '风扇运转正常', '接地线牢固'],
  防护装置: ['防护门联锁有效', '观察窗清晰完好', '护罩无变形'],
  排屑器: ['链板运转平稳', '无铁屑堆积', '减速机无漏油'],
}
const checkItems = Object.entries(positions)
  .flatMap(([position, standards], at) =>
    standards.map((checkingStandard) => ({ position, checkingStandard, noPic: at === 0 ? 1 : 0 })),
  )
  .map((item, at): CheckItem => ({ id: String(at + 1), ...item }))

export const schedule = (
  [
    [1, '主轴', '精度检查', '径向跳动不大于 0.01 mm'],
    [1, '导轨', '清洗润滑', '无油泥，油膜均匀'],
    [1, '液压站', '更换滤芯', '压力稳定，无渗漏'],
    [1, '丝杠', '间隙调整', '反向间隙不大于 0.02 mm'],
    [1, '刀库', '定位校准', '换刀位置准确'],
    [1, '冷却箱', '清洗换液', '箱底无沉积'],
    [1, '电气柜', '除尘紧固', '端子无松动'],
    [1, '传动带', '张力调整', '按下不超过 10 mm'],
    [1, '气动三联件', '排水加油', '油雾正常'],
    [1, '防护门', '联锁试验', '开门即停'],
    [1, '排屑器', '清理调整', '链条松紧适度'],
    [1, '地脚', '水平复查', '水平误差不大于 0.04/1000'],
    [2, '外观', '清洁', '擦洗机身，无油污锈蚀'],
    [2, '外观', '紧固', '补齐并紧固手柄和螺钉'],
    [2, '润滑', '换油', '清洗油池，更换润滑油'],
  ] as const
).map(([maintenanceType, position, maintenanceItem, maintenanceStandard], at): ScheduleItem => {
  return { id: String(at + 1), maintenanceType, position, maintenanceItem, maintenanceStandard }
})

export const machines: Machine[] = [
  ...known,
  { no: special.noWorkArea, name: '移动式空压机', model: 'W-3/5', areaId: '' },
].map(({ no, name, model, areaId }, at) => {
  const [, factory, area] = lineOf(unit(areaId))
  return {
    machineId: no,
    machineFamily: name,
    equipmentDesc: model,
    workId: area?.id ?? '',
    workDesc: area?.name ?? '',
    factoryId: factory?.id ?? '',
    factoryDesc: factory?.name ?? '',
    str01: factory ? `${factory.name}${(at % 3) + 1}跨` : '',
    carer: !area || no === special.noCarer ? '' : factory!.id === '1040' ? '10005' : '10014',
    checkItems: !area || no === special.noCheck ? [] : no === special.manyItems ? checkItems : checkItems.slice(0, 6),
  }
})

/** Lower case and surrounding blanks are accepted. */
export const machineOf = (machineId = '') => machines.find((one) => one.machineId === machineId.trim().toUpperCase())

/** Whether a machine matches a supervisor's filter. */
export function isMeant(machineId: string, filter: Record<string, string>) {
  const machine = machineOf(machineId)!
  return (
    (!filter.factoryId || machine.factoryId === filter.factoryId) &&
    (!filter.workId || machine.workId === filter.workId) &&
    (!filter.machineId || machine === machineOf(filter.machineId))
  )
}

/** The machine's fields in every row about it. */
export function about(machineId: string) {
  const { carer: _, checkItems: __, ...fields } = machineOf(machineId)!
  return fields
}

export const roleCodes = ['sbzg', 'sbbz', 'wxzr', 'gqzg', 'plantManage', 'maintainer']
/** Empty for an operator. */
export const roleOf = (person?: Person) => roleCodes.find((code) => person?.roles.includes(code)) ?? ''

/**
 * Whether a user's lists include a machine: every machine for those who lead the equipment, otherwise his department's.
 */
export const sees = (person: Person | undefined, machineId: string) =>
  !!person &&
  (!!person.isAdmin ||
    ['sbzg', 'sbbz', 'wxzr'].includes(roleOf(person)) ||
    machineOf(machineId)?.factoryId === person.deptNo ||
    machineOf(machineId)?.carer === person.employeeNo)
