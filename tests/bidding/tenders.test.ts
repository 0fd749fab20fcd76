/*
 * Follows tenders, registrations and deposits through lists, detail pages and decisions, and
 * checks which address and fields each kind of decision uses. `listOf` starts the app on the list
 * of one kind; passing the company of an earlier start keeps its data, so one test can act as
 * several approvers in turn. `listen` collects the decisions from then on, and `net.answer` is
 * replaced where an answer should fail, be delayed or be invented. Because `listen` sets
 * `net.answer` too, the later of the two wins.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { findWindow, openWindow } from '@/phone/windows'
import { showProjectType } from '@/core/helpers'
import { type Company, refuse } from '../../sandbox/company'
import { net, screen, startApp } from '../app'
import { agree, ask, button, card, lose, loseAnswer, row, savedFiles, shows, titled, toasted } from '../hands'
import { listen, supplier } from './suppliers'

const listOf = (company: Company | undefined, kind: string, as: string) =>
  startApp({ page: `approve/approve-bid-${kind}-list`, params: { title: '招标', serviceId: kind }, as, company })
const comment = () => screen().getByLabelText('审批意见：')
/**
 * Counts the rows of all windows, also of covered ones, so it suits tests in which one list is
 * open.
 */
const rows = () => document.querySelectorAll('.list-row').length
/**
 * The address of the picture of the process in the front window. It throws if there is none, so
 * wait for the page first.
 */
const trace = () => document.querySelector<HTMLImageElement>('.window:not([inert]) .site-picture img')!.src
/**
 * The tests refer to these by index: 0 for registrations and some tenders, 1 for deposits, 2 for
 * other tenders. `listen` compares the end of the path after a slash, so 'setting/appAudit' does
 * not catch 'bidApply/appAuditApply'.
 */
const decisions = ['bidApply/appAuditApply', 'bidApply/appAuditBail', 'setting/appAudit']

test('a registration is refused, repeated and approved, and a deposit is rejected', async () => {
  const company = await listOf(undefined, 'apply', '10009')
  // Asks the sandbox anew at each call, so the count before and after the decision can be
  // compared.
  const waiting = () => company.badges.get('apply')!('10009')
  const before = waiting()
  // His first registration is refused, so he may try again.
  await expect.element(card('江北钢铁').first()).toBeVisible()
  // The supplier has several cards in the list. So the number of cards must fall by one, and
  // waiting for the name to vanish would fail.
  const listed = card('江北钢铁').elements().length
  await card('江北钢铁').first().click()
  await titled('审批')
  await shows('江北钢铁销售有限公司')
  await button('驳回').click()
  await expect.element(page.getByRole('img', { name: '不同意' })).toBeVisible()
  await expect.element(row('采购部审核')).toHaveTextContent('郑丽华')
  await expect.element(button('同意')).not.toBeInTheDocument()
  expect(waiting()).toBe(before - 1)
  await button('返回').click()
  await expect.poll(() => card('江北钢铁').elements().length).toBe(listed - 1)

  const { settingId, userId } = { settingId: '3104', userId: 'G201' }
  // The refusal has made room for a new registration. The second call repeats it while the first
  // is still open, and is turned down.
  expect(await supplier(company, 'apply', { settingId, userId })).toContain('已报名')
  expect(await supplier(company, 'apply', { settingId, userId })).toContain('没有办成')

  await listOf(company, 'apply', '10009')
  const heard = listen(...decisions)
  await card('江北钢铁').first().click()
  await shows('供应商报名')
  // The picture is kept to see that a decision loads it again: `t` must change, since the browser
  // could otherwise show the old one from its cache, while the process instance must stay the
  // same.
  const drawn = trace()
  expect(drawn).toMatch(/\/tqebidadminweb\/\/activitiController\/traceImage\?processInstanceId=\d+&t=\d+$/)
  await comment().fill(' 资质齐全 ')
  await button('同意').click()
  await expect.element(row('采购部审核')).toHaveTextContent('资质齐全')
  expect(trace()).not.toBe(drawn)
  expect(trace().replace(/t=\d+/, '')).toBe(drawn.replace(/t=\d+/, ''))
  // `toEqual` allows no further fields. The comment keeps its outer spaces here, unlike in the
  // approval steps of a bid, where they are cut off.
  expect(heard).toEqual([
    {
      action: decisions[0],
      id: settingId,
      taskId: expect.any(String),
      pass: 'true',
      username: '郑丽华',
      advice: ' 资质齐全 ',
      tokenName: expect.any(String),
    },
  ])

  // The next approver works on the same company, so he finds the registration that 10009 has just
  // passed on.
  await listOf(company, 'apply', '10003')
  await card('江北钢铁').first().click()
  await button('同意').click()
  await expect.element(row('总经理审批')).toBeVisible()

  const desk = await (await company.fetch(new Request('http://x/sandbox'))).text()
  // The supplier's page in the sandbox offers the open tasks as options. The number is taken from
  // the option that names this firm and project, as it is created during the test.
  const [, task] = /value="(\d+)">江北钢铁销售有限公司 进口密封圈直接采购/.exec(desk)!
  expect(await supplier(company, 'deposit', { task: task!, proof: '0' })).toContain('已缴纳保证金')
  await listOf(company, 'bail', '10002')
  // Starts a new record, so `paid[0]` is the decision on the deposit and not one on the
  // registration.
  const paid = listen(...decisions)
  await card('江北钢铁').first().click()
  await shows('没有上传凭证')
  await button('驳回').click()
  await expect.element(row('财务部核对')).toBeVisible()
  expect(paid[0]).toMatchObject({ action: decisions[1], pass: 'false', advice: '' })
  // Registrations send the id of the tender along, but deposits do not. An empty comment goes out
  // as an empty text.
  expect(paid[0]).not.toHaveProperty('id')
})

