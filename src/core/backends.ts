import { takeBack, toast } from '@/phone/dialogs'
import { currentWindow, forWindow, sameUser } from '@/phone/owner'
import { startWaiting } from '@/phone/waiting'
import { doubt, underWay, unsaid, whyNot } from './freshness'
import { envelopeReply, outsideReply, type Reader, type Reply, type Row, safetyReply } from './replies'
import { getASUrlNoParam, getBidUrlNoParameter, getEhsUrlNoParameter, getUrl, getUrlNoParameter } from './settings'

export { codeZero, notRefused, type Reply, type Row } from './replies'
export type Fields = Record<string, string | number | boolean | null | undefined>

export interface Options {
  /** Milliseconds without a sign of the server, beside what sending a large body takes; `false` waits for ever. */
  timeout?: number | false
  /** Calls the request off; aborted with a text, it tells that in place of `failure`. */
  stop?: AbortController
  /** The waiting dialog, with a text or none at all. */
  waiting?: boolean | string
  /** Without it a read travels as GET and a change as POST. */
  method?: 'GET' | 'POST'
  /**
   * What a failed network says as a toast, or what shows it otherwise; `false` keeps silent. Of a change it must not say
   * that it was not made: only its answer may have been lost.
   */
  failure?: string | false | (() => unknown)
  /** Shows a refusal: as a toast, otherwise, or (`false`) not at all. */
  refusal?: ((text: string) => unknown) | false
  /** Decides whether a reply is a success; without it the back end's own rule holds (`replies.ts`). */
  success?: (reply: Reply) => boolean
  /** How the reply is read; `any` takes what is not JSON as text. */
  reply?: 'json' | 'json or nothing' | 'text' | 'any'
  /** The reply's character set where it is not UTF-8. */
  charset?: string
  /** How the fields travel in a POST. */
  body?: 'form' | 'json' | 'multipart'
  /** What the change is about, if not all that it sends: while one is on its way, no other about the same is sent. */
  about?: string
  /** A change of the app's own, such as a read mark: it alters nothing that a page shows, and no page waits for it. */
  background?: boolean
  /** The bare address, without token, data source and company code. */
  bare?: boolean
}

export const networkFailure = '网络连接失败，请重新尝试一下'

/** The changes that wait for their answer, and since when. */
const unanswered = new Map<string, number>()

/**
 * Form encoding: a missing value is left out, null travels as an empty field,
 * and a list of records in nested fields: `itemS[0][description]`.
 */
export function form(fields: Record<string, unknown>) {
  const query = new URLSearchParams()
  function write(name: string, value: unknown) {
    if (isRows(value))
      for (const [at, row] of value.entries())
        for (const [field, inner] of Object.entries(row)) write(`${name}[${at}][${field}]`, inner)
    else if (value !== undefined) query.append(name, String(value ?? ''))
  }
  for (const [name, value] of Object.entries(fields)) write(name, value)
  return query
}
const isRows = (value: unknown): value is Row[] =>
  Array.isArray(value) && value.every((row) => row && typeof row === 'object')

/** An action with values in it, each encoded by itself: path`app/ehs/ehsInspectionLog/refuse/${id}/${reason}`. */
export const path = (parts: TemplateStringsArray, ...values: unknown[]) => String.raw(parts, ...values.map(segment))
function segment(value: unknown) {
  // However they are encoded, a browser takes "." and ".." for steps between folders.
  const text = String(value ?? '').replace(/^\.\.?$/, (dots) => '．'.repeat(dots.length))
  return form({ '': text }).toString().slice(1).replaceAll('+', '%20')
}

function multipart(fields: Record<string, unknown>) {
  const data = new FormData()
  for (const [name, value] of Object.entries(fields)) {
    for (const part of Array.isArray(value) ? value : [value]) {
      if (part instanceof File) data.append(name, part, part.name)
      else if (part instanceof Blob) data.append(name, part)
      else if (part !== undefined) data.append(name, String(part ?? ''))
    }
  }
  return data
}

/** How long, in milliseconds, a body is on its way where the network is bad: 8 kB get through in a second. */
function sendingTime(body: unknown) {
  const parts = body instanceof URLSearchParams || body instanceof FormData ? [...body.values()] : [String(body ?? '')]
  return parts.reduce((sum, part) => sum + (part instanceof File ? part.size : part.length), 0) / 8
}

async function fetchBody(
  address: string,
  init: RequestInit,
  timeout: number | false,
  { reply, charset, stop: end = new AbortController() }: Options,
) {
  init.signal?.throwIfAborted()
  init.signal?.addEventListener('abort', () => end.abort())
  let timer: ReturnType<typeof setTimeout> | undefined
  function allow(time: number) {
    clearTimeout(timer)
    if (timeout !== false) timer = setTimeout(() => end.abort(), timeout + time)
  }
  let text = ''
  try {
    allow(sendingTime(init.body))
    const answer = await fetch(address, { ...init, signal: end.signal, cache: 'no-store' })
    // Many texts travel in the address, and a server takes only so much there.
    if (answer.status === 414 || answer.status === 431) end.abort('内容太长，服务器没有接收，请缩短后重试')
    if (!answer.ok) throw new Error(`status ${answer.status}`)
    const decoder = new TextDecoder(charset)
    const reader = answer.body?.getReader()
    // A record with photos takes minutes on a slow line: while something arrives, the time starts anew.
    for (let part = await reader?.read(); part && !part.done; part = await reader!.read()) {
      text += decoder.decode(part.value, { stream: true })
      allow(0)
    }
    text += decoder.decode()
  } finally {
    clearTimeout(timer)
  }
  if (reply === 'text') return text
  if (reply === 'json or nothing' && !text.trim()) return undefined
  try {
    return JSON.parse(text)
  } catch (error) {
    if (reply === 'any') return text
    throw error
  }
}

