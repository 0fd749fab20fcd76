/*
 * Makes up the after-sale records of a sandbox company and keeps them in memory. `emptyBooks`
 * holds the lists together with the functions that look things up and move a case on; `plans` says
 * how far each case has come and when; `seed` takes each plan through its steps with those same
 * functions. Records refer to each other by key: a report to its request by `warrantyBillId`,
 * problems and tables to the report by `transNo`, returned parts by `eId`. Requests, reports,
 * problems and tables are added at the front, so `seed` has to work from the oldest case to the
 * newest.
 */
import dayjs, { type Dayjs } from 'dayjs'
import { type AuditState, grades } from '@/areas/aftersale/faults/records'
import type { Company as Answering, MineCustomer } from '@/areas/aftersale/repairs/records'
import { states } from '@/areas/aftersale/repairs/states'
import { day, dayTime } from '@/core/clock'
import { type Company, perCompany } from '../company'
import { unit } from '../shared/departments'
import { chance, dice } from '../shared/random'
import { photos } from '../shared/photos'
import {
  erpCustomers,
  siteOf,
  type StoredFeedback,
  type StoredProblem,
  type StoredReport,
  type StoredRequest,
  type StoredReturn,
} from './records'

/** The departments that have to answer a quality problem. */
const answering = ['1040', '1070']

/**
 * The functions reach the lists through `books` when they are called, not through variables of
 * their own. That is why `seed` can put a whole new array into `customers` and `customerOf` still
 * finds its entries.
 */
function emptyBooks({ person, employee }: Company) {
  let lastId = 5000
  const books = {
    customers: [] as MineCustomer[],
    /** Newest first, like `reports` and `problems`. */
    requests: [] as StoredRequest[],
    reports: [] as StoredReport[],
    problems: [] as StoredProblem[],
    tables: [] as StoredFeedback[],
    returns: [] as StoredReturn[],
    /** The photos of the reports. */
    attachments: [] as { transNo: string; fileName: string }[],
    /** The files under `/uploadfile/` whose names begin with "sh-"; a text is a JPEG picture in base64. */
    pictures: new Map<string, Blob | string>(Object.entries(photos).map(([name, text]) => [`sh-${name}.jpg`, text])),

    // One counter serves requests, reports, problems and returns, so an id is not repeated across
    // these lists. The first one is 5001.
    nextId: () => String(++lastId),
    request: (id?: string) => books.requests.find((one) => one.warrantyBillId === id),
    report: (eid?: string) => books.reports.find((one) => one.eid === eid),
    reportNumbered: (transNo?: string) => books.reports.find((one) => one.transNo === transNo),
    // Searches from the front, so it finds the newest report if a request has several.
    reportOn: (warrantyBillId?: string) => books.reports.find((one) => one.warrantyBillId === warrantyBillId),
    requestOf: (report: StoredReport) => books.request(report.warrantyBillId)!,
    /** Undefined for a mine without a customer record. */
    customerOf: ({ customerId, cdeptCode }: { customerId?: string; cdeptCode?: string }) =>
      books.customers.find((one) => one.customerNo === customerId && one.cdeptCode === cdeptCode),
    /** The descriptions of all its problems. */
    mainInfor: ({ itemS }: StoredReport) => itemS.map((item) => item.DESCRIPTION).join('\n'),
    /** The audits of a report, as markup. */
    approvalRecord: ({ decisions }: StoredReport) =>
      decisions
        .map(({ to, by, time }) => {
          // `N` and `Y` both count as passed, since they are the first and the second approval.
          // `U` is shown as sent back, and any other state as refused.
          const word = 'NY'.includes(to) ? '通过' : `<span style="color:red">${to === 'U' ? '退回' : '拒绝'}</span>`
          return `<b>${person(by)?.name}</b> ${word} ${time}`
        })
        .join('<br>'),

    /** Creates a report on a request, which then counts as not solved on site. */
    fileReport(
      request: StoredRequest,
      content: Pick<StoredReport, 'written' | 'itemS' | 'snapshot'>,
      time: Date | Dayjs,
    ) {
      // The number counts all reports, not those of the month: with 11 on the books the next one
      // ends in 0012, whatever its month. Taking a report out of the list would therefore give a
      // number twice.
      const report: StoredReport = {
        ...content,
        eid: books.nextId(),
        transNo: `CD${dayjs(time).format('YYMM')}${String(books.reports.length + 1).padStart(4, '0')}`,
        warrantyBillId: request.warrantyBillId,
        // Some engineers have no login: the administrator writes for them.
        userCode: person(request.afterSalePersonId!)?.employeeNo ?? employee(),
        createTime: dayTime(time),
        audStatus: 'U',
        isOldOrder: '0',
        decisions: [],
      }
      books.reports.unshift(report)
      // This overwrites whatever state the request had. A case whose parts are already on the way
      // needs `followParts` afterwards.
      Object.assign(request, { state: states.reported, isSceneOfSolve: '2' })
      return report
    },
    /** A report that has passed becomes a quality problem, with a feedback table for each department. */
    decide(report: StoredReport, to: AuditState, by: string, time: Date | Dayjs) {
      // Each decision is recorded, but only `Y` goes on to create the problem and the tables. A
      // second `Y` for the same report would create them again, with the same `billNo`.
      report.audStatus = to
      report.decisions.push({ to, by, time: dayTime(time) })
      if (to !== 'Y') return
      const { transNo, written } = report
      const dateGen = day(time)
      books.problems.unshift({
        keyId: books.nextId(),
        transNo,
        dateInfor: dateGen,
        gradeInfor: written.problemLevel,
        pushEmp: '10007,10010',
      })
      // The new tables come first and in the order of `answering`: right after this call,
      // `tables[0]` belongs to 1040 and `tables[1]` to 1070. `seed` relies on that.
      books.tables.unshift(
        ...answering.map((deptNo, at) => ({
          billNo: `${transNo}-${at + 1}`,
          transNo,
          deptNo,
          deptName: unit(deptNo)!.name,
          dateGen,
          verifyId: '否',
          APPROVE_LIST: [],
        })),
      )
    },
    /** Sets the state of the request by where its parts are. */
    followParts(report: StoredReport) {
      // Works from the rows as they are now, so call it after they change. Without rows the state
      // falls back to `reported`; one shipped row is enough for `shipped`, even if others are
      // still at the factory.
      const rows = books.returns.filter((row) => row.eId === report.eid)
      const shipped = rows.some((row) => row.STATE_INSERT === 'FY' || row.FORWARDING_TIME)
      books.requestOf(report).state = states[shipped ? 'shipped' : rows.length ? 'returned' : 'reported']
    },
  }
  return books
}
type Books = ReturnType<typeof emptyBooks>

