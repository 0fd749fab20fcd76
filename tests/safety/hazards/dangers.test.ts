/*
 * Follows hazards and violations through their life: reporting, confirming or rejecting, appeal,
 * transfer, extension, rectification and acceptance, each by the employee whose turn it is. The
 * sandbox company is the shared state. A test takes a danger out of it, visits pages under
 * different employee numbers with the same company, and reads the outcome from the same object.
 * Many tests cut the connection through `net.answer`, to check that an action whose answer was
 * lost is neither repeated blindly nor reported wrongly. Such an answer stays in force until it is
 * replaced or cleared.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { dayFromNow } from '@/core/clock'
import { topWindow, windows } from '@/phone/windows'
import { openCompany } from '../../../sandbox/company'
import { type Danger, dangersOf } from '../../../sandbox/safety/dangers'
import { net, screen, startApp } from '../../app'
import { agree, button, card, lose, loseAnswer, refuse, shows, toasted } from '../../hands'
import {
  addPhotos,
  askSafety,
  changeElsewhere,
  choose,
  left,
  pickDay,
  pickField,
  pictures,
  radio,
  refused,
} from '../steps'
import { takePerson, tapIn, textField, visit } from '../steps'

const tab = (name: string) => screen().getByRole('tab', { name })
const name = '护栏断裂'
const mine = '我负责的隐患'

/** A company whose newest danger with this status has the name above. */
async function companyWith(status: number, fields: Partial<Danger> = {}) {
  // Changes the sandbox's own record, not a copy: the pages then show this name, and a test can
  // read later changes from `danger`. `fields` is applied last, so it could override the name as
  // well.
  const company = await openCompany()
  const danger = dangersOf(company).find((one) => one.status === status)!
  return { company, danger: Object.assign(danger, { hiddenDangerName: name }, fields) }
}

test('a danger is reported with its photos', async () => {
  const company = await visit(undefined, '10005', 'trouble-inter')
  await expect.element(pickField('安全员')).toHaveValue('(安全环保部)孙立新')
  await expect.element(pickField('隐患分类')).toHaveValue('设备设施')
  // The checks come one at a time and in this order: with no photo the missing name is not
  // mentioned yet.
  await refused('提交', '请选择图片')
  await addPhotos('red', 'blue')
  await refused('提交', '请选输入隐患名称')
  await textField('隐患名称').fill(name)
  await textField('隐患描述').fill('平台护栏焊缝开裂')
  await pickDay('整改期限')
  await button('提交').click()
  await toasted('添加成功')
  // New records are put at the front, so index 0 is the one just reported.
  const danger = dangersOf(company)[0]!
  expect(danger).toMatchObject({ deptId: '10400101', rectifyTime: dayFromNow(1), riskDangerTypeId: 'C1' })
  // Two photo names, each followed by a comma, as in 'a,b,'.
  expect(danger.beforeImgStr).toMatch(/^[^,]+,[^,]+,$/)

  await visit(company, '10005', 'my-trouble-list')
  await tapIn(name, '查看')
  await shows('平台护栏焊缝开裂')
  expect(pictures()).toHaveLength(2)
})

test('a rejected danger is appealed, and confirmed by another officer', async () => {
  const { company } = await companyWith(6)
  await visit(company, '10006', 'trouble-list')
  await tab('待确认').click()
  await expect.element(tab('待确认')).toHaveTextContent('12')
  await tapIn(name, '确认')
  // The two decisions need different things: confirming needs a person to rectify, rejecting needs
  // a reason.
  await refused('确认隐患', '请选择整改人！')
  await refused('驳回', '请输入驳回原因！')
  await textField('驳回原因').fill('未见开裂')
  await button('驳回').click()
  await left(mine, name)
  await expect.element(tab('待确认')).toHaveTextContent('11')
  // Coming back from the form must keep the tab that was open, now with one danger fewer.
  await expect.element(tab('待确认')).toHaveAttribute('aria-selected', 'true')

  await visit(company, '10005', 'my-trouble-list')
  await tapIn(name, '上诉')
  await shows('未见开裂')
  await refused('上诉', '请选择申诉人！')
  await pickField('上诉人').click()
  await takePerson('罗秀英')
  await textField('隐患描述').fill('裂缝在内侧')
  await button('上诉').click()
  await expect.element(card(name)).toHaveTextContent('上诉待确认')

  // The appeal names 罗秀英 and is decided under 10015, not by 10006, who rejected the danger.
  await visit(company, '10015', 'trouble-list')
  await tab('待确认').click()
  await tapIn(name, '确认')
  await shows('上诉：裂缝在内侧')
  await pickField('整改责任人').click()
  await takePerson('周海燕')
  await button('确认隐患').click()
  await left(mine, name)
})

