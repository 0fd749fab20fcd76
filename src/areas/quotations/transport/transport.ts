import { changeByGet } from '@/core/backends'
import { session } from '@/core/session'
import { sum, words } from '@/core/values'
import type { FormField } from '@/ui/fields/form'
import type { Search } from '@/ui/fields/search'
import { joined, naming } from '@/ui/lists/actions'
import { auditState, find } from '@/ui/records/sales-documents'
import type { Definition } from '../definition'
import type { GoodsLine, Transport } from '../records'

type Field = FormField<Transport>

const carriers: Search<Pick<Transport, 'supplyCode' | 'supplyName'>> = {
  title: '选择运输单位',
  label: '运输单位：',
  columns: [
    { title: '运输编号', value: 'supplyCode' },
    { title: '运输单位', value: 'supplyName' },
  ],
  load: (supplyName) => find('transporthead/getSupplyCode', { supplyName }),
}
const code: Field = { name: 'supplyCode', label: '单位编号：' }
const name: Field = { name: 'supplyName', label: '运输单位：' }
const picked = (props?: Field['props']) => ({
  search: carriers,
  fills: { supplyCode: 'supplyCode', supplyName: 'supplyName' },
  props: { placeholder: '点击选择运输单位', required: true, ...props },
})
const start: Field = { name: 'startSite', label: '运输起点：', kind: 'wrapping' }
const end: Field = { name: 'endSite', label: '运输终点：', kind: 'wrapping' }
const notes: Field = { name: 'notes', label: '备注：', kind: 'long' }

const cardHead: Field[] = [
  { name: 'transSeq' },
  { name: 'empNo' },
  { ...code, ...picked() },
  { ...name, kind: 'fixed' },
  start,
  end,
  notes,
]
const tableHead: Field[] = [
  { name: 'transSeq' },
  { name: 'deptNo', start: () => session.deptNo },
  { ...name, ...picked({ take: 'confirm', keeps: true }), missing: '请选择运输公司' },
  { ...code, kind: 'fixed' },
  { ...start, missing: '请输入运输起点' },
  { ...end, missing: '请输入运输终点' },
  notes,
]
const route: (keyof Transport)[] = ['supplyCode', 'endSite', 'notes', 'startSite']

/** Goods and costs, by road and by rail. */
const describe = ({ itemNote, qty, highwaySum, railwaySum }: GoodsLine) =>
  words`${itemNote} ${qty}吨 · 运费 ${sum([highwaySum, railwaySum], (cost) => cost)}元`

export const transport: Definition<Transport, GoodsLine> = {
  title: '运输申请单',
  noun: '运输信息',
  key: 'transSeq',
  pages: {
    add: 'add-transporthead',
    edit: 'edit-transporthead',
    view: 'transport-head-view',
    cardView: 'view-transporthead',
    lines: 'transpordetail-sub',
    addLine: 'add-transportdetail',
    editLine: 'edit-transportdetail',
  },
  actions: {
    list: 'transporthead/getAll',
    read: 'transporthead/getById',
    insert: 'transporthead/insertTransportHead',
    update: 'transporthead/updateTransportHead',
    remove: 'transporthead/deleteTransportHead',
    audit: 'transporthead/beginAudit',
    lines: 'transportdetail/getAll',
    readLine: 'transportdetail/getById',
  },
  list: {
    search: { name: 'supplyName', label: '运输单位' },
    reloads: { asksOnce: ['name'] },
    details: (row) => [
      ['单据号', row.transSeq],
      ['运输起点', row.startSite],
      ['运输终点', row.endSite],
    ],
    columns: [
      { title: '单据号', value: 'transSeq' },
      { title: '运输单位', value: 'supplyName' },
      { title: '状态', value: auditState },
      { title: '运输起点', value: 'startSite' },
      { title: '运输终点', value: 'endSite' },
    ],
    link: '明细信息',
    deletion: {
      needs: 'some',
      question: naming('确认删除信息？', (row) => words`${row.transSeq} ${row.supplyName}`),
    },
    audit: { question: '发起审核' },
  },
  head: {
    editTitle: '修改运输申请单',
    fields: (cards) => (cards ? cardHead : tableHead),
    inserted: [...route, 'empNo', 'deptNo'],
    updated: [...route, 'transSeq'],
    partner: { name: 'supplyCode', submit: '请先选择单位!', addLine: '请先选择运输单位!' },
  },
  lines: {
    title: '运输明细',
    search: { name: 'itemNote', label: '名称规格' },
    columns: [
      { title: '名称规格', value: 'itemNote' },
      { title: ['货物数量', '(吨)'], value: 'qty', align: 'right' },
      { title: ['公路运输', '(吨/单价)'], value: 'highwayPrice', align: 'right' },
      { title: ['公路运输', '总费用(元)'], value: 'highwaySum', align: 'right' },
      { title: ['铁路运输', '(吨/单价)'], value: 'railwayPrice', align: 'right' },
      { title: ['铁路运输', '总费用(元)'], value: 'railwaySum', align: 'right' },
      { title: '备注', value: 'notes' },
    ],
    tab: (edit) => ({
      linesTab: edit ? '物料信息' : '运输明细',
      heading: edit ? '运输申请单明细' : '运输申请单明细维护',
      lineTitle: (line) => words`${edit ? '物料' : '货物'}信息:${line.lineNo}`,
      lineNote: describe,
      details: [
        ['单据号:', 'transSeq'],
        ['行号:', 'lineNo'],
        ['货物数量(吨):', 'qty'],
        ['公路运输(吨/单价):', 'highwayPrice'],
        ['公路运输总费用(元):', 'highwaySum'],
        ['铁路运输(吨单价):', 'railwayPrice'],
        ['铁路运输总费用(元):', 'railwaySum'],
        ['备注:', 'notes'],
      ],
    }),
    describe,
    question: '确认删除信息？',
    remove: (lines, options) =>
      changeByGet(
        'transportdetail/deleteTransportDetail',
        { ids: joined(lines, 'transSeq'), lineNos: joined(lines, 'lineNo') },
        options,
      ),
  },
}
