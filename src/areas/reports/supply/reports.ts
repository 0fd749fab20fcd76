import dayjs from 'dayjs'
import type { Row } from '@/core/backends'
import { day, dayFromNow, firstOfMonth, month } from '@/core/clock'
import { contractType, dqzhye as balance } from '@/core/helpers'
import { session } from '@/core/session'
import type { Column } from '@/ui/tables/table'
import type {
  Account,
  CustomerTotal,
  Fulfilment,
  Item,
  PriceClass,
  PurchaseCycle,
  Resources,
  Sale,
  SoldLine,
  SupplierFunds,
  UsableStock,
} from './records'

interface QueryField {
  /** Name of the request field. */
  name: string
  label: string
  kind?: 'day' | 'month' | 'stores'
  start?: () => string
  hint?: string
}
export interface Report<T extends Row = any> {
  title: string
  action: string
  fields: QueryField[]
  columns: Column<T>[]
  /** Further request fields, without an input. */
  given?: () => Record<string, string>
  /** The page that a tap on a row opens; `asked` are the fields of the current query. */
  opens?: (row: T, asked: Record<string, string>) => [page: string, params: Record<string, string>]
}

const text = <T extends Row>(title: string, value: Column<T>['value'], more?: Partial<Column<T>>): Column<T> => ({
  title,
  value,
  ...more,
})
const figure = <T extends Row>(title: Column['title'], value: Column<T>['value']): Column<T> => ({
  title,
  value,
  align: 'right',
})
/** Checks the columns of a report against its rows. */
const report = <T extends Row>(one: Report<T>) => one

const thisMonth: QueryField = {
  name: 'yearMonth',
  label: '查询年月：',
  kind: 'month',
  start: () => month(dayjs()).replace('-', ''),
}
const period = (start: () => string, end: () => string): QueryField[] => [
  { name: 'startDate', label: '开始日期：', kind: 'day', start },
  { name: 'endDate', label: '结束日期：', kind: 'day', start: end },
]
const sinceFirst = period(
  () => firstOfMonth(0, dayjs()),
  () => day(dayjs()),
)

const item: Column<Item>[] = [
  text('物料号', 'ITEM_NO'),
  text('名称', 'NOTE', { pin: true }),
  text('规格', 'GRADE'),
  text('图号', 'GRAPH_NO'),
]
const purchase: Column<PurchaseCycle | Fulfilment>[] = [
  text('供应商', 'supplyName', { merge: 'group' }),
  text('合同编号', 'contractNo', { merge: 'group' }),
  text('合同状态', ({ statusId }) => contractType(statusId)),
  text('物料号', 'itemNo'),
  text('名称', 'note', { pin: true }),
  text('规格', 'grade'),
  text('图号', 'graphNo'),
]
const numerals = '一 二 三 四 五 六 七 八 九 十 十一 十二 十三 十四 十五 十六 十七 十八 十九 二十'.split(' ')

export const customerColumns: Column<Sale>[] = [
  ...item,
  text('材质', 'MATERIAL'),
  figure('数量(吨)', 'qty'),
  figure('不含税成本(元/吨)', 'stockPrice'),
  figure('成本额(元)', 'stockMoney'),
  figure('不含税售价(元/吨)', 'salePrice'),
  figure('不含税销售额(元)', 'saleMoney'),
  figure('毛利销售额(元)', 'mlMoney'),
  figure('毛利率', ({ mll }) => `${mll ?? ''}%`),
  figure('不含税定价(元)', 'JZ_PRICE'),
  figure('运费(元)', 'FREIGHT_PRICE'),
  figure('正向利润', 'zxlr'),
  text('库房', 'stockName'),
  text('主管销售', 'salesMan'),
]

