/** A place in the organisation: the company, a department, a work area or a team. */
interface Unit {
  id: string
  name: string
  /** 1 company, 2 department, 3 work area, 4 team. */
  level: number
  parent?: Unit
  children: Unit[]
}

type Tree = { [name: string]: Tree }
/** "Number name"; a work area's and a team's number go on from the one above. */
const tree: Tree = {
  '100 煤机集团': {
    '1000 信息部': {},
    '1001 总经理办公室': {},
    '1010 销售部': {},
    '1020 财务部': {},
    '1030 仓储部': {
      '103001 原料库区': { '10300101 钢材班': {}, '10300102 油料班': {} },
      '103002 成品库区': { '10300201 发运班': {} },
    },
    '1040 机加工车间': {
      '104001 数控工区': { '10400101 数控一班': {}, '10400102 数控二班': {} },
      '104002 镗铣工区': { '10400201 镗床班': {}, '10400202 铣床班': {} },
      '104003 维修工区': { '10400301 机修班': {}, '10400302 电修班': {} },
    },
    '1045 结构件车间': {
      '104501 焊接工区': { '10450101 焊接一班': {}, '10450102 焊接二班': {} },
      '104502 涂装工区': { '10450201 喷漆班': {} },
    },
    '1 安全环保部': {},
    '1060 售后服务部': {},
    '1070 采购部': {},
    '1080 设备部': { '108001 动力工区': { '10800101 配电班': {}, '10800102 空压班': {} } },
  },
  '2 液压电控公司': {
    '1090 液压公司': { '109001 阀件工区': { '10900101 装配班': {}, '10900102 试验班': {} } },
  },
}

/** Every unit, each before those beneath it. */
export const units: Unit[] = []
function grow(branches: Tree, parent?: Unit): Unit[] {
  return Object.entries(branches).map(([title, beneath]) => {
    const [id, name] = title.split(' ') as [string, string]
    const unit: Unit = { id, name, level: (parent?.level ?? 0) + 1, parent, children: [] }
    units.push(unit)
    unit.children = grow(beneath, unit)
    return unit
  })
}
grow(tree)
export const departments = units.filter((one) => one.level === 2)

export const unit = (id: unknown) => units.find((one) => one.id === String(id))
/** From the company down to this unit. */
export const lineOf = (end?: Unit): Unit[] => (end ? [...lineOf(end.parent), end] : [])
/** Whether a unit is that one or lies beneath it. */
export const liesIn = (id: unknown, above: unknown) => lineOf(unit(id)).some((one) => one.id === String(above))
