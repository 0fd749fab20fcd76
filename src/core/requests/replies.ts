// Turns the different replies of the back ends into the same `Reply`.

export type Row = Record<string, any>

export interface Reply<Bean = Row, Value = Row> {
  /** The request has succeeded. If not, a message has been shown already. */
  ok: boolean
  /** No valid answer has arrived: a time-out, no network, a broken reply. */
  lost: boolean
  /** The change was not sent, since the page was outdated or the phone offline. */
  unsent?: true
  /** Also the `code` of the safety back end. */
  returnCode?: number | string
  /** The server's text for the user, or "". */
  returnMessage: string
  /** Undefined if the server has sent an empty record; so is `object`. */
  bean?: Bean
  /** Null entries are removed from lists of records, here and everywhere in the reply. */
  beans?: Bean[]
  object?: Value
  /** The whole reply, for data that has no field here. */
  body?: any
}
/** For a change whose answer was lost, but which has been made. */
export const made: Reply = { ok: true, lost: false, returnMessage: '' }
export type Reader = (body: unknown, changes: boolean) => Reply

const isRecord = (value: unknown): value is Row => !!value && typeof value === 'object' && !Array.isArray(value)
const list = (value: unknown) => (Array.isArray(value) ? value : undefined)
const filled = (value: any) => (isRecord(value) && !Object.keys(value).length ? undefined : (value ?? undefined))

const lengths = new WeakMap<unknown[], number>()
/** Length of a list before its nulls were removed; paging compares it with the length of a full page. */
export const sentLength = (rows: unknown[]) => lengths.get(rows) ?? rows.length

/** Removes null from lists of records, at any depth. In lists of plain values it stays, since their order matters. */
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

/** For `success`: the reply must contain the code 0. */
export const codeZero = ({ returnCode }: Reply) => returnCode === 0 || returnCode === '0'

/**
 * For `success` if the server need not send a code: any reply counts, also an empty one, unless it is a refusal or a
 * web page, such as the login page of a Wi-Fi network.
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

/** For services outside the company; the caller reads `body`. */
export const outsideReply: Reader = (body) => judged(unwrap(body), () => true)

/**
 * The safety back end has no envelope: a list, also in `rows` or `list`, becomes `beans`, a record becomes `object`,
 * and a number stays in `body`. A `code` other than 0 is a refusal. A change has succeeded only if the reply says so,
 * by `code` 0, a number above 0 or a record, unless its call passes `success: notRefused`.
 */
export const safetyReply: Reader = (answer, changes) => {
  const reply = unwrap(answer)
  const { body } = reply
  const record = isRecord(body) ? body : {}
  const names = Object.keys(record)
  // A record may have a field `code` of its own, which does not refer to the request.
  const wrapped = changes || names.length === 1 || names.some((name) => /^(msg|returnMessage|rows|list)$/.test(name))
  if (wrapped) reply.returnCode = record.code ?? reply.returnCode
  reply.beans = list(body) ?? list(record.rows) ?? list(record.list)
  if (names.some((name) => !/^(code|msg|returnMessage|success)$/.test(name))) reply.object = record
  const done = codeZero(reply) || !!reply.object || (typeof body !== 'object' && Number(body) > 0)
  return judged(reply, () => notRefused(reply) && (done || !changes))
}
