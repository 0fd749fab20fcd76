// The app's own line drawings, 24 × 24, round ends. A menu cell finds its drawing by what its label says.

const doc = 'M6 3h8l4 4v14H6zM14 3v4h4'
const box = 'M4 8l8-4 8 4v8.5l-8 4-8-4zM4 8l8 4 8-4M12 12v8.5'
const person = 'M12 12a4 4 0 1 0 0-8 4 4 0 0 0 0 8zM4.5 20.5c.6-3.8 3.4-6 7.5-6s6.9 2.2 7.5 6'
const coin = 'M12 21a9 9 0 1 0 0-18 9 9 0 0 0 0 18z'
const yen = 'M8.5 7.5l3.5 4.5 3.5-4.5M12 12v5M9 12.5h6M9 15h6'

export const glyphs = {
  home: 'M3.5 11L12 4l8.5 7M6 9.5V20h12V9.5M10 20v-5.5h4V20',
  stamp: 'M9 4.5a3 3 0 0 1 6 0c0 2.5-1.5 3-1.5 6H18a2 2 0 0 1 2 2v3H4v-3a2 2 0 0 1 2-2h4.5c0-3-1.5-3.5-1.5-6zM5 20h14',
  search: 'M10.5 17a6.5 6.5 0 1 0 0-13 6.5 6.5 0 0 0 0 13zM15.5 15.5L20 20',
  grid: 'M4 4h6.5v6.5H4zM13.5 4H20v6.5h-6.5zM4 13.5h6.5V20H4zM13.5 13.5H20V20h-6.5z',
  person,
  people:
    'M9 11.5a3.5 3.5 0 1 0 0-7 3.5 3.5 0 0 0 0 7zM2.5 20c.4-3.6 2.8-5.5 6.5-5.5s6.1 1.9 6.5 5.5M15.5 5a3.3 3.3 0 0 1 0 6.3M17.5 14.8c2.4.6 3.7 2.4 4 5.2',
  document: `${doc}M9 12h6M9 15.5h6`,
  contract: `${doc}M9 11.5h6M9 17c1-2.5 2-2.5 2.3-.5.2 1.3 1.2 1 3.7-.5`,
  invoice: 'M5 3h14v18l-2.3-1.8-2.4 1.8-2.3-1.8L9.7 21l-2.4-1.8L5 21zM8.5 8h7M8.5 12h7M8.5 15.5h4',
  money: `${coin}${yen}`,
  payment: 'M3 6h18v12H3zM3 10h18M6.5 14.5h4',
  refund: 'M4 12a8 8 0 1 1 2.5 5.8M4 19v-3.5h3.5M9.5 8.5L12 12l2.5-3.5M12 12v4M10 13h4',
  calculator: 'M5.5 3h13v18h-13zM8.5 6h7v3.5h-7zM9 13h.01M12 13h.01M15 13h.01M9 17h.01M12 17h.01M15 17h.01',
  truck:
    'M2.5 6H14v11H2.5zM14 10h4l3.5 3.5V17H14M7 19.5a2 2 0 1 0 0-4 2 2 0 0 0 0 4zM17.5 19.5a2 2 0 1 0 0-4 2 2 0 0 0 0 4z',
  warehouse: 'M3 9.5L12 4l9 5.5V20H3zM7.5 20v-8h9v8M7.5 16h9',
  box,
  receive: 'M4 13v6.5h16V13M12 4v10.5M8 10.5l4 4 4-4',
  gear: 'M12 17.5a5.5 5.5 0 1 0 0-11 5.5 5.5 0 0 0 0 11zM12 13.8a1.8 1.8 0 1 0 0-3.6 1.8 1.8 0 0 0 0 3.6zM12 6.5V3.5M12 17.5v3M6.5 12h-3M17.5 12h3M8.1 8.1L6 6M15.9 15.9L18 18M15.9 8.1L18 6M8.1 15.9L6 18',
  wrench:
    'M14.5 9.5a4.5 4.5 0 0 1 5.7-5.7L17.3 6.7l.5 2.5 2.5.5 2.9-2.9M14.8 9.8L5 19.5a1.8 1.8 0 0 1-2.5-2.5L12.5 7.5',
  tree: 'M9 3.5h6v4.5H9zM3 16h6v4.5H3zM15 16h6v4.5h-6zM12 8v4M6 16v-4h12v4',
  check: 'M6 4.5h12V21H6zM9 3h6v3H9zM9 13.5l2.2 2.2 4-4.5',
  shield: 'M12 3l7.5 3v5.5c0 4.5-3 7.7-7.5 9.5-4.5-1.8-7.5-5-7.5-9.5V6zM8.8 12l2.3 2.3 4.2-4.6',
  warning: 'M12 4L2.8 20h18.4zM12 10v4.5M12 17.3h.01',
  flame: 'M12 3c.5 3.5 5.5 5.5 5.5 11a5.5 5.5 0 0 1-11 0c0-2.3 1-3.7 2.2-5 .3 1.3.8 2 1.6 2.5C10 8 10.5 5 12 3z',
  calendar: 'M4 5.5h16V20H4zM4 10h16M8.5 3.5v4M15.5 3.5v4M8 14h3M8 17h6',
  chart: 'M4 4v16h16M8 16.5v-4M12 16.5v-9M16 16.5v-6',
  trend: 'M3.5 17l5.5-6 4 3.5L20.5 7M15.5 7h5v5',
  mine: 'M7 21l3.5-12M17 21l-3.5-12M8 17.5h8M12 9a3 3 0 1 0 0-6 3 3 0 0 0 0 6zM4 21h16M14.5 7.5L20 13v8',
  card: 'M3 5.5h18v13H3zM8.3 12a1.9 1.9 0 1 0 0-3.8 1.9 1.9 0 0 0 0 3.8zM5.5 15.5c.4-1.3 1.3-2 2.8-2s2.4.7 2.8 2M14 9.5h4M14 13h4',
  bed: 'M3 19V6M3 16h18v3M21 16v-3a3 3 0 0 0-3-3h-7.5v6M6.5 13.2a1.7 1.7 0 1 0 0-3.4 1.7 1.7 0 0 0 0 3.4z',
  plane: 'M3 12.5l18-8.5-5.5 16.5-4-6.5zM11.5 14L21 4',
  bell: 'M6 17V11a6 6 0 0 1 12 0v6l1.5 1.5h-15zM10 20.8h4M12 5V3',
  medal: 'M12 21a5.5 5.5 0 1 0 0-11 5.5 5.5 0 0 0 0 11zM8.5 11L5.5 3.5h4L12 10l2.5-6.5h4l-3 7.5M12 13.5v4',
  book: 'M12 6.5C10 5 7 4.5 3.5 4.5v14c3.5 0 6.5.5 8.5 2 2-1.5 5-2 8.5-2v-14c-3.5 0-6.5.5-8.5 2zM12 6.5v14',
  bulb: 'M9 17.5c0-2.5-3-3.5-3-7.5a6 6 0 0 1 12 0c0 4-3 5-3 7.5zM9.5 20.8h5',
  gavel: 'M9.5 6.5l6 6M12.5 3.5l6 6M8.5 7.5l5-5M14.5 13.5l5-5M11.5 10L4 17.5M4 21h10',
  headset: 'M4.5 14v-2a7.5 7.5 0 0 1 15 0v2M4 13.5h3.5V19H4zM16.5 13.5H20V19h-3.5zM18.5 19c0 1.5-2 2.3-5 2.3',
  swap: 'M4 8.5h15L15.5 5M20 15.5H5L8.5 19',
  clock: `${coin}M12 7v5.3l3.5 2.2`,
  bus: 'M5 4h14v13.5H5zM5 11.5h14M8 14.5h.01M16 14.5h.01M7 17.5V20M17 17.5V20',
  car: 'M4 16.5v-4L6.5 7h11l2.5 5.5v4zM4 12.5h16M7 16.5V19M17 16.5V19M7.5 14.6h.01M16.5 14.6h.01',
  door: 'M6 21V3.5h12V21M3.5 21h17M14.5 12.5h.01',
  scan: 'M4 8V4h4M16 4h4v4M20 16v4h-4M8 20H4v-4M4 12h16',
  mail: 'M3 5.5h18v13H3zM3.5 6.5l8.5 6.5 8.5-6.5',
  star: 'M12 3.5l2.6 5.5 6 .8-4.4 4.2 1.1 6L12 17.1 6.7 20l1.1-6L3.4 9.8l6-.8z',
  camera: 'M4 8h4l1.5-2.5h5L16 8h4v11H4zM12 16.5a3.2 3.2 0 1 0 0-6.4 3.2 3.2 0 0 0 0 6.4z',
  pencil: 'M4 20l1-4.5L16.5 4 20 7.5 8.5 19zM14 6.5l3.5 3.5',
  speech: 'M4 5h16v11.5h-8L7.5 20v-3.5H4zM8 9h8M8 12.5h5',
  factory: 'M3.5 20V9l5.5 4V9l5.5 4V4h5v16zM8 16.5h.01M12 16.5h.01M16 16.5h.01',
} as const
export type GlyphName = keyof typeof glyphs
export type Tone = 'blue' | 'green' | 'orange' | 'red' | 'violet'

