import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { closeWindow, findWindow, openWindow } from '@/phone/windows'
import { type Company, openCompany } from '../../../sandbox/company'
import { dangersOf } from '../../../sandbox/safety/dangers'
import { inspections } from '../../../sandbox/safety/inspections/records'
import { net, nextFiles, screen, startApp } from '../../app'
import { holdCode, photo } from '../../camera'
import { agree, button, card, lose, loseAnswer, row, shows, toasted } from '../../hands'
import { askSafety, choose, pickDay, pickField, radio, refused, tapIn, textField } from '../steps'

const scanned = (text: string) => expect.element(page.getByText(text).first()).toBeVisible()

const taskAt = (company: Company, name: string) =>
  inspections(company).tasks.find(({ risk, checkDate }) => risk?.riskName === name && !checkDate)!
const item = (number: number) => screen().getByRole('row').nth(number)
const ticks = () => screen().getByRole('img', { name: '已检查' }).elements().length
async function passItems(from: number, to: number) {
  for (let number = from; number <= to; number++) {
    await item(number).click()
    await button('提交').click()
    if (number < to) await expect.poll(ticks).toBe(number)
  }
}
async function addPhoto(count = 1) {
  nextFiles(await photo())
  await screen().getByRole('button', { name: '添加照片' }).click()
  await shows(`${count}/5`)
}
/** The bodies of the item checks from now on. */
function checksSent() {
  const sent: Record<string, string>[] = []
  net.answer = async (request) => {
    if (request.url.endsWith('CheckMsg')) sent.push(Object.fromEntries(new URLSearchParams(await request.text())))
    return undefined
  }
  return sent
}

test('a transferred task goes to its new inspector once the officer has agreed', async () => {
  const company = await startApp({ page: 'service/ehs/inspectionLog-list', as: '10005' })
  const task = taskAt(company, '普通车床')
  await tapIn('普通车床', '查看')
  await button('巡检转移').click()
  await choose('部门', '设备部')
  await expect.element(pickField('责任人')).toHaveValue('谢东升')
  await choose('部门', '数控一班')
  await expect.element(pickField('责任人')).toHaveValue('马建军')
  await button('提交').click()
  await agree('提交成功，等待审核')
  await expect.element(card('普通车床')).toHaveTextContent('转移审核：待审核,审核人：孙立新')
  await tapIn('普通车床', '巡检')
  await toasted('正在转移审核中无法巡检')

  await startApp({ page: 'service/ehs/transferAudit-list', as: '10006', company })
  await tapIn('普通车床', '同意')
  await agree('已同意转移')
  await expect.element(card('普通车床')).not.toBeInTheDocument()
  expect(task.inspector).toBe('10014')
})

test('a task begins with its code and a photo, and counts in the statistics when it is finished', async () => {
  const company = await startApp({ page: 'service/ehs/TaskTable', as: '10003' })
  const task = Object.assign(taskAt(company, '普通车床'), { inspector: '10014' })
  await expect.element(row('机加工车间')).toBeVisible()
  const tasksCounted = () => Number(row('机加工车间').getByRole('cell').nth(1).query()?.textContent)
  const before = tasksCounted()

  await startApp({ page: 'service/ehs/inspectionLog-list', as: '10014', company })
  await shows('未完成(1)')
  await holdCode('FX1001')
  await tapIn('普通车床', '巡检')
  await scanned('请扫描该任务风险点二维码')
  await holdCode(task.risk!.riskId)
  await tapIn('普通车床', '巡检')
  await scanned('请先拍摄1张现场照片')
  // A photo that was not uploaded is sent again, not taken again.
  net.answer = lose('insertImage')
  nextFiles(await photo())
  await button('拍照').click()
  await expect.element(button('重新上传')).toBeVisible()
  net.answer = undefined
  await button('重新上传').click()

  await passItems(1, task.items.length)
  await agree('恭喜您已经巡检完成')
  await shows('未完成(0)')
  await screen().getByRole('tab', { name: '已完成' }).click()
  await expect.element(card('普通车床')).toBeVisible()
  expect(company.badges.get('WDXJRW')!('10014')).toBe(0)

  await startApp({ page: 'service/ehs/TaskTable', as: '10003', company })
  await expect.poll(tasksCounted).toBe(before + 1)
})

