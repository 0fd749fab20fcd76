type Part = [item: string, tonnes: number, costPerTonne: number, materialPerTonne: number]

const round = (value: number) => Math.round(value * 100) / 100
const tax = 1.13

/** The lines of an estimate, the total last; its cost per tonne is the weighted mean. */
function estimate(parts: Part[]) {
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
  lines.push(line(parts.length + 1, '', weight, mean(2), mean(3)))
  // The share of each item in the cost of one tonne of the support.
  const shares = parts.map(([GRADE, tonnes, cost]) => ({ GRADE, CB: round((tonnes * cost) / weight) }))
  return { lines, shares }
}

const estimates = [
  estimate([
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
  estimate([
    ['顶梁', 6.12, 9050, 5210],
    ['掩护梁', 4.9, 8820, 5170],
    ['尾梁', 2.75, 9300, 5230],
    ['底座', 6.3, 8590, 5110],
    ['立柱', 3.26, 18450, 8290],
    ['推移装置', 1.52, 11150, 5560],
  ]),
]

/** Estimate CS20260311 belongs to tender TB20260311. */
export const numberOfTender = (tender: string) => (/^TB\d{8}$/.test(tender) ? tender.replace('TB', 'CS') : undefined)
export const estimateOf = (id: string) => (/^CS\d{8}$/.test(id) ? estimates[Number(id.at(-1)) % 2] : undefined)