// The columns are the name of the tender, the variant of the page, a text that only fits its data,
// and a button of that page. In the last row the type is empty, so its label is followed directly
// by the next label.
test.each([
  ['中厚钢板年度招标采购', 'd07', '报名费用：300元', '项目公告'],
  ['千斤顶缸筒邀请招标', 'd1', '采购预算：260--300万元', '供应商信息'],
  ['电液控制器单一来源采购', 'd2345', '不招标原因：', '供应商信息'],
  ['支架成品国内运输', 'dother', '备注：', '供应商信息'],
  ['厂区绿化养护', 'd07', '项目类型：报名费用：', '项目公告'],
])('the tender %s is decided on page %s', async (name, variant, text, link) => {
  await listOf(undefined, 'project', '10009')
  const heard = listen(...decisions)
  await card(name).click()
  await expect.element(button(link)).toBeVisible()
  expect(findWindow(`approve-bid-project-${variant}`)).toBeDefined()
  // Compares the text of the whole screen, because a label and its value may be in different
  // elements.
  await expect.poll(() => screen().element().textContent).toContain(text)
  await button('驳回').click()
  await agree('审批驳回')
  await expect.element(button('驳回')).not.toBeInTheDocument()
  expect(heard).toMatchObject([{ action: decisions[0], pass: 'false', id: expect.any(String) }])
})

// Type 07 and a missing type open `d07`, while 18 and an unknown text such as 框架 fall to `dother`.
// Of these types, 17 alone has a label; the others give an empty text.
test.each([
  ['07', 'd07', ''],
  ['17', 'dother', '代理招标'],
  ['18', 'dother', ''],
  ['框架', 'dother', ''],
  [null, 'd07', ''],
])('a tender of type %s opens %s', async (projectType, variant, label) => {
  const task = { taskId: '1', projectName: '办公楼维修', projectType }
  const answer = ({ url }: Request) =>
    url.includes('getDataForApp') ? Response.json({ returnCode: 0, beans: [task] }) : undefined
  await startApp({ page: 'approve/approve-bid-project-list', answer })
  await card('办公楼维修').click()
  // Before the window opens this is undefined, which `toBe` tells apart from null. So the row with
  // null waits for the window, too.
  await expect.poll(() => findWindow(`approve-bid-project-${variant}`)?.params.projectType).toBe(projectType)
  expect(showProjectType(projectType)).toBe(label)
})

