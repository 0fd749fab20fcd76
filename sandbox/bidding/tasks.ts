import dayjs from 'dayjs'
import type { Step, Task } from '@/areas/bidding/tenders/records'
import {
  approvals,
  decide,
  type Document,
  seedApprovals,
  startApproval,
  taskOf,
  waitingFor,
  waitingStep,
} from '../approvals/flow'
import { cutPage } from '../shared/rows'
import { type Company, perCompany, refuse } from '../company'
import { safe } from '../main/entry/web-page'
import { type Bidder, bidders } from './bidders'
import { type Project, projects } from './projects'

type Kind = 'apply' | 'bail' | 'project'
/** Who decides, one after the other, and the name of the step before the first decision. */
const chains: Record<Kind, { first: string; chain: string[] }> = {
  apply: { first: '供应商报名', chain: ['10009', '10003'] },
  bail: { first: '缴纳保证金', chain: ['10002'] },
  project: { first: '提交项目', chain: ['10009', '10003'] },
}
const stepNames: Record<string, string> = { 10009: '采购部审核', 10002: '财务部核对', 10003: '总经理审批' }

/** A workflow of the bidding back office. The app shows the task of its open step. */
interface Workflow {
  processInstanceId: string
  kind: Kind
  document: Document
  project: Project
  bidder?: Bidder
  applyTime?: string
  /** The path of the proof of a deposit; empty if there is none. */
  bailUrl?: string
}
const started = perCompany((): Workflow[] => [])
/** To the minute, as decisions are. */
const time = (date: Date) => dayjs(date).format('YYYY-MM-DD HH:mm:00')

function start(company: Company, kind: Kind, project: Project, more: Partial<Workflow> & { date?: Date } = {}) {
  const { date = company.now(), ...own } = more
  const document = startApproval(company, {
    processCode: kind,
    billNo: project.projectNum,
    title: project.projectName,
    summary: own.bidder?.supplier ?? '',
    from: { name: own.bidder?.supplier ?? '林晓东', deptName: '' },
    chain: chains[kind].chain,
    date,
    ownList: true,
  })
  const task: Workflow = {
    processInstanceId: String(77_500 + started(company).length),
    kind,
    document,
    project,
    ...own,
  }
  started(company).push(task)
  return task
}
export const register = (company: Company, project: Project, bidder: Bidder, date = company.now()) =>
  start(company, 'apply', project, { bidder, date, applyTime: time(date) })
export const payDeposit = (company: Company, { project, bidder, applyTime }: Workflow, proof: boolean, date?: Date) =>
  start(company, 'bail', project, {
    bidder,
    applyTime,
    date,
    bailUrl: proof ? `upload/deposit/${bidder!.userId}.svg` : '',
  })

function seed(company: Company) {
  const agree = (task: Workflow, steps: number) => {
    for (let step = 1; step <= steps; step++)
      decide(
        task.document,
        true,
        step === 1 ? '资料齐全' : '同意',
        dayjs(task.document.date)
          .add(step * 35, 'minute')
          .toDate(),
      )
    return task
  }
  const all = projects(company)
  // The first of these has no bidders yet: testers can register one for it.
  const open = all.slice(-4)
  for (const [at, project] of all.entries())
    agree(
      start(company, 'project', project, { date: project.created }),
      open.includes(project) ? 2 : at % 4 === 3 ? 1 : 0,
    )
  for (const [at, bidder] of [...bidders, ...bidders, ...bidders].entries()) {
    const date = dayjs(company.now())
      .subtract(at * 5 + 1, 'hour')
      .toDate()
    const task = agree(
      register(company, open[1 + Math.floor(at / bidders.length)]!, bidder, date),
      at < 11 ? 0 : at < 13 ? 1 : 2,
    )
    if (at >= 13 && at < 17) payDeposit(company, task, at !== 14, dayjs(date).add(5, 'hour').toDate())
  }
}

/** Every workflow of the back office. */
function workflows(company: Company) {
  approvals(company)
  return started(company)
}
const isAgreed = ({ document }: Workflow) => document.steps.every(({ state }) => state === 'Y')
const isRefused = ({ document }: Workflow) => document.steps.some(({ state }) => state === 'F')
/** Projects that suppliers can register for. */
export const openProjects = (company: Company) =>
  workflows(company)
    .filter((one) => one.kind === 'project' && isAgreed(one))
    .map(({ project }) => project)
export const registered = (company: Company, project: Project, bidder: Bidder) =>
  workflows(company).some(
    (one) => one.kind === 'apply' && one.project === project && one.bidder === bidder && !isRefused(one),
  )
/** Registrations whose deposit is still to be paid, or was not accepted. */
export const unpaid = (company: Company) =>
  workflows(company).filter(
    (one) =>
      one.kind === 'apply' &&
      isAgreed(one) &&
      !workflows(company).some(
        (other) =>
          other.kind === 'bail' && other.project === one.project && other.bidder === one.bidder && !isRefused(other),
      ),
  )

