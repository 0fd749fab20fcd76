import { changeByGet, main } from '@/core/backends'
import { session } from '@/core/session'
import { toText } from '@/core/values'
import type { FormField } from '@/ui/fields/form'
import type { Production } from '../records'
import { type Level, longAgo, unpaged } from './level'

const fields: FormField<Production>[] = [
  { name: 'year', label: '年份：', kind: 'date', props: { kind: 'year', ...longAgo, required: true } },
  { name: 'cl', label: '产量：', kind: 'number', unit: '万吨' },
  { name: 'cz', label: '产值：', kind: 'number', unit: '万元' },
  // A loss needs the minus, which the keys for figures may lack.
  { name: 'lr', label: '利润：', kind: 'number', unit: '万元', props: { inputmode: 'text' } },
]

export const years: Level<Production> = {
  title: ({ customerName }) => toText(customerName) || '生产情况',
  search: '客户编码：',
  load: ({ reCodeId }, customerNo) =>
    main.read(
      'customerRecordOutput/getAll',
      { reCodeId, empNo: session.username, customerNo, ...unpaged },
      { waiting: true },
    ),
  columns: [
    { title: '年份', value: 'year' },
    { title: '产量（万吨）', value: 'cl', align: 'right' },
    { title: '产值（万元）', value: 'cz', align: 'right' },
    { title: '利润（万元）', value: 'lr', align: 'right' },
  ],
  deletion: { action: 'customerRecordOutput/deleteCustomerRecordOutput' },
  add: {
    title: () => '添加生产情况',
    fields,
    send: (values, { reCodeId }) =>
      changeByGet('customerRecordOutput/insertCustomerRecordOutput', { ...values, reCodeId }),
  },
  // No action reads a single year, so the page gets it as `row`.
  edit: {
    title: () => '编辑生产情况',
    fields,
    send: (values, { cid }) => changeByGet('customerRecordOutput/updateCustomerRecordOutput', { ...values, id: cid }),
  },
}
