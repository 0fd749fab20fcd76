import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { readCode } from '@/phone/camera/codes'
import { store } from '@/phone/store'
import { closeWindows, findWindow, openWindow, type Params } from '@/phone/windows'
import { afterSale } from '../../sandbox/aftersale/cases'
import { erpCustomers } from '../../sandbox/aftersale/records'
import type { Company } from '../../sandbox/company'
import { net, nextFiles, screen, startApp } from '../app'
import { barriers } from '../axe'
import { photo } from '../camera'
import { ask, button, loseAnswer, openPage, shows, tab, titled, toasted } from '../hands'

const at = (name: string) => `service/aftersale/${name}`
const field = (name: string) => screen().getByRole('textbox', { name })
const picked = (name: string) => screen().getByRole('combobox', { name })
const radio = (name: string) => screen().getByRole('radio', { name, exact: true })
const card = (text: string) => screen().getByRole('article').filter({ hasText: text }).first()
const answer = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true }).last().click()
const section = (title: string) =>
  [...screen().element().querySelectorAll('.section')].find((one) => one.firstChild?.textContent === title)?.textContent
const foot = () =>
  [...screen().element().querySelectorAll(':scope > footer button')].map((one) => one.textContent.trim())

const enter = (name: string, as: string, company?: Company, params?: Params) =>
  openPage({ page: at(name), as, company, params })
/** Records the fields of all further requests for this action. */
function listen(action: string) {
  const bodies: Record<string, string>[] = []
  net.answer = async (request) => {
    if (request.url.includes(action)) bodies.push(Object.fromEntries(new URLSearchParams(await request.text())))
    return undefined
  }
  return bodies
}
async function mine(company: Company, deed: string, fields: Record<string, string>) {
  const body = new URLSearchParams(fields)
  return (await company.fetch(new Request(`http://x/sandbox/mine/${deed}`, { method: 'POST', body }))).text()
}
/** The mine files a request for the support ZY-试验. */
async function file(company: Company, cdeptCode = 'C200201') {
  const fields = { bracketType: 'ZY-试验', problemDescription: '立柱漏液', name: '张永胜', photos: '1' }
  await mine(company, 'request', { cdeptCode, ...fields })
  return afterSale(company).requests[0]!.warrantyBillId
}
const respond = (company: Company, as: string, warrantyBillId: string, fields: Record<string, string>) =>
  ask(company, as, 'app/warrantyBill/responseWarrantyBill', { warrantyBillId, ...fields })
const pass = (company: Company, warrantyBillId: string) =>
  respond(company, '10010', warrantyBillId, { state: '2', afterSalePersonId: '10008', afterSalePersonTel: '1' })