test('a transfer ends at the menu, where the danger no longer counts', async () => {
  const { company, danger } = await companyWith(1, { deptId: '10400202' })
  await startApp({ page: 'main', as: '10007', company })
  await button('业务').click()
  const cell = () => screen().getByRole('button', { name: mine })
  await expect.element(cell()).toHaveTextContent('24')
  await cell().click()
  await tapIn(name, '整改')
  await button('隐患转移').click()
  // The form starts with the current person, so submitting it unchanged would be a transfer to
  // oneself.
  await button('提交').click()
  await agree('禁止转移给自己')
  await pickField('整改人').click()
  await choose('工区', '维修工区')
  await button('查询').click()
  // Waits for the narrowed list, so that the person is not taken from the one shown before.
  await expect.element(screen().getByText('马建军')).not.toBeInTheDocument()
  await takePerson('蒋文涛')
  // The transfer takes effect but its answer is lost. The page can still report success, because
  // the danger by then shows the new person.
  net.answer = loseAnswer(company, 'updateHiddenDangerById')
  await button('提交').click()
  await agree('提交成功')
  await expect.element(cell()).toHaveTextContent('23')
  // The windows of the transfer, the form and the list are all closed, not just covered by the
  // menu.
  expect(windows.filter(({ path }) => path.startsWith('service/ehs'))).toEqual([])
  // The danger stays in its work area, wherever the person was found.
  expect(danger).toMatchObject({ principalId: '10017', deptId: '104002' })
})

test.each([
  ['dangerTransfer', { principalId: '10014' }],
  ['applicationForExtension', { isApply: 2 }],
])('%s asks after a lost answer if the danger does not show what became of it', async (name, since) => {
  // The parameter `name` hides the constant of the same name; here it is the page to visit.
  const { company, danger } = await companyWith(1, { deptId: '10400202' })
  await visit(company, '10007', name, { Id: danger.id, principalId: '10007', rectifyTime: dayFromNow(3) })
  if (name === 'dangerTransfer') {
    await pickField('整改人').click()
    await takePerson('蒋文涛')
  } else await textField('申请原因').fill('缺料')
  // A slash occurs in all the URLs, so nothing gets through, including a look at the danger's
  // current state.
  net.answer = lose('/')
  await refused('提交', '网络连接失败')
  // Waits until the lost requests have ended; restoring the network earlier could let one of them
  // through.
  await expect.poll(() => net.open).toBe(0)
  net.answer = undefined
  // Someone else changes the danger meanwhile. It now belongs to 10014, neither the sender 10007
  // nor the chosen 10017, so the page cannot tell whether its own transfer took place and has to
  // ask before sending again.
  Object.assign(danger, since)
  await button('提交').click()
  await refuse('没有收到答复，可能已经成功')
})

test('a later deadline is applied for from the form, which keeps what was typed, and granted', async () => {
  const { company, danger } = await companyWith(1)
  await visit(company, '10007', 'trouble-list')
  await tapIn(name, '整改')
  await textField('整改措施').fill('等待焊工')
  await button('申请延期').click()
  await refused('提交', '请填写申请原因')
  // The `&` checks the encoding: sent unescaped it would cut the reason short, and the officer's
  // list below could not show it whole.
  await textField('申请原因').fill('焊工休假 & 缺料')
  await pickDay('延期时间')
  net.answer = loseAnswer(company, 'ehsApplicationExtension/add')
  await button('提交').click()
  // The answer was lost, yet the form shows the application as pending, so it was found on the
  // server.
  await expect.element(button('审核中')).toBeDisabled()
  await expect.element(textField('整改措施')).toHaveValue('等待焊工')

  await visit(company, '10006', 'Hidden-danger-extension-application')
  await tapIn('焊工休假 & 缺料', '同意')
  await agree('已同意申请')
  await left('延期整改的隐患', '焊工休假')
  expect(danger.isApply).toBe(1)
})

