import { main } from '@/core/backends'
import { toText } from '@/core/values'
import { choicesOf, type FormField } from '@/ui/fields/form'
import type { Order } from './records'

export const fields: FormField<Order>[] = [
  { name: 'customerName', label: '客户名称：', heading: '客户', props: { required: true } },
  { name: 'linkMan', label: '联系人：' },
  { name: 'phoneNum', label: '联系电话：', kind: 'phone' },
  {
    name: 'salesType',
    label: '下单类型：',
    choices: choicesOf('整机', '配件', '大修', '租赁'),
    start: '整机',
    heading: '订单',
  },
  { name: 'detailType', label: '明细类型：' },
  { name: 'orderAmount', label: '订单金额：', kind: 'number', unit: '元' },
  { name: 'deliveryDate', label: '交货日期：', kind: 'date' },
  {
    name: 'emergency',
    label: '紧急程度：',
    kind: 'buttons',
    choices: choicesOf('一般', '紧急', '特急'),
    start: '一般',
  },
  { name: 'preSales', label: '预销售：' },
  { name: 'matchingCondition', label: '配套情况：' },
  { name: 'reveiver', label: '收货人：', heading: '收货' },
  { name: 'reveiverPhone', label: '收货电话：', kind: 'phone' },
  { name: 'reveiverAddr', label: '收货地址：' },
  { name: 'reveiverDate', label: '收货日期：', kind: 'date' },
  { name: 'unconfirmCause', label: '未确认原因：', kind: 'long', heading: '其他' },
  { name: 'remark', label: '备注：', kind: 'long' },
]

export const readOrder = (id: unknown) => main.read<Order, unknown>('pcinfo/getById', { id: toText(id) })
