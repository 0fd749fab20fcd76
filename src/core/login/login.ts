import { system, vendor } from '@/phone/device'
import { errorAlert } from '@/phone/dialogs'
import { getClientInfo } from '@/phone/outside/push'
import { forApp, userChange, userChanged } from '@/phone/owner'
import { store } from '@/phone/store'
import { vault } from '@/phone/vault'
import { main, networkFailure, type Options, type Reply } from '../backends'
import { renewSession, startSession } from './logout'
import { type Employee, forgetEmployee, session } from '../session'
import { accountBook, companyType } from '../settings'
import { toText } from '../values'

const phoneType = { android: 0, ios: 1, '': undefined }[system]

/** Base64 of a text, encoded as Latin-1 if possible, else as UTF-8. */
const encode64 = (text: string) =>
  btoa(/^[\0-\xff]*$/.test(text) ? text : String.fromCharCode(...new TextEncoder().encode(text)))

const broken = (reason: unknown) => void errorAlert(`登录错误，请和信息部联系，请附上此信息截图。错误信息：${reason}`)

/** Sends a login, and stores whom the server has accepted. Throws if the phone has no id for push messages. */
async function sendLogin(account: string, password: string, clientIp = '', book = companyType(), options?: Options) {
  const client = getClientInfo()
  const { dataSource, companyCode } = accountBook(book)
  const fields = {
    employeeNo: encode64(account),
    password: encode64(password),
    clientid: client.clientid,
    clientIp,
    clientType: vendor,
    flag: 1,
    clientId: client.clientid,
    deviceToken: client.token,
    phoneType,
    dataSource,
    companyCode,
  }
  // An answer that arrives after a logout would bring the session back.
  const stop = new AbortController()
  void userChange().then(() => stop.abort())
  const quiet = { bare: true, waiting: false, failure: false, background: true, stop } as const
  const reply = await main.change<{ isAdmin?: string }, Employee>('applogin/login', fields, { ...quiet, ...options })
  if (!reply.ok || !reply.object?.employeeNo) return reply
  reply.object.employeeNo = String(reply.object.employeeNo)
  vault.set('loginInfo', JSON.stringify(reply.object))
  store.set('userId', reply.object.employeeNo)
  store.set('isAdmin', String(reply.bean?.isAdmin ?? ''))
  store.set('companyType', book)
  return reply
}

/**
 * Logs an employee in to an account book and returns his record; undefined after a failure, which has been shown.
 * Nothing is stored before the server has accepted it, since another tab may be signed in.
 */
export async function login(account: string, password: string, { clientIp = '', book = companyType() } = {}) {
  try {
    const reply = await startSession(account, () => sendLogin(account, password, clientIp, book))
    if (reply.lost) return void errorAlert(networkFailure)
    if (!reply.ok) return
    if (!reply.object?.employeeNo) return broken('服务器没有返回用户信息')
    code.forget()
    return reply.object
  } catch (error) {
    return broken(error)
  }
}

/**
 * Logs the signed-in employee in again after his session has `ended`, and shows nothing. Resolves to undefined if
 * another tab has done it already.
 */
export const loginAgain = (employeeNo: string, password: string, ended: string) =>
  renewSession(employeeNo, ended, async () => {
    const reply = await forApp(() => sendLogin(employeeNo, password, undefined, undefined, { refusal: false }))
    if (reply.ok) vault.set('password', toText(reply.object?.password))
    return reply
  })

/** Remembers the employee on this phone, so that the app can log him in at its next start. */
export function signIn({ employeeNo, name, deptNo, password }: Employee) {
  userChanged()
  code.forget()
  if (toText(employeeNo) !== session.username) forgetEmployee()
  store.set('username', toText(employeeNo))
  store.set('cname', toText(name))
  store.set('deptNo', toText(deptNo))
  vault.set('password', toText(password))
}

/** Storage keys of the menus, which are cached until the next login. */
export const menuCaches = { approve: 'countSPMenuInfo', query: 'countCXMenuInfo', service: 'serviceYWMenuInfo' }
/** Clears the cached menus and home titles, which depend on the user. */
export const clearCaches = () => store.remove('ggtz', 'jttz', 'hyjy', 'zxfw', ...Object.values(menuCaches))

const validFor = 300_000
/**
 * The code that a first login is waiting for. Its time is stored, since phones short of memory drop the app while the
 * user reads the code in WeChat.
 */
export const code = {
  /** When it was sent; undefined if there is none, or it has expired. */
  get sent() {
    const sent = Number(store.get('codeSent'))
    const age = Date.now() - sent
    return age >= 0 && age < validFor ? sent : undefined
  },
  forget: () => store.remove('codeSent'),
}
/** Makes the server send a code to the employee's enterprise WeChat. */
export async function requestCode(waiting = true) {
  const action = `identifycode/getIDentifyCodeInfo?empNo=${encodeURIComponent(session.userId)}`
  const { ok } = await main.change(action, {}, { method: 'GET', waiting, background: true })
  if (ok) store.set('codeSent', String(Date.now()))
}

const outcomes = { 0: 'accepted', 1: 'wrong', 2: 'expired' } as const
/**
 * Checks a typed code; undefined if the server did not answer. As that answer may have been lost, the server accepts a
 * code again from the same phone.
 */
export async function checkCode(typed: string) {
  const success = ({ returnCode }: Reply) => String(returnCode) in outcomes
  // The number stands in the address, where nginx counts the tries for each employee.
  const reply = await main.change(
    `identifycode/checkIDentifyCode?empNo=${encodeURIComponent(session.userId)}`,
    { code: typed, clientId: getClientInfo().clientid },
    { success, background: true },
  )
  return outcomes[reply.returnCode as keyof typeof outcomes]
}

/** The registration of this phone at the server. */
export const binding = {
  /** The token that the server has. It differs from the phone's own until a new one has been registered. */
  get token() {
    return store.get('boundToken') ?? getClientInfo().token
  },
  set token(token) {
    store.set('boundToken', token)
  },
  underWay: undefined as Promise<unknown> | undefined,
}

/** Registers this phone for an employee; with `openId` also his WeChat account. */
export function registerPhone(
  employeeNo: string,
  { openId, waiting = false, quiet = false }: { openId?: string; waiting?: boolean | string; quiet?: boolean } = {},
) {
  const { clientid, token } = getClientInfo()
  const fields = { clientId: clientid, deviceToken: token, phoneType, openId }
  const action = `applogin/insertPhoneInfo?userId=${encodeURIComponent(employeeNo)}`
  const options: Options = {
    method: 'GET',
    waiting,
    background: true,
    ...(quiet && { failure: false, refusal: false }),
  }
  const register = () => main.change(action, fields, options)
  // With a WeChat account, this request starts a session.
  const registered = (openId ? startSession(employeeNo, register) : register()).then((reply) => {
    if (reply.ok) binding.token = token
    return reply
  })
  binding.underWay = registered
  return registered
}