export const reports = {
  salesDay: report<Account>({
    title: '销售日报表',
    action: 'gxgsreport/getSalesDayReport',
    fields: [thisMonth],
    columns: [
      text('代码', 'CUSTOMER_CODE'),
      text('客户名称', 'WLMC', { pin: true }),
      figure('期初余额', 'QC_MONEY'),
      figure('发货金额', 'FH_MONEY'),
      figure('回款金额', 'HK_MONEY'),
      figure('当前账户余额', ({ QC_MONEY, FH_MONEY, HK_MONEY }) => balance(QC_MONEY, FH_MONEY, HK_MONEY)),
      text('当前业务员', 'salesMan'),
    ],
  }),
  purchaseCycle: report<PurchaseCycle>({
    title: '采购合同采购周期',
    action: 'gxgsreport/getGxCgzqReport',
    fields: sinceFirst,
    columns: [
      ...purchase,
      text('签订日期', 'signDate'),
      text('订单生效日期', 'dateStart'),
      figure('合同数量', 'qtyPur'),
      ...numerals.flatMap((numeral, at) => [
        text(`入库日期(${numeral})`, `zqrq${at + 1}`),
        figure(`采购周期(${numeral})`, `zqqj${at + 1}`),
        figure(`入库数量(${numeral})`, `zqqty${at + 1}`),
      ]),
      figure('入库合计', 'qtyAll'),
      figure(['规定时间内', '到货量'], 'qty1'),
      figure(['规定时间内', '未到货量'], 'qty2'),
      figure('按期履约率', 'qty1Rate'),
      figure('超期履约率', 'qty2Rate'),
      figure('最终履约率', 'qtyRate'),
    ],
  }),
  fulfilment: report<Fulfilment>({
    title: '供应商合同履约率表',
    action: 'gxgsreport/getGxHtlylReport',
    fields: sinceFirst,
    columns: [
      ...purchase,
      text('材质', 'material'),
      figure('合同数量', 'qtyCont'),
      figure('单价', 'unitPrice'),
      figure('金额', 'priceSum'),
      text('签约日期', 'signDate'),
      figure('已执行数量', 'qtyFact'),
      figure('未执行数量', 'unQty'),
      figure('未执行金额', 'unMoney'),
      figure('合同履约率', 'perRate'),
    ],
  }),
  contracts: report<SoldLine>({
    title: '合同明细',
    action: 'gxgsreport/getGxContractReport',
    fields: [
      ...period(
        () => dayFromNow(-90, dayjs()),
        () => dayFromNow(90, dayjs()),
      ),
      { name: 'customerName', label: '客户名称：' },
    ],
    given: () => ({ empNo: session.username }),
    columns: [
      text('客户名称', 'CUSTOMER_NAME'),
      text('物料号', 'ITEM_NO'),
      text('图号', 'GRAPH_NO'),
      text('规格型号', 'GRADE'),
      figure('订购数量', 'QTY_REQUIRED'),
      figure('销单数量', 'QTY_DELIVER'),
      figure('未发货数量', 'UN_FHQTY'),
      figure('未发货金额', 'UN_FHMONEY'),
      figure('单价', 'SALE_PRICE'),
      text('合同号', 'CONTRACT_NO'),
    ],
  }),
  overview: report<CustomerTotal>({
    title: '购销情况一览表',
    action: 'gxgsreport/getGxInfoReport',
    fields: [thisMonth],
    columns: [
      text('客户名称', 'CUSTOMER_NAME'),
      figure('数量(吨)', 'qty'),
      figure('成本额(元)', 'stockMoney'),
      figure('不含税销售额(元)', 'salesMoney'),
      figure('销售毛利额(元)', 'mlMoney'),
      figure('毛利率', 'mll'),
    ],
    opens: ({ CUSTOMER_CODE, CUSTOMER_NAME }, { yearMonth = '' }) => [
      'gxinforeportdetail',
      { customerCode: CUSTOMER_CODE, customerName: CUSTOMER_NAME, yearMonth },
    ],
  }),
  benchmarkPrices: report<PriceClass>({
    title: '基准价格',
    action: 'gxgsreport/getGxJcjgListReport',
    fields: [
      { name: 'note', label: '库房名称：' },
      { name: 'itemClass', label: '物料分类：' },
    ],
    columns: [
      text('库房', 'STOCK_ID'),
      text('库房名称', 'STOCK_NOTE'),
      text('物料分类', 'ITEM_CLASS'),
      text('分类名称', 'CLASS_NO'),
    ],
    opens: ({ ITEM_CLASS, STOCK_ID }) => ['gxjzjgdetailreport', { itemClass: ITEM_CLASS, stockId: STOCK_ID }],
  }),
  stock: report<UsableStock>({
    title: '可用库存',
    action: 'gxgsreport/getUseStock',
    fields: [{ name: 'stockNo', label: '库房：', kind: 'stores' }],
    columns: [
      text('物料号', 'ITEM_NO'),
      text('图号', 'GRAPH_NO'),
      text('规格', 'GRADE'),
      figure('可用库存', 'QTYUSE'),
      figure('库存量', 'QTY'),
      figure('已分配量', 'QTY_ALLOCATE'),
      text('库房', 'stockName'),
    ],
  }),
  funds: report<SupplierFunds>({
    title: '资金平衡表',
    action: 'gxgsreport/getGxZjphReport',
    fields: [{ name: 'supplyName', label: '供应商名称：', hint: '供应商名称关键字' }],
    columns: [
      text('供应商代码', 'SUPPLY_CODE'),
      text('供应商名称', 'SUPPLY_NAME', { pin: true }),
      figure('到货未挂账数量', 'QTY_GET'),
      figure('到货未挂账金额', 'GET_MONEY'),
      figure('未执行采购合同数量', 'CONT_QTY'),
      figure('未执行合同金额', 'CONT_MONEY'),
      figure('财务预付款', 'YF_MONEY'),
      figure('应付金额', 'yfje'),
    ],
  }),
  resources: report<Resources>({
    title: '资源平衡表',
    action: 'gxgsreport/getGxZyphReport',
    fields: [{ name: 'note', label: '物料名称：', hint: '请输入物料名称' }],
    columns: [
      ...item,
      text('材质', 'MATERIAL'),
      figure('未执行的销售合同', 'SAL_QTY'),
      figure('可用库存', 'KC_QTY'),
      figure('在途资源', 'ZT_QTY'),
      figure('资源平衡量', 'ZYPH_QTY'),
      figure('平均月出库量(近三月)', 'CK_QTY'),
    ],
  }),
}
