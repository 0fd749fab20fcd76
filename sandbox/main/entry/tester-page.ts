/*
 * Builds the tester's control page and the small routes that its script calls. The page shows
 * codes, sends push messages, sets the company's clock and ends the session; it also shows
 * sections that other areas have registered. Codes come from the `messages` array shared with the
 * login code, and the script fetches them again every two seconds. Push messages do not pass
 * through the server: they go over a `BroadcastChannel` to the app in the same browser.
 */
import { dayTime } from '@/core/clock'
import type { Company } from '../../company'
import { safe, webPage } from './web-page'

/**
 * A verification code that was sent to an employee. The login code creates it and later marks it
 * as used.
 */
export interface CodeMessage {
  employeeNo: string
  code: string
  /**
   * Time of sending by the company's clock, in milliseconds, so moving that clock also changes
   * whether the code is still valid.
   */
  at: number
  /** The phone that has used it. */
  usedBy?: string
}

/**
 * The position in this list is the type number that a push carries: '维修单' is third and is sent as
 * 2. Reordering the list would change what the app receives.
 */
const pushes = ['设备点检', '巡检问题', '维修单', '计划保养', '定期保养', '计划调换申请', '设备点检（复核）', '交接班']
const options = (texts: string[]) => texts.map((text, at) => `<option value="${at}">${at} ${text}</option>`).join('')

/**
 * Runs in the browser. A push without a type has an empty payload, while type '0' is still sent,
 * as it is a non-empty string. Names and codes are inserted as text, so they are not read as HTML.
 * `hold` tells the server which code image is open, or sends an empty text if none is.
 */
const script = `
  const field = (name) => document.querySelector('[name=' + name + ']').value
  function push(event) {
    const payload = field('type') ? { proType: 'produce', type: Number(field('type')), objId: field('objId') } : {}
    new BroadcastChannel('push').postMessage({ event, payload })
  }
  async function showCodes() {
    const codes = await (await fetch('/sandbox/codes')).json()
    document.querySelector('#codes').replaceChildren(...codes.map(({ name, employeeNo, code, at }) => {
      const line = document.createElement('p')
      line.innerHTML = '<code></code> '
      line.firstChild.textContent = code
      line.append(name + ' ' + employeeNo + ' · ' + at)
      return line
    }))
  }
  async function setClock(body) {
    document.querySelector('[name=time]').value = await (await fetch('/sandbox/clock', { method: 'POST', body })).text()
  }
  // The code that is open on this page is what the app's camera sees.
  const hold = () => {
    const body = document.querySelector('details[name=code][open] img')?.alt ?? ''
    return fetch('/sandbox/camera', { method: 'POST', body })
  }
  hold()
  showCodes()
  setInterval(showCodes, 2000)`

/** The page `/sandbox`: accounts, verification codes, push messages, the company's clock, and the end of a session. */
export function testerPage({ app, people, person, now, setClock, sections, signIn }: Company, messages: CodeMessage[]) {
  /** The company's time, which the page takes and shows as text: the browser may be in another time zone. */
  const clock = () => dayTime(now()).slice(0, 16)
  app.get('/sandbox', () => {
    // The cells and rows have no end tags, since an HTML parser closes them at the next one.
    const rows = people.map(
      (one) =>
        `<tr><td>${one.employeeNo}<td>${safe(one.name)}${one.isAdmin ? '（管理员，无需验证码）' : ''}<td>${safe(one.deptName)}<td>${safe(one.password)}`,
    )
    // `html()` of each section is called for every request, so reloading the page shows its
    // current content.
    return webPage(
      '试用公司',
      `<h1>试用公司</h1><section><h2>验证码</h2><div id="codes"></div><small>登录时发出的验证码出现在这里，5 分钟内有效。</small></section>
      <section><h2>推送消息</h2><form>
        <select name="type" aria-label="类型"><option value="">普通消息</option>${options(pushes)}</select>
        <input name="objId" size="8" aria-label="记录编号">
        <button type="button" onclick="push('receive')">收到</button>
        <button type="button" class="plain" onclick="push('click')">点击通知</button></form>
        <small>发给在同一浏览器中打开并已登录的应用。</small></section>
      <section><h2>公司时间</h2><form>
        <input type="datetime-local" name="time" aria-label="时间" value="${clock()}">
        <button type="button" onclick="setClock(field('time'))">设定</button>
        <button type="button" class="plain" onclick="setClock('')">恢复</button></form>
        <small>刷新应用后生效。</small></section>
      <section><h2>登录状态</h2><form>
        <button type="button" onclick="fetch('/sandbox/end-session', { method: 'POST' })">使登录过期</button></form>
        <small>与服务器重启后一样，应用会自动重新登录。</small></section>
      ${sections.map(({ title, html }) => `<section><h2>${safe(title)}</h2>${html()}</section>`).join('')}
      <section><h2>账号</h2><table><tr><th>账号<th>姓名<th>部门<th>密码${rows.join('')}</table></section>
      <script>${script}</script>`,
    )
  })
  app.get('/sandbox/codes', (c) =>
    c.json(
      messages.slice(0, 5).map((message) => {
        // Only the part after the date is sent. For an unknown employee the name is undefined, and
        // JSON leaves it out.
        return { ...message, at: dayTime(message.at).slice(11), name: person(message.employeeNo)?.name }
      }),
    ),
  )
  // An empty text gives up the set time and returns to the normal clock. The reply is the
  // resulting time, which the script writes back into the field.
  app.post('/sandbox/clock', async (c) => {
    const time = await c.req.text()
    setClock(time ? new Date(time) : undefined)
    return c.text(clock())
  })
  app.post('/sandbox/end-session', (c) => {
    // Called without a number, as on logout, so nobody is signed in afterwards. Codes and bound
    // phones remain.
    signIn()
    return c.body(null, 204)
  })
  // A script that sets the app's clock to the company's.
  app.get('/sandbox/clock.js', (c) =>
    c.body(
      `{ const Real = Date, now = () => Real.now() + ${now().getTime() - Date.now()}
  window.Date = new Proxy(Real, {
    construct: (target, given, kind) => Reflect.construct(target, given.length ? given : [now()], kind),
    apply: () => new Real(now()).toString(),
    get: (target, name) => (name === 'now' ? now : target[name]),
  }) }`,
      200,
      { 'Content-Type': 'text/javascript', 'Cache-Control': 'no-store' },
    ),
  )
}