function rowOf({ kind, document, project, bidder, applyTime, processInstanceId }: Workflow): Task {
  const { aid, empNo } = waitingStep(document)!
  const { settingId, projectName, projectNum, projectType, projectApplyFee } = project
  const before = document.steps.findLast(({ state }) => state === 'Y')
  return {
    taskId: aid,
    processInstanceId,
    name: stepNames[empNo]!,
    createTime: before ? `${before.date}:00` : time(document.date!),
    settingId,
    projectName,
    ...(kind === 'project'
      ? { projectNum, projectType, projectApplyFee }
      : { username: bidder!.supplier, supplierSimple: bidder!.ssimple, applyTime }),
    ...(kind === 'apply' && { userId: bidder!.userId }),
  }
}

/** The finished steps, beginning with the start of the workflow. */
const historyOf = ({ kind, document: { from, date, steps } }: Workflow): Step[] => [
  { id: '1', name: chains[kind].first, endTime: time(date!), assignee: from.name, comment: '' },
  ...steps
    .filter(({ state }) => state !== 'N')
    .map((step) => ({
      id: step.aid,
      name: stepNames[step.empNo]!,
      endTime: `${step.date}:00`,
      assignee: step.empName,
      comment: step.note,
    })),
]

/** The workflow as a picture: what is done in green, what waits in blue, where it was refused in red. */
function traceImage({ kind, document }: Workflow) {
  const waiting = waitingStep(document)
  const colour = { Y: '#17693f', F: '#b32d24', N: '#8a929c' }
  const boxes = [
    [chains[kind].first, colour.Y],
    ...document.steps.map((step) => [stepNames[step.empNo]!, step === waiting ? '#2f689f' : colour[step.state]]),
    ['结束', isAgreed({ document } as Workflow) ? colour.Y : colour.N],
  ]
  const width = boxes.length * 118 + 10
  const drawn = boxes.map(
    ([text, own], at) => `<g transform="translate(${at * 118 + 10} 24)">
  ${at ? '<path d="M-18 21h14m-5-5 5 5-5 5" fill="none" stroke="#8a929c" stroke-width="2"/>' : ''}
  <rect width="100" height="42" rx="6" fill="#fff" stroke="${own}" stroke-width="2.5"/>
  <text x="50" y="26" text-anchor="middle" font-size="15" fill="${own}">${safe(text)}</text></g>`,
  )
  return new Response(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} 90" font-family="sans-serif">${drawn.join('')}</svg>`,
    { headers: { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'no-store' } },
  )
}

/** The tasks of registrations, deposits and projects, from the list to the decision. */
export function workflow(company: Company) {
  const { bidding, employee, now } = company
  seedApprovals(company, () => seed(company))
  const find = (id?: string) => workflows(company).find((one) => one.processInstanceId === id)
  const unknown = refuse('流程不存在')

  // The requested month is ignored, since a task stays open until it is decided.
  bidding('activitiController/getDataForApp', (fields) => {
    const mine = new Set(waitingFor(company, employee(), fields.processCode))
    const rows = workflows(company)
      .filter(({ document }) => mine.has(document))
      .toSorted((a, b) => b.document.date!.getTime() - a.document.date!.getTime())
    return { beans: cutPage(rows, fields).map(rowOf) }
  })
  bidding('activitiController/taskHistoryList', ({ processInstanceId }) => {
    const task = find(processInstanceId)
    return task ? { beans: historyOf(task) } : unknown
  })
  bidding('activitiController/traceImage', ({ processInstanceId }) => {
    const task = find(processInstanceId)
    return task ? traceImage(task) : new Response('', { status: 404 })
  })
  bidding('bidApply/AuditBailForApp', ({ processInstanceId }) => {
    const task = find(processInstanceId)
    return task ? { object: { bailUrl: task.bailUrl } } : unknown
  })
  bidding('bidApply/getSupplierDetail', ({ userId }) => {
    const found = bidders.find((one) => one.userId === userId)
    return found ? { object: found } : refuse('没有找到该供应商')
  })

  const decisions = (action: string, takes: (kind: Kind, agreed: boolean) => boolean) =>
    bidding(action, ({ taskId, id, pass, advice = '' }) => {
      const task = workflows(company).find(({ document }) => document.steps.some(({ aid }) => aid === taskId))
      const agreed = pass === 'true'
      if (!task || !takes(task.kind, agreed) || (id !== undefined && id !== task.project.settingId))
        return refuse('流程任务不存在')
      const document = taskOf(company, (_, { aid }) => aid === taskId)
      if (!('steps' in document)) return document
      decide(document, agreed, advice, now())
      return { returnMessage: '审批成功' }
    })
  // The app sends rejected projects to the action for registrations.
  decisions('bidApply/appAuditApply', (kind, agreed) => kind === 'apply' || (kind === 'project' && !agreed))
  decisions('bidApply/appAuditBail', (kind) => kind === 'bail')
  decisions('setting/appAudit', (kind, agreed) => kind === 'project' && agreed)
}
