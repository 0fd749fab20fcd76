/*
 * Generates the detail lines of approval documents, in the field names of each process. Most
 * processes start from `order`, which splits the amount into four lines; the freight processes
 * pass through `freight`, which works weights and prices back from those sums. There is no
 * randomness and no stored state: the result depends on the `Source` alone, so a page that is
 * opened again shows the same figures.
 */
import type { Row } from '../../company'

/** A document whose lines are generated: the same document always has the same lines. */
interface Source {
  /**
   * Only copied into the lines; quantities and prices depend on `n` and `amount`.
   */
  billNo: string
  /** Differs between the documents of a process. */
  n: number
  /** The sum of its lines. */
  amount: number
  /** The seller of the goods, if the document names one. */
  supplier?: string
}

const cents = (value: number) => Math.round(value * 100) / 100
/**
 * The last figure of each entry is the weight of one piece in tonnes.
 */
const goods = [
  ['1020010087', '双伸缩立柱', 'Φ400/290', 'DZ400-00', '根', 2.68],
  ['1020030112', '推移千斤顶', 'Φ180/120×960', 'TY180-00', '根', 0.31],
  ['1020030145', '平衡千斤顶', 'Φ230/160×450', 'PH230-00', '根', 0.35],
  ['1030040021', '主控换向阀组', 'FHS400/31.5', 'ZK12-00', '组', 0.04],
  ['1030050066', '高压胶管总成', 'KJR19×2500', 'JG19-25', '根', 0.01],
  ['1010020034', '活动侧护板', '1.75×2.6m', 'CH175-01', '件', 0.83],
  ['1010020051', '前连杆', 'ZY12000', 'LG120-02', '件', 1.15],
] as const

/** Splits an amount into lines with quantity and price; the remainder is a last line with a single piece. */
function order({ n, amount }: Source) {
  // The shares add up to 0.91, so about 9 percent, plus what rounding down leaves over, goes to
  // the last line.
  const share = [0.46, 0.27, 0.18]
  let rest = amount
  // The 0 only makes room for the remainder line. With an amount of 1000 and `n` 5 the lines are 7
  // × 65 = 455, 4 × 67 = 268, 7 × 25 = 175 and one piece at 102, which is 1000 again.
  const lines = [...share, 0].map((part, at) => {
    // Takes four neighbours from the list of goods, starting at `n` and wrapping round, so no
    // article comes twice in a document.
    const [item, name, grade, drawing, unit, tonnes] = goods[(n + at) % goods.length]!
    const last = at === share.length
    const quantity = last ? 1 : 2 + ((n + at * 3) % 6)
    // Rounding down keeps the first lines within their shares, so the remainder cannot turn
    // negative. On the last line `cents` removes the floating-point error of the subtractions.
    const price = last ? cents(rest) : Math.floor((amount * part) / quantity)
    const money = cents(price * quantity)
    // The last line depends on this running remainder, so the lines must be made in order.
    rest -= money
    return { item, name, grade, drawing, unit, tonnes, quantity, price, money }
  })
  return lines
}
/**
 * Takes 13 percent tax out of a price that includes it: 113 becomes 100.
 */
const withoutTax = (price: number) => cents(price / 1.13)
const makers = ['本公司', '恒力液压元件公司', '德恒密封件厂', '新源电控技术公司', '宏达铸锻有限公司']
const maker = (n: number) => makers[n % makers.length]!
const workOrder = ({ n }: Source) => `SG26-${String(118 + n)}`

/**
 * `MONEY` is the sale price times the quantity; the unit price is set at 78 percent of the sale
 * price. GXGSHTPS builds on these rows, so a field renamed here changes there too.
 */
const sale = (from: Source) =>
  order(from).map((line, at) => ({
    ITEM_NO: line.item,
    NOTE: line.name,
    GRAPH_NO: line.drawing,
    UNIT_PRICE: cents(line.price * 0.78),
    SALE_PRICE: line.price,
    QTY_REQUIRED: line.quantity,
    MONEY: line.money,
    DATE_DELIVER: '2026-06-20',
    NOTES: at ? '' : '首批发货',
    QTY_CIR: 1,
    QTY_BAR: '',
    BAR_PRICE: '',
    ORDER_ID: workOrder(from),
    TAX_RATE: '13%',
    DK_SUPPLY: maker(3),
    ZF_SUPPLY: maker(1),
    FF_SUPPLY: maker(1),
    MF_SUPPLY: maker(2),
    JG_SUPPLY: maker(1),
    SC_SUPPLY: maker(0),
  }))