const models = ['ZY12000/28/63D', 'ZY9000/15/28D', 'ZF15000/25/42', 'ZY6800/14/32', 'ZZ10000/23/45']
const faults: [type: string, text: string][] = [
  ['1', '立柱中缸密封窜液，升架后自动下降'],
  ['2', '推移千斤顶活塞杆弯曲，推溜不到位'],
  ['3', '顶梁柱帽处焊缝开裂，长约120mm'],
  ['4', '主控阀组内泄，初撑力不足'],
  ['5', '活柱镀层起泡、局部脱落'],
  ['6', '四连杆销轴断裂'],
  ['7', '到矿清点缺少护帮板销轴6件'],
  ['8', '压力表指针不回零'],
  ['9', '底座油漆成片脱落'],
  ['10', '架间胶管接头渗液'],
]
const miners = ['张永胜', '高建平', '白志刚', '杜文斌']

/** The state of a case, and who works on it. */
interface Plan {
  /**
   * The step at which `seed` stops filling in the case.
   */
  state: keyof typeof states
  /** When its last step was taken. */
  last: Dayjs
  /**
   * Left out, the company is `QX` and the engineer `10008`.
   */
  company?: Answering
  engineer?: string
  /**
   * Without it the case gets no report.
   */
  audStatus?: AuditState
  /** Index in `erpCustomers`. */
  pit?: number
  model?: string
  level?: string
}

