import dayjs from 'dayjs'
import { reactive } from 'vue'
import { dayFromNow } from '@/core/clock'
import { words } from '@/core/values'
import type { InfoField } from '@/ui/records/info'
import type { Column } from '@/ui/tables/table'
import type { Contract, ContractLine, Maker } from './records'

// How lists show contracts and their lines.

export const useRange = () => reactive({ startDate: dayFromNow(-10, dayjs()), overDate: dayFromNow(1, dayjs()) })

/** `payment` is the field for 结算方式. */
export const contractColumns = (payment: 'footCode1' | 'footCode1Note' = 'footCode1Note'): Column<Contract>[] => [
  { title: '合同号', value: 'contractNo' },
  { title: '结算客户', value: 'feeDept' },
  { title: '客户', value: 'customerName' },
  { title: '客户类型', value: 'lcNo' },
  { title: '合同类型', value: 'contractTypeNOte' },
  { title: '销售类型', value: 'saleTypeDesc' },
  { title: '签约日期', value: 'signDate' },
  { title: '签约地点', value: 'signAddr' },
  { title: '主管部门', value: 'deptName' },
  { title: '录入人', value: 'empName' },
  { title: '主管销售员', value: 'salesman' },
  { title: '总金额', value: 'moneySum', align: 'right' },
  { title: '币种', value: 'currencyNote' },
  { title: '定金', value: 'subscription', align: 'right' },
  { title: '开户银行', value: 'accountBank' },
  { title: '开户账号', value: 'accountNo' },
  { title: '发往地址', value: 'postAddress' },
  { title: '结算方式', value: payment },
  { title: '运费承担及方式', value: 'transMode' },
  { title: '运输费用', value: 'transFee', align: 'right' },
]

/** Shown beside the buttons that confirm or mail a contract. */
export const contractBrief = ({ contractNo, customerName, moneySum }: Contract) =>
  words`${contractNo} ${customerName} 总金额：${moneySum}`

export const contractCard = (row: Contract) => ({
  title: row.contractNo,
  tag: words`录入人：${row.empName}`,
  details: [
    ['客户', row.customerName],
    ['总金额', row.moneySum],
  ] as [string, unknown][],
})

/** Tells lines apart, since several can have the same material. */
export const lineBrief = (qty: unknown, money: unknown) => words`数量 ${qty} · 金额 ${money}元`
export const describeLine = ({ itemNote, qtyRequired, money }: ContractLine) =>
  words`${itemNote}\n${lineBrief(qtyRequired, money)}`

/** Props of `HeadAndLines` for the lines. */
export const lineCards = {
  lineKey: 'lineNo' as const,
  lineTitle: (line: ContractLine) => words`物料信息:${line.itemNote}`,
  lineNote: (line: ContractLine) => lineBrief(line.qtyRequired, line.money),
  details: [
    ['物料号:', 'itemNo'],
    ['交货日期:', 'dateDeliver'],
    ['税率:', 'taxRate'],
    ['含税单价(结算):', 'salePrice'],
    ['订购数量(结算):', 'qtyRequired'],
    ['金额(结算):', 'money'],
    ['生产厂家:', 'scSupplyN'],
    ['备注:', 'notes'],
    ['是否发运:', 'lsFayun'],
  ] satisfies InfoField<ContractLine>[],
}

export const makers: Record<Maker, string> = {
  dk: '电控厂家',
  zf: '主阀厂家',
  ff: '辅阀厂家',
  mf: '密封厂家',
  jg: '胶管厂家',
  sc: '生产厂家',
}