/** Freight: the cost is weight times distance times price. */
const freight = (from: Source) => {
  // Between 260 and 940, in steps of 85.
  const distance = 260 + (from.n % 9) * 85
  return order(from).map((line) => {
    // The weight is derived from the money at about 0.45 per tonne and unit of distance, with half
    // a tonne as the least. It replaces the weight per piece that `order` gave.
    const tonnes = cents(Math.max(line.money / (0.45 * distance), 0.5))
    // Recomputed from the rounded weight, so that the product comes back to the money. For 455
    // over a distance of 685 the weight is 1.48 and the price 0.4488, which gives 454.99.
    const price = Math.round((line.money / (tonnes * distance)) * 10_000) / 10_000
    return { ...line, distance, tonnes, price, each: cents(tonnes / line.quantity) }
  })
}

/**
 * Only the quantity row depends on the document: with `n` 3 it goes from 7 to 9.
 */
const changes = ({ n }: Source) => [
  {
    COMM: '1020010087',
    COLUMN_NM: '交货日期',
    OLD_VALUE: '2026-05-10',
    NEW_VALUE: '2026-06-25',
    REMARK: '矿方井下条件推迟',
  },
  { COMM: '1020010087', COLUMN_NM: '订购数量', OLD_VALUE: 4 + n, NEW_VALUE: 6 + n, REMARK: '' },
  {
    COMM: '1030040021',
    COLUMN_NM: '付款方式',
    OLD_VALUE: '货到付款',
    NEW_VALUE: '预付 30%，余款货到 60 日内付清',
    REMARK: '',
  },
]

