import type { Row } from '@/core/backends'
import { day } from '@/core/clock'
import { seller } from '@/core/seller'
import { session } from '@/core/session'
import { toText } from '@/core/values'
import { confirm } from '@/phone/dialogs'
import { choicesOf, type FormField, listOf, useForm } from '@/ui/fields/form'
import { keepWithCustomer, useHeadSaving } from '@/ui/records/sales-document-editor'
import { customersOf } from '@/ui/records/sales-documents'
import type { Contract } from '../records'
import { linesOf } from '../requests'

const kinds = choicesOf(
  ['100', '出口合同(重大销售)'],
  ['101', '2000万以上的销售合同'],
  ['102', '重大变型产品销售合同'],
  ['103', '新产品销售合同'],
  ['104', '长期销售产品合作协议'],
  ['111', '一般销售合同'],
  ['200', '三包销售合同'],
  ['201', '有偿维修销售合同'],
)
const tablePayments = choicesOf(
  ['1', '现金'],
  ['2', '支票'],
  ['21', '现金支票'],
  ['22', '转账支票'],
  ['3', '银行汇票'],
  ['4', '承兑汇票'],
  ['41', '商业承兑汇票'],
  ['42', '银行承兑汇票'],
)
const cardPayments = choicesOf(['51', '电汇'], ['42', '银行承兑汇票'])

/** Adds the stored payment method if it is not in the list, so that saving does not change it. */
function paymentsWith(stored: string) {
  if (!stored || tablePayments.some(({ value }) => value === stored)) return tablePayments
  return [...tablePayments, cardPayments.find(({ value }) => value === stored) ?? { value: stored, text: stored }]
}

const fromCustomer = ['customerCode', 'customerName', 'postAddress', 'accountNo', 'accountBank'] as const

const fieldsOf = (cards: boolean, stored?: Partial<Contract>): FormField<Contract>[] => [
  { name: 'contractNo' },
  { name: 'deptNo' },
  { name: 'postAddress' },
  { name: 'accountNo' },
  { name: 'accountBank' },
  { name: 'salesman' },
  { name: 'operator' },
  {
    name: 'customerCode',
    search: customersOf('pricehead/getCustomer'),
    fills: Object.fromEntries(fromCustomer.map((name) => [name, name])),
    ...(cards
      ? { label: '客户编号：', missing: '请先选择客户', props: { placeholder: '点击选择客户' } }
      : { label: '客户：', props: { take: 'confirm', required: true } }),
  },
  { name: 'customerName', label: '客户名称：', kind: 'fixed' },
  { name: 'signDate', label: '签约日期：', kind: 'date', props: { required: true } },
  { name: 'signAddr', label: '签约地点：', kind: 'wrapping', start: seller.place },
  // In the table's editors, the freight can also be a text.
  { name: 'transFee', label: '运输费用：', kind: cards ? 'number' : undefined },
  { name: 'contractType', label: '合同类型：', choices: kinds, start: cards ? '111' : '100' },
  {
    name: 'transMode',
    label: '运费承担及方式：',
    kind: 'buttons',
    choices: choicesOf('需方', '供方'),
    start: cards ? '供方' : '需方',
  },
  {
    name: 'lcNo',
    label: '客户类别：',
    kind: 'buttons',
    choices: choicesOf(['02', '一般客户'], ['01', '重要客户']),
    start: '02',
  },
  {
    name: 'saleType',
    label: '销售类型：',
    choices: choicesOf(['01', '外销'], ['02', '内部走账']),
    start: '01',
    props: { none: stored && !cards ? '请选择' : undefined },
  },
  {
    name: 'footCode1',
    label: '结付方式：',
    ...(cards
      ? { choices: cardPayments, start: '51' }
      : { choices: paymentsWith(toText(stored?.footCode1)), props: { none: '请选择' } }),
  },
  { name: 'planStation', label: '到站及接货人：', kind: 'wrapping' },
]

/** The form for the head of a contract, in the version for the table or for the `cards`. */
export function useHead(cards: boolean, stored?: Partial<Contract>) {
  const fields = fieldsOf(cards, stored)
  const form = useForm(fields, stored)
  const { values } = form
  const { username, deptNo } = session
  Object.assign(values, { signDate: day(), salesman: username, operator: username, deptNo })
  // Clears stored codes that are not in the list of choices.
  const lists = fields.filter(({ choices }) => choices)
  for (const { name, choices } of lists)
    if (!listOf(choices).some(({ value }) => value === values[name])) values[name] = ''
  keepWithCustomer(values, ['planStation'], '到站及接货人')

  let savedCustomer = values.customerCode
  /** Whether the head is saved with the current customer, since lines are taken from his quotations. */
  const takesLines = () => !!values.contractNo && values.customerCode === savedCustomer

  /** Asks before the customer is changed, since existing lines come from the quotations of the old one. */
  async function mayChangeCustomer() {
    if (!values.contractNo || takesLines()) return true
    const lines = await linesOf(values.contractNo)
    if (!lines.ok || !lines.beans?.length) return lines.ok
    return confirm('物料信息取自原客户的报价单，更换客户后须重新选择。确定更换客户？', { title: '确认信息' })
  }

  function toSend(known: boolean) {
    const fields: Row = form.toSend()
    if (cards) for (const { name } of lists) fields[name] ||= undefined
    else
      Object.assign(fields, {
        moneySum: 0,
        feeDept: fields.customerCode,
        [known ? 'operator' : 'contractNo']: undefined,
      })
    return fields
  }
  const actions = { insert: 'contract/insertContractSaleman', update: 'contract/updateContractSaleman' }
  const saving = useHeadSaving({ form, withLines: cards, key: 'contractNo', stored, actions, toSend, takesLines })
  async function save() {
    if (!(await mayChangeCustomer())) return false
    const { customerCode } = values
    const done = await saving.save()
    if (done) savedCustomer = customerCode
    return done
  }
  /** Parameters for the pages of the lines, with the saved customer. */
  const key = () => ({ contractNo: values.contractNo, customerCode: savedCustomer })
  return { form, save, saveForLine: () => saving.saveForLine(save), takesLines, key, success: saving.success }
}
