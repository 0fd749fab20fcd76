import { changeByGet } from '@/core/backends'
import { day } from '@/core/clock'
import { seller } from '@/core/seller'
import { toText, words } from '@/core/values'
import type { Choice } from '@/ui/fields/choices'
import { type FormField, infoOf, type Values } from '@/ui/fields/form'
import { joined, naming } from '@/ui/lists/actions'
import type { InfoField } from '@/ui/records/info'
import { auditState, customersOf } from '@/ui/records/sales-documents'
import type { Column } from '@/ui/tables/table'
import type { Definition } from '../definition'
import type { Quotation, QuotationLine } from '../records'
import { freightTypes, itemOf, priceTypes, resourceTypes } from './line'
import { mailing, whyNoAudit, whyNoMail } from './mail'

const customer = { customerCode: 'customerCode', customerName: 'customerName' }
const contact = { email: 'email', telephone: 'officeTel', faxCus: 'fax' } as const
/** A customer as the search returns him. */
interface Customer {
  customerCode: string
  email?: string
  officeTel?: string
  fax?: string
}
/** Takes over the customer's contact data. Where he has none, what was typed stays. */
function takeContact(values: Values<Quotation>, row: Customer) {
  for (const [name, from] of Object.entries(contact) as [keyof typeof contact, keyof Customer][])
    if (toText(row[from]).trim()) values[name] = toText(row[from])
}

const headFields = (cards: boolean, stored?: Partial<Quotation>): FormField<Quotation>[] => [
  { name: 'transNo' },
  { name: 'empNo' },
  { name: 'empDate', label: '报价日期：', kind: stored && !cards ? 'date' : 'fixed', start: day },
  {
    name: 'customerCode',
    search: customersOf('pricehead/getCustomer'),
    ...(cards
      ? {
          label: '客户编号：',
          fills: customer,
          after: takeContact,
          props: { placeholder: '点击选择客户', required: true },
        }
      : {
          label: '客户：',
          fills: { ...customer, ...contact },
          props: { take: 'confirm', keeps: true, required: true },
        }),
  },
  { name: 'customerName', label: '客户名称：', kind: 'fixed' },
  { name: 'faxEmp', label: '发件人传真：', kind: 'phone', start: seller.fax },
  { name: 'telEmp', label: '发件人电话：', kind: 'phone' },
  { name: 'emailEmp', label: '发件人邮箱：', kind: 'wrapping', props: { inputmode: 'email' } },
  { name: 'linkman', label: '收件人：' },
  { name: 'faxCus', label: '收件人传真：', kind: 'phone' },
  { name: 'email', label: '电子邮箱：', kind: 'wrapping', props: { inputmode: 'email' } },
  { name: 'telephone', label: '电话：', kind: 'phone' },
  { name: 'notes', label: '说明：', kind: 'long' },
]
const inserted: (keyof Quotation)[] = [
  'empDate',
  'customerCode',
  'linkman',
  'faxCus',
  'faxEmp',
  'notes',
  'email',
  'telEmp',
  'telephone',
  'emailEmp',
  'empNo',
]
export const headInfo: InfoField<Quotation>[] = [
  ['报价单号：', 'transNo'],
  ['员工号：', 'empNo'],
  ...infoOf(headFields(true)),
]

const itemIn = ({ itemNote, graphNo, grade }: QuotationLine) => itemOf(itemNote, graphNo, grade)
/** Props of `HeadAndLines` for the lines. */
export const lineCard = {
  lineTitle: (line: QuotationLine) => `物料信息:${itemIn(line)}`,
  lineNote: (line: QuotationLine) => words`${line.qty}吨 · 实际 ${line.realPrice} · 基准 ${line.jzPrice}`,
  details: [
    ['物料名称', 'itemNote'],
    ['价格类型', 'priceType'],
    ['物料号', 'itemNo'],
    ['数量', 'qty'],
    ['规格', 'grade'],
    ['库房', 'stockNote'],
    ['库存数', 'kcl'],
    ['在途量', 'ztl'],
    ['基准价格', 'jzPrice'],
    ['实际价格', 'realPrice'],
    ['运费类型', 'freightType'],
    ['运费单价', 'freightPrice'],
    ['资源情况', 'freightTypeDesc'],
    ['钢厂', 'steelMill'],
    ['交货日期', 'deliverBz'],
    ['交货地点', 'deliverNote'],
    ['执行标准', 'execStandard'],
    ['交货状态', 'deliverState'],
    ['备注', 'detailNote'],
  ] satisfies InfoField<QuotationLine>[],
}

