/*
 * Describes the sample approval processes and generates the content of their documents. Small
 * pickers choose customers, suppliers, parts and vehicles by the document number n, and shared
 * builders turn those into a title, summary and fields for a given kind of document. The table at
 * the end joins a builder with a code, a number prefix, a chain of approvers and a count of
 * waiting documents. Nothing is random or stored: the same n gives the same content on each call.
 */
import type { Start } from './flow'

/**
 * Picked from Start, so a field renamed there stops compiling here instead of drifting apart.
 */
type Content = Pick<Start, 'title' | 'summary' | 'fields' | 'amount' | 'attachments'>

interface Process {
  /**
   * Identifies the process to other code; pickRows compares this value with literals, so a change
   * here must be made there too.
   */
  code: string
  text: string
  group: string
  /** First letters of its document numbers. */
  prefix: string
  /** The approvers, in order. */
  chain: string[]
  /** How many wait for the sales head; some others wait for the next approver or are done. */
  waiting: number
  /** What the sales head has chosen in the documents that he has agreed to. */
  picks?: Record<string, string>
  /** The n-th document of the process. */
  content: (n: number) => Content
}

/**
 * Returns a picker that runs through the values in a circle: with seven values, n = 8 gives index
 * 1, the second one. It needs at least one value and a whole n of zero or more, because the `!`
 * only silences the compiler and an index outside the list would give undefined.
 */
const of =
  <T>(...values: T[]) =>
  (n: number) =>
    values[n % values.length]!
/**
 * The list lengths decide which values meet. Customers and parts both have seven entries, so a
 * given customer comes with the same part in every document that uses both; customers (7) and
 * supports (4) repeat as a pair only after 28 documents.
 */
const mine = of('青岭矿业', '红石湾煤矿', '北岭二矿', '沙河煤业', '龙泉沟煤矿', '东柳煤业', '大坪矿业')
const supplier = of('鲁中特钢有限公司', '德恒密封件厂', '恒力液压元件公司', '新源电控技术公司', '宏达铸锻有限公司')
const carrier = of('顺通物流', '远达运输公司', '鲁北货运', '安捷物流')
const support = of(
  'ZY12000/28/64D 掩护式支架',
  'ZF8000/18/35 放顶煤支架',
  'ZY6400/17/35 掩护式支架',
  'ZT9600/20/40 端头支架',
)
const part = of('立柱', '推移千斤顶', '平衡千斤顶', '主阀组', '电液控制器', '高压胶管总成', '侧护板')
const machine = of('数控落地镗铣床 TK6916', '龙门加工中心 XK2430', '卧式车床 CW61100', '激光切割机 G3015')
/**
 * Plates, drivers and carriers have four entries each and therefore stay together: n = 1 gives
 * 鲁H·3D918, 高永强 and 远达运输公司. Adding to just one list breaks that pairing.
 */
const plate = of('鲁N·7K265', '鲁H·3D918', '晋B·66215', '蒙K·20837')
const driver = of('马振东', '高永强', '韩松', '宋长河')
/**
 * Shows at least two decimals with grouping, so 480000 becomes 480,000.00.
 */
const money = (value: number) => value.toLocaleString('zh-CN', { minimumFractionDigits: 2 })
/**
 * Spreads prices between `from` and 2.92 times `from` without randomness. For n = 1, 7919 % 97 is
 * 62, so a base of 480,000 gives 480,000 + 62 × 9,600 = 1,075,200; n = 0 gives the base itself. As
 * 97 is prime and does not divide 7919, 97 consecutive documents get different prices.
 */
const price = (n: number, from: number) => from + ((n * 7919) % 97) * (from / 50)
/**
 * Wraps after December without advancing the year: n = 11 gives month 12 and n = 12 gives month 1
 * again.
 */
const month = (n: number) => `2026年${(n % 12) + 1}月`

/**
 * Several processes share this very array, so changing it in place through one of them would
 * change the chain of the others.
 */
const sales = ['10001', '10002', '10003']
const buying = ['10001', '10009', '10002']

/**
 * Takes the kind first and n later, so that the table can pass a finished content function. The
 * amount is computed once to keep the summary, the field and the number equal. The title uses only
 * the model before the space, such as ZY12000/28/64D. Delivery months run from 04 to 12, which is
 * why they are padded to two digits.
 */
