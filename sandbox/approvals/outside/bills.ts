/*
 * Plays an outside system for expense bills: it builds a fixed set of bills per approver and
 * serves their lists, templates, details and decisions. The bills are created once, when
 * `billApprovals` runs, and stay in its closure. A decision changes the bill's `state` in place
 * and adds a step to its history, so the lists, the badge and the details agree afterwards. The
 * head of a bill travels separately from its data, as a template whose placeholders name fields of
 * the details.
 */
import dayjs from 'dayjs'
import type { Bill as Details, BillRow, BillStep, Cost } from '@/areas/approvals/outside/bills'
import { bare, type Company, refuse } from '../../company'
import { people as accounts } from '../../shared/people'

interface Bill extends BillRow {
  /** Who has to decide. */
  approver: string
  /**
   * Decides which list shows the bill; only a waiting one can still be decided.
   */
  state: 'waiting' | 'agreed' | 'refused'
  /** The applicant has closed it himself: every decision is refused. */
  closed?: boolean
  /**
   * The history is required here, since a decision pushes its step onto it.
   */
  details: Details & { aprHisList: BillStep[] }
}

/**
 * Maps the requested method to the state it lists. An unknown method gives undefined, which
 * matches no bill, so the list is empty.
 */
const methods: Record<string, Bill['state']> = {
  getApproveList: 'waiting',
  getAuditList: 'agreed',
  getRejectList: 'refused',
}

/**
 * Leaves placeholders in the result instead of values: `{ total: '报销金额' }` becomes
 * `<dl><dt>报销金额:</dt><dd>{{total}}</dd></dl>`. The keys must therefore be field names of the
 * details.
 */
const fields = (labels: Record<string, string>) =>
  `<dl>${Object.entries(labels)
    .map(([field, label]) => `<dt>${label}:</dt><dd>{{${field}}}</dd>`)
    .join('')}</dl>`
/** The head of each type of bill, in the language of the app's templates. */
const templates: Record<string, string> = {
  差旅费报销单: `${fields({ originatorName: '申请人', deptName: '部门', reason: '出差事由', total: '报销金额' })}
<dl><dt>出发日期:</dt><dd>{{getStartDate "departDat"}}</dd></dl>{{{showDstntList}}}`,
  日常费用报销单: `${fields({ originatorName: '申请人', deptName: '部门', reason: '费用说明', total: '报销金额' })}
{{#if_eq urgent 1}}<p><b>加急</b></p>{{/if_eq}}`,
  借款单: fields({
    originatorName: '借款人',
    deptName: '部门',
    reason: '借款用途',
    total: '借款金额',
    backDat: '预计归还',
  }),
}

/**
 * `more` is spread last, so it can override a default, as the dinner for 6 does with `partiNbr`.
 */
const cost = (expNam: string, reimAmt: number, more: Cost = {}) => ({
  expNam,
  reimAmt,
  cry: '人民币',
  partiNbr: 1,
  plcIlgFlg: '0',
  ...more,
})
const trips = [
  ['榆林', '红石湾煤矿支架安装指导'],
  ['太原', '青岭矿业合同洽谈'],
  ['鄂尔多斯', '沙河煤业电控故障处理'],
] as const
const people = ['何文斌', '徐静', '林晓东', '马振东', '高永强']
/**
 * The position in this list goes into the bill numbers, so reordering it changes which numbers an
 * approver gets.
 */
const approvers = ['10001', '10002', '10003', '10009', '90001']

/**
 * Builds the part of the details that depends on the type. A loan returns early with no cost
 * lines; for the other two the total is added up from their lines, so the two cannot differ.
 */
function contentOf(type: string, n: number, sent: dayjs.Dayjs): Details {
  if (type === '借款单')
    return {
      reason: '投标保证金周转',
      total: `${(n + 1) * 5000} 元`,
      backDat: sent.add(30, 'day').format('YYYY-MM-DD'),
    }
  const [city, reason] = trips[n % trips.length]!
  // Counts back from submission, so costs precede the bill. On a trip, the train on `day(6)` and
  // the flight on `day(2)` match the departure and arrival dates in `dstntList`.
  const day = (before: number) => sent.subtract(before, 'day').format('YYYY-MM-DD')
  const expList =
    type === '日常费用报销单'
      ? [
          cost('业务招待费', 860, { payCity: '德州', wrTim: day(3), merchantNam: '运河饭店', partiNbr: 6 }),
          cost('办公用品', 236.5, { payCity: '德州', wrTim: day(2), merchantNam: '城南文具店', remark: '打印耗材' }),
        ]
      : [
          cost('火车票', 418, { wrTim: day(6), departure: '德州东', destination: city, trainCabin: '二等座' }),
          cost('住宿费', 1280, {
            payCity: city,
            wrTim: day(5),
            merchantNam: '长城路旅馆',
            hotelStar: '三星',
            plcIlgFlg: n % 2 ? '1' : '0',
            remark: n % 2 ? '超标准 80 元/晚' : '',
          }),
          cost('机票', 760, {
            wrTim: day(2),
            departure: city,
            destination: '济南',
            discount: '6.5折',
            aircraftCabin: '经济舱',
            airlineCom: '鲁源航空',
          }),
        ]
  // Gives 860 + 236.5 = "1096.50 元" for daily expenses and 418 + 1280 + 760 = "2458.00 元" for a
  // trip.
  const sum = expList.reduce((all, line) => all + line.reimAmt, 0)
  return {
    reason: type === '日常费用报销单' ? '客户来访接待' : reason,
    total: `${sum.toFixed(2)} 元`,
    urgent: n % 2,
    expList,
    dstntList: type === '差旅费报销单' ? [{ destination: city, departDat: day(6), arriveDat: day(2) }] : [],
  }
}

