/*
 * Fills a company with sample approval documents and answers the requests that list, show and
 * decide them. Documents live in the store behind `approvals`, and the handlers here read it anew
 * on each request, so a decision shows up in the next list or badge count. A decision goes through
 * `taskOf`, which yields either the document or a refusal, and then through `decide`, which marks
 * the current step. The inbox reports leave out documents with `ownList`.
 */
import dayjs from 'dayjs'
import type { Waiting } from '@/areas/approvals/inbox/records'
import { type Company, refuse, type Row } from '../company'
import { portrait, sampleFile } from '../files'
import {
  approvalCell,
  approvals,
  seedApprovals,
  decide,
  type Document,
  recordOf,
  startApproval,
  taskOf,
  taskRow,
  time,
  waitingFor,
  waitingStep,
} from './flow'
import { processes } from './processes'
import { cutPage } from '../shared/rows'

/**
 * Picked by `n % 6`, starting again for each process. The entry without a name exercises the
 * fallback to the department, and those with an `employeeNo` make a document count as submitted by
 * that employee.
 */
const askers = [
  { name: '徐静', deptName: '销售部' },
  { name: '何文斌', deptName: '生产计划部' },
  { name: '吴国栋', deptName: '售后服务部', employeeNo: '10008' },
  { name: '', deptName: '采购部' },
  { name: '林晓东', deptName: '质量部' },
  { name: '赵雪梅', deptName: '仓储部', employeeNo: '10004' },
]

function seed(company: Company) {
  const { now } = company
  for (const { code, chain, waiting, prefix, picks, content } of processes) {
    // In addition to those that wait for the sales head, two wait for the next approver, and two are done.
    const turn = chain.indexOf('10001')
    for (let n = 0; n < waiting + 4; n++) {
      // Number of steps already agreed. With `waiting` 3 and the sales head second of three
      // (`turn` 1), documents 0 to 2 get 1, documents 3 and 4 get 2, and documents 5 and 6 get 3.
      // If the sales head is last, `turn + 1` already equals the chain's length, so the middle two
      // are finished as well.
      const agreed = n < waiting ? turn : n < waiting + 2 ? Math.min(turn + 1, chain.length) : chain.length
      const date = dayjs(now()).subtract(n * 5 + 2, 'hour')
      const document = startApproval(company, {
        ...content(n),
        processCode: code,
        billNo: `${prefix}2026${String(311 + n).padStart(4, '0')}`,
        from: askers[n % askers.length]!,
        chain,
        date: date.toDate(),
        photo: n % 5 === 2 ? portrait : '',
        objection: code === 'FYDSH' && n === 3 ? '发运单正在修改，请稍后再审批' : undefined,
      })
      // `decide` takes the first open step each time, so the steps fill up in chain order: 25, 65
      // and 105 minutes after submission.
      for (let step = 0; step < agreed; step++)
        decide(document, true, step ? '同意' : '已核对，同意', date.add(step * 40 + 25, 'minute').toDate())
      // The picks belong to the sales head's step, so they exist only once that step has been
      // agreed.
      if (agreed > turn) Object.assign(document.picks, picks)
    }
  }
}