function plans(now: Dayjs): Plan[] {
  const many = (count: number, plan: (i: number) => Plan) => Array.from({ length: count }, (_, i) => plan(i))
  // An hour counts 61 minutes here, so the times of a series do not all fall on the same minute:
  // `ago(1)` is 61 minutes back, `ago(10)` 610.
  const ago = (hours: number) => now.subtract(hours * 61, 'minute')
  // Of five cases in a row, the fourth goes to `YY` and its engineer and the fifth to another
  // engineer; the first three keep the defaults.
  const who = (i: number): Partial<Plan> =>
    i % 5 === 3 ? { company: 'YY', engineer: '10013' } : i % 5 === 4 ? { engineer: '10011' } : {}
  // Half of the passed reports fall into this month, even on its first day.
  const month = now.startOf('month')
  // The first 24 divide the time since the month began into 25 parts. At 5 o'clock on the first
  // day a part is 12 minutes, so they passed between 12 minutes and 4 hours 48 minutes ago. The
  // other 24 lie 1 to 24 days before the month.
  const passed = (i: number) =>
    i < 24 ? now.subtract((now.diff(month) * (i + 1)) / 25) : month.subtract(i - 23, 'day')
  // A plan's position is the `i` from which `seed` draws its figures and chooses its photos and
  // rating. A plan inserted in the middle changes all cases after it; one added at the end changes
  // none of them.
  return [
    ...many(24, (i) => ({ state: 'filed', last: ago(1 + i), company: i % 2 ? 'YY' : 'QX' })),
    ...many(6, (i) => ({ state: 'passed', last: ago(2 + i * 3), ...who(i) })),
    ...many(5, (i) => ({ state: 'rejected', last: ago(20 + i * 30), ...who(i) })),
    // Two mines with the same support: only the mine tells these requests apart.
    { state: 'arrived', last: ago(1), pit: 0, model: models[0] },
    { state: 'arrived', last: ago(5), pit: 1, model: models[0] },
    { state: 'arrived', last: ago(7), pit: 2, model: models[2], engineer: '10011' },
    { state: 'arrived', last: ago(9), pit: 3, model: models[3], ...who(3) },
    ...many(24, (i) => ({ state: 'solved', last: ago(12 + i * 31), ...who(i) })),
    ...many(3, (i) => ({ state: 'reported', audStatus: 'U', last: ago(1 + i * 20) })),
    ...many(22, (i) => ({ state: 'reported', audStatus: 'M', last: ago(3 + i * 9), ...who(i) })),
    ...many(22, (i) => ({ state: 'reported', audStatus: 'N', last: ago(4 + i * 11), ...who(i) })),
    ...many(2, (i) => ({ state: 'reported', audStatus: 'F', last: ago(60 + i * 200) })),
    ...many(48, (i) => ({
      state: (['reported', 'returned', 'shipped'] as const)[i % 3]!,
      audStatus: 'Y',
      last: passed(i),
      // Enough reports of level A, and of one pit, to fill more than a page.
      level: 'AABC'[i % 4],
      pit: i % 5 ? undefined : 4,
      ...who(i),
    })),
  ] satisfies Plan[]
}