test('a danger is rectified until the officer accepts the work', async () => {
  const { company } = await companyWith(1, {
    deptId: '104003',
    principalId: '10017',
    isApply: 1,
    realityRectifyTime: dayFromNow(9),
  })
  // The first round ends in rejection and brings the danger back to the same person; the second
  // ends in acceptance. The steps are shared, and `isAgain` marks what differs.
  for (const verdict of ['整改不合格', '整改合格']) {
    await visit(company, '10017', 'trouble-list')
    const isAgain = verdict === '整改合格'
    if (isAgain) await expect.element(card(name)).toHaveTextContent('整改不合格')
    await tapIn(name, '整改')
    if (isAgain) {
      await shows('整改不合格，请重新整改')
      await shows('操作：验收不合格')
    }
    await expect.element(button('申请通过')).toBeDisabled()
    await refused('确认整改', '请选择图片')
    await addPhotos('green')
    await refused('确认整改', '请填写整改措施')
    await textField('整改措施').fill('已补焊')
    // In the second round the answer is lost after the work was recorded. The page cannot confirm
    // it and stays open, so the test goes back by hand, and the list must have dropped the danger
    // all the same.
    if (isAgain) {
      net.answer = loseAnswer(company, '/edit')
      await refused('确认整改', '刚才的操作可能已生效')
      net.answer = undefined
      await button('返回').click()
    } else await button('确认整改').click()
    await left(mine, name)

    await visit(company, '10006', 'trouble-list')
    await tab('待验收').click()
    await tapIn(name, '确认')
    await shows('延期整改日期')
    await button(verdict).click()
    await left(mine, name)
  }

  await visit(company, '10005', 'my-trouble-list')
  await tab('已验收').click()
  await tapIn(name, '查看')
  await shows('操作：验收合格')
  await shows('维修工区')
  // The danger belongs to 104003, a work area without a team below it, so no row for a team may
  // appear.
  await expect.element(screen().getByText('班组')).not.toBeInTheDocument()
  expect(pictures()).toHaveLength(2)
})

test('a violation is recorded once, for the number in the form', async () => {
  const company = await visit(undefined, '10005', 'violation-inter')
  const before = dangersOf(company).length
  await choose('处理方式', '罚款')
  await textField('违章名称').fill('未戴安全帽')
  await textField('违章描述').fill('行车下作业')
  await refused('提交', '请选择违章人员部门')
  await radio('本部门', '违章部门').click()
  await textField('违章员工号').fill('10014')
  await button('查询').click()
  await shows('马建军')
  // The person shown still belongs to 10014. Submitting now would record a name that does not fit
  // the number, so a new search is demanded.
  await textField('违章员工号').fill('10016')
  await refused('提交', '请输入正确的员工号再次查询')
  await button('查询').click()
  await shows('董庆生')

  net.answer = loseAnswer(company, 'addSave')
  await refused('提交', '网络连接失败，请重新尝试一下')
  net.answer = undefined
  // Corrected or not, it would be recorded a second time.
  for (const text of ['行车下作业', '行车下作业，未戴安全帽']) {
    await textField('违章描述').fill(text)
    // The first submission was recorded although its answer was lost. Sending again raises a
    // question, even with a changed description, and the test declines it both times.
    await button('提交').click()
    await refuse('“违章录入”没有收到答复，可能已经成功')
  }
  // Three taps on 提交 after the search, but one record more than before.
  expect(dangersOf(company)).toHaveLength(before + 1)
  expect(dangersOf(company)[0]).toMatchObject({ hiddenDangerType: 2, breakUserId: '10016', beforeImgStr: '' })
})

test('the back key updates the badge', async () => {
  const company = await startApp({ page: 'main', as: '10006' })
  await button('业务').click()
  const cell = screen().getByRole('button', { name: mine })
  await expect.element(cell).toHaveTextContent('24')
  await cell.click()
  await radio('人的不安全行为', '隐患类型').click()
  // Counts afresh on each call, so the change of status below is reflected. Type 2 is the one that
  // the radio button selects.
  const of = (status: number) => dangersOf(company).filter((one) => one.status === status && one.hiddenDangerType === 2)
  await expect.element(tab('待验收')).toHaveTextContent(new RegExp(`^待验收\\(${of(2).length}\\)$`))
  // Changed behind the page's back: the badge can drop to 23 only by being read again on return.
  of(2)[0]!.status = 3
  history.back()
  await expect.element(cell).toHaveTextContent('23')
})

test('a refused extension is reported, and the camera takes one photo only', async () => {
  const company = await openCompany()
  const { id } = dangersOf(company).find(({ isApply }) => isApply === 0)!
  // The officer turns the application down before the page is opened, so the message has to come
  // from loading it.
  await askSafety(company, '10006', 'ehsApplicationExtension/remove', { ids: `YQ${id}` })
  await visit(company, '10007', 'shouldChangeDangrectinfor', { Id: id })
  await agree('拒绝延期整改申请！')
  // Other changes make the page reload, but he has been told.
  await changeElsewhere()
  // One load on opening and one after the change. The second must not bring the refusal up again,
  // which would cover the button used next.
  await expect.poll(() => net.sent.filter((one) => one.includes('getDangerById')).length).toBe(2)
  await expect.element(button('申请延期')).toBeEnabled()
  // This photo fills the limit of one, so the camera has to refuse another.
  await addPhotos('red')
  await button('添加照片').click()
  await page.getByText('拍照', { exact: true }).click()
  await toasted('最多上传1张照片')
})