/** The first line that fits the cell's label decides; the tone tells fields of work apart. */
const meanings: [RegExp, GlyphName, Tone][] = [
  [/邮件|邮箱/, 'mail', 'violet'],
  [/扫码|扫描|二维码/, 'scan', 'blue'],
  [/退款|退宿|退卡|退押金/, 'refund', 'orange'],
  [/录入/, 'pencil', 'orange'],
  [/整改/, 'wrench', 'orange'],
  [/曝光|拍照/, 'camera', 'red'],
  [/申诉|上诉/, 'speech', 'violet'],
  [/变更|变动|调拨|转移|转让|交接|换班|调入/, 'swap', 'violet'],
  [/统计|报表|分析|日报|周报|指标/, 'chart', 'blue'],
  [/高风险|高危|动火|应急/, 'flame', 'red'],
  [/隐患|违章|违规|异常|曝光|缺陷|问题/, 'warning', 'red'],
  [/风险|安全|双防|消防|特种/, 'shield', 'green'],
  [/保证金|回款|应收|资金|借款|工资|薪|债权|费用|财务|银行/, 'money', 'orange'],
  [/发票|票据|单据|报销|开票/, 'invoice', 'orange'],
  [/付款|支付|缴费|充值|交款/, 'payment', 'orange'],
  [/测算|报价|成本|核价|审价|超价/, 'calculator', 'violet'],
  [/评分|打分|评价|考核|优秀/, 'star', 'orange'],
  [/文件|草稿|原始/, 'document', 'blue'],
  [/立项|计划|日期|日志|假|排班|排产|延期/, 'calendar', 'violet'],
  [/招标|投标|中标|评标|定标/, 'gavel', 'violet'],
  [/库存|库房|仓|入库|出库|存货/, 'warehouse', 'green'],
  [/工单|车间|生产|加工|委外|外揽|总装|产品/, 'factory', 'blue'],
  [/接收|收货|签收|入厂|领用/, 'receive', 'green'],
  [/确认|会签|生效|预签/, 'stamp', 'green'],
  [/合同/, 'contract', 'blue'],
  [/运输|发运|发货|物流|到货/, 'truck', 'blue'],
  [/BOM|展开|流程|组织|部门/i, 'tree', 'blue'],
  [/门禁|出入|出门|访客/, 'door', 'green'],
  [/宿舍|住宿|入住|床位|房租/, 'bed', 'green'],
  [/维修|报修|检修|保养|修理/, 'wrench', 'orange'],
  [/点检|巡检|检查|验收|任务|督办|解决/, 'check', 'green'],
  [/物料|物资|配套|齐套|配件|材料|采购|货物/, 'box', 'blue'],
  [/差旅|出差|出行/, 'plane', 'violet'],
  [/一卡通|工卡|饭卡|员工卡|补卡|名片/, 'card', 'violet'],
  [/车辆|停车|车证/, 'car', 'blue'],
  [/公交|班车/, 'bus', 'green'],
  [/股|行情|走势|贡献/, 'trend', 'red'],
  [/矿|工作面/, 'mine', 'blue'],
  [/课题|提案|改善|创新|建议/, 'bulb', 'orange'],
  [/奖|荣誉|勋章/, 'medal', 'orange'],
  [/培训|讲师|课程|教育|手册|制度/, 'book', 'violet'],
  [/售后|服务|反馈|客诉|响应/, 'headset', 'green'],
  [/消息|通知|公告|提醒|看板/, 'bell', 'red'],
  [/待办|待审|待批|时间|记录/, 'clock', 'orange'],
  [/设备|机床|维护/, 'gear', 'green'],
  [/客户|供应商|人员|员工|用户|干部|团队|绑定/, 'people', 'violet'],
  [/个人|我的/, 'person', 'blue'],
  [/查询|明细|台账/, 'search', 'blue'],
  [/办公|审批|审核|申请|备案/, 'stamp', 'blue'],
  [/系统|平台|业务/, 'grid', 'blue'],
]

export function glyphOf(label: string): { glyph: GlyphName; tone: Tone } {
  const [, glyph, tone] = meanings.find(([words]) => words.test(label)) ?? [/./, 'document' as const, 'blue' as const]
  return { glyph, tone }
}
