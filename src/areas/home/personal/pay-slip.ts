import { toText, words } from '@/core/values'
import type { InfoField } from '@/ui/records/info'

type Column =
  | 1
  | 3
  | 4
  | 6
  | 7
  | 8
  | 9
  | 10
  | 11
  | 12
  | 13
  | 15
  | 19
  | 23
  | 25
  | 26
  | 28
  | 29
  | 30
  | 31
  | 32
  | 33
  | 34
  | 37
  | 38
  | 39
  | 40
  | 41
  | 43
  | 44
  | 48
  | 80
type Amount = `GZ${Column}`
/** The pay of a month. The amounts are the numbered columns of the payroll. */
export type PaySlip = Partial<Record<Amount, number | string>> & {
  NAME: string
  DEPT_NAME: string
  WAGE_EMPNO: string
  WAGE_YEAR: string
  WAGE_MONTH: string
}
type Line = InfoField<PaySlip>

const yuan = (label: string, field: Amount): Line => [label, (slip) => toText(slip[field]) && `${slip[field]}元`]

export const earned: Line[] = [
  ['姓名：', (slip) => words`${slip.NAME}（${slip.DEPT_NAME}，${slip.WAGE_EMPNO}）`],
  ['日期：', (slip) => words`${slip.WAGE_YEAR}年${slip.WAGE_MONTH}月`],
  yuan('应得工资：', 'GZ38'),
  yuan('公司奖励：', 'GZ80'),
  yuan('部门奖励：', 'GZ44'),
  yuan('扣款合计：', 'GZ39'),
]
/** The parts of the deductions. */
export const deducted: Line[] = [
  yuan('房费：', 'GZ25'),
  yuan('水电费：', 'GZ26'),
  yuan('公积金：', 'GZ28'),
  yuan('养保：', 'GZ29'),
  yuan('医保：', 'GZ30'),
  yuan('失保：', 'GZ31'),
  yuan('物管：', 'GZ32'),
  yuan('税金：', 'GZ33'),
  yuan('财务扣款：', 'GZ34'),
  yuan('大额：', 'GZ41'),
  yuan('采暖费：', 'GZ43'),
  yuan('扣会团费：', 'GZ15'),
  yuan('子女教育：', 'GZ3'),
  yuan('赡养老人：', 'GZ23'),
  yuan('住房贷款利息：', 'GZ19'),
  yuan('住房租金：', 'GZ37'),
  yuan('继续教育：', 'GZ48'),
]
/** The parts of the pay, which only the hydraulic company lists. */
export const hydraulic: Line[] = [
  ['绩效工资：', 'GZ4'],
  ['增减工资：', 'GZ6'],
  ['奖励：', 'GZ7'],
  ['加班：', 'GZ8'],
  ['保健：', 'GZ9'],
  ['特繁：', 'GZ10'],
  ['夜班：', 'GZ11'],
  ['教护技等：', 'GZ12'],
  ['年功工资：', 'GZ13'],
  ['岗薪：', 'GZ1'],
]
export const paid: Line[] = [yuan('实发工资：', 'GZ40')]
