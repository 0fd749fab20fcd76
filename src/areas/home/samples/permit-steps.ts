export interface Option {
  text: string
  /** Undefined for a heading among the options. */
  ticked?: boolean
}

/** Those with "✓" are ticked at first. */
const options = (...texts: string[]): Option[] =>
  texts.map((text) => ({ text: text.replace('✓', ''), ticked: text.startsWith('✓') }))

/** `kind` is 1 or 2 for text, 3 for a choice, 4 for a long text. */
export const rows: { label: string; kind: 1 | 2 | 3 | 4; value?: string }[] = [
  { label: '申请人', kind: 1, value: '刘大伟' },
  { label: '监护人', kind: 3 },
  { label: '作业等级', kind: 2 },
  { label: '监护人', kind: 3 },
  { label: '开始时间', kind: 2 },
  { label: '结束时间', kind: 2 },
  { label: '工作描述', kind: 4 },
]

/** The steps. `options` returns new ones whenever a step opens. */
export const steps: { title: string; heading?: string; options: () => Option[] }[] = [
  { title: '申请信息', options: () => [] },
  {
    title: '危险工作类型',
    heading: '危险工作类型:',
    options: () => options('✓焊接', '✓切削', '用电', '✓钻孔', '撞击', '✓其他'),
  },
  {
    title: '危害识别',
    heading: '危害识别:',
    options: () => options('✓绊倒', '✓跌落伤害', '高处坠落', '✓坍塌', '人员因素', '✓起重伤害', '✓其他'),
  },
  {
    title: '安全准备及防护措施确认',
    heading: '安全准备及防护措施确认:',
    options: () => [
      ...options(
        '✓同跨断电',
        '安全网',
        '踏板牢固',
        '其他',
        '可能坠落半径3M范围内， 不准有尖锐物体，易滑物 体，并且需要做适当防护',
        '✓职业禁忌者禁止高工作业',
        '✓保持与危险电压带电体的 安全距离',
        '双沟全身五点式安全带',
        '✓安全帽、防滑鞋、工作服 等劳动保护用品',
        '合格监护人在场',
        '✓工作区域拉警戒线',
      ),
      { text: '列出其他要求' },
    ],
  },
]