test('an agreed tender leaves the list and the count of the approve tab, and goes to the next approver', async () => {
  const company = await startApp({ page: 'tab-webview-approve', as: '10009' })
  const cell = screen().getByRole('button', { name: '招标项目' })
  await expect.element(cell).toHaveTextContent('12')
  // Opens the list above the approve tab, so the tab stays alive below and its count can be
  // checked after going back.
  openWindow('approve/approve-bid-project-list', { title: '招标项目', serviceId: 'project' })
  await expect.poll(rows).toBe(12)
  const heard = listen(...decisions)
  await card('中厚钢板年度招标采购').click()
  // Two of its goods have the same name.
  await expect.element(row('中厚钢板 30×2200×8000')).toHaveTextContent('19(吨)')
  await button('同意').click()
  await expect.element(page.getByRole('img', { name: '同意' })).toBeVisible()
  // An approval of this tender goes to `setting/appAudit`, and not to the address used for
  // registrations.
  expect(heard).toMatchObject([{ action: decisions[2], pass: 'true' }])
  await button('返回').click()
  await expect.poll(rows).toBe(11)
  await button('返回').click()
  await expect.element(cell).toHaveTextContent('11')
  expect(company.badges.get('project')!('10003')).toBe(4)
  // The list of all open tasks opens the inbox, which has no tenders.
  const { beans } = await ask(company, '10009', 'report/getMyBackLog', { limit: '500' })
  expect(beans.length).toBeGreaterThan(0)
  // The tenders that wait for 10009 must not turn up here. The check for a length above zero comes
  // first, since an empty answer would pass this one without proving anything.
  expect(beans.filter((task: { PROCESS_CODE: string }) => /project|lxsp/.test(task.PROCESS_CODE))).toEqual([])
})

test('a long list of goods leads to the whole one', async () => {
  // Seven goods are more than the page shows at once. The names run from 钢板1 to 钢板7, so seeing the
  // last one proves that the list is whole.
  const beans = Array.from({ length: 7 }, (_, at) => ({ note: `钢板${at + 1}`, NUM: 5, dw: '吨' }))
  const answer = ({ url }: Request) =>
    url.includes('getItemBySettingIdForApp') ? Response.json({ returnCode: 0, beans }) : undefined
  await startApp({ page: 'approve/approve-bid-project-d07', answer })
  await button('查看全部7项').click()
  await titled('采购信息')
  await shows('钢板7')
})

test('a decision is possible if other parts of the page have failed, and can be repeated after a refusal', async () => {
  const answer = lose('getById')
  await startApp({
    page: 'approve/approve-bid-project-list',
    params: { title: '招标', serviceId: 'project' },
    as: '10009',
    answer,
  })
  await card('电液控制器').click()
  await expect.element(button('内容没有加载成功，点击重新加载')).toBeVisible()
  await expect.element(button('重新加载')).not.toBeInTheDocument()
  // The order matters little for the addresses but much for the outcome: decisions are refused
  // with a message, the contents go on failing, and the rest comes from the sandbox. So the page
  // must decide without its contents.
  net.answer = ({ url }) =>
    url.includes('appAudit')
      ? Response.json(refuse('流程已被挂起'))
      : url.includes('getById')
        ? Response.error()
        : undefined
  await comment().fill('同意采购')
  await button('同意').click()
  await toasted('流程已被挂起')
  net.answer = lose('appAudit')
  await button('驳回').click()
  await toasted('网络连接失败，请重新尝试一下')
  await expect.element(button('驳回')).toBeEnabled()
  // Neither the refusal nor the lost request may clear the comment, which the third attempt sends.
  await expect.element(comment()).toHaveValue('同意采购')
  net.answer = undefined
  await button('同意').click()
  await expect.element(row('采购部审核')).toHaveTextContent('同意采购')
})