const contract = (kind: string) => (n: number) => {
  const amount = price(n, 480_000)
  return {
    title: `${mine(n)}${support(n).split(' ')[0]}${kind}`,
    summary: `${support(n)} ${4 + (n % 9)} 架，合同金额 ${money(amount)} 元`,
    amount,
    attachments: ['合同正文.pdf', `技术协议 ${mine(n)}.pdf`],
    fields: {
      客户名称: mine(n),
      产品: support(n),
      合同金额: `${money(amount)} 元`,
      交货日期: `2026-${String((n % 9) + 4).padStart(2, '0')}-20`,
      付款方式: '预付 30%，发货前 60%，质保金 10%',
      备注: '含安装指导\n质保期 12 个月',
    },
  }
}
/**
 * The distance grows in steps of 85 from 260 to 940 kilometres and then starts again, as n % 9 is
 * at most 8.
 */
const transport = (kind: string) => (n: number) => {
  const amount = price(n, 18_000)
  return {
    title: `${mine(n)}${kind}`,
    summary: `${part(n)} ${8 + (n % 12)} 件，${carrier(n)}承运，运费 ${money(amount)} 元`,
    amount,
    attachments: ['发货清单.pdf'],
    fields: {
      收货单位: mine(n),
      承运单位: carrier(n),
      车牌号: plate(n),
      运距: `${260 + (n % 9) * 85} 公里`,
      运费: `${money(amount)} 元`,
    },
  }
}
/**
 * Has no amount, and two of its fields hold HTML, so whatever shows the fields must cope with
 * markup as well as plain text. For n = 3 the quantity goes from 13 to 15 pieces and the delay is
 * 5 + 3 × 5 = 20 days.
 */
const change = (what: string) => (n: number) => ({
  title: `${mine(n)}${what}`,
  summary: `${part(n)}由 ${10 + n} 件改为 ${12 + n} 件，交货期顺延 ${5 + (n % 4) * 5} 天`,
  attachments: ['变更申请.pdf'],
  fields: {
    客户名称: mine(n),
    变更原因: '<span class="tip">现场工作面延期，客户来函要求调整</span>',
    变更内容: `<table><tr><th>项目</th><th>原值</th><th>新值</th></tr><tr><td>${part(n)}</td><td>${10 + n} 件</td><td>${12 + n} 件</td></tr><tr><td>交货期</td><td>6月20日</td><td>7月5日</td></tr></table>`,
  },
})
/**
 * Takes n directly, without a kind, so the table passes it uncalled. Both quality processes use it
 * and therefore have identical content for the same n.
 */
const quality = (n: number) => ({
  title: `${part(n)}质量异常评审`,
  summary: `${supplier(n)}来料 ${20 + n} 件，镀层厚度不足，申请让步或返工`,
  attachments: ['检验报告.pdf', '现场照片.png'],
  fields: {
    供应商: supplier(n),
    物料: part(n),
    不合格数量: `${3 + (n % 8)} 件`,
    异常描述: '镀层厚度 28μm，图纸要求不低于 40μm',
    处理意见: '返工后复检',
  },
})
/**
 * The opening day lies between 10 and 27, so it has two digits without padding.
 */
const estimate = (kind: string) => (n: number) => {
  const amount = price(n, 3_200_000)
  return {
    title: `${mine(n)}${support(n).split(' ')[0]}${kind}`,
    summary: `${support(n)}，投标总价 ${money(amount)} 元`,
    amount,
    attachments: ['招标文件.pdf'],
    fields: {
      招标单位: mine(n),
      产品: support(n),
      投标总价: `${money(amount)} 元`,
      开标日期: `2026-05-${10 + (n % 18)}`,
    },
  }
}
/**
 * For n = 2 this gives 34 pieces and 86,000 + 27 × 1,720 = 132,440 yuan including tax.
 */
const buy = (kind: string) => (n: number) => {
  const amount = price(n, 86_000)
  return {
    title: `${supplier(n)}${kind}`,
    summary: `${part(n)} ${30 + n * 2} 件，含税 ${money(amount)} 元`,
    amount,
    attachments: ['采购合同.pdf', '比价单.pdf'],
    fields: {
      供应商: supplier(n),
      物料: part(n),
      含税金额: `${money(amount)} 元`,
      税率: '13%',
      计划交货期: '2026-06-15',
    },
  }
}

/**
 * The keys in `picks` must be those that pickRows reads for the same code: companyIds for
 * TENDER_PSJL and bodyNo for SBDB. Their values may list several ids separated by commas.
 */
