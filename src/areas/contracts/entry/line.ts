import { dayFromNow } from '@/core/clock'
import { toNumber } from '@/core/values'
import { choicesOf, type FormField, type Values } from '@/ui/fields/form'
import type { Search } from '@/ui/fields/search'
import { find } from '@/ui/records/sales-documents'
import { makers } from '../contract'
import type { ContractLine, Maker } from '../records'

type Field = FormField<ContractLine>
type Line = Values<ContractLine>
/** The contract that the line belongs to. */
type Of = Pick<ContractLine, 'contractNo'> & { customerCode: string }

/** Calculates a number from two others, without rounding; 0 unless both are positive. */
function figure(first: string | undefined, second: string | undefined, make: (a: number, b: number) => number) {
  const [a, b] = [toNumber(first), toNumber(second)]
  return String(a > 0 && b > 0 ? make(a, b) : 0)
}
export const amountOf = (line: Line) => figure(line.salePrice, line.qtyRequired, (price, qty) => price * qty)
const netPrice = (line: Line) =>
  (line.priceNotax = figure(line.salePrice, line.taxRate, (price, rate) => price / (1 + rate)))
const totalWeight = (line: Line) =>
  (line.totalWeight = figure(line.weight, line.qtyRequired, (weight, qty) => weight * qty))

const suppliers: Search = {
  title: '选择厂家',
  label: '公司名称：',
  columns: [
    { title: '供应商代码', value: 'SUPPLY_CODE' },
    { title: '供应商名称', value: 'SUPPLY_NAME' },
  ],
  load: (SupplyNote) => find('contracDdetail/getSupplyAll', { SupplyNote }),
}
const maker = (slot: Maker, label: string, props: Field['props']): Field => ({
  name: `${slot}Supply`,
  shows: `${slot}SupplyN`,
  label: `${label}：`,
  search: suppliers,
  fills: { [`${slot}Supply`]: 'SUPPLY_CODE', [`${slot}SupplyN`]: 'SUPPLY_NAME' },
  props,
})

/** The material: chosen from the lines of the customer's quotations, which also sets the price. */
const material = (contract: Of, fills: Field['fills'] = {}): Field => ({
  name: 'itemNo',
  label: '物料号：',
  missing: '请添加物料信息',
  search: {
    title: '选择物料',
    label: '物料号：',
    columns: [
      { title: '物料号', value: 'itemNo' },
      { title: '名称规格', value: 'note' },
      { title: '单价', value: 'price', align: 'right' },
    ],
    load: (itemNo) => find('contracDdetail/getPriceAll', { itemNo, ...contract }),
  },
  fills: { itemNo: 'itemNo', itemNote: 'note', salePrice: 'price', endNotes: 'transNo', citemNote: 'lineNo', ...fills },
})
const described: Field[] = [
  { name: 'endNotes' },
  { name: 'citemNote' },
  { name: 'itemNote', label: '名称规格：', kind: 'fixed' },
  { name: 'dateDeliver', label: '交货日期：', kind: 'date', start: () => dayFromNow(1) },
]
const typed = (name: Field['name'], label: string, after?: Field['after']): Field => ({
  name,
  label,
  kind: 'number',
  start: '0',
  after,
})
const computed = (name: Field['name'], label: string): Field => ({ name, label, kind: 'fixed', start: '0' })
const dispatch: Field = {
  name: 'lsFayun',
  label: '是否发运：',
  kind: 'buttons',
  choices: choicesOf(['Y', '内发'], ['W', '外发'], ['N', '不发']),
  start: 'Y',
}

/** The fields of a line in the table's editor; `amount` calculates the amount. */
export const wholeLine = (contract: Of, amount: () => void): Field[] => [
  {
    ...material(contract),
    props: { take: 'confirm' },
    after: (line, _, changed) => [netPrice(line), changed && amount()],
  },
  ...described,
  { ...typed('taxRate', '税率：', netPrice), start: '0.17' },
  computed('priceNotax', '不含税单价(结算)：'),
  computed('salePrice', '含税单价(结算)：'),
  typed('qtyRequired', '订购数量(结算)：', (line) => [amount(), totalWeight(line)]),
  typed('weight', '单重(吨)(结算)：', totalWeight),
  typed('weightPrice', '元/吨：'),
  typed('money', '金额：'),
  typed('qtyLong', '长度：'),
  { name: 'orderId', label: '施工号：' },
  computed('totalWeight', '总重(结算)：'),
  typed('blueprintFee', '图纸费用：'),
  typed('salePrice1', '中标服务费用(单价)：'),
  ...Object.entries(makers).map(([slot, label]) =>
    maker(slot as Maker, label, { take: 'confirm', placeholder: '请选择' }),
  ),
  dispatch,
  {
    name: 'lsShoufei',
    label: '是否收费：',
    kind: 'buttons',
    choices: choicesOf(['Y', '收费'], ['N', '免费']),
    start: 'Y',
  },
  { name: 'notes', label: '备注：', kind: 'wrapping' },
]

/** The fewer fields of a line in the cards' editor. */
export const shortLine = (contract: Of, stored: boolean, amount: () => void): Field[] => [
  {
    ...material(contract, { qtyRequired: 'qty' }),
    props: { placeholder: '点击选择物料信息' },
    after: (_line, _row, changed) => changed && amount(),
  },
  ...described,
  { name: 'taxRate', label: '税率：', kind: stored ? 'fixed' : 'number', start: '0.16' },
  computed('salePrice', '含税单价(结算)：'),
  typed('qtyRequired', '订购数量(结算)：', amount),
  typed('money', '金额：'),
  maker('sc', makers.sc, { placeholder: '点击选择厂家' }),
  { name: 'notes', label: '备注：', kind: 'wrapping' },
  dispatch,
]
