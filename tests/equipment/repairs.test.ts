/*
 * Follows repair orders through the phone pages, from the report through taking, transfer, delay
 * and completion to revoking, and then the lists, the machine's card and the urging of exceptions.
 * Each test takes an order from the sandbox company's records, acts through the pages as one
 * employee and compares the records, the open windows or the buttons on offer. Passing the company
 * to another startApp continues with a second employee. net.answer replaces the answers of the
 * server where a plain loss is not enough. The permission rules are checked twice without pages:
 * stepsFor for what the app offers, and direct requests for what the server accepts.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { stepsFor } from '@/areas/equipment/workshop/repairs/repairs'
import { toProducePage } from '@/core/push/routing'
import { openWindow, windows } from '@/phone/windows'
import { type Company, openCompany } from '../../sandbox/company'
import { equipment } from '../../sandbox/equipment/records'
import { messages, net, screen, startApp } from '../app'
import { holdCode } from '../camera'
import { agree, ask, button, card, loseNext, shows, toasted } from '../hands'
import { radio, requests, takePhoto, typeMachine, widthOf } from './shop'

const at = (path: string) => `service/equipment/${path}`
/**
 * Collects the buttons of the header and the foot in page order, so the expected lists depend on
 * that order too. After an action it has to be polled, as the buttons change only when the order
 * has been loaded again.
 */
const offered = () =>
  [...screen().element().querySelectorAll('.header-action, .page-foot button')].map((one) => one.textContent.trim())
/**
 * Searches the whole page, not just the app's screen, and only inside a dialog, so a button of the
 * same name behind it is not pressed.
 */
const dialog = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true })
/**
 * Finds the first order that is in this state at the moment of the call. Once a test moves the
 * order on, a second call gives another one, so keep the order or its id.
 */
const orderIn = (company: Company, state: string) =>
  equipment(company).repairs.find((one) => one.repairStatus === state)!

test('a fault is reported with its photo, for the machine that was found', async () => {
  const company = await startApp({ page: at('repair/repair'), as: '10005' })
  await button('报修').click()
  // The code holds small letters, yet the machine must be found and shown as ZJ-0407.
  await holdCode('zj-0407')
  await button('扫码').click()
  await expect.element(screen().getByText('ZJ-0407', { exact: true })).toBeVisible()
  // Spaces and a line break count as no description.
  await screen().getByLabelText('故障描述').fill(' \n')
  await button('提交').click()
  await toasted('请输入故障描述！')
  await screen().getByLabelText('故障描述').fill('刀架撞上卡盘')
  await button('提交').click()
  await toasted('请选择故障类型！')
  await radio('机械').click()
  await takePhoto('故障图片')
  // Another number hides the form, which keeps its entries.
  await typeMachine('XX-1', '报修开始')
  await toasted('资产编号不存在，请重新输入!')
  await expect.element(button('提交')).not.toBeInTheDocument()
  await typeMachine('zj-0407', '报修开始')
  await button('提交').click()
  await button('列表').click()
  // A new order shows its age in hours with two decimals. The pattern leaves room for a slow run,
  // up to 0.09 hours.
  await expect.element(card('刀架撞上卡盘')).toHaveTextContent(/ZJ-0407.*待处理.*0\.0\d小时/)
  // New orders stand at the front of the records. The width of 100 proves that the stored photo is
  // a readable picture.
  const order = equipment(company).repairs[0]!
  expect([order.faultType, await widthOf(order.repairImgStr)]).toEqual(['2', 100])
})

test('a transferred order reaches its new maintainer by a message', async () => {
  const company = await startApp({ page: at('repair/repairlist'), as: '10017' })
  await card(orderIn(company, '1').repairDate).getByRole('button').first().click()
  await expect.poll(offered).toEqual(['撤销', '接单', '转单', '完成'])
  await button('转单').click()
  // On the transfer page 完成 sends the transfer. It must be refused while no employee is chosen.
  await button('完成').click()
  await toasted('请选择移交的员工编号')
  await screen().getByLabelText('员工号').click()
  await screen().getByText('马建军').click()
  await button('完成').click()
  // The order is now with the new maintainer, so 10017 can no longer delay or complete it;
  // revoking is left to him.
  await expect.poll(offered).toEqual(['撤销'])

  await startApp({ page: at('message/my-message-list'), as: '10014', company })
  await screen().getByText('报修信息').click()
  // Opening the order through the message also marks the message as read, which is the status 2
  // checked below.
  await card('转给您的报修单').getByText('未读').click()
  await expect.poll(offered).toEqual(['延期', '完成'])
  expect(equipment(company).messages.find((one) => one.msgTitle === '转给您的报修单')!.status).toBe(2)
})