test('a decision whose answer was lost is shown in the history, and cannot be made again', async () => {
  const company = await listOf(undefined, 'apply', '10009')
  // The sandbox approves, but the answer does not arrive. The app cannot know the outcome and must
  // look it up in the history.
  net.answer = loseAnswer(company, 'appAuditApply')
  await card('江北钢铁').first().click()
  await button('同意').click()
  await expect.element(row('采购部审核')).toHaveTextContent('郑丽华')
  await toasted('刚才的操作可能已生效')
  // Checked again after the message, so that the row is known to stay.
  await expect.element(row('采购部审核')).toHaveTextContent('郑丽华')
  await expect.element(button('同意')).not.toBeInTheDocument()
})

test('a new step in the history is shown before the decision, and the comment is kept', async () => {
  // `answer` reads this array at each request, so a step pushed later is in the next history that
  // the app loads.
  const steps = [{ id: '1', name: '供应商报名' }]
  const answer = ({ url }: Request) =>
    url.includes('taskHistoryList') ? Response.json({ returnCode: 0, beans: steps }) : undefined
  await startApp({ page: 'approve/approve-bid-apply-detail', params: { taskId: '7' }, as: '10009', answer })
  await shows('供应商报名')
  await comment().fill('资质还要核实')
  steps.push({ id: '6', name: '法务会签' })
  // The app loads the history before it decides. As a step has been added that the user has not
  // seen, it shows this one and leaves the decision to another tap.
  await button('同意').click()
  await expect.element(row('法务会签')).toBeVisible()
  await expect.element(comment()).toHaveValue('资质还要核实')
  await expect.element(button('同意')).toBeVisible()
})

test('distance, weight and unloading fee are shown for transport only', async () => {
  const head = () =>
    screen()
      .getByRole('columnheader')
      .elements()
      .map(({ textContent }) => textContent)
  await startApp({ page: 'approve/approve-project-cgxx-detail', params: { settingId: '3118', projectType: '6' } })
  await expect
    .poll(head)
    .toEqual(['序号', '物料号', '名称', '规格', '图号', '材质', '数量/单位', '里程', '单重', '卸车费', '备注'])
  // Type 16 contains a 6, but is not transport: a loose comparison would show the three extra
  // columns here, 11 instead of 8.
  await startApp({ page: 'approve/approve-project-cgxx-detail', params: { settingId: '3118', projectType: '16' } })
  await expect.poll(head).toEqual(['序号', '物料号', '名称', '规格', '图号', '材质', '数量/单位', '备注'])
})

test('a notice shows its type when the dictionary has loaded, and documents are saved under their names', async () => {
  let come = () => {}
  const late = new Promise<void>((done) => (come = done))
  const answer = async ({ url }: Request) => void (url.includes('queryDicsByGCode') && (await late))
  await startApp({ page: 'approve/approve-project-notice-detail', params: { settingId: '3120' }, answer })
  await shows('中厚钢板年度招标采购公告')
  // The title ends with the same words, so without `exact` it would be found and the check would
  // fail.
  await expect.element(screen().getByText('采购公告', { exact: true })).not.toBeInTheDocument()
  come()
  // The type appears without another tap, as soon as the delayed dictionary is there.
  await expect.element(screen().getByText('采购公告', { exact: true })).toBeVisible()
  const saved = savedFiles()
  await button('技术要求.pdf').click()
  await expect.poll(saved).toEqual(['技术要求.pdf'])
  expect(net.sent.at(-1)).toMatch(/^GET \/tqebidadminweb\/upload\/notice\//)

  await startApp({ page: 'approve/approve-bid-supplier-info', params: { userId: 'G202' } })
  await button('质量管理体系认证.pdf').click()
  await expect.poll(() => saved().length).toBe(2)
  // Proofs of suppliers come from `tqebidweb`, but the files of notices from `tqebidadminweb`. A
  // mix-up of the two would show here.
  expect(net.sent.at(-1)).toMatch(/^GET \/tqebidweb\/upload\/proof\//)
})
