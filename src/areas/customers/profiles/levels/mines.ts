import { changeByGet, main } from '@/core/backends'
import { YN } from '@/core/codes'
import { session } from '@/core/session'
import { sameText, toText, words } from '@/core/values'
import { choicesOf, type FormField } from '@/ui/fields/form'
import type { InfoField } from '@/ui/records/info'
import type { Mine } from '../records'
import { coalCustomers, picking } from './coal'
import type { Level } from './level'

type Named = [name: keyof Mine, label: string][]
const hazards: Named = [
  ['shui', '是否存在水'],
  ['wasi', '是否存在瓦斯'],
  ['huo', '是否存在火'],
]
const figures: Named = [
  ['sheji', '设计生产能力（万吨）'],
  ['zczc', '在产综采工作面数量（个）'],
  ['fwnx', '服务年限（年）'],
  ['kccl', '可采储量（亿吨）'],
  ['mkcl', '煤矿储量（亿吨）'],
  ['shiji', '实际生产能力（万吨）'],
  ['sjcl1', '实际产量（万吨/年）'],
  ['sjcl', '设计产量（万吨/年）'],
]
/** The fields of a mine, except its name. */
export const factNames = [...hazards, ...figures].map(([name]) => name)
export const facts: InfoField<Mine>[] = [
  ...hazards.map(([name, label]): InfoField<Mine> => [label, (mine) => YN(mine[name])]),
  ...figures.map(([name, label]): InfoField<Mine> => [label, name]),
]

const yesNo = choicesOf(['1', '是'], ['0', '否'])
// A placeholder that repeats the label has no room beside the unit.
const props = { placeholder: '请输入' }
type Field = FormField<Mine>
const figure = (name: keyof Mine, label: string, unit: string): Field => ({ name, label, unit, kind: 'number', props })
const fields: Field[] = [
  ...hazards.map(([name, label]): Field => ({
    name,
    label: `${label}：`,
    kind: 'buttons',
    choices: yesNo,
    start: '1',
  })),
  figure('sheji', '设计生产能力：', '万吨'),
  figure('zczc', '在产工作面数：', '个'),
  figure('fwnx', '服务年限：', '年'),
  figure('mkcl', '煤矿储量：', '亿吨'),
  figure('kccl', '可采储量：', '亿吨'),
  figure('sjcl', '设计产量：', '万吨/年'),
  figure('shiji', '实际生产能力：', '万吨'),
  figure('sjcl1', '实际产量：', '万吨/年'),
]

/** The parameters that identify a mine. */
export const mineKey = ({ id, customerNo, coalName }: Mine) => ({ coalId: id, customerNo, coalName })

export const mines: Level<Mine> = {
  title: ({ customerName }) => words`${customerName}所辖煤矿`,
  search: '煤矿名称：',
  load: ({ recodeId }, coalName) => main.read('customerRecordSub/getAll', { coalName, recodeId }),
  columns: [{ title: '煤矿名称', value: 'coalName' }, ...facts.map(([title, value]) => ({ title, value }))],
  links: { 查看工作面: ['service/coal-workFace', mineKey] },
  deletion: { action: 'customerRecordSub/deleteCustomerRecordSub' },
  pages: {
    add: ['service/add-customer-sub', (_, { recodeId, customerName }) => ({ recodeId, customerName })],
    edit: ['service/edit-customer-sub', ({ id, coalName }) => ({ cid: id, coalName })],
  },
  add: {
    title: ({ customerName }) => toText(customerName) || '添加煤矿',
    fields: [
      {
        name: 'coalName',
        label: '煤矿名称：',
        search: { ...coalCustomers('选择煤矿', 100), stays: 'rows' },
        fills: { coalName: 'name', customerNo: 'customerNo' },
        missing: '请选择煤矿名称',
        props: picking,
      },
      { name: 'customerNo', label: '客户编码：', kind: 'fixed' },
      ...fields,
    ],
    picked: ['coalName', 'customerNo'],
    send: ({ coalName, ...values }, { recodeId }) =>
      changeByGet('customerRecordSub/insertCustomerRecordSub', { ...values, recodeId, coalName }),
  },
  edit: {
    title: ({ coalName }) => toText(coalName) || '编辑煤矿',
    fields: [{ name: 'coalName', label: '煤矿名称：', kind: 'fixed' }, ...fields],
    read: ({ cid }) => main.read('customerRecordSub/getById', { id: cid, empNo: session.username }),
    valuesOf: (mine) => ({
      ...mine,
      ...Object.fromEntries(hazards.map(([name]) => [name, sameText(mine[name], 1) ? 1 : 0])),
    }),
    send: (values, { cid }) =>
      changeByGet('customerRecordSub/updateCustomerRecordSub', { ...values, coalName: undefined, id: cid }),
  },
}
