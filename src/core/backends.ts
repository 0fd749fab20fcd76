import { toast } from '@/phone/dialogs'
import { currentManner, currentWindow, forWindow, goesOn, sameUser, within } from '@/phone/owner'
import { renewBefore, SignedOut, withRenewal } from '@/phone/renewal'
import { contentAppeared } from '@/phone/screen/double-tap'
import { isSeen } from '@/phone/screen/stack'
import { startWaiting } from '@/phone/waiting'
import { sendChange } from './requests/changes'
import { envelopeReply, outsideReply, type Reader, type Reply, type Row, safetyReply } from './requests/replies'
import { type Fields, networkFailure, type Options, type Request } from './requests/request'
import { getASUrlNoParam, getBidUrlNoParameter, getEhsUrlNoParameter, getUrl, getUrlNoParameter } from './settings'

export { codeZero, made, notRefused, type Reply, type Row } from './requests/replies'
export { type Fields, networkFailure, type Options, perhapsMade } from './requests/request'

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

/** An action with URL-encoded values in its path: path`app/ehs/ehsInspectionLog/refuse/${id}/${reason}`. */
export const path = (parts: TemplateStringsArray, ...values: unknown[]) => String.raw(parts, ...values.map(segment))
function segment(value: unknown) {
  // Browsers and servers resolve "." and ".." as folders even if they are encoded, and nginx refuses them.
  const text = String(value ?? '').replace(/(^|[/\\])\.\.?(?=[/\\;#?]|$)/g, (dots) => dots.replaceAll('.', '．'))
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

/** Milliseconds that sending a body takes on a bad network, at 8 kB a second. */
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
  function ask() {
    allow(sendingTime(init.body))
    // The time for signing in again does not count.
    return fetch(address, { ...init, signal: end.signal, cache: 'no-store' }).finally(() => clearTimeout(timer))
  }
  let text = ''
  try {
    if (sendingTime(init.body) > 10_000) await renewBefore(address)
    const answer = await withRenewal(address, ask)
    allow(0)
    // Texts travel in the address, whose length is limited.
    if (answer.status === 414 || answer.status === 431) end.abort('内容太长，服务器没有接收，请缩短后重试')
    if (answer.status === 429) end.abort('操作太频繁，请过一分钟再试')
    if (answer.status === 401) throw new SignedOut('登录已过期，请重新登录')
    if (!answer.ok) throw new Error(`status ${answer.status}`)
    const decoder = new TextDecoder(charset)
    const reader = answer.body?.getReader()
    // A record with photos can take minutes on a slow network: the time-out starts again with every part that arrives.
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

const silent = { waiting: false, failure: false, refusal: false } as const

/** Sends a request and reads its reply. `tell` shows why it has failed. */
async function exchange({ address, init, options, changes, silently, read, window }: Request) {
  const { timeout = 15_000, stop = new AbortController(), failure = networkFailure, refusal = toast, success } = options
  const offline = !navigator.onLine
  let arrived = false
  try {
    const answer = await forWindow(window, changes, (signal) =>
      fetchBody(address, { ...init, signal }, timeout, { ...options, stop }),
    )
    arrived = true
    if (!silently && (!window || isSeen(window))) contentAppeared(changes)
    const reply = read(answer, changes)
    if (success) reply.ok = success(reply)
    const told = reply.ok ? undefined : reply.returnMessage || '操作没有成功，请重新尝试一下'
    return { reply, tell: () => told && refusal && refusal(told) }
  } catch (error) {
    const signedOut = error instanceof SignedOut
    function tell() {
      if (arrived) {
        // The app could not read the answer.
        reportError(error)
        toast('页面出错了')
      } else if (changes || !window?.closed) {
        if (typeof stop.signal.reason === 'string') toast(stop.signal.reason)
        else if (signedOut) toast(failure && error.message)
        else if (typeof failure === 'function') failure()
        else toast(failure)
      }
    }
    const reply: Reply = { ok: false, lost: true, returnMessage: '', ...((offline || signedOut) && { unsent: true }) }
    return { reply, tell }
  }
}

/**
 * Sends one request. It never throws; when it resolves, a failure has been shown already. If its window closes, a read
 * resolves as lost without a message. After a logout it never resolves, so that nothing goes on in another user's name.
 */
async function send(
  read: Reader,
  changes: boolean,
  address: string,
  fields: Record<string, any>,
  given: Options = {},
): Promise<Reply<any, any>> {
  const manner = currentManner()
  const silently = manner === 'silent'
  const options = silently ? { ...given, ...silent } : given
  const { method = changes ? 'POST' : 'GET', body = 'form', timeout, waiting = !manner } = options
  const { stop = new AbortController() } = options
  const init: RequestInit = { method, credentials: 'same-origin' }
  if (method === 'GET') {
    const query = form(fields).toString()
    if (query) address += (address.includes('?') ? '&' : '?') + query
  } else if (body === 'form') init.body = form(fields)
  else if (body === 'multipart') init.body = multipart(fields)
  else {
    // An empty list is a value, too.
    if (Array.isArray(fields) || Object.keys(fields).length) init.body = JSON.stringify(fields)
    init.headers = { 'Content-Type': 'application/json; charset=utf-8' }
  }

  const window = currentWindow()
  const stillHis = sameUser()
  const request: Request = { address, init, options: { ...options, stop }, changes, silently, read, window }
  const slow = changes && (timeout === false || sendingTime(init.body) > 5000)
  const startWait = () =>
    waiting === false ? undefined : startWaiting(waiting === true ? '' : waiting, changes, slow ? stop : undefined)
  let wait = startWait()
  /** Asks the user something, without the waiting dialog behind the question. */
  async function question<T>(show: () => Promise<T>) {
    wait?.end()
    const answer = await within(window, show)
    wait = within(window, startWait)
    return answer
  }
  let reply: Reply
  const ask = () => exchange(request)
  if (changes) reply = await sendChange({ address: new URL(address, location.href), fields, request, ask, question })
  else {
    const answer = await ask()
    answer.tell()
    reply = answer.reply
  }
  wait?.end(!reply.ok)
  if (window && !stillHis()) {
    if (changes && !options.background) toast('登录状态已改变，提交可能没有完成，请核对')
    return new Promise(() => {})
  }
  goesOn(window)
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
    read: request(false),
    /** For everything that changes something at the server, also by GET: it blocks taps and is not sent twice. */
    change: request(true),
  }
}

/** Reads from a service outside the company; takes a full address. */
export const ask = (address: string, fields: Fields = {}, options: Options = {}) =>
  send(outsideReply, false, address, fields, options)

/** For servers that answer like the main back end; takes a full address. */
export const elsewhere = backend((address) => address)

/** The main back end, which serves nearly every area. An action may contain query parameters. */
export const main = backend((action, bare) =>
  bare ? getASUrlNoParam(action) : action.includes('?') ? getUrl(action) : getUrlNoParameter(action),
)
/** A change by GET, which the actions for sales require. */
export const changeByGet = (action: string, fields: Row, options: Options = {}) =>
  main.change(action, fields, { method: 'GET', ...options })
/** The bidding back office. */
export const bidding = backend((action) => getBidUrlNoParameter(action))
/**
 * The safety back end: its replies have no envelope (see `safetyReply`), and its actions take values in the path (see
 * `path`).
 */
export const safety = backend((action) => getEhsUrlNoParameter(action), safetyReply, { reply: 'json or nothing' })

/** Drops outdated answers: if a newer request was sent meanwhile, the older one resolves to undefined. */
export function newest() {
  let count = 0
  return async <T>(request: Promise<T>): Promise<T | undefined> => {
    const own = ++count
    const answer = await request
    return own === count ? answer : undefined
  }
}
