import { changeByGet, main } from '@/core/backends'
import { session } from '@/core/session'
import { dateOf } from '@/core/values'
import type { FormField } from '@/ui/fields/form'
import type { Customer } from '../records'
import { coalCustomers, picking } from './coal'
import { type Level, longAgo, unpaged } from './level'

type Field = FormField<Customer>
const name: Field = { name: 'customerName', label: '客户名称：' }
const province: Field = { name: 'province', label: '所在省份：' }
const foundDate: Field = { name: 'foundDate', label: '成立时间：', kind: 'date', props: longAgo }
const address: Field = { name: 'address', label: '单位所在地：' }
export const customerFields = [name, province, foundDate, address]

/** With `empNo`, only the customers that this employee has entered. */
export const readCustomers = (customerName: string, empNo?: string) =>
  main.read<Customer>('customerRecord/getAll', { customerName, empNo, ...unpaged })

export const customers: Level<Customer> = {
  title: () => '客户档案录入',
  search: '客户名称：',
  load: (_, typed) => readCustomers(typed, session.username),
  columns: [
    { title: '客户名称', value: 'customerName' },
    { title: '所在省份', value: 'province' },
    { title: '成立时间', value: 'foundDate' },
    { title: '单位所在地', value: 'address' },
    { title: '录入日期', value: (row) => dateOf(row.inputDate) },
  ],
  // The server spells this key in two ways.
  links: {
    生产情况: ['service/query-produce-situation', ({ id, customerName }) => ({ reCodeId: id, customerName })],
    所辖煤矿: ['service/customer_sub', ({ id, customerName }) => ({ recodeId: id, customerName })],
  },
  deletion: { action: 'customerRecord/deleteCustomerRecord' },
  pages: {
    add: ['service/add-customer'],
    edit: ['service/edit-customer', ({ id, customerName, customerNo }) => ({ cid: id, customerName, customerNo })],
  },
  add: {
    title: () => '添加客户信息',
    fields: [
      {
        ...name,
        search: coalCustomers('选择客户', 10),
        fills: { customerName: 'name', customerNo: 'customerNo', province: 'province', address: 'address' },
        after: (values) => (values.foundDate = ''),
        missing: '请选择集团名称',
        props: picking,
      },
      { name: 'customerNo', label: '客户编码：', kind: 'fixed' },
      { ...province, kind: 'fixed' },
      foundDate,
      address,
    ],
    send: ({ customerNo, province, foundDate, address }) =>
      changeByGet('customerRecord/insertCustomerRecord', {
        customerNo,
        province,
        foundDate,
        address,
        empNo: session.username,
      }),
    alwaysReloads: true,
  },
  edit: {
    // As the company calls it.
    title: () => '报表',
    fields: [{ ...name, kind: 'fixed' }, province, foundDate, address],
    read: ({ cid }) => main.read('customerRecord/getById', { id: cid, empNo: session.username }),
    valuesOf: (record, { customerName }) => ({ ...record, customerName }),
    send: ({ province, foundDate, address }, { customerNo, cid }) =>
      changeByGet('customerRecord/updateCustomerRecord', {
        customerNo,
        province,
        foundDate,
        address,
        empNo: session.username,
        id: cid,
      }),
    alwaysReloads: true,
  },
}
