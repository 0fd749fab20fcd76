import { equals, isSet, less, toText } from './values'

// Texts for the servers' codes. Templates that the server sends call these functions by name, so the names are fixed.

type Codes = Record<string, string>
/** Looks up the text of a code, given as a text or a number. */
const table =
  (codes: Codes, other = '') =>
  (code: unknown) =>
    Object.entries(codes).find(([known]) => equals(known, code))?.[1] ?? other

export const listType = table({ MF: '√' }, '×')
export const auditType = table({ Y: '√' }, '×')
export const YN = table({ 1: '是' }, '否')
export const YW = table({ 1: '有' }, '无')
export const isYN = table({ Y: '是' }, '否')

export const contractType = table({
  0: '未提交',
  1: '待审核',
  2: '生效',
  3: '执行',
  4: '关闭',
  5: '暂停',
  6: '完成',
  7: '作废',
})
export const stockType = table({ Y: '可用', F: '封存', D: '待验' }, '/')
export const highriskType = table({ 1: '高处作业', 2: '用电作业' }, '吊装作业')
export const highriskStatus = table({ 1: '待审核', 2: '已审核', 3: '已检查', 4: '驳回' })
export const repairType = table({ 1: '待处理', 2: '维修中', 3: '已完成' })
export const anasysType = table({ 1: '正常损耗', 2: '清扫润滑', 3: '操作事故' })

/** The state of an approval step, with the approver's comment. */
export const isAgree = (auditId: unknown, note?: unknown) =>
  table({ Y: `审批意见:${toText(note)}`, F: '未同意', N: '待审批' })(auditId)
export const isApprove = table({
  Y: '../../images/duihao.png',
  F: '../../images/cuohao.png',
  N: '../../images/wenhao.png',
})
export const auditStatus = (agreed: unknown, pending: unknown) =>
  !equals(agreed, 0) && equals(pending, 0) ? '已审批' : less(0, pending) ? '审批中' : '未审批'

/** As `table`, but "" counts as code 0. */
const numbers = (codes: Codes) => (code: unknown) =>
  Object.entries(codes).find(([known]) => equals(Number(known), code))?.[1] ?? ''
const orFirst = (codes: Codes) => (code: unknown) => numbers(codes)(isSet(code) ? code : 1)

const equipment = {
  equipmentStatus: numbers({ 0: '开机', 1: '关机' }),
  checkType: numbers({ 0: '电气', 1: '机械' }),
  checkAlway: (code: unknown) =>
    typeof code === 'string' && code.length > 1
      ? code
          .split(',')
          .filter(Boolean)
          .map(numbers({ 0: ' 看 ', 1: ' 听', 2: ' 触 ' }))
          .join('')
      : numbers({ 0: '看', 1: '听', 2: '触' })(code),
  maintenanceType: numbers({ 1: '精准保养', 2: '定期保养' }),
  checkStatus: numbers({ 1: '未点检', 2: '点检中', 3: '已点检', 4: '未完成' }),
  resultStatus: numbers({ 1: '完好', 2: '局部异常', 3: '故障停机' }),
  processing: numbers({ 0: '未处理', 1: '已处理' }),
  feedbackType: numbers({ 1: '清扫', 2: '润滑', 3: '异常', 4: '良好' }),
  inspectionStatus: orFirst({ 1: '未处理', 2: '开始处理', 3: '不合格', 4: '待确认', 5: '已完成' }),
  mainStatus: orFirst({ 1: '未保养', 2: '待确认', 3: '不及格', 4: '待下一级确认', 5: '已完成' }),
  completeProgress: numbers({ 1: '未保养', 2: '保养中', 3: '不合格', 4: '待确认', 5: '已完成' }),
} satisfies Record<string, (code: unknown) => string>
/** The text of an equipment code, by the name of its table. */
export const num2Str = (name: keyof typeof equipment, code: unknown) =>
  Object.hasOwn(equipment, name) ? equipment[name](code) : ''

export const showProjectType = table({
  0: '公开招标',
  1: '邀请招标',
  2: '竞争性谈判',
  3: '单一来源',
  4: '询比价-一般',
  5: '询比价-三大主材',
  6: '询比价-国内运输',
  7: '代理招标(100万以上工程类，设备类)',
  8: '询比价-废钢',
  9: '询比价-国内运输(零星)',
  10: '公开招标',
  11: '邀请招标',
  12: '谈判采购',
  13: '询比采购',
  14: '竞价采购',
  15: '直接采购',
  16: '框架协议',
  17: '代理招标',
})
