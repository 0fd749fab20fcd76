// What the back ends' answers mean. Whatever shape they come in, pages get the same `Reply`.

export type Row = Record<string, any>

export interface Reply<Bean = Row, Value = Row> {
  /** The server did what was asked. When false, the user has been told already. */
  ok: boolean
  /** No answer came at all: time-out, no network, a broken reply. */
  lost: boolean
  /** Also the `code` of the safety back end. */
  returnCode?: number | string
  /** The server's text for the user, whichever field it came in; "" without one. */
  returnMessage: string
  /** A record without any field is none, here and in `object`. */
  bean?: Bean
  /** No list of records holds null, here or anywhere in the reply. */
  beans?: Bean[]
  object?: Value
  /** The whole reply: a bare number or text, a `total` beside the rows. */
  body?: any
}
export type Reader = (body: unknown, changes: boolean) => Reply

const isRecord = (value: unknown): value is Row => !!value && typeof value === 'object' && !Array.isArray(value)
const list = (value: unknown) => (Array.isArray(value) ? value : undefined)
const filled = (value: any) => (isRecord(value) && !Object.keys(value).length ? undefined : (value ?? undefined))

const lengths = new WeakMap<unknown[], number>()
/** How many rows a list had with its nulls: a page that lost one is no short page. */
export const sentLength = (rows: unknown[]) => lengths.get(rows) ?? rows.length

/** Drops null from the lists of records, at any depth. Among plain values it stays: there the place counts. */
function withoutNullRows(value: any): any {
  if (Array.isArray(value)) {
    if (value.some((one) => typeof one !== 'object')) return value
    const rows = value.filter((row) => row !== null).map(withoutNullRows)
    lengths.set(rows, value.length)
    return rows
  }
  if (isRecord(value))
    for (const name in value) if (typeof value[name] === 'object') value[name] = withoutNullRows(value[name])
  return value
}

/** The server says yes in so many words. For `success` where the safety back end must send its `code` 0. */
export const codeZero = ({ returnCode }: Reply) => returnCode === 0 || returnCode === '0'

/**
 * For `success` where the server owes no code: any answer will do, an empty one too, but not one that says no
 * nor a web page in its place, such as a network's own login.
 */
export const notRefused = (reply: Reply) =>
  (reply.returnCode === undefined || codeZero(reply)) &&
  String(reply.body?.success) !== 'false' &&
  !(typeof reply.body === 'string' && /^\s*<(!doctype|html)/i.test(reply.body))

function unwrap(answer: unknown): Reply {
  const body = withoutNullRows(answer)
  const { returnCode, returnMessage, msg, bean, beans, object } = isRecord(body) ? body : ({} as Row)
  return {
    ok: false,
    lost: false,
    returnCode: returnCode ?? undefined,
    returnMessage: String(returnMessage || msg || ''),
    bean: typeof bean === 'object' ? filled(bean) : undefined,
    beans: list(beans),
    object: filled(object),
    body,
  }
}
const judged = (reply: Reply, success: (reply: Reply) => boolean) => ({ ...reply, ok: success(reply) })

/** The main and the bidding back end: only `returnCode` 0 is success. */
export const envelopeReply: Reader = (body) => judged(unwrap(body), codeZero)

/** A service outside the company: the caller reads `body`. */
export const outsideReply: Reader = (body) => judged(unwrap(body), () => true)

/**
 * The safety back end has no envelope: a bare list, `rows` or `list` arrives as `beans`, a bare record as `object`,
 * a bare number in `body`. A `code` other than 0 is a refusal. A read may find nothing; a change wants a sign that it
 * was made (`code` 0, a number above 0, a record) unless its call says `success: notRefused`.
 */
export const safetyReply: Reader = (answer, changes) => {
  const reply = unwrap(answer)
  const { body } = reply
  const record = isRecord(body) ? body : {}
  const names = Object.keys(record)
  // A record may have a `code` of its own, which says nothing about the request.
  const wrapped = changes || names.length === 1 || names.some((name) => /^(msg|returnMessage|rows|list)$/.test(name))
  if (wrapped) reply.returnCode = record.code ?? reply.returnCode
  reply.beans = list(body) ?? list(record.rows) ?? list(record.list)
  if (names.some((name) => !/^(code|msg|returnMessage|success)$/.test(name))) reply.object = record
  const done = codeZero(reply) || !!reply.object || (typeof body !== 'object' && Number(body) > 0)
  return judged(reply, () => notRefused(reply) && (done || !changes))
}