/**
 * Expects a decided state: anything but 'agreed' is written as '3'. An approver without an account
 * gets a step with no name or department.
 */
function stepOf(approver: string, at: dayjs.Dayjs, state: Bill['state']): BillStep {
  const person = accounts.find(({ employeeNo }) => employeeNo === approver)
  return {
    aprTim: at.format('YYYY-MM-DD HH:mm'),
    aprNam: person?.name,
    aprPosNam: '部门负责人',
    aprDepNam: person?.deptName,
    aprResult: state === 'agreed' ? '1' : '3',
  }
}

/** The expense bills of an outside system, which the main back end passes on. */
export function billApprovals({ main, menu, badge, employee, now }: Company) {
  // The order of the templates also sets the type of each bill: positions 0, 3 and 6 are trips, 1
  // and 4 daily expenses, 2 and 5 loans.
  const types = Object.keys(templates)
  const bills = approvers.flatMap((approver, who) =>
    Array.from({ length: 7 }, (_, at): Bill => {
      const sent = dayjs(now()).subtract(at * 7 + 3, 'hour')
      const type = types[at % types.length]!
      const originatorName = people[(who + at) % people.length]!
      // Blocks of 20 per approver keep the 7 bills of each apart: the third bill of the second
      // approver is 1 * 20 + 2 + 1, or "0023".
      const number = String(who * 20 + at + 1).padStart(4, '0')
      // Four waiting, two agreed and one refused per approver. The fourth waiting one is also
      // `closed`, so it is listed and counted but cannot be decided.
      const state = at < 4 ? 'waiting' : at < 6 ? 'agreed' : 'refused'
      return {
        approveId: `BX2026${number}`,
        auditTypeName: type,
        sendDate: sent.format('YYYY-MM-DD'),
        originatorName,
        aprEmpSeqId: `S${number}`,
        approver,
        state,
        closed: at === 3,
        details: {
          originatorName,
          deptName: '销售部',
          ...contentOf(type, at, sent),
          aprHisList: [
            { aprTim: sent.format('YYYY-MM-DD HH:mm'), aprNam: originatorName, aprResult: '9' },
            {
              aprTim: sent.add(2, 'hour').format('YYYY-MM-DD HH:mm'),
              aprNam: '潘淑芬',
              aprPosNam: '费用会计',
              aprDepNam: '财务部',
              aprResult: '1',
            },
            ...(state === 'waiting' ? [] : [stepOf(approver, sent.add(3, 'hour'), state)]),
          ],
        },
      }
    }),
  )
  const waitingFor = (empNo: string) => bills.filter((one) => one.approver === empNo && one.state === 'waiting')
  menu('approve', {
    id: 'DJSP',
    text: '单据审批',
    group: '外部系统',
    url: 'service/vyb-bills-list',
    roles: ['approver'],
  })
  badge('DJSP', (empNo) => waitingFor(empNo).length)

  main('vyb/getList', ({ empNo, methodName = '' }) => {
    if (empNo !== employee()) return refuse('只能查看自己的单据')
    const state = methods[methodName]
    const own = bills.filter((one) => one.approver === empNo && one.state === state)
    return {
      beans: own.map(({ auditTypeName, sendDate, approveId, originatorName, aprEmpSeqId }): BillRow => ({
        auditTypeName,
        sendDate,
        approveId,
        originatorName,
        aprEmpSeqId: state === 'waiting' ? aprEmpSeqId : undefined,
      })),
    }
  })
  main('vyb/getBillsDetailsShowByTypeName', ({ billsTypeName = '' }) =>
    bare(JSON.stringify(templates[billsTypeName] ?? '')),
  )
  main('vyb/getDetails', ({ billId }) => {
    // A bill of another approver gets the same answer as one that does not exist.
    const bill = bills.find((one) => one.approveId === billId && one.approver === employee())
    return bill ? { object: bill.details } : refuse('单据不存在')
  })
  main('vyb/approveOperation', ({ billId, aprEmpSeqId, opTyp, empNo }) => {
    // Searches only waiting bills, so a second decision on the same bill is refused.
    const bill = waitingFor(employee()).find((one) => one.approveId === billId && one.aprEmpSeqId === aprEmpSeqId)
    if (!bill || bill.closed || empNo !== employee()) return refuse('单据已经完结')
    bill.state = opTyp === 'p' ? 'agreed' : 'refused'
    // Has to follow the change of state, because the new step takes its result from `bill.state`.
    bill.details.aprHisList.push(stepOf(employee(), dayjs(now()), bill.state))
    return {}
  })
}
