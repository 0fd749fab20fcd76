import dayjs from 'dayjs'
import { approvals, auditCounts, decide, type Document, type Start, startApproval } from '../approvals/flow'
import { type Company, refuse, type Row } from '../company'
import { byNumber, only, type Rule } from '../documents'

interface SalesRecord {
  no: string
  /** Number of the salesperson. */
  empNo: string
  date: string
  /** The other fields of the head, as they were typed. */
  fields: Row
  lines: { lineNo: number }[]
  approval?: Document
}
type Line<P extends SalesRecord> = P['lines'][number]

/** What differs between quotations and transport requests. Functions return a text to refuse a request. */
interface Kind<P extends SalesRecord> {
  name: string
  /** As in `pricehead/insertPriceHead`. */
  word: 'Price' | 'Transport'
  /** First letters of its numbers. */
  prefix: string
  key: string
  /** The request field with the numbers of lines to delete. */
  lineKeys: string
  /** The search fields of the lists of heads and of lines. */
  search: [head: string, line: string]
  /** The oldest first. */
  all: () => P[]
  headFields: string[]
  /** Returns the properties of a record that are not in `fields`. */
  readHead: (fields: Row) => Partial<P> | string
  readLine: (fields: Row) => Omit<Line<P>, 'lineNo'> | string
  headOf: (record: P) => Row
  lineOf: (line: Line<P>) => Row
  whyNoApproval?: Rule<P>
  /** What the approvers see. */
  document: (record: P) => Omit<Start, 'billNo' | 'from' | 'chain'>
}

/** The state of an initial record. */
export type Stage = 'entered' | 'waiting' | 'sent back' | 'approved'

/** Parses a quantity or price; an empty one is 0, and an invalid one undefined. */
export const figure = (typed: unknown) => (Number(typed ?? 0) >= 0 ? Number(typed ?? 0) : undefined)