/** The lines of a document, by process. */
export const lines: Record<string, (from: Source) => Row[]> = {
  XSHT: sale,
  HTSX: sale,
  // The same rows as a sale, with two fields renamed; the old names are taken out of the row.
  GXGSHTPS: (from) =>
    sale(from).map(({ NOTE, SC_SUPPLY, ...line }) => ({ ...line, NOTE_NAME: NOTE, scSupplyN: SC_SUPPLY })),
  // `UNIT_PRICE` includes the tax, and `WB_NOTAXPRICE` is the same price without it. The lowest
  // and highest prices lie 6 percent to either side.
  BB: (from) =>
    order(from).map((line) => ({
      PUR_NO: from.billNo,
      NOTE: line.name,
      WB_NOTAXPRICE: withoutTax(line.price),
      TAX_RATE: '13%',
      UNIT_PRICE: line.price,
      QTY_CONT: line.quantity,
      PRICE_SUM: line.money,
      DATE_DELIVER: '2026-06-15',
      MINPURPRICE: cents(line.price * 0.94),
      MAXPURPRICE: cents(line.price * 1.06),
      NOTES: '按年度框架协议执行',
      DELIVER_NOTES: '送至三号库，附合格证',
    })),
  // The four operations are matched by position to the four lines of `order`; a fifth line would
  // have no `CONT_NO`. The factor 1000 turns tonnes into kilograms per piece.
  WWHTQP: (from) =>
    order(from).map((line, at) => ({
      PUR_NO: from.billNo,
      ITEM_NO: line.item,
      NOTE: line.name,
      GRADE: line.grade,
      MATERIAL: '27SiMn',
      UNIT: line.unit,
      WB_NOTAXPRICE: withoutTax(line.price),
      TAX_RATE: '13%',
      UNIT_PRICE: line.price,
      QTY_CONT: line.quantity,
      NET_WEIGHT: line.tonnes * 1000,
      DATE_DELIVER: '2026-05-30',
      PRICE_SUM: line.money,
      WASTE_RATE: 2,
      PRICE_FLAG: '固定价',
      PUR_PRICE1: '',
      EXCH_RATE1: '人民币',
      NOTES: '镀层厚度不低于 0.05mm',
      STATUS_ID: '待签批',
      REQ_NO: `GD26${410 + from.n}`,
      QTY_FACT: (at + 1) * 10,
      CONT_NO: ['镗孔', '磨外圆', '镀铬', '珩磨'][at],
      ORDER_ID: workOrder(from),
    })),
  BUY_PAYBILL: ({ n, amount, supplier }) => {
    // The second payment is what the first leaves, so rounding loses nothing: 1000.01 splits into
    // 700.01 and 300. The texts 70% and 30% below are fixed and must follow this factor.
    const first = cents(amount * 0.7)
    return [first, cents(amount - first)].map((PLAN_MONEY, at) => ({
      PLAN_MONEY,
      PLAN_PAYNO: `JH26${String(530 + n)}-${at + 1}`,
      BILL_NO: `CG2026${String(311 + n).padStart(4, '0')}`,
      SUPPLY_CODE: supplier,
      PARM_DATE: '2026-03-18',
      PAY_DAYS: 60,
      TYPE_NO: at ? '质保金' : '货款',
      RATE_PAY: at ? '30%' : '70%',
      PLAN_DATE: '2026-05-18',
      FOOT_CODE: at ? '电汇' : '银行承兑',
      BILL_TYPE: '采购入库',
    }))
  },
  KRVX_SALE: ({ amount }) => {
    // The price is fixed, so the weight is rounded to whole tonnes, at least one, and the lines
    // add up to the amount only roughly. 268,400 gives 113 tonnes, split into 67 and 46, worth
    // 268,940.
    const tonnes = Math.max(Math.round(amount / 2380), 1)
    const plate = Math.floor(tonnes * 0.6)
    return [
      ['9010010001', '废钢板边角料', plate],
      ['9010010004', '废铁屑', tonnes - plate],
    ].map(([ITEM_NO, NOTE, QUALITY]) => ({
      ITEM_NO,
      NOTE,
      GRADE: '统料',
      QUALITY,
      PRICE: 2380,
      AMT: Number(QUALITY) * 2380,
      RMARK: '过磅计量',
    }))
  },
  PACK_BILL: (from) =>
    order(from).map((line) => ({
      NOTE: line.name,
      QTY_PLANNED: line.quantity,
      SALE_PRICE: line.price,
      MONEY: line.money,
      NOTES: '木箱包装',
      UNIT_PRICE: cents(line.price * 0.8),
      STOCK_NO: '03',
    })),
  WAGE_GZ1: ({ n }) =>
    ['徐静', '马振东', '高永强', '韩松'].map((NAME, at) => {
      // `GZ4` changes its sign from one person to the next. For the first, 5200 + 180 + 420 makes
      // `GZ38` 5800, and taking off `GZ39` of 968.5 leaves 4831.5 in `GZ40`.
      const [GZ1, GZ4, GZ21, GZ39] = [5200 + at * 460, (at % 2 ? -1 : 1) * 180, 420, 968.5 + at * 41]
      const GZ38 = GZ1 + GZ4 + GZ21
      return { NAME, WAGE_YEAR: 2026, WAGE_MONTH: (n % 12) + 1, GZ1, GZ4, GZ21, GZ38, GZ39, GZ40: GZ38 - GZ39 }
    }),
  // Three operations on a single article, which `n` chooses; the amount of the document plays no
  // part.
  WLHSJ: ({ billNo, n }) =>
    ['镗孔', '磨外圆', '电镀'].map((WORK_ID, at) => ({
      PLANT_NO: billNo,
      NOTE1: goods[n % goods.length]![1],
      SEQ_NO: (at + 1) * 10,
      WORK_ID,
      WEIGHT: 0.31,
      TIME_RUN: 2.5 + at,
      NOTE: `${WORK_ID}至图纸尺寸`,
      TIME_SETUP: 0.5,
      TIME_UNIT: '小时',
      WORK_DEFAULT: '机加工二班',
      NOTES_DETAIL: '来料先检测，裂纹件退回',
    })),
  // `UNIT_PRICE` is the freight price per tonne and distance here, not the price of the goods.
  FYDSH: (from) =>
    freight(from).map((line) => ({
      NOTE: line.name,
      GRAPH_NO: line.drawing,
      GRADE: line.grade,
      QTY_DELIVER: line.quantity,
      UNIT_NOTE: line.unit,
      UNIT_PRICE: line.price,
      ORDER_ID: workOrder(from),
      TAX_RATE: '9%',
      ITEM_NO: line.item,
    })),
  // `TRANS_WEIGHT` is the weight of one piece, so it takes quantity, distance and price together
  // to get near `PRICE_SUM`, which is the exact figure.
  FYHT: (from) =>
    freight(from).map((line) => ({
      NOTE: line.name,
      QTY_CONT: line.quantity,
      TRANS_WEIGHT: line.each,
      UNIT_PRICE: line.price,
      PRICE_SUM: line.money,
      TAX_RATE: '9%',
      ORDER_ID: workOrder(from),
      NOTES: '',
      MILAGE: line.distance,
      DATE_DELIVER: '2026-04-22',
      FY_LINE: '厂区—青岭矿业',
      SALE_NO: `XS2026${String(311 + from.n).padStart(4, '0')}`,
      CONT_ITEM_NO: line.item,
      CONT_REQUIRED: line.quantity,
    })),
  // `NET_WEIGHT` is for one piece and `SUM_WEIGHT` for the whole line.
  AUDIT_TRANS: (from) =>
    freight(from).map((line, at) => ({
      TRANS_NO: `${from.billNo}-${at + 1}`,
      ORDER_ID: workOrder(from),
      PRODUCT_NOTE: '掩护式液压支架',
      ITEM_NOTE: line.name,
      QTY_CONT: line.quantity,
      NET_WEIGHT: line.each,
      SUM_WEIGHT: line.tonnes,
      MILEAGE: line.distance,
      UNIT_PRICE: line.price,
      SUM_MONEY: line.money,
    })),
  TRANSPORT_AUDIT: (from) =>
    freight(from).map((line, at) => {
      const byRail = at === 1
      // This price is per tonne for the whole way, unlike the one from `freight`: 455 for 1.48
      // tonnes gives 307.43.
      const cost = { price: cents(line.money / line.tonnes), sum: line.money }
      const none = { price: '', sum: '' }
      // Only the second line goes by rail. Each line fills one pair of price and sum and leaves
      // the other empty.
      const [road, rail] = byRail ? [none, cost] : [cost, none]
      return {
        TRANS_SEQ: from.billNo,
        LINE_NO: at + 1,
        ITEM_NOTE: `${line.name} ${line.grade}`,
        QTY: line.tonnes,
        HIGHWAY_PRICE: road.price,
        HIGHWAY_SUM: road.sum,
        RAILWAY_PRICE: rail.price,
        RAILWAY_SUM: rail.sum,
        DNOTES: byRail ? '到站自提' : '送货到矿',
      }
    }),
  MAT_OUT: (from) =>
    order(from).map((line) => ({
      NOTE: line.name,
      GRADE: line.grade,
      GRAPH_NO: line.drawing,
      QTY: line.quantity,
      UNIT_NOTE: line.unit,
      RATE_DIFF: 0.5,
      NOTE_DESC: `${line.name}，附检验报告`,
    })),
  GET_DETAIL: (from) =>
    order(from).map((line) => ({
      PRODUCT_NAME: line.name,
      PRODUCT_GRADE: line.grade,
      ACT_PRICE: line.price,
      PUR_PRICE: cents(line.price * 0.97),
      QTY_IN: line.quantity,
    })),
  // Only the first line gets a new price, 5 percent of its unit price; the others have 0.
  W4: (from) =>
    order(from).map((line, at) => ({
      NOTE: line.name,
      ORDER_ID: workOrder(from),
      GRAPH_NO: line.drawing,
      UNIT_PRICE: line.price,
      NEW_PRICE: at ? 0 : cents(line.price * 0.05),
      QTY_CONT: line.quantity,
    })),
  // Just the first two lines are used, so they do not add up to the amount of the document. Each
  // sum is split into 80 percent in `XG_MONEY` and 20 percent in `APPLY_MONEY`: 455 becomes 364
  // and 91. The makers start at index 1, which passes over the first name in the list.
  ZQZY: (from) =>
    order(from)
      .slice(0, 2)
      .map((line, at) => ({
        PLAN_PAYNO_OLD: `CG2025${718 + at}`,
        BILL_NO: `${from.billNo}-${at + 1}`,
        SUPPLY_CODE: maker(at + 1),
        PLAN_DATE: '2026-04-30',
        PLAN_MONEY: line.money,
        XG_MONEY: cents(line.money * 0.8),
        XG_DATE: '2026-06-30',
        APPLY_MONEY: cents(line.money * 0.2),
        REAL_MONEY: 0,
        END_MONEY: cents(line.money * 0.2),
        BILL_DATE: '2025-11-12',
        BILL_MONEY: line.money,
        DEPT_NO: '采购部',
      })),
  CONTRACT_BG: changes,
  SUPPLY_BG: changes,
}

/** Points of a customer's risk evaluation: three levels of index, the standard score and the one given. */
export const scores = [
  ['经营状况', '偿债能力', '资产负债率', 10, 8],
  ['经营状况', '偿债能力', '速动比率', 5, 4.5],
  ['经营状况', '盈利能力', '近三年利润', 15, 12],
  ['付款信誉', '历史回款', '按期回款率', 25, 19.5],
  ['付款信誉', '历史回款', '最长逾期天数', 15, 11],
  ['付款信誉', '诉讼记录', '近两年诉讼', 10, 10],
  ['项目条件', '资金来源', '专项资金到位', 12, 9],
  ['项目条件', '付款条款', '预付比例', 8, 6],
].map(([NAME1, NAME2, NAME3, SCORE_REFERENCE, SCORE_REAL]) => ({ NAME1, NAME2, NAME3, SCORE_REFERENCE, SCORE_REAL }))