export default (company: Company) => {
  const { main, menu, employee, now } = company
  for (const { code, text, group } of processes) approvalCell(company, code, text, group)
  menu(
    'query',
    { id: 'backlog', text: '我的待办', group: '审批', url: 'count/backlog-list' },
    { id: 'unapprove', text: '我的待批', group: '审批', url: 'count/unapprove-list' },
  )
  // Only registers the work: the documents are created when `approvals` is first called for this
  // company.
  seedApprovals(company, () => seed(company))
  const find = ({ processCode, billNo, lineNo }: Row) =>
    approvals(company).find((one) => one.processCode === processCode && one.billNo === billNo && one.lineNo === lineNo)

  main('processinfo/getUnApprovedList', (fields) => {
    // Without a `processCode`, `waitingFor` returns the employee's documents of every process.
    const newestFirst = waitingFor(company, employee(), fields.processCode).toSorted((a, b) => +b.date! - +a.date!)
    return { beans: cutPage(newestFirst, fields).map((one) => taskRow(one, employee())) }
  })
  main('processinfo/getApprovedList', (fields) => {
    // A refusal counts as decided too, since any state but 'N' qualifies.
    const decided = approvals(company).filter(
      ({ processCode, steps }) =>
        processCode === fields.processCode && steps.some(({ empNo, state }) => empNo === employee() && state !== 'N'),
    )
    return { beans: cutPage(decided, fields).map((one) => taskRow(one, employee())) }
  })
  const detail = (fields: Row) => {
    const document = find(fields)
    return document ? recordOf(document) : refuse('单据不存在或已撤回')
  }
  main('processinfo/getUnApprovedDetail', detail)
  main('processinfo/getApprovedDetail', detail)

  main('processinfo/updateAuditType', (fields) => {
    const { aid, processCode, levelNo, auditNote, auditNum, companyIds, bodyNo, deptYczlName } = fields
    // An `aid` names a single step, so it identifies the document as well; `taskOf` still checks
    // that the step is the employee's own and that it is his turn.
    const task = taskOf(company, (_, step) => step.aid === aid)
    if (!('steps' in task)) return task
    // These checks come before the first change, so a refused request leaves the document as it
    // was. `levelNo` '30' is the third step, as `taskRow` numbers them 10, 20, 30.
    if (processCode === 'TENDER_PSJL' && !companyIds) return refuse('请选择中标企业')
    if (processCode === 'SBDB' && levelNo === '30' && !bodyNo) return refuse('请选择调入阿米巴')
    if (processCode === 'CEM_QUA' && !deptYczlName) return refuse('请选择执行部门')
    if (processCode === 'FZSQ') task.fields = { ...task.fields, 隔离天数: `${auditNum} 天` }
    if (deptYczlName) task.fields = { ...task.fields, 执行部门: deptYczlName }
    // Values that were not sent are skipped, so picks from an earlier step stay.
    Object.assign(task.picks, companyIds && { companyIds }, bodyNo && { bodyNo }, deptYczlName && { deptYczlName })
    decide(task, true, auditNote ?? '', now())
    return { returnMessage: '审批成功' }
  })
  main('wx/wlcl/disAgreeWlclInfo', ({ billNo, lineNo }) => {
    // Found by bill and line rather than by `aid`. The refusal sets the step to 'F', after which
    // `waitingStep` finds nothing and later approvers are never asked.
    const task = taskOf(
      company,
      (one) => one.processCode === 'L_DOOR_WL' && one.billNo === billNo && one.lineNo === lineNo,
    )
    if (!('steps' in task)) return task
    decide(task, false, '不同意', now())
    return { returnMessage: '已拒绝该车辆入厂' }
  })

  main('processinfo/downFile', ({ fileName = '', billNo }) => sampleFile(decodeURIComponent(fileName), billNo))

  const nameOf = (code: string) => company.cells.approve.find((cell) => cell.id === code)?.text ?? code
  const inInbox = ({ ownList }: Document) => !ownList
  main('report/getMyBackLog', (fields) => ({
    beans: cutPage(waitingFor(company, employee()).filter(inInbox), fields).map((one): Waiting => {
      // `||` is needed below because an applicant's name can be an empty string, which `??` would
      // keep.
      const { from, processCode } = one
      return {
        PROCESS_NAME: nameOf(processCode),
        PROCESS_DATE: time(one.date!),
        EMP_NAME: from.name || from.deptName,
        ORIGINATOR_DEPT_NAME: from.deptName,
        PROCESS_CODE: processCode,
        BILL_NO: one.billNo,
        LINE_NO: one.lineNo,
      }
    }),
  }))
  // Documents that the employee has submitted or approved, and that wait for others.
  main('report/getUnApproveListInfoList', (fields) => {
    const open = approvals(company)
      .filter(inInbox)
      .filter((one) => {
        // Undefined once the document is agreed or refused, which drops it from this list. With
        // steps Y, N, N, the first approver sees the document here until the last one has decided.
        const step = waitingStep(one)
        return (
          step &&
          step.empNo !== employee() &&
          (one.from.employeeNo === employee() ||
            one.steps.some(({ empNo, state }) => empNo === employee() && state === 'Y'))
        )
      })
    return {
      beans: cutPage(open, fields).map(({ processCode, date, billNo, lineNo }): Waiting => ({
        PROCESS_NAME: nameOf(processCode),
        PROCESS_CODE: processCode,
        PROCESS_DATE: time(date!),
        BILL_NO: billNo,
        LINE_NO: lineNo,
      })),
    }
  })
}