function seed(books: Books, { now: clock, person }: Company) {
  const now = dayjs(clock())
  const { number, pick } = dice(5)

  // The last four pits have no customer record.
  books.customers = erpCustomers.slice(0, -4).map(({ customerCode, ...pit }, i) => ({
    ...pit,
    cid: String(101 + i),
    customerNo: customerCode,
    updateTime: dayTime(now.subtract(3 + i * 9, 'day')),
    ...siteOf({
      num: String(150 + i * 6),
      workingFace: `${3101 + i * 102}综采工作面`,
      workingFaceUseAmount: String(140 + i * 6),
      width: String(240 + i * 10),
      tjWidth: String(number(300, 1800)),
      goTo: String(number(20, 45) * 100),
      aCoal: String(number(40, 600)),
      emulsionVender: pick(['华北油品厂', '矿区化工厂']),
      emulsionType: pick(['HFAE15-5', 'HFAS20-4']),
      emulsionConcentration: i % 4 === 2 ? '' : (number(35, 55) / 10).toFixed(2),
      emulsionRefractiveIndex: pick(['1.2', '1.5', '2.5']),
      descentTime: day(now.subtract(200 + i * 20, 'day')),
      testExploitTime: day(now.subtract(170 + i * 20, 'day')),
    }),
  }))

  // Hours from the request to the last step, long enough for the steps between. An answer takes up
  // to 230 minutes, which fits into 4 hours; a report is written after 30 hours, and its first
  // approval comes by hour 60, before the second at 80.
  const hoursBefore = (plan: Plan) =>
    plan.audStatus ? ('UM'.includes(plan.audStatus) ? 30 : 80) : ({ filed: 0, solved: 26 }[plan.state as string] ?? 4)
  // An arrived case gets 4 × 4 = 16 hours, the longest journey drawn below, so nobody arrives in
  // the future.
  const filedAt = (plan: Plan) => plan.last.subtract(hoursBefore(plan) * (plan.state === 'arrived' ? 4 : 1), 'hour')
  const cases = plans(now).map((plan, i) => ({ i, plan, filed: filedAt(plan) }))
  // Oldest first, because each record is put at the front of its list. Ids and report numbers rise
  // with the time of filing in this way, too. `i` was fixed before the sorting and still means the
  // position in `plans`.
  for (const { i, plan, filed } of cases.sort((a, b) => a.filed.diff(b.filed))) {
    const { state, last, company = 'QX', engineer = '10008', audStatus } = plan
    // Each case has figures of its own: the order of the cases changes with the hour.
    const { number, pick } = dice(Math.floor(chance('case', i) * 1e9))
    // `??` and not `||`, since pit 0 is a valid choice. A pit's index holds for both lists,
    // because `customers` keeps the order of `erpCustomers` and lacks only its end.
    const customer = books.customers[plan.pit ?? number(0, books.customers.length - 1)]!
    // Every third case has two faults, which may turn out the same. The request describes only the
    // first; the report lists both.
    const found = [pick(faults), ...(i % 3 ? [] : [pick(faults)])]
    const request: StoredRequest = {
      warrantyBillId: books.nextId(),
      customerId: customer.customerNo,
      cdeptCode: customer.cdeptCode,
      CUSTOMERNAME: customer.customerName,
      areaName: customer.areaName,
      bracketType: plan.model ?? pick(models),
      problemDescription: `${number(10, 140)}号支架${found[0]![1]}`,
      attachmentInformation: [undefined, 'sh-oil.jpg', 'sh-oil.jpg,sh-passage.jpg,sh-cabinet.jpg'][i % 3],
      ADDUSERNAME: pick(miners),
      ADDUSERTEL: `139${number(10_000_000, 99_999_999)}`,
      addTime: dayTime(filed),
      state: states[state],
      responseCompany: company,
      isSceneOfSolve: '0',
    }
    // Listed before its later fields are known: the steps below go on filling in this same object.
    books.requests.unshift(request)
    // From here on each `continue` ends a case at the step it has reached, so the order of the
    // steps matters. A `passed` case, for example, has an answer and an engineer, but no time of
    // arrival.
    if (state === 'filed') continue
    request.auditorId = company === 'QX' ? '10010' : '10012'
    request.responseTime = dayTime(filed.add(pick([12, 25, 40, 55, 80, 110, 150, 230]), 'minute'))
    if (state === 'rejected') continue
    request.afterSalePersonId = engineer
    if (state === 'passed') continue
    request.attendanceTime = dayTime(filed.add(number(6, 16), 'hour'))
    if (i % 2 && (state === 'solved' || state === 'shipped'))
      Object.assign(request, {
        score: number(3, 5),
        evaluationContent: '到矿及时，处理到位',
        evaluationTime: dayTime(last),
      })
    if (state === 'solved')
      Object.assign(request, {
        isSceneOfSolve: '1',
        solveContent: '现场更换损坏件，试压正常',
        solveTime: dayTime(last),
      })
    // Arrived and solved cases end here, as they have no report.
    if (!audStatus) continue

    const problemLevel = plan.level ?? pick(['A', 'B', 'B', 'C', 'C'])
    const written = {
      problemLevel,
      defectGrade: grades[problemLevel]!,
      runPhase: String(number(1, 3)),
      isGuaranteePeriod: '1',
      state: String(number(1, 3)),
      constructionNo: `Z${filed.format('YY')}-${number(101, 399)}Z`,
      researchSituation: `下井查看${number(3, 20)}架，同类问题${number(1, 3)}处，泵站压力正常。`,
      analysisOfCauses: String(number(1, 5)),
      solution: String(number(1, 4)),
      solutionRemark: '损坏件升井返厂，先用矿方备件恢复生产。',
      businessImpact: i % 2 ? '矿方要求处理后再付质保金。' : '',
      proposal: i % 4 ? '' : '建议出厂前增加保压试验时间。',
    }
    const itemS = found.map(([PROBLEM_TYPE, DESCRIPTION]) => ({ PROBLEM_TYPE, DESCRIPTION }))
    // The snapshot is a copy: it keeps the mine's figures as they were for this report, and the
    // change to one snapshot at the end of `seed` does not reach the customer record.
    const report = books.fileReport(request, { written, itemS, snapshot: { ...customer } }, filed.add(30, 'hour'))
    const { transNo, eid } = report
    // With `i % 3` at 0 the report has both photos, at 1 only the passage, at 2 none.
    for (const name of ['oil', 'passage'].slice(i % 3)) books.attachments.push({ transNo, fileName: `sh-${name}.jpg` })
    // Reports start as `U`. `M` is set directly, since handing a report in is no decision and must
    // not appear among the audits.
    if (audStatus !== 'U') report.audStatus = 'M'
    // Reports that were finally passed or refused had a first approval as well, so they get two
    // entries: `N`, then `Y` or `F`.
    if ('NYF'.includes(audStatus)) books.decide(report, 'N', '10010', filed.add(number(34, 60), 'hour'))
    if ('YF'.includes(audStatus)) books.decide(report, audStatus, '10003', last)
    if (audStatus !== 'Y') continue

    report.isOldOrder = i % 2 ? '1' : '0'
    if (state === 'reported') continue
    // Keeps later steps out of the future: for a report passed yesterday, `after(6)` is the
    // present moment.
    const after = (days: number) => (last.add(days, 'day').isAfter(now) ? now : last.add(days, 'day'))
    const row = { eId: eid, warrantyBillId: request.warrantyBillId, BACK_TIME: day(after(1)) }
    books.returns.push({ ...row, ID: books.nextId(), STATE_INSERT: 'FC', BACK_DESCRIPTION: '损坏件2件，汽运返厂' })
    if (state === 'shipped')
      books.returns.push({
        ...row,
        ID: books.nextId(),
        STATE_INSERT: 'FY',
        BACK_DESCRIPTION: '损坏件2件，汽运返厂',
        DEMAND_TIME: day(after(3)),
        FORWARDING_TIME: day(after(6)),
        FORWARDING_DESCRIPTION: '修复件2件，专车发矿',
      })
    // `fileReport` has set the state to `reported`; only now, with the rows in place, does it
    // become `returned` or `shipped` as planned.
    books.followParts(report)
    // The first two tables are those that `decide` has just made for this report. A shipped case
    // has both answers, a returned one only that of 1040.
    for (const table of books.tables.slice(0, state === 'shipped' ? 2 : 1)) {
      const resultDate = dayTime(after(2))
      const { name, deptName } = person('10003')!
      Object.assign(table, {
        empName: person(table.deptNo === '1040' ? '10007' : '10009')!.name,
        resultProcess: table.deptNo === '1040' ? '已返修并复检，同批次产品全部排查。' : '已要求供应商整改并补发。',
        resultDate,
        verifyId: '是',
        APPROVE_LIST: [
          { approveStatus: '已审批', deptName, name, auditDate: day(resultDate), auditNote: '同意处理意见' },
        ],
      })
    }
  }
  // One waiting request comes from a pit without a customer record.
  const { customerCode: customerId, cdeptCode, customerName: CUSTOMERNAME, areaName } = erpCustomers.at(-2)!
  // The newest come first, and the requests for `QX` are those with an even `i`. The third is thus
  // the one with `i` 4, filed 5 × 61 = 305 minutes ago. At least three must be waiting.
  const waiting = books.requests.filter((one) => one.state === states.filed && one.responseCompany === 'QX')
  // This pit is among the four left out of `customers`, so `customerOf` finds nothing for the
  // request.
  Object.assign(waiting[2]!, { customerId, cdeptCode, CUSTOMERNAME, areaName })
  // These supports were damaged on their way to the mine, so they go underground later.
  Object.assign(books.reports.find((one) => one.audStatus === 'U')!.snapshot, {
    descentTime: `${day(now.add(12, 'day'))} 00:00:00`,
    testExploitTime: `${day(now.add(40, 'day'))} 00:00:00`,
  })
}

/** All cases of the after-sale service, from the mine's request to the departments' answers. */
export const afterSale = perCompany((company) => {
  const books = emptyBooks(company)
  seed(books, company)
  return books
})