test('a finding with five photos is filed once, also if its answer was lost', async () => {
  const company = await openItem('普通车床')
  await radio('一般事故隐患').click()
  await button('提交').click()
  await agree('请输入隐患名称!')
  await textField('隐患名称').fill('防护罩缺失')
  await button('提交').click()
  await agree('请选择隐患图片')
  for (let count = 1; count <= 5; count++) await addPhoto(count)
  await textField('隐患描述').fill(' 卡盘处没有防护罩 ')
  await button('提交').click()
  await agree('整改时间不能为空')
  await pickDay('整改期限')

  const before = dangersOf(company).length
  // All answers are lost, also those of the reloads.
  net.answer = loseAnswer(company, '/')
  await refused('提交', '网络连接失败')
  await expect.poll(() => net.open).toBe(0)
  net.answer = undefined
  await button('提交').click()
  await expect.poll(ticks).toBe(1)
  expect(dangersOf(company).length).toBe(before + 1)
  const [danger] = dangersOf(company)
  expect(danger).toMatchObject({
    hiddenDangerName: '防护罩缺失',
    hiddenDangerContent: '卡盘处没有防护罩',
    hiddenDangerType: 1,
    findUser: '10005',
    acceptorId: '10006',
    rectifyTime: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
  })
  expect(danger!.beforeImgStr).toMatch(/^(\/9j\/[^,]+,){5}$/)
  expect(taskAt(company, '普通车床').items[0]!.result).toBe(2)
})

test('one point is inspected twice in a row after a scan, without a task or its photo', async () => {
  await holdCode('FX1033')
  const company = await startApp({ page: 'service/ehs/erweima', as: '10016' })
  await scanned('点检')
  for (let round = 0; round < 2; round++) {
    await button('点检').click()
    await shows('检查标准')
    expect(ticks()).toBe(0)
    await passItems(1, 3)
    await agree('恭喜您已经巡检完成')
  }
  expect(inspections(company).tasks.filter(({ byScan, checkDate }) => byScan && checkDate)).toHaveLength(2)
  expect(findWindow('service/ehs/erweima')).toBeUndefined()
  await button('教育').click()
  await shows('班组安全管理')
  await shows('设置防护装置与联锁')
})

/** Opens the first item of a task whose photo is stored. */
async function openItem(name: string, answer?: typeof net.answer): Promise<Company> {
  const company = await openCompany()
  const task = Object.assign(taskAt(company, name), { photo: 'iVBOR' })
  const params = { scanQRResultId: task.risk!.riskId, riskTaskId: task.id, type: 1 }
  await startApp({ page: 'service/ehs/inspectionLog-list', as: '10005', company, answer })
  openWindow('service/ehs/inspectionLogContentList', params, { id: 'inspectionLogContentList' })
  await item(1).click()
  return company
}
async function describeIt() {
  await screen().getByLabelText('隐患名称').fill('名称')
  await screen().getByLabelText('隐患描述').fill('描述')
  await choose('处理方式', '立即整改')
}

test('a late answer ticks its own item, not the next one', async () => {
  const company = await openItem('普通车床')
  let answer = () => {}
  const held = new Promise<undefined>((resolve) => (answer = () => resolve(undefined)))
  net.answer = ({ url }) => (url.endsWith('CheckMsg') ? held : undefined)
  await button('提交').click()
  closeWindow('insdetails')
  await item(2).click()
  await shows('当前检查项')
  answer()
  await expect.poll(() => taskAt(company, '普通车床').items[0]!.result).toBe(1)
  await expect.poll(() => net.open).toBe(0)
  await button('返回').click()
  await expect.element(item(1).getByRole('img', { name: '已检查' })).toBeVisible()
  expect(ticks()).toBe(1)
})

test('an item whose answer was lost is not offered a second time', async () => {
  const company = await openItem('普通车床')
  net.answer = loseAnswer(company, 'CheckMsg')
  await button('提交').click()
  await expect.poll(ticks).toBe(1)
})