/**
 * Sends one request. It never throws, and what failed has been shown when it answers. A read whose window closes
 * answers as lost, in silence. No step follows the change of a user who has gone: its answer never comes.
 */
async function send(
  read: Reader,
  changes: boolean,
  address: string,
  fields: Record<string, any>,
  options: Options = {},
): Promise<Reply<any, any>> {
  const { method = changes ? 'POST' : 'GET', timeout = 15_000 } = options
  const { waiting = true, failure = networkFailure, refusal = toast } = { ...options, ...unsaid() }
  const { body = 'form', success, background } = options
  const init: RequestInit = { method, credentials: 'same-origin' }
  if (method === 'GET') {
    const query = form(fields).toString()
    if (query) address += (address.includes('?') ? '&' : '?') + query
  } else if (body === 'form') init.body = form(fields)
  else if (body === 'multipart') init.body = multipart(fields)
  else {
    if (Object.keys(fields).length) init.body = JSON.stringify(fields)
    init.headers = { 'Content-Type': 'application/json; charset=utf-8' }
  }

  const nothing: Reply = { ok: false, lost: true, returnMessage: '' }
  const same = changes && body !== 'multipart' ? (options.about ?? `${address} ${init.body}`) : ''
  if (same) {
    const since = unanswered.get(same)
    // Later than a double tap: the user has left the page that sent it, and has come back.
    if (since && failure && performance.now() - since > 10_000) toast('上一次提交仍在处理，请稍候')
    if (since) return nothing
  }
  if (same) unanswered.set(same, performance.now())
  const alters = changes && !background
  const window = currentWindow()
  const stillHis = sameUser()
  const doubted = alters && whyNot(window)
  const { stop = new AbortController() } = options
  const upload = changes && sendingTime(init.body) > 5000
  const wait =
    waiting === false ? undefined : startWaiting(waiting === true ? '' : waiting, changes, upload ? stop : undefined)
  const reason = doubted && (await doubted)
  if (reason) {
    wait?.end()
    unanswered.delete(same)
    toast(reason)
    return nothing
  }
  if (alters) underWay.value++
  let reply = nothing
  try {
    const answer = await forWindow(window, changes, (signal) =>
      fetchBody(address, { ...init, signal }, timeout, { ...options, stop }),
    )
    reply = read(answer, changes)
    if (success) reply.ok = success(reply)
    // The first attempt's failure must not stand over the success of the second.
    if (reply.ok && alters) takeBack(failure)
    if (!reply.ok && refusal) refusal(reply.returnMessage || '操作没有成功，请重新尝试一下')
  } catch {
    reply = nothing
    if (changes || !window?.closed) {
      if (typeof stop.signal.reason === 'string') toast(stop.signal.reason)
      else if (typeof failure === 'function') failure()
      else if (failure) toast(failure)
    }
  }
  wait?.end()
  unanswered.delete(same)
  if (alters) {
    underWay.value--
    // The page that made an accepted change tells the others itself, as long as it is open.
    doubt(reply.ok && !window?.closed ? 'made' : 'unknown', undefined, reply.lost ? window : undefined)
  }
  if (window && !stillHis()) {
    if (alters) toast('登录状态已改变，提交可能没有完成，请核对')
    return new Promise(() => {})
  }
  return reply
}

type Address = (action: string, bare?: boolean) => string

function backend(address: Address, read: Reader = envelopeReply, usual: Options = {}) {
  const request =
    (changes: boolean) =>
    <Bean = Row, Value = Row>(action: string, fields: Record<string, any> = {}, options: Options = {}) =>
      send(read, changes, address(action, options.bare), fields, { ...usual, ...options }) as Promise<
        Reply<Bean, Value>
      >
  return {
    /** Asks for something. */
    read: request(false),
    /** Changes something at the server, by whichever method: the window is locked and the same change is not sent twice. */
    change: request(true),
  }
}

/** Reads from a service outside the company, by its whole address. */
export const ask = (address: string, fields: Fields = {}, options: Options = {}) =>
  send(outsideReply, false, address, fields, options)

/** A server of the company's that is called by its whole address, and answers as the main back end does. */
export const elsewhere = backend((address) => address)

/** The main back end: nearly every area. An action may carry a query of its own. */
export const main = backend((action, bare) =>
  bare ? getASUrlNoParam(action) : action.includes('?') ? getUrl(action) : getUrlNoParameter(action),
)
/** The sales side takes all its changes as GET. */
export const changeByGet = (action: string, fields: Row, timeout?: number, about?: string) =>
  main.change(action, fields, { method: 'GET', timeout, about })
/** The bidding back office. */
export const bidding = backend((action) => getBidUrlNoParameter(action))
/** The safety back end: no envelope (see `safetyReply`), values in the address (see `path`). */
export const safety = backend((action) => getEhsUrlNoParameter(action), safetyReply, { reply: 'json or nothing' })

/** Lets only the answer to the newest question through; older ones come back as undefined. */
export function newest() {
  let count = 0
  return async <T>(question: Promise<T>): Promise<T | undefined> => {
    const own = ++count
    const answer = await question
    return own === count ? answer : undefined
  }
}