/** Adds the actions that both kinds have: for heads, lines and the approval. */
export function serveRecords<P extends SalesRecord>(company: Company, kind: Kind<P>) {
  const { main, employee, now } = company
  const { name, word, key, search } = kind
  const [head, detail] = [`${word.toLowerCase()}head`, `${word.toLowerCase()}detail`]
  /** The initial records are created with the first approvals. */
  const all = () => (approvals(company), kind.all())
  const { withAll, about } = byNumber(company, key, (no) => all().find((one) => one.no === no), `${name}不存在`)

  const owned: Rule<P> = ({ empNo }) => empNo !== employee() && `只能操作本人的${name}`
  const changeable: Rule<P> = (one) => {
    const { auditCount, auditCountN } = auditCounts(one.approval)
    return owned(one) || (auditCount > 0 && `${name}${one.no}${auditCountN ? '正在审批中' : '已审批完成'}，不能修改`)
  }
  const headOf = (record: P): Row => ({
    ...record.fields,
    [key]: record.no,
    empNo: record.empNo,
    empName: company.person(record.empNo)?.name,
    empDate: record.date,
    ...auditCounts(record.approval),
    ...kind.headOf(record),
  })
  const lineOf = (record: P, line: Line<P>): Row => ({ ...kind.lineOf(line), [key]: record.no, lineNo: line.lineNo })
  const holds = (field: string, asked: Row) => (row: Row) =>
    row[field].toUpperCase().includes((asked[field] ?? '').trim().toUpperCase())

  /** The last number, since that of a deleted record is not used again. */
  let last: number | undefined
  function add(record: Partial<P>) {
    last = (last ?? kind.all().length) + 1
    const { date = dayjs(now()).format('YYYY-MM-DD') } = record
    const no = `${kind.prefix}${date.slice(2, 4)}${String(last).padStart(4, '0')}`
    kind.all().push({ lines: [], ...record, no, date } as unknown as P)
    return kind.all().at(-1)!
  }
  function submit(record: P, date?: Date) {
    const from = company.person(record.empNo)!
    const start = { ...kind.document(record), billNo: record.no, from, chain: ['10002', '10003'], date }
    return (record.approval = startApproval(company, start))
  }
  /** Creates an initial record, dated so many days ago. */
  function seed(days: number, stage: Stage, fields: Row, lines: Row[]) {
    const date = dayjs(now()).subtract(days, 'day')
    const record = add({ ...(readHead(fields) as Partial<P>), empNo: '10001', date: date.format('YYYY-MM-DD') })
    record.lines = lines.map((line, at) => ({ lineNo: at + 1, ...(kind.readLine(line) as object) }))
    if (stage === 'entered') return
    const approval = submit(record, date.toDate())
    decide(approval, true, '同意', date.add(1, 'hour').toDate())
    if (stage === 'waiting') return
    decide(approval, stage === 'approved', stage === 'approved' ? '同意' : '请重新核价', date.add(3, 'hour').toDate())
  }

  main(`${head}/getAll`, (asked) => {
    const beans = all()
      .filter((one) => !owned(one) && one.date >= (asked.startDate ?? '') && one.date <= (asked.endDate || one.date))
      .toReversed()
      .toSorted((a, b) => b.date.localeCompare(a.date))
      .map(headOf)
      .filter(holds(search[0], asked))
    return { beans }
  })
  about(`${head}/getById`, owned, (record) => ({ object: headOf(record) }))

  function readHead(fields: Row) {
    const read = kind.readHead(fields)
    return typeof read === 'string' ? read : { ...read, fields: only(kind.headFields, fields) }
  }
  main(`${head}/insert${word}Head`, (fields) => {
    if (!company.actor()?.roles.includes('sales') && !company.actor()?.isAdmin) return refuse(`您无权填写${name}`)
    const read = readHead(fields)
    if (typeof read === 'string') return refuse(read)
    return { returnMessage: add({ ...read, empNo: employee() }).no }
  })
  about(`${head}/update${word}Head`, changeable, (record, fields) => {
    const read = readHead(fields)
    if (typeof read === 'string') return refuse(read)
    Object.assign(record, read, { fields: { ...record.fields, ...read.fields } })
  })
  main(`${head}/delete${word}Head`, ({ ids }) =>
    withAll(ids, changeable, (...found) => new Set(found).forEach((one) => all().splice(all().indexOf(one), 1))),
  )
  const filled: Rule<P> = ({ lines }) => !lines.length && '请至少添加一条物料信息'
  const approvable: Rule<P> = (one) =>
    changeable(one) || filled(one) || (!!kind.whyNoApproval && kind.whyNoApproval(one))
  about(`${head}/beginAudit`, approvable, (record) => void submit(record))

  const lineIn = ({ lines }: P, lineNo?: string) => lines.find((line) => String(line.lineNo) === lineNo)
  const nextLine = ({ lines }: P) => (lines.at(-1)?.lineNo ?? 0) + 1
  about(`${detail}/getAll`, owned, (record, asked) => ({
    beans: record.lines.map((line) => lineOf(record, line)).filter(holds(search[1], asked)),
  }))
  about(`${detail}/getById`, owned, (record, { lineNo }) => {
    const line = lineIn(record, lineNo)
    return line ? { object: lineOf(record, line) } : refuse('物料信息不存在')
  })
  about(`${detail}/insert${word}Detail`, changeable, (record, fields) => {
    const read = kind.readLine(fields)
    if (typeof read === 'string') return refuse(read)
    record.lines.push({ lineNo: nextLine(record), ...read })
  })
  about(`${detail}/update${word}Detail`, changeable, (record, fields) => {
    const line = lineIn(record, fields.lineNo)
    if (!line) return refuse('物料信息不存在')
    const read = kind.readLine({ ...lineOf(record, line), ...fields })
    if (typeof read === 'string') return refuse(read)
    Object.assign(line, read)
  })
  main(`${detail}/delete${word}Detail`, (fields) => {
    const numbers = (fields[kind.lineKeys] ?? '').split(',')
    return withAll(fields.ids, changeable, (...found) =>
      found.forEach((one, at) => (one.lines = one.lines.filter((line) => line !== lineIn(one, numbers[at])))),
    )
  })

  return { all, about, owned, filled, nextLine, seed }
}