test('a finding that is corrected after a lost answer is reported as saved without the correction', async () => {
  const company = await openItem('普通车床')
  await radio('一般事故隐患').click()
  await describeIt()
  await addPhoto()
  net.answer = loseAnswer(company, '/')
  await button('提交').click()
  await toasted('网络连接失败')
  await expect.poll(() => net.open).toBe(0)
  net.answer = undefined
  await screen().getByLabelText('隐患名称').fill('另一名称')
  await button('提交').click()
  await agree('以当时的内容为准')
  await expect.poll(ticks).toBe(1)
  expect(dangersOf(company)[0]!.hiddenDangerName).toBe('名称')
})

test('a danger entered after a lost normal result is not dropped', async () => {
  const company = await openItem('普通车床')
  net.answer = loseAnswer(company, '/')
  await button('提交').click()
  await toasted('网络连接失败')
  await expect.poll(() => net.open).toBe(0)
  net.answer = undefined
  await radio('一般事故隐患').click()
  await describeIt()
  await addPhoto()
  await button('提交').click()
  await agree('没有收到答复，可能已经成功')
  await toasted('该检查项已有巡检结果')
  await expect.element(screen().getByLabelText('隐患名称')).toHaveValue('名称')
})

test('a finding that fails after its page was closed is reported with its item, and can be sent again', async () => {
  const company = await openItem('普通车床')
  await radio('一般事故隐患').click()
  await describeIt()
  await addPhoto()
  let lose = () => {}
  net.answer = ({ url }) =>
    url.endsWith('CheckMsg') ? new Promise((_, fail) => (lose = () => fail(new TypeError()))) : undefined
  await button('提交').click()
  await expect.poll(() => net.open).toBe(1)
  closeWindow('insdetails')
  lose()
  await agree('检查项“')
  net.answer = undefined
  await passItems(1, 2)
  expect(
    taskAt(company, '普通车床')
      .items.slice(0, 2)
      .map(({ result }) => result),
  ).toEqual([1, 1])
})

test('a violation in a work place is recorded for the number in the field', async () => {
  const company = await openItem('数控工区物料通道')
  let levels = () => {}
  const held = new Promise<undefined>((resolve) => (levels = () => resolve(undefined)))
  net.answer = ({ url }) => (url.includes('Levellist') ? held : undefined)
  await radio('人的不安全行为').click()
  await button('提交').click()
  await toasted('隐患等级正在加载')
  levels()
  await expect.element(radio('已检查无违章')).toBeChecked()
  await radio('严重违章').click()
  await describeIt()
  // The form sends what it shows, also after the result was changed and changed back.
  await radio('已检查无违章').click()
  await radio('严重违章').click()
  await expect.element(screen().getByLabelText('整改期限')).not.toBeInTheDocument()
  nextFiles(await photo())
  await screen().getByRole('button', { name: '添加照片' }).click()
  await page.getByText('从相册选择').click()
  await shows('1/5')
  await button('提交').click()
  await toasted('请选择违章人员部门')

  await radio('本部门').click()
  await screen().getByLabelText('违章员工号').fill('10014')
  await button('查询').click()
  await shows('马建军')
  await screen().getByLabelText('违章员工号').fill('10016')
  await button('提交').click()
  await toasted('请输入正确的员工号再次查询')
  await button('查询').click()
  await shows('董庆生')
  await button('提交').click()
  await expect.poll(ticks).toBe(1)
  expect(dangersOf(company)[0]).toMatchObject({
    hiddenDangerType: 2,
    deptType: 1,
    breakUserId: '10016',
    rectifyTime: '',
  })
})

test('levels that have failed can be reloaded; without an officer nothing is filed, and a normal result sends no danger', async () => {
  await openItem('变频控制柜', lose('Levellist'))
  await expect.element(button('重新加载')).toBeVisible()
  const sent = checksSent()
  await button('重新加载').click()
  await radio('疑似重大隐患').click()
  await describeIt()
  await addPhoto()
  await button('提交').click()
  await toasted('隐患录入失败，该部门没有安全员')
  await radio('已检查无隐患').click()
  await button('提交').click()
  await expect.poll(ticks).toBe(1)
  expect(sent[0]).toMatchObject({ inspectionResult: '3', hiddenDangerType: '1', acceptorId: '', inspectionType: '2' })
  expect(sent[0]!.scenePhotosStr).not.toContain(',')
  expect(Object.keys(sent[1]!).join(' ')).toBe(
    'riskId inspectionLogContentId inspectionLogId riskContentId riskTaskId inspectionUserId scenePhotosStr inspectionResult inspectionType',
  )
})