export const processes: Process[] = [
  {
    code: 'XSHT',
    text: '销售合同',
    group: '销售',
    prefix: 'XS',
    chain: sales,
    waiting: 12,
    content: contract('销售合同'),
  },
  {
    code: 'HTSX',
    text: '合同生效',
    group: '销售',
    prefix: 'SX',
    chain: sales,
    waiting: 3,
    content: contract('合同生效'),
  },
  { code: 'W4', text: '合同变更', group: '销售', prefix: 'BG', chain: sales, waiting: 2, content: change('合同变更') },
  {
    code: 'CONTRACT_BG',
    text: '合同内容变更',
    group: '销售',
    prefix: 'CB',
    chain: sales,
    waiting: 2,
    content: change('合同内容变更'),
  },
  {
    code: 'GXGSHTPS',
    text: '供销合同评审',
    group: '销售',
    prefix: 'GX',
    chain: sales,
    waiting: 2,
    content: contract('供销合同评审'),
  },
  {
    code: 'KRVX_SALE',
    text: '废旧物资销售',
    group: '销售',
    prefix: 'FJ',
    chain: sales,
    waiting: 1,
    // The weight 12 + n appears in the summary, amount and fields and must change in all three.
    // For n = 3, 15 tonnes at 2380 make 35,700 yuan.
    content: (n) => ({
      title: `废旧物资处置 ${month(n)}`,
      summary: `废钢边角料 ${12 + n} 吨，每吨 2380 元`,
      amount: (12 + n) * 2380,
      attachments: ['过磅单.png'],
      fields: { 物资: '废钢边角料', 数量: `${12 + n} 吨`, 单价: '2380 元/吨', 买方: '兴源再生资源公司' },
    }),
  },
  {
    code: 'ZJCS',
    text: '支架测算',
    group: '投标',
    prefix: 'CS',
    chain: sales,
    waiting: 2,
    content: estimate('成本测算'),
  },
  {
    code: 'TBSH',
    text: '投标',
    group: '投标',
    prefix: 'TB',
    chain: sales,
    waiting: 2,
    content: estimate('投标审核'),
  },
  {
    code: 'FXPG_YC',
    text: '风险评估',
    group: '投标',
    prefix: 'PG',
    chain: sales,
    waiting: 1,
    // The score stays between 76 and 95. It is passed as a number, so field values are not all
    // strings.
    content: (n) => ({
      title: `${mine(n)}客户风险评估`,
      summary: `一次评估得分 ${76 + (n % 20)} 分`,
      attachments: ['资信报告.pdf'],
      fields: { 客户名称: mine(n), 评估得分: 76 + (n % 20), 建议: '可以合作，控制赊销额度' },
    }),
  },
  {
    code: 'TENDER_PSJL',
    text: '采购招标',
    group: '投标',
    prefix: 'ZB',
    chain: ['10001', '10009', '10003'],
    waiting: 3,
    picks: { companyIds: 'B1001' },
    // The budget appears only as text, with no amount set. Calling price twice is harmless because
    // equal arguments give equal results.
    content: (n) => ({
      title: `${part(n)}年度采购招标评审`,
      summary: `4 家单位入围，预算 ${money(price(n, 260_000))} 元`,
      attachments: ['评标报告.pdf'],
      fields: { 招标项目: `${part(n)}年度采购`, 预算: `${money(price(n, 260_000))} 元`, 评标方式: '综合评分' },
    }),
  },
  {
    code: 'FYDSH',
    text: '发运单',
    group: '发运',
    prefix: 'FY',
    chain: sales,
    waiting: 34,
    content: transport('发运单'),
  },
  {
    code: 'FYHT',
    text: '发运合同',
    group: '发运',
    prefix: 'FH',
    chain: sales,
    waiting: 2,
    content: transport('发运合同'),
  },
  {
    code: 'PACK_BILL',
    text: '配件发运',
    group: '发运',
    prefix: 'PJ',
    chain: sales,
    waiting: 4,
    content: transport('配件发运'),
  },
  {
    code: 'TRANSPORT_AUDIT',
    text: '运输费用',
    group: '发运',
    prefix: 'YF',
    chain: sales,
    waiting: 3,
    content: transport('运输费用审核'),
  },
  {
    code: 'AUDIT_TRANS',
    text: '运输审结',
    group: '发运',
    prefix: 'SJ',
    chain: sales,
    waiting: 2,
    content: transport('运输审结单'),
  },
  {
    code: 'L_DOOR_WL',
    text: '物流车辆入厂',
    group: '发运',
    prefix: 'WL',
    chain: ['10001', '10003'],
    waiting: 5,
    // Gives no attachments, so readers of the content must accept their absence.
    content: (n) => ({
      title: `${plate(n)}入厂申请`,
      summary: `${carrier(n)} ${driver(n)}，到东门提货`,
      fields: {
        车牌号: plate(n),
        司机: driver(n),
        承运单位: carrier(n),
        入厂事由: `提取${part(n)}`,
        预计入厂: '当日 14:30',
      },
    }),
  },
  {
    code: 'MAT_OUT',
    text: '物料入厂',
    group: '发运',
    prefix: 'RC',
    chain: buying,
    waiting: 2,
    content: (n) => ({
      title: `${supplier(n)}送货入厂`,
      summary: `${part(n)} ${16 + n} 件`,
      attachments: ['送货单.png'],
      fields: { 送货单位: supplier(n), 物料: part(n), 数量: `${16 + n} 件`, 库房: '三号库' },
    }),
  },
  {
    code: 'BB',
    text: '采购合同',
    group: '采购与付款',
    prefix: 'CG',
    chain: buying,
    waiting: 3,
    content: buy('采购合同'),
  },
  {
    code: 'SUPPLY_BG',
    text: '采购变更',
    group: '采购与付款',
    prefix: 'SB',
    chain: buying,
    waiting: 1,
    content: change('采购变更'),
  },
  {
    code: 'GET_DETAIL',
    text: '发票超价',
    group: '采购与付款',
    prefix: 'CJ',
    chain: buying,
    waiting: 2,
    content: buy('发票超价'),
  },
  {
    code: 'WWHTQP',
    text: '委外合同',
    group: '采购与付款',
    prefix: 'WW',
    chain: buying,
    waiting: 2,
    content: buy('委外合同签批'),
  },
  {
    code: 'BUY_PAYBILL',
    text: '采购付款',
    group: '采购与付款',
    prefix: 'FK',
    chain: buying,
    waiting: 6,
    content: buy('付款申请'),
  },
  {
    code: 'ZQZY',
    text: '债权转移',
    group: '采购与付款',
    prefix: 'ZQ',
    chain: sales,
    waiting: 1,
    content: buy('债权转移'),
  },
  {
    code: 'WLHSJ',
    text: '外揽活审价',
    group: '生产',
    prefix: 'WJ',
    chain: sales,
    waiting: 2,
    content: (n) => ({
      title: `${mine(n)}来料加工审价`,
      summary: `${part(n)}修复 ${4 + n} 件，工时 ${18 + n * 3} 小时`,
      attachments: ['加工图纸.pdf'],
      fields: { 委托单位: mine(n), 加工内容: `${part(n)}镗孔、重镀`, 工时: `${18 + n * 3} 小时`, 单价: '95 元/小时' },
    }),
  },
  {
    code: 'SBDB',
    text: '设备调拨',
    group: '生产',
    prefix: 'DB',
    chain: ['10009', '10003', '10001'],
    waiting: 2,
    picks: { bodyNo: 'A0402' },
    // The title keeps only the kind of machine, 数控落地镗铣床 for n = 0, and leaves the model to the
    // summary.
    content: (n) => ({
      title: `${machine(n).split(' ')[0]}调拨`,
      summary: `${machine(n)} 由机加工车间调出`,
      attachments: ['设备台账.pdf'],
      fields: {
        设备: machine(n),
        调出单位: '机加工车间',
        原值: `${money(price(n, 640_000))} 元`,
        调拨原因: '产能调整',
      },
    }),
  },
  { code: 'CEM_QUA', text: '质量异常', group: '生产', prefix: 'ZL', chain: sales, waiting: 2, content: quality },
  { code: 'CEM_QUA1', text: '质量会签', group: '生产', prefix: 'HQ', chain: sales, waiting: 2, content: quality },
  {
    code: 'WAGE_GZ1',
    text: '工资',
    group: '人事',
    prefix: 'GZ',
    chain: sales,
    waiting: 1,
    // The same base of 186,000 must stand in all three price calls, or the total would differ
    // between summary, amount and fields.
    content: (n) => ({
      title: `销售部${month(n)}工资`,
      summary: `23 人，应发合计 ${money(price(n, 186_000))} 元`,
      amount: price(n, 186_000),
      attachments: ['考勤汇总.pdf'],
      fields: { 部门: '销售部', 月份: month(n), 人数: 23, 应发合计: `${money(price(n, 186_000))} 元` },
    }),
  },
  {
    code: 'FZSQ',
    text: '返岗申请',
    group: '人事',
    prefix: 'FG',
    chain: ['10001', '10003'],
    waiting: 2,
    content: (n) => ({
      title: `${driver(n)}返岗申请`,
      summary: `自${mine(n)}驻点返回，申请回厂上班`,
      fields: { 申请人: driver(n), 出发地: mine(n), 返回日期: '2026-04-12', 交通方式: '自驾' },
    }),
  },
]
