export interface LineDocument {
  /** A text in which `{FIELD}` stands for a field of the line. */
  heading: string
  /** A second line, if the first is not unique or has no amount. */
  note?: string
  /** Labels and the fields they show, in this order. */
  values: Record<string, string>
  /** The field whose sum is shown below the lines. */
  total?: string
}

/** Documents that are shown line by line; the keys are the middle of their pages' paths. */
export const lineDocuments = {
  // Freight bills that are closed.
  audit_trans: {
    heading: '运输单号：{TRANS_NO},施工号：{ORDER_ID}',
    note: '{ITEM_NOTE} 完成金额：{SUM_MONEY}元',
    values: {
      运输单号: 'TRANS_NO',
      施工号: 'ORDER_ID',
      产品名称: 'PRODUCT_NOTE',
      物料名称: 'ITEM_NOTE',
      合同数量: 'QTY_CONT',
      单重: 'NET_WEIGHT',
      '总重(T)': 'SUM_WEIGHT',
      '运距(公里)': 'MILEAGE',
      '元/吨公里': 'UNIT_PRICE',
      '完成金额(元)': 'SUM_MONEY',
    },
  },
  // Purchase contracts.
  bb: {
    heading: '采购单号：{PUR_NO}',
    note: '{NOTE} 总价：{PRICE_SUM}',
    values: {
      物料名称: 'NOTE',
      不含税单价: 'WB_NOTAXPRICE',
      税率: 'TAX_RATE',
      含税单价: 'UNIT_PRICE',
      合同数量: 'QTY_CONT',
      总价: 'PRICE_SUM',
      计划交货期: 'DATE_DELIVER',
      最低采购价: 'MINPURPRICE',
      最高采购价: 'MAXPURPRICE',
      采购说明: 'NOTES',
      交货说明: 'DELIVER_NOTES',
    },
  },
  // Payments to suppliers.
  buy: {
    heading: '计划付款金额：{PLAN_MONEY}元',
    note: '{SUPPLY_CODE} {TYPE_NO}',
    values: {
      付款计划号: 'PLAN_PAYNO',
      合同号: 'BILL_NO',
      供应商: 'SUPPLY_CODE',
      依据日期: 'PARM_DATE',
      期限: 'PAY_DAYS',
      款项类别: 'TYPE_NO',
      支付比例: 'RATE_PAY',
      计划付款日期: 'PLAN_DATE',
      计划付款金额: 'PLAN_MONEY',
      付款方式: 'FOOT_CODE',
      单据来源: 'BILL_TYPE',
    },
  },
  // Freight contracts.
  fyht: {
    heading: '物料名称：{NOTE}',
    note: '金额：{PRICE_SUM}',
    values: {
      数量: 'QTY_CONT',
      '单重(吨)': 'TRANS_WEIGHT',
      吨公里运价: 'UNIT_PRICE',
      金额: 'PRICE_SUM',
      税率: 'TAX_RATE',
      施工号: 'ORDER_ID',
      备注: 'NOTES',
      里程: 'MILAGE',
      计划发运日期: 'DATE_DELIVER',
      发运路线: 'FY_LINE',
      业务合同号: 'SALE_NO',
      业务物料号: 'CONT_ITEM_NO',
      业务数量: 'CONT_REQUIRED',
    },
  },
  // Scrap and surplus that is sold.
  item: {
    heading: '物料名称：{NOTE}',
    note: '金额：{AMT}',
    values: {
      物料号: 'ITEM_NO',
      物料名称: 'NOTE',
      规格: 'GRADE',
      数量: 'QUALITY',
      单据: 'PRICE',
      金额: 'AMT',
      备注: 'RMARK',
    },
  },
  // Spare parts that are sent.
  pack_bill: {
    heading: '物料名称：{NOTE}',
    note: '金额：{MONEY}',
    values: {
      销售数量: 'QTY_PLANNED',
      单价: 'SALE_PRICE',
      金额: 'MONEY',
      备注: 'NOTES',
      计划价: 'UNIT_PRICE',
      库房号: 'STOCK_NO',
    },
  },
  wage_gz1: {
    heading: '姓名：{NAME},应得工资{GZ38}',
    values: {
      年份: 'WAGE_YEAR',
      月份: 'WAGE_MONTH',
      岗薪: 'GZ1',
      增减: 'GZ4',
      福利小计: 'GZ21',
      应得工资: 'GZ38',
      扣款合计: 'GZ39',
      实发工资: 'GZ40',
    },
  },
  // Work done for others.
  wlhsj: {
    heading: '申请号：{PLANT_NO}',
    note: '{NOTE1} {WORK_ID}',
    values: {
      物料名称: 'NOTE1',
      工序号: 'SEQ_NO',
      工序名称: 'WORK_ID',
      单件重量: 'WEIGHT',
      单件工时: 'TIME_RUN',
      加工说明: 'NOTE',
      准备工时: 'TIME_SETUP',
      时间单位: 'TIME_UNIT',
      工作中心: 'WORK_DEFAULT',
      详细说明: 'NOTES_DETAIL',
    },
  },
  // Work given to others.
  wwhtqp: {
    heading: '物料名称：{NOTE}',
    note: '总价：{PRICE_SUM}',
    values: {
      委外订单号: 'PUR_NO',
      物料号: 'ITEM_NO',
      名称: 'NOTE',
      规格: 'GRADE',
      材质: 'MATERIAL',
      单位: 'UNIT',
      不含税单价: 'WB_NOTAXPRICE',
      税率: 'TAX_RATE',
      含税单价: 'UNIT_PRICE',
      合同数量: 'QTY_CONT',
      '单重(kg)': 'NET_WEIGHT',
      计划交货期: 'DATE_DELIVER',
      总价: 'PRICE_SUM',
      '损耗率%': 'WASTE_RATE',
      价格类型: 'PRICE_FLAG',
      外币单价: 'PUR_PRICE1',
      外币币种: 'EXCH_RATE1',
      备注: 'NOTES',
      状态: 'STATUS_ID',
      工单号: 'REQ_NO',
      工序号: 'QTY_FACT',
      工序名称: 'CONT_NO',
      施工号: 'ORDER_ID',
    },
  },
  // Sales contracts.
  xsht: {
    heading: '名称：{NOTE}，图号:{GRAPH_NO}，单价：{SALE_PRICE} ，数量{QTY_REQUIRED}',
    values: {
      物料号: 'ITEM_NO',
      物料名称: 'NOTE',
      图号: 'GRAPH_NO',
      成本价: 'UNIT_PRICE',
      单价: 'SALE_PRICE',
      订购数量: 'QTY_REQUIRED',
      交货日期: 'DATE_DELIVER',
      金额: 'MONEY',
      备注: 'NOTES',
      基准数: 'QTY_CIR',
      辅助数量: 'QTY_BAR',
      辅助单价: 'BAR_PRICE',
      施工号: 'ORDER_ID',
      税率: 'TAX_RATE',
      电控厂家: 'DK_SUPPLY',
      主阀厂家: 'ZF_SUPPLY',
      辅阀厂家: 'FF_SUPPLY',
      密封厂家: 'MF_SUPPLY',
      胶管厂家: 'JG_SUPPLY',
      生产厂家: 'SC_SUPPLY',
    },
  },
  // Shipping documents.
  fydsh: {
    heading: '{NOTE},图号:{GRAPH_NO},规格:{GRADE} {QTY_DELIVER}{UNIT_NOTE}',
    values: {
      规格: 'GRADE',
      图号: 'GRAPH_NO',
      单位: 'UNIT_NOTE',
      数量: 'QTY_DELIVER',
      吨公里运价: 'UNIT_PRICE',
      施工号: 'ORDER_ID',
      税率: 'TAX_RATE',
      描述: 'ITEM_NO',
    },
  },
  // Transport costs.
  'transport-head': {
    heading: '名称规格：{ITEM_NOTE}',
    note: '公路：{HIGHWAY_SUM}元 铁路：{RAILWAY_SUM}元',
    values: {
      单据号: 'TRANS_SEQ',
      行号: 'LINE_NO',
      名称规格: 'ITEM_NOTE',
      '货物数量(吨)': 'QTY',
      '公路运输(吨/单价)': 'HIGHWAY_PRICE',
      '公路运输总费用(元)': 'HIGHWAY_SUM',
      '铁路运输(吨/单价)': 'RAILWAY_PRICE',
      '铁路运输总费用(元)': 'RAILWAY_SUM',
      备注: 'DNOTES',
    },
  },
  // Contracts of the supply-and-sales company.
  contract: {
    heading: '物料号：{NOTE_NAME}',
    note: '金额：{MONEY}',
    total: 'MONEY',
    values: {
      物料号: 'ITEM_NO',
      含税单价: 'SALE_PRICE',
      订购数量: 'QTY_REQUIRED',
      交货日期: 'DATE_DELIVER',
      金额: 'MONEY',
      备注: 'NOTES',
      税率: 'TAX_RATE',
      生产厂家: 'scSupplyN',
    },
  },
  // Goods that enter the factory.
  mat_out: {
    heading: '{NOTE},图号:{GRAPH_NO},规格:{GRADE} {QTY}{UNIT_NOTE}',
    values: {
      物料名称: 'NOTE',
      规格: 'GRADE',
      图号: 'GRAPH_NO',
      数量: 'QTY',
      单位: 'UNIT_NOTE',
      '允差(%)': 'RATE_DIFF',
      名称描述: 'NOTE_DESC',
    },
  },
} satisfies Record<string, LineDocument>
export type LineKind = keyof typeof lineDocuments