test('a decision by another is refused, and the page keeps the reason', async () => {
  const company = await openCompany()
  const danger = dangersOf(company).find(({ status }) => status === 6)!
  await visit(company, '10007', 'dangrectinfor', { Id: danger.id })
  await textField('驳回原因').fill('不属实')
  // The page lets 10007 try; the refusal comes from the server. The typed reason must survive it,
  // and the status stays 6.
  await refused('驳回', '失败：您没有此操作的权限')
  await expect.element(textField('驳回原因')).toHaveValue('不属实')
  expect(danger.status).toBe(6)
})

test('a report waits for the officers of its unit; 立即整改 hides the deadline only when picked', async () => {
  let arrive = () => {}
  // The promise runs its function at once, so `arrive` is the real release before anyone calls it.
  // Resolving with `undefined` lets the request have its usual answer.
  const late = new Promise<undefined>((go) => (arrive = () => go(undefined)))
  const handlings = ['立即整改', '限期整改'].map((name) => ({ punishStandardId: name, punishStandardName: name }))
  const answer = ({ url }: Request) =>
    url.includes('selectAcceptorName') ? late : url.includes('PunishStandard') ? Response.json(handlings) : undefined
  await startApp({ page: 'service/ehs/trouble-inter', as: '10005', answer })
  await expect.element(pickField('处理方式')).toHaveValue('立即整改')
  await expect.element(pickField('整改期限')).toBeInTheDocument()
  // 立即整改 is preselected while the deadline is shown. Another choice is made first so that 立即整改 can
  // really be picked, which is what hides the deadline.
  await choose('处理方式', '限期整改')
  await choose('处理方式', '立即整改')
  await expect.element(pickField('整改期限')).not.toBeInTheDocument()

  await addPhotos('red')
  await textField('隐患名称').fill(name)
  await textField('隐患描述').fill('焊缝开裂')
  await refused('提交', '选项正在加载，请稍候')
  // The officer's name is still missing, so the report must not leave the page.
  expect(net.sent.join()).not.toContain('addSave')
  arrive()
  await expect.element(pickField('安全员')).toHaveValue('(安全环保部)孙立新')
  await button('提交').click()
  await toasted('添加成功')
})

test('a row leaves its list after a lost answer, and when a colleague has decided first', async () => {
  const company = await openCompany()
  const [first, second] = dangersOf(company).filter(({ status }) => status === 2)
  first!.hiddenDangerName = '断网'
  second!.hiddenDangerName = '已办'
  await visit(company, '10006', 'trouble-list')
  await tab('待验收').click()
  await tapIn('断网', '确认')
  net.answer = loseAnswer(company, '/edit')
  await refused('整改合格', '刚才的操作可能已生效')
  await button('返回').click()
  await left(mine, '断网')

  await expect.element(card('已办')).toBeVisible()
  // The list was loaded while this danger still awaited acceptance. Opening it shows the new
  // status, and going back must remove the outdated row.
  second!.status = 1
  await tapIn('已办', '确认')
  await shows('待整改')
  await button('返回').click()
  await left(mine, '已办')

  await visit(company, '10006', 'Hidden-danger-extension-application')
  const { id } = dangersOf(company).find(({ isApply }) => isApply === 0)!
  await expect.element(card('申请人').first()).toHaveTextContent('备件尚未到货')
  // Decided elsewhere while the list is on screen, so the tap below meets an application that no
  // longer exists; the list then has to refresh itself.
  await askSafety(company, '10006', 'ehsApplicationExtension/remove', { ids: `YQ${id}` })
  await button('同意').first().click()
  await toasted('该申请已处理')
  await expect.element(card('申请人').first()).not.toHaveTextContent('备件尚未到货')
})

test('the statistics lead to the dangers behind a figure', async () => {
  const company = await visit(undefined, '10005', 'searchHiddenDangerList-list')
  await screen().getByText('仓储部').click()
  await expect.poll(() => topWindow()?.id).toBe('deptTransferList')
  const { startTime = '' } = topWindow()!.params
  // The expected number is worked out from the sandbox with the window's own start time. The
  // prefix 1030 takes in the units below the department, and an absent start time becomes '',
  // which lets all dates pass.
  const behind = dangersOf(company).filter(({ deptId, findTime }) => deptId.startsWith('1030') && findTime >= startTime)
  await expect.poll(() => screen().getByRole('article').elements().length).toBe(behind.length)
})