// After the failure the app has to look who holds the order. If it is the user himself, his
// request evidently worked and success is reported; if it is a colleague, the failure is reported
// and no step is offered.
test.each([
  ['10014', '马建军', '接单成功', ['延期', '完成']],
  ['10017', '蒋文涛', '网络连接失败', []],
])('after a lost answer, an order that %s has taken is shown as his', async (taker, name, says, steps) => {
  const company = await openCompany()
  const { id } = orderIn(company, '1')
  await startApp({ page: at('repair/detail'), params: { reapirId: id }, as: '10014', company })
  // Takes the order on behalf of the given employee and then lets the app see a network failure.
  // Returning nothing leaves the other requests alone, which the app needs for loading the order
  // again.
  net.answer = async (request) => {
    if (!request.url.includes('updateRepair')) return
    const take = { id, repairStatus: 2, acceptEmployeeNo: taker, acceptEmployeeName: name }
    await ask(company, taker, 'produce/repair/updateRepair', take)
    return Response.error()
  }
  await button('接单').click()
  await toasted(says)
  await shows(name)
  await expect.poll(offered).toEqual(steps)
  // Since the order shows who took it, the vague message that the action may have taken effect
  // would be wrong here.
  expect([...messages].join()).not.toContain('已生效')
})

test('an order is delayed, completed and counted', async () => {
  const company = await openCompany()
  // An order that already has a delay reason no longer offers 延期, so one without it is needed.
  const order = equipment(company).repairs.find((one) => one.repairStatus === '2' && !one.delayReason)!
  // Ties the order to a known machine, because the chart at the end is read for one work area.
  order.machineId = 'ZJ-0407'
  const figures = async () => (await ask(company, '10014', 'produce/repair/repairStatistics')).beans[0]
  const before = await figures()
  await startApp({ page: at('repair/detail'), params: { reapirId: order.id }, as: '10014', company })
  await button('延期').click()
  await page.getByPlaceholder('延期说明').fill('等刀架到货')
  // The delay is not stored. The dialog must still hold the text when it is opened again, so that
  // nothing has to be typed twice.
  const lost = loseNext('updateRepair')
  await dialog('保存').click()
  await lost()
  await button('延期').click()
  await expect.element(page.getByPlaceholder('延期说明')).toHaveValue('等刀架到货')
  await dialog('保存').click()
  await shows('等刀架到货')
  // An order can be delayed once; after that only completion remains.
  expect(offered()).toEqual(['完成'])

  await button('完成').click()
  await radio('操作事故').click()
  // Each pass presses 完成 with one more field filled and expects the prompt for the next empty one.
  // The rows must therefore stand in the order in which the page checks its fields.
  for (const [label, missing, text] of [
    ['故障处理措施', '请输入处理措施！', '更换刀架'],
    ['故障原因分析', '请输入原因分析！', '对刀错误'],
    ['参与维修人员', '请输入参与维修人员！', '马建军'],
  ] as const) {
    await button('完成').click()
    await toasted(missing)
    await screen().getByLabelText(label).fill(text)
  }
  // The field between name and quantity stays empty. It keeps its place in the stored text, hence
  // the two commas in a row.
  await screen().getByLabelText('名称').fill('四工位刀架')
  await screen().getByLabelText('数量').fill('1')
  await button('完成').click()
  await expect.element(screen().getByRole('cell', { name: '四工位刀架' })).toBeVisible()
  expect([offered(), order.sparePartsLoss]).toEqual([[], '四工位刀架，，1'])
  // The page for completing has closed itself and left only the order beneath it.
  expect(windows.map(({ path }) => path)).toEqual([at('repair/detail')])

  const after = await figures()
  const { completeCount, noCompleteCount, opAccident } = before
  // One order moves from open to completed and one accident is added. Spreading this over the
  // earlier figures also proves that no other figure has changed.
  const counted = { completeCount: completeCount + 1, noCompleteCount: noCompleteCount - 1, opAccident: opAccident + 1 }
  expect(after).toEqual({ ...before, ...counted })
  await startApp({ page: at('count/repair-data'), as: '10014', company })
  // The chart is read through its label, which spells out the data. The pattern stops at ；, so the
  // number cannot come from another group of the chart.
  await expect
    .poll(() => document.querySelector('.chart-frame [aria-label]')?.ariaLabel)
    .toMatch(new RegExp(`操作事故[^；]*数控工区的数据是0，${after.opAccident}；`))
})