const figure = (title: string, value: keyof QuotationLine): Column<QuotationLine> => ({ title, value, align: 'right' })
const coded = (title: string, field: keyof QuotationLine, codes: Choice[]): Column<QuotationLine> => ({
  title,
  value: (row) => codes.find(({ value }) => value === row[field])?.text ?? row[field],
})

export const quotation: Definition<Quotation, QuotationLine> = {
  title: '报价单',
  noun: '报价信息',
  key: 'transNo',
  pages: {
    add: 'add-pricehead',
    edit: 'edit-pricehead',
    view: 'pricehead-view',
    cardView: 'view-pricehead',
    lines: 'pricehead_sub',
    addLine: 'add-pricedetail',
    editLine: 'edit-pricedetail',
  },
  actions: {
    list: 'pricehead/getAll',
    read: 'pricehead/getById',
    insert: 'pricehead/insertPriceHead',
    update: 'pricehead/updatePriceHead',
    remove: 'pricehead/deletePriceHead',
    audit: 'pricehead/beginAudit',
    lines: 'pricedetail/getAll',
    readLine: 'pricedetail/getById',
  },
  list: {
    search: { name: 'customerName', label: '客户名称' },
    reloads: { asksAnew: ['name'] },
    details: (row) => [
      ['报价单号', row.transNo],
      ['报价日期', row.empDate],
      ['收件人', row.linkman],
    ],
    columns: [
      { title: '报价单号', value: 'transNo' },
      { title: '客户名称', value: 'customerName' },
      { title: '状态', value: auditState },
      { title: '报价日期', value: 'empDate' },
    ],
    link: '物料信息',
    deletion: { needs: 'one', question: naming('删除报价信息', (row) => words`${row.transNo} ${row.customerName}`) },
    audit: { question: '发起报价信息审核', refuse: whyNoAudit },
    more: [{ text: '发送邮件', needs: 'one', refuse: whyNoMail, ...mailing }],
  },
  head: {
    editTitle: '编辑报价单',
    fields: headFields,
    ofCustomer: ['linkman', ...(Object.keys(contact) as (keyof typeof contact)[])],
    inserted,
    updated: [...inserted, 'transNo'],
    renewed: () => ({ empDate: day() }),
    partner: { name: 'customerCode', submit: '请先选择客户', addLine: '请先选择客户' },
  },
  lines: {
    title: '物料信息',
    search: { name: 'itemNo', label: '物料号' },
    columns: [
      // Wide enough for a size such as 30×2200×8000.
      { title: '物料', value: (line) => words`${line.itemNo}\n${itemIn(line)}`, width: 112 },
      figure('数量', 'qty'),
      figure('实际价格', 'realPrice'),
      figure('基准价格', 'jzPrice'),
      coded('价格类型', 'priceType', priceTypes),
      { title: '库房', value: 'stockNote' },
      coded('资源情况', 'resourceType', resourceTypes),
      coded('运费类型', 'freightType', freightTypes),
      figure('运费', 'freightPrice'),
      { title: '钢厂', value: 'steelMill' },
      { title: '交货日期', value: 'deliverBz' },
      { title: '交货地点', value: 'deliverNote' },
      { title: '备注', value: 'detailNote' },
    ],
    tab: () => ({ ...lineCard }),
    nextNumber: 'pricedetail/getNewLineNo',
    describe: (line) => words`${itemIn(line)} ${line.qty}吨`,
    question: '确认删除？',
    remove: (lines, options) =>
      changeByGet(
        'pricedetail/deletePriceDetail',
        { ids: joined(lines, 'transNo'), lines: joined(lines, 'lineNo') },
        options,
      ),
  },
}
