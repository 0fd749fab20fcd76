/** A column of company news on the home tab. Its `code` is also the key of its newest title. */
interface Column {
  code: string
  label: string
  /** Its topic in the OA system, and the kind of that topic. */
  topicId: string
  getOAType: string
  /** Only shown if the employee has chosen it. */
  optional?: boolean
}

// In the order of the home tab.
export const columns = [
  { code: 'gstz', label: '公司通知', topicId: '101', getOAType: '1' },
  { code: 'zxgw', label: '最新公文', topicId: '102', getOAType: '1' },
  { code: 'jtgstz', label: '集团通知', topicId: '103', getOAType: '2' },
  { code: 'xxhzl', label: '信息化专栏', topicId: '201', getOAType: '1', optional: true },
  { code: 'rczp', label: '人才招聘', topicId: '202', getOAType: '1', optional: true },
  { code: 'hyjy', label: '会议纪要', topicId: '104', getOAType: '1' },
  { code: 'zxsw', label: '最新发文', topicId: '203', getOAType: '1', optional: true },
  { code: 'dbcbxx', label: '督办催办', topicId: '105', getOAType: '1' },
  { code: 'schyjy', label: '生产会议纪要', topicId: '204', getOAType: '1', optional: true },
  { code: 'glkb', label: '管理看板', topicId: '205', getOAType: '1', optional: true },
  { code: 'bgt', label: '质量管理', topicId: '206', getOAType: '1', optional: true },
  { code: 'jyglzl', label: '精益管理', topicId: '207', getOAType: '1', optional: true },
  { code: 'scxxpt', label: '生产信息', topicId: '208', getOAType: '1', optional: true },
  { code: 'aqhb', label: '安全环保', topicId: '209', getOAType: '1', optional: true },
  { code: 'dqxx', label: '党群信息', topicId: '210', getOAType: '1', optional: true },
  { code: 'dqsj', label: '党群实践', topicId: '211', getOAType: '1', optional: true },
] as const satisfies Column[]
type ColumnCode = (typeof columns)[number]['code']

/** The newest title of each column. */
export type Titles = Partial<Record<ColumnCode, string | null>>
