import { changeByGet, main } from '@/core/backends'
import { dateOf, toText } from '@/core/values'
import type { FormField } from '@/ui/fields/form'
import type { Device } from '../records'
import { type Level, longAgo } from './level'

const fieldsWith = (weight: string): FormField<Device>[] => [
  { name: 'sbmc', label: '设备名称：', props: { required: true } },
  { name: 'ljgml', label: '累计过煤量：', kind: 'number' },
  { name: 'zzs', label: '制造商：' },
  { name: 'dz', label: weight, kind: 'number' },
  { name: 'sl', label: '数量：', kind: 'number' },
  { name: 'xh', label: '型号：' },
  { name: 'ysynx', label: '已使用年限：', kind: 'number' },
  { name: 'ccrq', label: '出厂日期：', kind: 'date', props: longAgo },
  { name: 'dscs', label: '大修次数：', kind: 'number' },
]

export const devices: Level<Device> = {
  title: ({ workFaceName }) => toText(workFaceName) || '工作面设备',
  search: '名称：',
  load: ({ subwfId }, sbmc) => main.read('customerRecordSubwfDe/getList', { subwfId, sbmc, pageNumber: '', limit: 0 }),
  columns: [
    { title: '设备名称', value: 'sbmc' },
    { title: '累计过煤量', value: 'ljgml' },
    { title: '制造商', value: 'zzs' },
    { title: '单重', value: 'dz' },
    { title: '数量', value: 'sl' },
    { title: '型号', value: 'xh' },
    { title: '已使用年限', value: 'ysynx' },
    { title: '出厂日期', value: (device) => dateOf(device.ccrq) },
    { title: '大修次数', value: 'dscs' },
  ],
  deletion: { action: 'customerRecordSubwfDe/deleteCustomerRecordSubwfDe', missing: '请选择信息' },
  add: {
    title: () => '添加设备',
    fields: fieldsWith('单重（T）：'),
    send: (values, { subwfId }) =>
      changeByGet('customerRecordSubwfDe/insertCustomerRecordSubwfDe', { ...values, subwfId }),
  },
  edit: {
    title: () => '编辑设备信息',
    fields: fieldsWith('单重（T）：'),
    valuesOf: (device) => ({ ...device, ccrq: dateOf(device.ccrq) }),
    send: (values, { cid }) => changeByGet('customerRecordSubwfDe/updateCustomerRecordSubwfDe', { ...values, id: cid }),
  },
}

/** The same forms as pages of their own. */
export const olderDevices: Level<Device> = {
  ...devices,
  add: {
    ...devices.add,
    title: ({ workFaceName }) => toText(workFaceName) || '编辑设备信息',
    fields: fieldsWith('单重：'),
  },
  edit: {
    ...devices.edit,
    fields: fieldsWith('单重：'),
    read: ({ cid }) => main.read('customerRecordSubwfDe/getById', { id: cid }),
  },
}
