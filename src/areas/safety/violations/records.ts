import type { InfoField } from '@/ui/records/info'

/** 0 exposed, 1 cancelled, 2 a problem, 3 punished, 4 rectified, 5 appealing, 6 appeal decided. */
export type State = 0 | 1 | 2 | 3 | 4 | 5 | 6

/** A safety or environmental violation at a device of a factory; times are texts. */
export interface Violation {
  id: number | string
  state: State
  stateName?: string
  /** The decision, beside `stateName` in lists. */
  illegalDescribeName?: string
  factoryId?: string
  factoryName?: string
  deviceId?: string
  illegalTypeName?: string
  illegalDescribe?: string
  /** The problem's photos. */
  temppic?: string
  /** The person concerned. */
  personMsg?: string
  illegalLevalName?: string
  punishName?: string
  exposureTime?: string
  judgeIllegalTime?: string
  judgePunishTime?: string
  changeDescribe?: string
  changePicStr?: string
  confirmChangeTime?: string
  appealReason?: string
  appealPicStr?: string
  appealTime?: string
  appealResult?: number | string
  appealDealTime?: string
}

/** The announcement of a safety conference; `convention` is its text, as HTML. */
export interface Conference {
  id: number | string
  title?: string
  createTime?: string
  convention?: string
}

type Fields = InfoField<Violation>[]
export const problem: Fields = [
  ['厂区', 'factoryName'],
  ['资产编号', 'deviceId'],
  ['问题类别', 'illegalTypeName'],
  ['问题照片', 'temppic', 'photos'],
  ['问题描述', 'illegalDescribe'],
]
export const punishment: Fields = [
  ['问题相关人员', 'personMsg'],
  ['问题级别', 'illegalLevalName'],
  ['处罚标准', 'punishName'],
  ['处罚时间', 'judgePunishTime'],
]
export const rectification: Fields = [
  ['整改描述', 'changeDescribe'],
  ['整改效果', 'changePicStr', 'photos'],
  ['整改时间', 'confirmChangeTime'],
]
export const appeal: Fields = [
  ['申诉理由', 'appealReason'],
  ['申诉照片', 'appealPicStr', 'photos'],
  ['申诉时间', 'appealTime'],
]
export const decision: Fields = [
  ['申诉处理结果', ({ appealResult }) => ({ 0: '维持原判', 1: '修改处罚' })[String(appealResult)]],
  ['申诉处理时间', 'appealDealTime'],
]
