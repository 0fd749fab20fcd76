/*
 * Simulates signing in: password, verification code, binding a phone to an account, and
 * recognising that phone later. The usual order is to ask for a code, check it and then bind the
 * phone with `insertPhoneInfo`, which uses up the entry in `verified`. Codes, verified numbers and
 * phones live in memory for one company; the tester page reads the same list of messages that is
 * filled here.
 */
import { type Company, refuse } from '../../company'
import { openIdOf, outsidePages } from './outside-pages'
import { type CodeMessage, testerPage } from './tester-page'

/**
 * The company code that has to come with each data source.
 */
const books: Record<string, string> = { dataSource1: '100', dataSource3: '105', dataSource4: '125' }
/**
 * Five minutes in milliseconds, as the tester page promises.
 */
const validFor = 300_000

/**
 * `atob` throws on text that is not Base64. The empty string turns this into an ordinary failed
 * login.
 */
function decode(text = '') {
  try {
    return atob(text)
  } catch {
    return ''
  }
}

export default (company: Company) => {
  const { app, main, person, signIn, now } = company
  /** Messages of the enterprise WeChat account, the newest first. */
  const messages: CodeMessage[] = []
  // Employees whose code was right and who have not bound a phone with it yet.
  const verified = new Set<string>()
  /** Registered phones by client id, since the token can change. */
  const phones = new Map<string, { employeeNo: string; deviceToken?: string }>()

  // Number and password arrive in Base64, while the data source and the company code are plain.
  main('applogin/login', ({ employeeNo, password, dataSource = '', companyCode }, { method }) => {
    const one = person(decode(employeeNo))
    if (method !== 'POST' || !one || one.password !== decode(password)) return refuse('账号或密码错误')
    if (books[dataSource] !== companyCode) return refuse('账套不存在')
    signIn(one.employeeNo)
    const { name, deptNo, deptName } = one
    return {
      object: { employeeNo: one.employeeNo, name, deptNo, deptName, password: one.password },
      bean: { isAdmin: one.isAdmin ? '1' : '0' },
    }
  })
  main('applogin/logout', () => {
    signIn()
    return {}
  })

  main('identifycode/getIDentifyCodeInfo', ({ empNo }) => {
    if (!empNo || !person(empNo)) return refuse('没有找到该员工的企业微信')
    // The remainder lies between 0 and 899,999, so the code always has six digits: a random
    // 1,800,005 leaves 5 and gives 100005.
    const code = String(100_000 + (crypto.getRandomValues(new Uint32Array(1))[0]! % 900_000))
    messages.unshift({ employeeNo: empNo, code, at: now().getTime() })
    return { returnMessage: '验证码已发送' }
  })
  main('identifycode/checkIDentifyCode', ({ empNo = '', code, clientId = '' }) => {
    // The newest message comes first in the list, so asking again makes an employee's earlier
    // codes useless.
    const message = messages.find((one) => one.employeeNo === empNo)
    // The phone that has used the code may send it again, since the answer can be lost.
    if (!message || (message.usedBy ?? clientId) !== clientId || now().getTime() - message.at > validFor)
      return refuse('验证码已超时', 2)
    if (message.code !== code) return refuse('验证码错误')
    // Set only after the right code, so a wrong attempt does not tie the message to a phone.
    message.usedBy = clientId
    verified.add(empNo)
    return {}
  })

  // With an `openId` this is a WeChat login, which needs a phone already bound to the account.
  // Without one, a verified employee binds the phone, or the signed-in owner of the binding renews
  // its token. `verified.delete` is true only once per check, so one code check allows one new
  // binding.
  main('applogin/insertPhoneInfo', ({ userId = '', openId, clientId = '', deviceToken }) => {
    const phone = phones.get(clientId)
    if (openId) {
      if (phone?.employeeNo !== userId) return refuse('该手机尚未绑定此账号')
      if (openId !== openIdOf(userId)) return refuse('该微信号与绑定的账号不符')
      phone.deviceToken = deviceToken
      signIn(userId)
    } else if (verified.delete(userId)) phones.set(clientId, { employeeNo: userId, deviceToken })
    else if (phone?.employeeNo === userId && company.employee() === userId) phone.deviceToken = deviceToken
    else return refuse('请先通过微信验证')
    return { returnMessage: '绑定成功' }
  })
  // Both the client id and the current token must match; otherwise the reply is empty, not a
  // refusal.
  main('applogin/getByClientIdAndDeviceToken', ({ clientId = '', deviceToken }) => {
    const phone = phones.get(clientId)
    const one = phone && phone.deviceToken === deviceToken && person(phone.employeeNo)
    if (!one) return {}
    const { employeeNo, name, deptNo } = one
    return { object: { empNo: employeeNo, username: employeeNo, cname: name, deptNo } }
  })

  main('app/push/updateBadge', async ({ empNo }) => {
    // Asks the app's own route, so the badge adds up the same counts that the menu shows: 3 and 2
    // give 5.
    const counts = await app.request(`/tqeweb/app/push/getuNNumByEmpAndCode?empNo=${empNo}`)
    const { beans = [] } = (await counts.json()) as { beans?: { NUM: number }[] }
    return { bean: { badge: beans.reduce((sum, { NUM }) => sum + Number(NUM), 0) } }
  })

  // WeChat on this phone belongs to whoever asked for a code last. A function is passed because
  // this changes while the pages are in use.
  outsidePages(company, () => messages[0]?.employeeNo)
  testerPage(company, messages)
}