// What counts is who the employee is on this order as well as his role. In state 1 the reporter
// may revoke, and wxzr may do all that is open; in state 2 only the employee who took the order
// may delay or complete it, so the role maintainer alone gives nothing. In state 3 nothing is
// left.
test.each([
  [1, 'reporter', '', 'revoke'],
  [1, 'other', '', ''],
  [1, 'other', 'sbzg', ''],
  [1, 'other', 'dq_maintainer', 'take'],
  [1, 'reporter', 'wxzr', 'revoke take transfer complete'],
  [2, 'maintainer', 'maintainer', 'delay complete'],
  [2, 'other', 'maintainer', ''],
  [2, 'reporter', '', ''],
  [2, 'other', 'wxzr', 'revoke'],
  [3, 'maintainer', 'wxzr', ''],
])('an order in state %i offers the %s with role "%s": %s', (repairStatus, who, role, steps) => {
  const order = { id: '1', machineId: '', repairStatus, repairEmployeeNo: 'reporter', acceptEmployeeNo: 'maintainer' }
  // The steps come in the order in which stepsFor lists them, and the expected strings follow it.
  const may = Object.entries(stepsFor(order, who, role))
  expect(may.flatMap(([step, yes]) => (yes ? step : [])).join(' ')).toBe(steps)
})

test('an order opened by a push is taken; a revoked one leaves no page behind', async () => {
  const company = await startApp({ page: at('repair/repair'), as: '10017' })
  // Kept from here on, because the order changes its state and finally leaves the records, where
  // the last line looks for this very object.
  const order = orderIn(company, '1')
  toProducePage({ proType: 'produce', type: 2, objId: order.id })
  await button('接单').click()
  await expect.poll(offered).toEqual(['撤销', '延期', '完成'])
  await button('撤销').click()
  await agree('确定撤销吗')
  await expect.element(screen().getByRole('tab', { name: '待处理' })).toBeVisible()
  // The window of the revoked order is replaced by the list, so going back cannot lead to an order
  // that no longer exists.
  expect(windows.map(({ path }) => path)).toEqual([at('repair/repair'), at('repair/repairlist')])
  expect(equipment(company).repairs).not.toContain(order)
})

// The third column names the windows that stay between the start page and the list shown after
// revoking. It is empty for repair/repairlist, which must not be opened a second time on top of
// itself.
test.each([
  ['repair/repairlist', '10017', []],
  ['repair/mylist', '10005', ['repair/mylist']],
  ['count/repairlist', '10017', ['count/repairlist']],
])('%s no longer leads to the order that was revoked from it', async (list, as, beneath) => {
  const company = await startApp({ page: at('repair/repair'), as })
  orderIn(company, '1').repairDesc = '报错了设备'
  openWindow(at(list))
  await card('报错了设备').click()
  await button('撤销').click()
  await agree('报错了设备')
  const paths = ['repair/repair', ...beneath, 'repair/repairlist'].map(at)
  await expect.poll(() => windows.map(({ path }) => path)).toEqual(paths)
  const shown = () => screen().getByRole('main').element().textContent
  await expect.poll(shown).not.toContain('报错了设备')
  // The window beneath was loaded while the order still existed. It has to be up to date as well
  // when the user returns to it.
  await button('返回').click()
  await expect.poll(shown).not.toContain('报错了设备')
})

test('a message about a deleted order shows the server’s reason', async () => {
  await startApp({ page: at('repair/detail'), params: { reapirId: 'gone' }, as: '10014' })
  await expect.element(screen().getByRole('main')).toHaveTextContent('记录不存在或已被删除')
})

// Taking the first order moves the others up by one: the eleventh becomes the tenth. If the list
// went on from its old position, it would skip that order.
test('an order that is taken does not hide the one that moves up from the next page', async () => {
  const company = await startApp({ page: at('repair/repairlist'), as: '10014' })
  const pending = equipment(company).repairs.filter((one) => one.repairStatus === '1')
  await card(pending[0]!.repairDate).click()
  await button('接单').click()
  await toasted('接单成功')
  await button('返回').click()
  await expect
    .poll(() => {
      screen().getByRole('main').element().scrollTo(0, 100_000)
      return screen().element().textContent
    })
    .toContain(pending.at(-1)!.repairDate)
  // Exactly one card: the order is neither skipped nor shown twice.
  expect(card(pending[10]!.repairDate).elements()).toHaveLength(1)
})

test('an earlier order that does not load never shows the one tapped before', async () => {
  const company = await startApp({ page: at('repair/product-info'), as: '10005' })
  const [done, open] = [orderIn(company, '3'), orderIn(company, '1')]
  // Puts both orders on one machine, so that they appear in the same list of faults.
  done.machineId = open.machineId = 'ZJ-0376'
  await typeMachine('ZJ-0376')
  await screen().getByText('故障信息').click()
  await card(done.repairDate).click()
  await shows('更换损坏件')
  await button('关闭').click()
  // The details of the second order fail to load. The measures of the first must not be left
  // standing there, as they would be read as belonging to the second.
  loseNext('repair/getById')
  await card(open.repairDate).click()
  await shows('内容没有加载成功')
  await expect.element(screen().getByText('更换损坏件')).not.toBeInTheDocument()
  await button('重新加载').click()
  await shows(open.repairDesc)
  await expect.element(screen().getByText('故障分析')).not.toBeInTheDocument()
})

