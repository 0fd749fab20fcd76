import { watch } from 'vue'
import { prompt } from '@/phone/dialogs'
import { forApp, sameUser, userChange } from '@/phone/owner'
import { provideRenewal, SignedOut } from '@/phone/renewal'
import { openWindow } from '@/phone/windows'
import { parse } from '../addresses'
import { networkFailure } from '../backends'
import { loginAgain, requestCode } from './login'
import { currentSession, isRenewed } from './logout'
import { session } from '../session'
import { getUrl, settings } from '../settings'
import { toText } from '../values'

// The servers end a session after some time, and all of them when they restart. The app then logs the employee in again
// with the stored password, and asks for it if it has none, or an old one. His pages stay as they are.

const { url, bidurl, ehsurl, invoiceUrl, repairImgUrl } = settings
const servers = [url, bidurl, ehsurl, invoiceUrl, repairImgUrl]
/** Only a login, with the registration of the phone and the code that follow it, needs no session. */
const signsIn = /\/(applogin\/(login|insertPhoneInfo)|identifycode\/\w+)$/
const needsSession = ({ href, pathname }: URL) =>
  servers.some((server) => href.startsWith(server)) && !signsIn.test(pathname)

/** A password that the server has refused is not sent by itself again, since that could lock the account. */
let refused: string | undefined
/** After 取消, the employee is asked again only when he has tapped something. */
let declined = false
addEventListener('click', () => (declined = false), true)
function decline(): never {
  declined = true
  throw new SignedOut('登录已过期，操作没有完成')
}

async function logIn(ended: string) {
  const stillHis = sameUser()
  const { employeeNo, name, password } = session.loginInfo ?? {}
  if (!employeeNo) throw new SignedOut()
  let typed = toText(password)
  let reason = ''
  for (let byHand = false; !isRenewed(employeeNo, ended); byHand = true) {
    if (typed && (byHand || typed !== refused)) {
      const reply = await loginAgain(employeeNo, typed, ended)
      if (!reply || reply.ok) break
      if (byHand) reason = reply.lost ? networkFailure : reply.returnMessage
      else if (reply.lost) throw new SignedOut(networkFailure)
      else refused = typed
    }
    if (declined) decline()
    const whose = `${toText(name)}（${employeeNo}）`
    const question = reason ? `${reason}。请${whose}重新输入密码` : `${whose}的登录已过期，请输入密码继续`
    const answer = await prompt(question, {
      title: '重新登录',
      placeholder: '请输入ERP密码',
      buttons: ['取消', '登录'],
      value: reason === networkFailure ? typed : '',
      password: true,
    })
    if (!stillHis()) throw new SignedOut()
    if (answer === undefined && !isRenewed(employeeNo, ended)) decline()
    typed = answer ?? ''
  }
  refused = undefined
}

function probe() {
  const action = `app/push/getuNNumByEmpAndCodeService?empNo=${session.username}`
  return fetch(getUrl(action), { signal: AbortSignal.timeout(15_000) })
}
const isRefused = async () => (await probe()).status === 401

/**
 * For a request that is refused again after the login: the session may have ended once more, or the server waits for a
 * code.
 */
async function findReason(ended: string) {
  if (currentSession() !== ended) return
  if (!(await isRefused())) throw new SignedOut('服务器没有接受这次操作')
  await logIn(ended)
  if (!(await isRefused())) return
  if (declined) decline()
  await forApp(() => requestCode(false))
  let accepted = false
  const page = openWindow('codeValidate', { accepted: () => (accepted = true) }, { fresh: true })
  await new Promise((closed) => watch(() => page.closed, closed, { once: true, flush: 'sync' }))
  if (!accepted) decline()
}

let renewing: Promise<void> | undefined
/** All requests that are refused meanwhile wait for the same login. */
async function renew(ended: string, again: boolean) {
  const start = () => Promise.race([again ? findReason(ended) : logIn(ended), userChange()])
  renewing ??= start()
    .catch((error) => {
      throw error instanceof SignedOut ? error : new SignedOut(networkFailure)
    })
    .finally(() => (renewing = undefined)) as Promise<void>
  return renewing
}

provideRenewal({
  sessionFor(address) {
    const parsed = parse(address, location.href)
    return session.username && parsed && needsSession(parsed) ? currentSession() : undefined
  },
  renew,
  probe,
})