interface TableDocument {
  /** The titles of the columns, and their fields. */
  columns: Record<string, string>
  /** Fields of the request; the others come from the opener. */
  asks: ('levelNo' | 'lineNo' | 'processCode' | 'billNo' | 'deptNo')[]
}

export const tableDocuments = {
  // Invoices above the agreed price.
  chaoe: {
    columns: {
      名称: 'PRODUCT_NAME',
      规格及型号: 'PRODUCT_GRADE',
      发票单价: 'ACT_PRICE',
      采购单价: 'PUR_PRICE',
      数量: 'QTY_IN',
    },
    asks: ['levelNo', 'lineNo', 'processCode', 'billNo'],
  },
  // Changes of a contract's prices.
  htbg: {
    columns: {
      名称: 'NOTE',
      施工号: 'ORDER_ID',
      图号: 'GRAPH_NO',
      单价: 'UNIT_PRICE',
      增补金额: 'NEW_PRICE',
      数量: 'QTY_CONT',
    },
    asks: ['billNo', 'processCode', 'deptNo'],
  },
  // Debts that are transferred to another creditor.
  zqzy: {
    columns: {
      原始合同号: 'PLAN_PAYNO_OLD',
      单据号: 'BILL_NO',
      往来单位: 'SUPPLY_CODE',
      计划付款日期: 'PLAN_DATE',
      计划付款金额: 'PLAN_MONEY',
      修改付款金额: 'XG_MONEY',
      修改付款日期: 'XG_DATE',
      申请未支付金额: 'APPLY_MONEY',
      已审批支付金额: 'REAL_MONEY',
      已申请金额: 'END_MONEY',
      单据日期: 'BILL_DATE',
      单据金额: 'BILL_MONEY',
      部门: 'DEPT_NO',
    },
    asks: ['billNo', 'processCode', 'deptNo'],
  },
  // Changes of a contract's other fields: the old and the new values.
  contractbg: {
    columns: { 物料号: 'COMM', 内容: 'COLUMN_NM', 原值: 'OLD_VALUE', 新值: 'NEW_VALUE', 备注: 'REMARK' },
    asks: ['levelNo', 'lineNo', 'processCode'],
  },
  supplybg: {
    columns: { 内容: 'COLUMN_NM', 原值: 'OLD_VALUE', 新值: 'NEW_VALUE' },
    asks: ['levelNo', 'lineNo', 'processCode'],
  },
} satisfies Record<string, TableDocument>
export type TableKind = keyof typeof tableDocuments