test('a scanned number is checked before its card is offered', async () => {
  await startApp({ page: at('repair/product-info'), as: '10005' })
  await holdCode('XX-1')
  await button('扫码').click()
  await toasted('该设备不存在，请联系管理员！')
  await expect.element(screen().getByText('基本信息')).not.toBeInTheDocument()
  await typeMachine('LS-0007')
  await screen().getByText('基本信息').click()
  await expect.element(screen()).toHaveTextContent(/设备型号：W-3\/5.*使用状态：租赁/)
})

test('in the list of all orders, those in repair can be urged, and only the others deleted', async () => {
  const company = await startApp({ page: at('repair/repairlist'), as: '10017' })
  const { repairs, messages } = equipment(company)
  const tab = (name: string) => screen().getByRole('tab', { name })
  await tab('维修中').click()
  // An order in repair is refused without asking, so no dialog has to be answered here.
  await button('删除').first().click()
  await toasted('正在处理，不能删除')
  await button('督办').first().click()
  await dialog('确定').click()
  await toasted('已发送督办消息')
  expect(messages[0]).toMatchObject({ recepeEmp: '10014', objId: orderIn(company, '2').id })

  const done = orderIn(company, '3')
  await tab('已完成').click()
  // Waits for a card of the new tab. Otherwise the first 删除 might still belong to the tab before.
  await expect.element(card(done.repairDate)).toHaveTextContent('2.00小时')
  await button('删除').first().click()
  await dialog('确定').click()
  await expect.element(tab('待处理')).toHaveAttribute('aria-selected', 'true')
  // One request in all: the refusal in 维修中 came from the app itself and never reached the server.
  expect([requests('delRepairRecord').length, repairs.includes(done)]).toEqual([1, false])
})

// Sends the requests directly, as the server has to keep these rules even when a page does not
// offer the step. The first row lacks the role, the second names a colleague as the taker, and the
// next two need an order that is already in repair.
test.each([
  ['10005', '1', 'updateRepair', { repairStatus: 2 }, '没有此操作的权限'],
  ['10014', '1', 'updateRepair', { acceptEmployeeNo: '10017' }, '没有此操作的权限'],
  ['10014', '1', 'updateRepair', { repairStatus: 3 }, '请先接单'],
  ['10014', '1', 'updateRepair', { delayReason: '缺件' }, '只有维修中'],
  ['10017', '2', 'updateRepair', { repairStatus: 2 }, '已由马建军接单'],
  ['10014', '1', 'delRepairRecord', {}, '只有报修人和维修主任'],
  ['10005', '2', 'delRepairRecord', {}, '正在处理'],
])('%s is refused on an order in state %s: %s %j', async (as, state, action, fields, text) => {
  const company = await openCompany()
  const reply = await ask(company, as, `produce/repair/${action}`, { id: orderIn(company, state).id, ...fields })
  expect(reply.returnMessage).toContain(text)
})

test('an exception is urged, and the operator marks it as handled', async () => {
  const company = await startApp({ page: at('exception/exception-list'), as: '10016' })
  const { exceptions, messages } = equipment(company)
  // An exception without itemStatus is still open. Its text is replaced to make its card easy to
  // tell from the others.
  const exception = exceptions.find((one) => !one.itemStatus)!
  exception.exceptionContent = '尾座锁不紧'
  await card(exception.machineId).click()
  await card('尾座锁不紧').click()
  await button('督办').click()
  await agree('督办成功，任务已推送！')
  expect(messages[0]).toMatchObject({ recepeEmp: '10005', msgContent: expect.stringContaining('尾座锁不紧') })

  await startApp({ page: at('exception/op_exception-list'), as: '10005', company })
  await holdCode(exception.machineId)
  await button('扫码').click()
  await card('尾座锁不紧').click()
  await shows('异常信息')
  // Every request is now refused with a reason. The page has to show that reason and keep the
  // button, so that the second press works after the normal answers are back.
  net.answer = () => Response.json({ returnCode: 1, returnMessage: '登录已超时' })
  await button('处理完成').click()
  await toasted('登录已超时')
  net.answer = undefined
  await button('处理完成').click()
  await agree('异常处理完成！')
  await expect.element(screen().getByRole('tab', { name: '未处理' })).toBeVisible()
  await expect.element(card('尾座锁不紧')).not.toBeInTheDocument()
  await screen().getByRole('tab', { name: '全部' }).click()
  await expect.element(card('尾座锁不紧')).toHaveTextContent('已处理')
})
