import dayjs from 'dayjs'
import type { Task } from '@/areas/approvals/inbox/records'
import type { FieldDescriptor, HistoryRow } from '@/ui/records/approval'
import { type Company, perCompany, refuse, type Row } from '../company'

/** A step of an approval. */
interface Step {
  aid: string
  empNo: string
  empName: string
  deptName: string
  state: 'Y' | 'F' | 'N'
  date: string
  note: string
}

export interface Start {
  processCode: string
  billNo: string
  title: string
  summary: string
  /** The applicant. */
  from: { name: string; deptName: string; employeeNo?: string }
  /** Numbers of the approvers, in order. */
  chain: string[]
  /** The document's labels and values, which can be HTML. */
  fields?: Record<string, string | number | undefined>
  attachments?: string[]
  /** The document's lines, if it has any. */
  lines?: Row[]
  amount?: number
  /** When it was submitted. */
  date?: Date
  photo?: string
  /** A reason for which the server refuses every decision. */
  objection?: string
  /** It has a list of its own, and is not part of the general lists. */
  ownList?: boolean
}

export interface Document extends Start {
  lineNo: string
  steps: Step[]
  /** Further choices of the approvers, such as winning companies or departments. */
  picks: Record<string, string>
}

export const time = (date: Date) => dayjs(date).format('YYYY-MM-DD HH:mm')
const documents = perCompany((): Document[] => [])
/** The seeds that have not run yet. */
const seeds = perCompany((): (() => unknown)[] => [])

/** Registers a function that creates an area's first documents. It runs when approvals are first read. */
export const seedApprovals = (company: Company, seed: () => unknown) => void seeds(company).push(seed)

/** All documents with a current or finished approval. */
export function approvals(company: Company) {
  for (const seed of seeds(company).splice(0)) seed()
  return documents(company)
}

/** Adds a cell with a badge to the approve tab. */
export function approvalCell(company: Company, code: string, text: string, group: string) {
  company.menu('approve', { id: code, text, group, roles: ['approver'] })
  company.badge(code, (empNo) => waitingFor(company, empNo, code).length)
}

/** The current step of a document; undefined when it is decided. */
export const waitingStep = ({ steps }: Document) =>
  steps.some((step) => step.state === 'F') ? undefined : steps.find((step) => step.state === 'N')
export const waitingFor = (company: Company, empNo: string, processCode?: string) =>
  approvals(company).filter(
    (one) => (!processCode || one.processCode === processCode) && waitingStep(one)?.empNo === empNo,
  )

/**
 * Starts the approval of a document. Its process needs a cell in the approve tab (`approvalCell`).
 */
export function startApproval(company: Company, start: Start) {
  const all = documents(company)
  const lineNo = String(all.length + 1)
  const document: Document = {
    ...start,
    date: start.date ?? company.now(),
    lineNo,
    picks: {},
    steps: start.chain.map((empNo, at) => {
      const { name = '', deptName = '' } = company.person(empNo) ?? {}
      return { aid: `${4000 + all.length}${at}`, empNo, empName: name, deptName, state: 'N', date: '', note: '' }
    }),
  }
  all.push(document)
  return document
}

/** Stores the decision of the current approver. */
export function decide(document: Document, agreed: boolean, note: string, date: Date) {
  const step = waitingStep(document)!
  Object.assign(step, { state: agreed ? 'Y' : 'F', note, date: time(date) })
}

/** The document that the signed-in employee wants to decide on, or a refusal. */
export function taskOf(company: Company, mine: (document: Document, step: Step) => boolean) {
  const empNo = company.employee()
  const document = approvals(company).find((one) => one.steps.some((step) => step.empNo === empNo && mine(one, step)))
  if (!document) return refuse('该事项不由您审批')
  const step = document.steps.find((one) => one.empNo === empNo && mine(document, one))!
  if (step.state !== 'N') return refuse('该事项已经审批过，请勿重复审批')
  if (waitingStep(document) !== step) return refuse('该事项还没有轮到您审批')
  if (document.objection) return refuse(document.objection)
  return document
}

export const historyOf = ({ steps }: Document) =>
  steps.map(({ empNo, empName, deptName, date, state, note }): HistoryRow => ({
    EMP_NO: empNo,
    EMP_NAME: empName,
    DEPT_NAME: deptName,
    AUDIT_DATE: date,
    AUDIT_ID: state,
    AUDIT_NOTE: note,
  }))

/** Links to attachments as HTML, which call the page's `downFile`. */
export const attachmentLinks = (names: string[], billNo: string) =>
  names
    .map((name) => {
      const address = `/tqeweb/processinfo/downFile?billNo=${encodeURIComponent(billNo)}&fileName=${name}`
      return `<a href="javascript:void(0)" onclick="downFile('${address}','${name}')">${name}</a>`
    })
    .join('<br/>')

/** A document for the approval page: record, field list and history. */
export function recordOf(document: Document) {
  const { title, from, billNo, fields = {}, attachments = [] } = document
  const labels = Object.keys(fields)
  const values = Object.fromEntries(labels.map((label, at) => [`FIELD${at + 1}`, fields[label]]))
  const object: FieldDescriptor[] = labels.map((name, at) => ({
    name,
    field: `FIELD${at + 1}`,
  }))
  if (attachments.length) object.push({ name: '附件', field: attachmentLinks(attachments, billNo), isedit: 'F' })
  return {
    bean: { EMP_NAME: from.name, DEPT_NAME: from.deptName, PROCESS_TITLE: title, BILL_NO: billNo, ...values },
    beans: historyOf(document),
    object,
  }
}

/** A document as a row of the inbox, for one of its approvers. */
export function taskRow(document: Document, empNo: string): Task {
  const at = document.steps.findIndex((step) => step.empNo === empNo)
  const { billNo, lineNo, from, amount, title, summary, date, photo } = document
  return {
    AID: document.steps[at]!.aid,
    ORIID: `M${document.steps[at]!.aid}`,
    BILL_NO: billNo,
    LINE_NO: lineNo,
    LEVEL_NO: String((at + 1) * 10),
    WAGE_EMPNO: '',
    SUM_APPLY: amount === undefined ? '' : String(amount),
    ORG_NO: from.employeeNo ?? '',
    ORG_DEPT: from.deptName,
    EQUIPMENT_NO: '',
    photo: photo ?? '',
    EMP_NAME: from.name,
    DEPT_NAME: from.deptName,
    PROCESS_TITLE: title,
    PROCESS_DATE: time(date!),
    PROCESS_DETAIL: summary,
  }
}

/** Every approver has agreed. */
export const isAgreed = (document?: Document) => !!document?.steps.every((step) => step.state === 'Y')

/** The counts that tell the state of an approval; after a refusal it counts as not started. */
export function auditCounts(document?: Document) {
  const steps = document && (waitingStep(document) || isAgreed(document)) ? document.steps : []
  return { auditCount: steps.length, auditCountN: steps.filter((step) => step.state === 'N').length }
}
