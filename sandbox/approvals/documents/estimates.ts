type Part = [item: string, tonnes: number, costPerTonne: number, materialPerTonne: number]

const round = (value: number) => Math.round(value * 100) / 100
const tax = 1.13

/** An estimate's lines, its total last; the cost per tonne of the total is the mean by weight. */
function estimate(id: string, name: string, tender: string, parts: Part[]) {
  const line = (XUHAO: number, GRADE: string, tonnes: number, cost: number, material: number) => ({
    XUHAO,
    GRADE,
    NET_WEIGHT: round(tonnes),
    CB: round(cost),
    LAST_PRICE: round(material * tax),
    BHS: round(material),
    HS: round(cost * tax),
  })
  const weight = parts.reduce((sum, [, tonnes]) => sum + tonnes, 0)
  const mean = (at: 2 | 3) => parts.reduce((sum, part) => sum + part[1] * part[at], 0) / weight
  const lines = parts.map(([item, ...figures], index) => line(index + 1, item, ...figures))
  const total = line(parts.length + 1, '', weight, mean(2), mean(3))
  // What each item adds to the cost of one tonne of the support.
  const shares = parts.map(([GRADE, tonnes, cost]) => ({ GRADE, CB: round((tonnes * cost) / weight) }))
  return { id, name, tender, lines: [...lines, total], shares }
}

export const estimates = [
  estimate('CS20260311', 'ZY12000/28/64D 掩护式液压支架', 'TB20260052', [
    ['顶梁', 9.86, 9120, 5240],
    ['掩护梁', 6.42, 8870, 5180],
    ['底座', 8.75, 8640, 5120],
    ['前后连杆', 2.31, 10350, 5460],
    ['立柱', 4.18, 18900, 8350],
    ['平衡千斤顶', 0.52, 19600, 8420],
    ['推移装置', 1.94, 11200, 5580],
    ['侧护板', 1.66, 9480, 5260],
    ['电控系统', 0.35, 86400, 52000],
  ]),
  estimate('CS20260318', 'ZF8000/18/35 放顶煤支架', 'TB20260057', [
    ['顶梁', 6.12, 9050, 5210],
    ['掩护梁', 4.9, 8820, 5170],
    ['尾梁', 2.75, 9300, 5230],
    ['底座', 6.3, 8590, 5110],
    ['立柱', 3.26, 18450, 8290],
    ['推移装置', 1.52, 11150, 5560],
  ]),
]