async function pick(label: string, row: string) {
  await picked(label).click()
  await screen().getByRole('cell', { name: row }).click()
}
async function choose(label: string, choice: string) {
  await picked(label).last().click()
  if (label === '问题等级') await answer('已查阅')
  await page.getByRole('option', { name: choice }).last().click()
}
async function badges(company: Company) {
  const { bean } = await ask(company, '90001', 'app/information/getPushCount')
  return [bean.warrantyBillCount, bean.informationYACount, bean.informationCount]
}
/** The text that a scanner reads from the arrival code. */
async function scan() {
  const code = screen().getByRole('img', { name: '到矿确认二维码' })
  await expect.element(code).toBeVisible()
  const image = new Image()
  image.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(code.element()))}`
  await image.decode()
  const canvas = new OffscreenCanvas(140, 140)
  const context = canvas.getContext('2d')!
  context.fillStyle = '#fff'
  context.fillRect(0, 0, 140, 140)
  context.drawImage(image, 20, 20)
  return (await readCode(await canvas.convertToBlob()))!
}
async function fillReport() {
  await choose('问题等级', 'B')
  await choose('运行阶段', '4~6个月')
  await radio('是').click()
  await choose('反馈单状态', '召回维修')
  await field('施工号').click()
  await field('施工号').fill('Z26-123A')
  await field('备注').fill('返厂更换密封')
  await field('问题描述').fill('中缸密封窜液')
}

test('a request is handed to the hydraulic company, which sends its engineer', async () => {
  const company = await startApp()
  const id = await file(company)
  expect(await badges(company)).toEqual([13, 12, 12])

  await enter('auditAndRepairList', '10010', company)
  let sent = listen('responseWarrantyBill')
  await card('ZY-试验').click()
  await titled('审核报修信息')
  await expect.element(screen().getByRole('img', { name: '双河煤矿异常信息图片2' })).toBeInTheDocument()
  await radio('液压公司').click()
  await button('传递').click()
  await answer('是')
  await titled('报修审核列表')
  await expect.element(card('ZY-试验')).not.toBeInTheDocument()
  expect(sent).toEqual([{ warrantyBillId: id, responseCompany: 'YY' }])
  expect(await badges(company)).toEqual([12, 13, 12])

  await enter('auditYYAndRepairList', '10012', company)
  sent = listen('responseWarrantyBill')
  await card('ZY-试验').click()
  await titled('审核报修信息(液压)')
  await button('通过').click()
  await toasted('请选择售后工程师')
  await pick('售后工程师', '严立峰')
  await button('通过').click()
  await toasted('请输入工程师电话')
  await pick('售后工程师', '唐海涛')
  expect(['infoId', 'infoName', 'infoTel'].map(store.get)).toEqual(['10013', '唐海涛', '13800010013'])
  await field('联系电话').fill('13700001111')
  await button('通过').click()
  await titled('报修审核列表(液压)')
  const engineer = { afterSalePersonId: '10013', afterSalePersonTel: '13700001111', afterSalePersonName: '唐海涛' }
  expect(sent).toEqual([{ warrantyBillId: id, auditorId: '10012', state: '2', ...engineer }])
  expect(await badges(company)).toEqual([12, 12, 12])
})

test('the engineer shows his arrival code, and reports what he cannot solve on site', async () => {
  const company = await startApp()
  const id = await file(company)
  const engineer = { afterSalePersonId: '10013', afterSalePersonTel: '13700001111' }
  await respond(company, '10010', id, { responseCompany: 'YY' })
  await respond(company, '10012', id, { state: '2', ...engineer })
  await enter('warrantyBill-list', '10013', company)
  await card('ZY-试验').click()
  await titled('响应详情(液压)')
  const code = await scan()
  expect(code).toBe(id)
  expect(foot()).toEqual([])
  await mine(company, 'arrival', { code })
  await button('返回').click()
  await card('ZY-试验').click()
  await radio('否').click()
  await button('反馈').click()
  await expect.element(picked('报修单')).toHaveValue(expect.stringContaining('ZY-试验'))
  await fillReport()
  await button('保存').click()
  await toasted('保存成功')
  await button('提交').click()
  await answer('确定')
  await titled('响应详情(液压)')
  await expect.element(radio('否')).toBeDisabled()
  await expect.element(radio('否')).toBeChecked()
  await button('返回').click()
  await expect.element(card('ZY-试验')).toHaveTextContent('已反馈')
})

test('a case tells every step, from the request to its rating', async () => {
  const company = await startApp()
  const books = afterSale(company)
  const report = books.reports.find((one) => one.audStatus === 'M' && one.userCode === '10013')!
  const { eid, transNo, warrantyBillId, itemS } = report
  const request = books.requestOf(report)
  Object.assign(request, { bracketType: 'ZY-试验', afterSalePersonTel: '13700001111' })
  const row = (kind: string, name: string, text: string) => ({
    eId: eid,
    'itemS[0][stateInsert]': kind,
    [`itemS[0][${name}]`]: text,
  })
  for (const [as, action, fields] of [
    ['10010', 'ExceptionInfo/updateAudit', { eid, audStatus: 'N' }],
    ['10003', 'ExceptionInfo/updateAudit', { eid, audStatus: 'Y' }],
    ['10013', 'factoryReset/addFactoryTime', row('FC', 'backDescription', '立柱2根返厂')],
    ['10004', 'factoryReset/addFactoryTime', row('FY', 'forwardingDescription', '修复件发矿')],
    [
      '10007',
      'feedbackTableVindicate/updateFeedbackTableVindicate',
      { billNo: `${transNo}-1`, resultProcess: '已返修' },
    ],
  ] as const)
    expect(await ask(company, as, `app/${action}`, fields), action).toMatchObject({ returnCode: 0 })
  await mine(company, 'rating', { warrantyBillId, score: '4', evaluationContent: '处理很快' })

  await enter('lookupList', '10003', company)
  await card('ZY-试验').click()
  await titled('查阅详情')
  for (const [title, told] of Object.entries({
    报修基本信息: new RegExp(`${request.CUSTOMERNAME}.*已发运.*${request.problemDescription}`),
    响应详情: /10013-唐海涛.*13700001111.*10012-沈国强/,
    审批详情: /郭振华 通过.*王志强 通过/,
    异常质量信息处理反馈单: /周海燕.*已返修/,
    异常反馈基本信息: new RegExp(itemS[0]!.DESCRIPTION),
    返厂发运详情: /立柱2根返厂.*修复件发矿/,
    // Both times of each of the seven steps.
    时间节点: /(\d\d:\d\d:\d\d.*){14}/,
    评价详情: /★★★★☆.*处理很快/,
  }))
    await expect.poll(() => section(title)).toMatch(told)
  expect(screen().getByRole('textbox').elements()).toEqual([])
  expect(await barriers(screen().element())).toEqual([])
  await button('评价详情').click()
  expect(section('评价详情')).toBe('评价详情')
})

test('the engineer of a passed request is replaced; its quick response is counted', async () => {
  const company = await startApp({ now: '2026-03-10T09:00:00' })
  const id = await file(company)
  const { beans: counts } = await ask(company, '10010', 'app/warrantyBill/responseTimeStatistics')
  await pass(company, id)

  await startApp({ page: at('auditAndRepairList'), as: '10010', company, now: '2026-03-10T10:00:00' })
  await titled('报修审核列表')
  await tab('已审核')
  await card('ZY-试验').click()
  await expect.element(picked('售后工程师')).toHaveValue('10008-吴国栋')
  await expect.element(field('联系电话')).toHaveValue('1')
  expect(foot()).toEqual([])
  await pick('售后工程师', '冯立军')
  await button('修改').click()
  await titled('报修审核列表')
  const listOf = async (afterSalePersonId: string) =>
    (await ask(company, afterSalePersonId, 'app/warrantyBill/getList', { afterSalePersonId })).beans
  const request = expect.objectContaining({ warrantyBillId: id })
  expect(await listOf('10008')).not.toContainEqual(request)
  expect(await listOf('10011')).toContainEqual(request)

  await enter('responseTimeStatistics', '10010', company)
  const row = screen().getByRole('row', { name: '一小时以内' })
  await expect.element(row).toHaveTextContent(`以内${counts[0].value + 1}`)
  await screen().getByRole('button', { name: '筛选' }).click()
  await picked('起止时间').click()
  await button('确认').click()
  await button('查询').click()
  await expect.element(screen().getByText(/\d{4}-\d\d-\d\d 起/)).toBeVisible()
})

test('a problem is solved on site and rated; its case has neither audits nor a report', async () => {
  const company = await startApp()
  const id = await file(company)
  await pass(company, id)
  await mine(company, 'arrival', { code: id })
  await enter('detail-warrantyBill', '10008', company, { wId: id })
  await field('解决方案').fill('更换密封圈')
  await radio('否').click()
  expect(foot()).toEqual(['反馈'])
  await radio('是').click()
  net.answer = () => Response.error()
  await button('提交').click()
  await toasted('网络连接失败，请重新尝试一下')
  expect(await barriers(screen().element())).toEqual([])
  net.answer = undefined
  await button('提交').click()
  await toasted('提交成功')

  await mine(company, 'rating', { warrantyBillId: id, score: '3', evaluationContent: '还可以' })
  await enter('detail-warrantyBill', '10008', company, { wId: id })
  await expect.poll(() => section('服务评价')).toMatch(/还可以.*★★★☆☆\s*一般/)
  expect(screen().getByRole('textbox').elements()).toEqual([])

  await enter('warrantyBill-list-xcjj', '10010', company)
  await card('ZY-试验').click()
  await titled('现场解决详情')
  await shows('10008-吴国栋')
  await shows('更换密封圈')

  // Without a fault report, the page sends no request for its parts.
  await enter('lookupListAll', '10010', company)
  await card('ZY-试验').click()
  await expect.poll(() => section('时间节点')).toContain('到矿处理落实情况')
  expect([section('审批详情'), section('评价详情')]).toEqual([undefined, undefined])
  expect(net.sent.filter((sent) => /TransNo|Attachment/.test(sent))).toEqual([])
})

test('a mine without a record is added, and the engineer finds his report again', async () => {
  const company = await startApp()
  const { cdeptCode, customerName } = erpCustomers.at(-1)!
  const wId = await file(company, cdeptCode)
  await enter('auditAndRepairHandle', '10010', company, { infoId: wId })
  await shows('该煤矿没有维护区域')
  await pass(company, wId)
  await mine(company, 'arrival', { code: wId })

  await enter('add-exceptionInfo', '10008', company, { wId })
  // The form says so from the start.
  await shows('请先到客户列表页面维护该客户信息')
  await fillReport()
  nextFiles(await photo('red'))
  await button('上传图片').click()
  await page.getByText('从相册选择').click()
  await expect.element(button('删除照片1')).toBeVisible()
  await button('保存').click()
  closeWindows()
  openWindow(at('customer-list'))
  await titled('客户列表')
  await button('添加').click()
  await titled('添加客户')
  await button('提交').click()
  await toasted('请选择客户')
  await pick('客户名称', '石门矿业二号井')
  await button('提交').click()
  await toasted('该客户已存在')
  await pick('客户名称', customerName)
  await shows('境外')
  await field('合同数量').fill('120')
  await field('乳化液检测浓度').fill('5')
  await button('提交').click()
  await expect.element(card(customerName)).toHaveTextContent('120架')

  closeWindows()
  openWindow(at('add-exceptionInfo'), { wId })
  await expect.element(field('备注')).toHaveValue('返厂更换密封')
  await expect.element(field('乳化液检测浓度')).toHaveValue('5.00')
  await expect.element(screen().getByText('请先到客户列表页面维护该客户信息')).not.toBeInTheDocument()
  await button('保存').click()
  await toasted('保存成功')
  const { snapshot, transNo } = afterSale(company).reportOn(wId)!
  expect(snapshot).toMatchObject({ customerName, num: '120' })
  expect(afterSale(company).attachments.filter((one) => one.transNo === transNo)).toHaveLength(1)
})

test('the choices of the service company decide what can be sent', async () => {
  const company = await startApp()
  const infoId = await file(company)
  await enter('auditAndRepairHandle', '10010', company, { infoId })
  const sent = listen('responseWarrantyBill')
  await pick('售后工程师', '吴国栋')
  await button('通过').click()
  await toasted('请输入审核意见')
  expect(await barriers(screen().element())).toEqual([])
  for (const [choice, buttons] of [
    ['液压公司', ['传递']],
    ['否', ['拒绝']],
    ['是', ['传递']],
  ] as const) {
    await radio(choice).click()
    expect(foot()).toEqual(buttons)
  }
  await button('传递').click()
  await answer('否')
  await radio('否').click()
  await field('审核意见').fill('不是我方产品')
  await button('拒绝').click()
  await toasted('已拒绝该报修单')
  expect(sent).toEqual([
    { warrantyBillId: infoId, responseCompany: 'QX', auditorId: '10010', state: '3', auditOpinion: '不是我方产品' },
  ])

  await enter('auditAndRepairList', '10010', company)
  await tab('已审核')
  await expect.element(card('ZY-试验')).toHaveTextContent('已拒绝')
  await card('ZY-试验').click()
  await expect.poll(() => section('响应')).toContain('已拒绝')
  await expect.element(picked('售后工程师')).not.toBeInTheDocument()
})

test('a section of a case that did not load says so, and can be loaded again', async () => {
  const company = await startApp()
  const books = afterSale(company)
  const [old, own] = books.reports.filter((report) => books.requestOf(report).state === 7)
  const params = { infoId: own!.warrantyBillId, transNo: own!.transNo, billNo: `${old!.transNo}-2-1` }
  const lost = ({ url }: Request) => (/getDetailByTransNo|getBackFactory/.test(url) ? Response.error() : undefined)
  await startApp({ page: at('lookupDetail'), as: '10003', company, params, answer: lost })
  await expect.poll(() => section('异常反馈基本信息')).toContain(books.mainInfor(own!))
  for (const title of ['异常质量信息处理反馈单', '返厂发运详情']) expect(section(title)).toContain('内容没有加载成功')
  net.answer = undefined
  await button('重新加载').first().click()
  // The tables are those of the old order that the bill's number names.
  await shows(`${old!.transNo}-1`)
  await button('重新加载').click()
  await shows('修复件2件')
})

test('a customer is edited without a concentration, and the first page of the list is requested by POST', async () => {
  const company = await enter('customer-list', '10008')
  await expect.element(card('榆林东煤矿')).toBeVisible()
  screen().getByRole('main').element().scrollTo(0, 9999)
  await expect.poll(() => screen().getByRole('article').elements().length).toBe(14)
  expect(net.sent.filter((sent) => sent.includes('customer/getList'))).toEqual([
    'POST /tqeweb/app/customer/getList',
    expect.stringMatching(/^GET .*companyCode=100.*pageNumber=2/),
  ])
  await card('青峰煤矿').getByRole('button', { name: '编辑' }).click()
  await titled('编辑客户')
  await field('走向').fill('2800')
  const sent = listen('updateCustomerInfo')
  await button('提交').click()
  await titled('客户列表')
  const descentTime = afterSale(company).customers[2]!.descentTime!.slice(0, 10)
  expect(sent).toMatchObject([{ cid: '103', goTo: '2800', emulsionConcentration: '', descentTime }])
  expect(sent[0]).not.toHaveProperty('areaName')
  await card('青峰煤矿').getByText('区域名称').click()
  await titled('查看客户')
  await shows('2800米')
  expect(findWindow('103')).toBeDefined()
})

test('a binding is decided, and the service tab counts again when the list is left', async () => {
  const company = await startApp()
  await mine(company, 'binding', { cdeptCode: 'C200301', name: '刘宝山', job: '技术员' })
  await startApp({ page: 'main', as: '10010', company })
  await screen().getByRole('button', { name: /业务/ }).last().click()
  const cell = screen()
    .getByRole('button', { name: /绑定审核/ })
    .first()
  await expect.element(cell).toHaveTextContent('13')
  await cell.click()
  await titled('绑定审核列表')
  await card('刘宝山').click()
  await titled('审核绑定信息')
  await button('通过').click()
  await toasted('绑定成功')
  await expect.element(card('刘宝山')).not.toBeInTheDocument()
  await tab('已审核')
  await card('刘宝山').click()
  await expect.poll(() => section('审批结果')).toMatch(/已通过.*10010-郭振华/)
  await button('返回').click()
  await button('返回').click()
  await expect.element(cell).toHaveTextContent('12')
})

test.each([
  ['auditYYAndRepairList', '10012', 'responseWarrantyBill', '拒绝', '响应', /已拒绝.*10012-沈国强/],
  ['auditBinding', '10010', 'updateInformation', '通过', '审批结果', /已通过.*10010-郭振华/],
])('%s: a decision whose answer was lost is shown as made', async (list, as, action, decision, title, outcome) => {
  const company = await enter(list, as)
  const first = screen().getByRole('article').first()
  await expect.element(first).toBeVisible()
  const [phone] = first.element().textContent.match(/1\d{10}/)!
  await first.click()
  net.answer = loseAnswer(company, action)
  await button(decision).click()
  await toasted('刚才的操作可能已生效')
  await expect.poll(() => section(title)).toMatch(outcome)
  expect(foot()).toEqual([])
  await button('返回').click()
  await expect.element(first).not.toHaveTextContent(phone)
})

test('a request that a colleague has handed over is not offered for decision, and leaves the list', async () => {
  const company = await startApp()
  const warrantyBillId = await file(company)
  await enter('auditAndRepairList', '10010', company)
  await expect.element(card('ZY-试验')).toBeVisible()
  await ask(company, '90001', 'app/warrantyBill/responseWarrantyBill', { warrantyBillId, responseCompany: 'YY' })
  await card('ZY-试验').click()
  await expect.poll(() => section('响应')).toContain('已传递给液压公司')
  expect(foot()).toEqual([])
  await button('返回').click()
  await titled('报修审核列表')
  await expect.element(card('ZY-试验')).not.toBeInTheDocument()
})

test('a refused solution stays as typed, and one whose answer was lost reaches the list', async () => {
  const company = await enter('warrantyBill-list', '10011')
  await card('已到场').click()
  await field('解决方案').fill('更换密封圈')
  net.answer = ({ url }) =>
    url.includes('updateWarrantyBill') ? Response.json({ returnCode: 1, returnMessage: '系统繁忙' }) : undefined
  await button('提交').click()
  await toasted('系统繁忙')
  net.answer = loseAnswer(company, 'updateWarrantyBill')
  await button('提交').click()
  await toasted('刚才的操作可能已生效')
  expect(afterSale(company).requests).toContainEqual(expect.objectContaining({ solveContent: '更换密封圈' }))
  await button('返回').click()
  await titled('响应列表')
  await expect.element(card('已到场')).not.toBeInTheDocument()
})

test('a case whose departments come as an empty text still shows its times', async () => {
  const object = { claimTime: { claimAddTime: '2026-03-05' }, realityTime: { deptDateList: '' } }
  const odd = ({ url }: Request) => (url.includes('getTimeNode') ? Response.json({ returnCode: 0, object }) : undefined)
  await startApp({ page: at('lookupDetail'), as: '10003', params: { infoId: '5001' }, answer: odd })
  await shows('矿方异常反馈')
})

test("the keyboard's own key searches, in a picker and in a list's panel", async () => {
  await enter('bindContractChoose', '10010')
  await field('搜索').fill('没有这个')
  await userEvent.keyboard('{Enter}')
  await shows('暂无数据')

  await enter('customer-list', '10010')
  await button('筛选').click()
  await field('搜索').fill('南屏')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => screen().getByRole('article').elements().length).toBe(1)
  await expect.element(button('重置')).not.toBeInTheDocument()
})

test('the company refuses steps that are not due, and changes nothing', async () => {
  const company = await startApp()
  const { requests } = afterSale(company)
  const before = JSON.stringify(requests)
  const [respond, solve] = ['responseWarrantyBill', 'updateWarrantyBill']
  const sends = { afterSalePersonId: '10013', afterSalePersonTel: '1' }
  for (const [as, state, code, action, fields, text] of [
    ['10010', 1, 'YY', respond, { responseCompany: 'QX', state: '3' }, '由液压公司审核'],
    ['10012', 1, 'QX', respond, { state: '3' }, '由Qexa公司审核'],
    ['10010', 2, 'QX', respond, { state: '3' }, '已被处理'],
    ['10010', 2, 'QX', respond, { responseCompany: 'YY' }, '已被处理'],
    ['10010', 1, 'QX', respond, { state: '2', ...sends }, '本公司'],
    ['10012', 3, 'YY', respond, sends, '没有通过审核'],
    ['10013', 2, 'YY', solve, {}, '到矿确认后'],
    ['10008', 4, 'YY', solve, {}, '没有指派给您'],
    ['10013', 8, 'YY', solve, {}, '已有处理结果'],
  ] as const) {
    const { warrantyBillId } = requests.find((one) => one.state === state && one.responseCompany === code)!
    const reply = await ask(company, as, `app/warrantyBill/${action}`, { warrantyBillId, ...fields })
    expect(reply).toMatchObject({ returnCode: 1, returnMessage: expect.stringContaining(text) })
  }
  expect(JSON.stringify(requests)).toBe(before)
  const decide = () => ask(company, '10010', 'app/information/updateInformation', { id: '826', state: '2' })
  expect([(await decide()).returnCode, (await decide()).returnCode]).toEqual([0, 1])

  // The page of an audited request names the service company to the hydraulic company's auditor too.
  const { beans } = await ask(company, '10012', 'app/aftersaleuserDistri/getList', { company: 'QX' })
  expect(beans[0].userCode).toBe('10013')
})
