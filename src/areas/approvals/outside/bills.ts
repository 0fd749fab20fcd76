import type { Row } from '@/core/backends'
import { session } from '@/core/session'
import { drawTemplate } from '@/core/templates'
import { equals, sameText, words } from '@/core/values'
import type { Column } from '@/ui/tables/table'

/** A row of the bill lists. */
export interface BillRow {
  /** Name of the bill's type, under which the server keeps the template of its head. */
  auditTypeName: string
  sendDate: string
  /** Number of the bill. */
  approveId: string
  originatorName: string
  /** Id of the approver's step; only while the bill waits. */
  aprEmpSeqId?: string
}

/** In addition to these lists, a bill has the fields that the template of its type uses. */
export interface Bill extends Row {
  /** Destinations with the days of departure and arrival. */
  dstntList?: { destination: string; departDat: string; arriveDat: string }[]
  expList?: Cost[]
  aprHisList?: BillStep[]
}

/** One expense of a bill. */
export interface Cost {
  expNam?: string
  payCity?: string
  wrTim?: string
  merchantNam?: string
  hotelStar?: string
  departure?: string
  destination?: string
  discount?: string
  aircraftCabin?: string
  trainCabin?: string
  airlineCom?: string
  partiNbr?: number
  reimAmt?: number
  /** The currency. */
  cry?: string
  /** 0: within the rules. */
  plcIlgFlg?: number | string
  remark?: string
}

/** One step of a bill's approval. */
export interface BillStep {
  aprTim?: string
  aprNam?: string
  aprPosNam?: string
  aprDepNam?: string
  /** 1 agreed, 3 refused; 4 and 9 are not listed. */
  aprResult?: number | string
}

// The server's templates call these functions by name.
const ifPlcIlgFlg = (flag: unknown) => (equals(flag, '0') ? '不违规' : '违规')
const ifAprResult = (result: unknown) => (equals(result, '1') ? '同意' : equals(result, '3') ? '驳回' : '未审批')
/** Steps that were withdrawn or passed over are not listed. */
const if_aprResult = (result: unknown) => !equals(result, 4) && !equals(result, 9)

const destinations = `<dl>{{#each dstntList}}<dt>目的地:</dt><dd>{{destination}}</dd>
<dt>开始日期:</dt><dd>{{departDat}}</dd><dt>结束日期:</dt><dd>{{arriveDat}}</dd>{{/each}}</dl>`

/** The head of a bill, drawn with the server's template for its type. */
export const drawHead = (template: string, bill: Bill) =>
  drawTemplate(template, bill, {
    showDstntList: () => drawTemplate(destinations, bill),
    getStartDate: (field: 'departDat' | 'arriveDat') => bill.dstntList?.[0]?.[field] ?? '',
    ifPlcIlgFlg,
    ifAprResult,
    if_aprResult,
  })

export const costColumns: Column<Cost>[] = [
  { title: '序号', value: (_, index) => index + 1 },
  { title: '费用类型', value: 'expNam', pin: true },
  { title: '消费城市', value: 'payCity' },
  { title: '消费时间', value: 'wrTim' },
  { title: '商户名称', value: 'merchantNam' },
  { title: '酒店星级', value: 'hotelStar' },
  { title: '出发地', value: 'departure' },
  { title: '目的地', value: 'destination' },
  { title: '折扣', value: 'discount' },
  { title: '飞机舱位', value: 'aircraftCabin' },
  { title: '火车舱位', value: 'trainCabin' },
  { title: '航空公司', value: 'airlineCom' },
  { title: '人数', value: 'partiNbr', align: 'right' },
  { title: '消费金额', value: 'reimAmt', align: 'right' },
  { title: '币种', value: 'cry' },
  {
    title: '是否违规',
    value: (line) => ifPlcIlgFlg(line.plcIlgFlg),
    colour: (line) => !equals(line.plcIlgFlg, '0') && 'bad',
  },
  { title: '备注', value: 'remark' },
]
/** The costs that break a rule, with their amounts: in the table, that column lies far to the right. */
export const illegalCosts = (costs: Cost[] = []) =>
  costs
    .filter(({ plcIlgFlg }) => !equals(plcIlgFlg, '0'))
    .map(({ expNam, reimAmt, cry }) => words`${expNam} ${reimAmt}${cry}`)

export const historyColumns: Column<BillStep>[] = [
  { title: '审批时间', value: 'aprTim' },
  { title: '审批人', value: 'aprNam' },
  { title: '审批人岗位', value: 'aprPosNam' },
  { title: '审批人部门', value: 'aprDepNam' },
  { title: '审批状态', value: (step) => ifAprResult(step.aprResult) },
]
/** A colleague's step, unless he has refused the bill. */
export const isColleagues = ({ aprNam, aprResult }: BillStep) =>
  !sameText(aprNam, session.cname) && !equals(aprResult, '3')
export const listedSteps = (bill: Bill) => (bill.aprHisList ?? []).filter((step) => if_aprResult(step.aprResult))
