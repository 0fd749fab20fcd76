import { changeByGet, main } from '@/core/backends'
import { YW } from '@/core/codes'
import { dateOf, sameText, toText, words } from '@/core/values'
import { choicesOf, type FormField } from '@/ui/fields/form'
import type { Face } from '../records'
import { type Level, longAgo } from './level'

const fields: FormField<Face>[] = [
  { name: 'workFaceName', label: '名称：', props: { required: true } },
  { name: 'workFaceProject', label: '项目：' },
  { name: 'dc', label: '有无断层：', kind: 'buttons', choices: choicesOf(['1', '有'], ['0', '无']), start: '1' },
  { name: 'zxcd', label: '走向长度：', kind: 'number', unit: '米' },
  { name: 'cd', label: '工作面长度：', kind: 'number', unit: '米' },
  { name: 'startDate', label: '开始时间：', kind: 'date', props: longAgo },
  { name: 'endDate', label: '结束时间：', kind: 'date', props: longAgo },
]

export const faces: Level<Face> = {
  title: ({ coalName }) => words`${coalName}工作面`,
  search: '名称：',
  searchEmpties: true,
  load: ({ coalId }, workFaceName) =>
    main.read('customerRecordSubwf/getList', { subId: coalId, workFaceName, pageNumber: '', limit: 10 }),
  columns: [
    { title: '名称', value: 'workFaceName' },
    { title: '项目', value: 'workFaceProject' },
    { title: '有无断层', value: (face) => YW(face.dc) },
    { title: '走向长度（米）', value: 'zxcd' },
    { title: '工作面长度（米）', value: 'cd' },
    { title: '开始时间', value: 'startDate' },
    { title: '结束时间', value: 'endDate' },
    { title: '倾角（/°）', value: 'qj' },
    { title: '厚度（米）', value: 'hd' },
  ],
  links: { 查看设备: ['service/workFace-device', ({ id, workFaceName }) => ({ subwfId: id, workFaceName })] },
  deletion: { action: 'customerRecordSubwf/deleteCustomerRecordSubwf' },
  pages: {
    add: ['service/add-coal-workFace', (_, { coalId, coalName }) => ({ coalId, coalName })],
    edit: ['service/edit-coal-workFace', ({ id }) => ({ cid: id })],
  },
  add: {
    title: ({ coalName }) => toText(coalName) || '添加工作面',
    fields: [...fields, { name: 'qj', label: '倾角（/°）：' }, { name: 'hd', label: '厚度（米）：' }],
    send: (values, { coalId }) =>
      changeByGet('customerRecordSubwf/insertCustomerRecordSubwf', { ...values, subId: coalId }),
  },
  edit: {
    title: () => '编辑工作面',
    fields: [...fields, { name: 'qj', label: '倾角：', unit: '°' }, { name: 'hd', label: '厚度：', unit: '米' }],
    read: ({ cid }) => main.read('customerRecordSubwf/getById', { id: cid }),
    valuesOf: (face) => ({
      ...face,
      dc: sameText(face.dc, 1) ? 1 : 0,
      startDate: dateOf(face.startDate),
      endDate: dateOf(face.endDate),
    }),
    send: (values, { cid }) => changeByGet('customerRecordSubwf/updateCustomerRecordSubwf', { ...values, id: cid }),
  },
}
