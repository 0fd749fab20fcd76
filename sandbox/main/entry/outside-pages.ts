/*
 * Serves pages and data that stand for systems outside the company: an address lookup, the WeChat
 * login, the privacy policy and five platforms. The platform pages are reached through addresses
 * built by the main menu's actions, which carry the employee's number in the query. WeChat
 * accounts are derived from employee numbers by `openIdOf`, and the phone binding compares against
 * the same function, so both sides agree without a stored table.
 */
import type { Company } from '../../company'
import { safe, webPage } from './web-page'

/**
 * The keys are the last part of the page's path and must agree with the values of `platforms` in
 * the main menu code. A row is addressed by its position in the list.
 */
const systems: Record<string, { title: string; rows: [title: string, detail: string][] }> = {
  oa: {
    title: 'OA平台',
    rows: [
      ['关于开展安全知识竞赛的通知', '总经理办公室 · 待阅'],
      ['机加工车间设备更新请示', '机加工车间 · 待审批'],
      ['销售部出差车辆使用申请', '销售部 · 待审批'],
    ],
  },
  travel: {
    title: '差旅平台',
    rows: [
      ['太原 → 鄂尔多斯 三天', '售后服务 · 高铁二等座 · 预算 1,860.00 元'],
      ['济南 → 榆林 两天', '合同洽谈 · 机票经济舱 · 预算 2,340.00 元'],
    ],
  },
  card: {
    title: '一卡通平台',
    rows: [
      ['卡内余额 286.50 元', '最近消费：第二食堂 12.00 元'],
      ['门禁权限', '厂区东门、机加工车间'],
    ],
  },
  visitors: {
    title: '访客审批',
    rows: [
      ['王建华 等 2 人', '神东煤炭集团 · 明天 09:30 到访'],
      ['刘晓燕', '设备验收 · 周五 14:00 到访'],
    ],
  },
  funds: {
    title: '资金平台',
    rows: [
      ['支付申请 480,000.00 元', '液压支架立柱采购款 · 待复核'],
      ['支付申请 36,500.00 元', '运输费 · 待复核'],
    ],
  },
}

const policy: [string, string][] = [
  ['我们收集的信息', '登录时，我们处理您的员工编号、密码、手机标识和网络地址，用于确认是您本人在登录。'],
  ['信息的使用', '您提交的单据、照片和审批意见只用于公司业务，并保存在公司服务器上。'],
  ['手机权限', '相机用于拍照和扫码，通知用于提醒待办。不授权时，其他功能仍可使用。'],
  ['您的权利', '您可以随时退出登录。退出后，手机上不再保存您的密码。需要更正资料时，请联系信息部。'],
]

/** The WeChat account that an employee has bound to his number. */
export const openIdOf = (employeeNo: string) => `wx-${employeeNo}`

/** Simulates systems and services outside the company's back ends; `owner` is whose WeChat is on this phone. */
export function outsidePages({ app, people, person }: Company, owner: () => string | undefined) {
  // The reply is a script that assigns a variable, not JSON.
  app.get('/outside/cityjson', (c) =>
    c.text('var returnCitySN = {"cip": "203.0.113.24", "cid": "371400", "cname": "山东省德州市"};'),
  )
  // The account of `owner` is preselected. Before any code was asked for there is no owner, and
  // the browser then shows the first account.
  app.get('/outside/weixin', () => {
    const accounts = people.map(({ employeeNo, name }) => {
      const chosen = employeeNo === owner() ? ' selected' : ''
      return `<option value="${openIdOf(employeeNo)}"${chosen}>${safe(name)}的微信</option>`
    })
    // The choice goes to the window that opened this page, and only if that has the same origin.
    // The account `wx-other` belongs to no employee: it lets a tester see the refusal of an
    // unbound account.
    return webPage(
      '微信登录',
      `<h1>微信登录</h1><section><p>“掌上办公”申请使用您的微信身份登录</p><form>
        <select name="account" aria-label="微信号">${accounts.join('')}<option value="wx-other">未绑定的微信</option></select>
        <button type="button" onclick="answer({ openid: form.account.value })">同意</button>
        <button type="button" class="plain" onclick="answer({ error: '用户拒绝了授权' })">拒绝</button></form></section>
      <script>const answer = (data) => opener?.postMessage(data, location.origin)</script>`,
    )
  })
  app.get('/tqeweb/privacypolicy/app.html', () =>
    webPage(
      '用户协议及隐私政策',
      policy.map(([title, text]) => `<section><h2>${title}</h2>${text}</section>`).join(''),
    ),
  )

  // One route serves both the list and the details of a row; both need a known system and a known
  // employee.
  app.get('/outside/platform/:system', (c) => {
    const system = systems[c.req.param('system')]
    const one = person(c.req.query('employee') ?? '')
    if (!system || !one) return webPage('无法登录', '<section>没有找到该员工的账号</section>')
    // Without `row` the index is -1, which finds nothing, so the list is shown. The first row
    // still works, because '0' is a non-empty string and therefore does not fall back to -1.
    const row = system.rows[Number(c.req.query('row') || -1)]
    if (row)
      return webPage(
        row[0],
        `<h1>${row[0]}</h1><section>${row[1]}</section><a class="row" href="?employee=${one.employeeNo}">返回列表</a>`,
      )
    // Links that begin with `?` keep the path, so the same code works for each system. The
    // employee is passed along because every page looks him up again.
    const rows = system.rows.map(
      ([title, detail], at) =>
        `<a class="row" href="?employee=${one.employeeNo}&row=${at}"><b>${title}</b><small>${detail}</small></a>`,
    )
    return webPage(system.title, `<p>${safe(one.name)}，您好</p>${rows.join('')}`)
  })
}