test('the task of a permit needs its photo, and a violator for every finding', async () => {
  const company = await startApp({ page: 'service/ehs/inspectionHighRiskLog-list', as: '10005' })
  await shows('未完成(11)')
  await button('巡检').first().click()
  await shows('请先拍摄1张现场照片')
  nextFiles(await photo())
  await button('拍照').click()
  await item(1).click()
  await radio('物的不安全状态').click()
  await radio('一般事故隐患').click()
  await describeIt()
  await addPhoto()
  await radio('第三方').click()
  await expect.element(screen().getByRole('combobox', { name: '选择违章单位' })).toHaveValue('宏达建筑安装公司')
  await button('提交').click()
  await toasted('请输入违章人名字')
  await screen().getByLabelText('违章人名').fill('张三')
  await button('提交').click()
  await expect.poll(ticks).toBe(1)
  expect(dangersOf(company)[0]).toMatchObject({
    hiddenDangerType: 1,
    deptType: 2,
    breakUserId: '张三',
    breakDeptId: 'W1',
  })
  await passItems(2, 3)
  await agree('恭喜您已经巡检完成')
  await shows('未完成(10)')

  await button('查看').first().click()
  await button('巡检转移').click()
  await choose('部门', '数控工区')
  await expect.element(screen().getByRole('combobox', { name: '责任人' })).toHaveValue('董庆生')
  await button('提交').click()
  await agree('提交成功，等待审核')
  await button('查看').first().click()
  await shows('高危作业编号')
  await expect.element(button('巡检转移')).not.toBeInTheDocument()
})

test('a transfer is refused with its whole reason, and only by its auditor', async () => {
  const company = await startApp({ page: 'service/ehs/transferAudit-list', as: '10006' })
  const [transfer] = inspections(company).transfers
  await button('拒绝').first().click()
  await button('提交').click()
  await toasted('请输入驳回原因')
  await screen().getByLabelText('驳回原因').fill('人手不足 1/2? 50%')
  company.signIn('10003')
  await button('提交').click()
  await toasted('您没有此操作的权限')
  company.signIn('10006')
  await button('提交').click()
  await toasted('已拒绝转移')
  await expect.poll(() => button('拒绝').elements().length).toBe(1)
  expect(transfer).toMatchObject({ state: 3, reason: '人手不足 1/2? 50%', task: { inspector: '10005' } })
})

test('the company refuses what the sender has no right to do', async () => {
  const company = await openCompany()
  const { tasks, transfers, shifts } = inspections(company)
  const check = ({ id, items } = tasks[0]!) => ({
    inspectionLogId: id,
    inspectionLogContentId: items[0]!.id,
    inspectionResult: '1',
  })
  const log = 'ehs/ehsInspectionLog'
  const cases: [as: string, action: string, fields: Record<string, string>, text: string][] = [
    ['10014', `${log}/spotCheckMsg`, check(), '该任务不是您的巡检任务'],
    ['10005', `${log}/spotCheckMsg`, check(transfers[0]!.task), '正在转移审核中无法巡检'],
    [
      '10005',
      `${log}/inspectionTransfer`,
      { ...check(), subDeptId: '10400101', inspectionUserId: '10001' },
      '该人员不能接收此任务',
    ],
    ['10006', `${log}/apply/${shifts[0]!.id}`, {}, '您没有此操作的权限'],
    [
      '10003',
      'ehs/ehsRisk/approvalRisk',
      { riskId: 'FX1034', id: 'FX1034-2', approvalResult: '通过' },
      '您没有此操作的权限',
    ],
  ]
  for (const [as, action, fields, returnMessage] of cases) {
    expect(await askSafety(company, as, action, fields)).toEqual({ code: 1, returnMessage })
  }
})
