import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { findWindow } from '@/phone/windows'
import { inspections } from '../../../sandbox/safety/inspections/records'
import { net, screen, startApp } from '../../app'
import { agree, button, card, lose, row, shows, toasted } from '../../hands'
import { askSafety, choose, pickDay, radio } from '../steps'

const cards = () => screen().getByRole('article').elements().length
const cells = (text: string) =>
  row(text)
    .last()
    .getByRole('cell')
    .elements()
    .map((cell) => cell.textContent)

test('a risk passes both reviews and is then in the register', async () => {
  const company = await startApp({ page: 'service/ehs/verify', as: '10006' })
  async function review() {
    await card('砂轮间').getByRole('button', { name: '查看' }).click()
    await button('操作').click()
  }
  await review()
  await radio('驳回').click()
  await button('提交').click()
  await toasted('请输入驳回原因')
  await radio('通过').click()
  await button('提交').click()
  await expect.element(card('叉车充电区')).toBeVisible()
  await expect.element(card('砂轮间')).not.toBeInTheDocument()

  await startApp({ page: 'service/ehs/verify', as: '10003', company })
  await review()
  await button('提交').click()
  await toasted('操作成功')

  await startApp({ page: 'service/ehs/searchRiskList', as: '10003', company })
  await row('机加工车间').click()
  await expect.poll(cards).toBeGreaterThanOrEqual(10)
  await button('筛选').click()
  await screen().getByLabelText('名称').fill('砂轮间')
  await button('取消').click()
  // The list stays as it was.
  await expect.element(button('筛选')).toBeVisible()
  await expect.poll(() => net.open).toBe(0)
  expect(cards()).toBeGreaterThanOrEqual(10)
  await button('筛选').click()
  // The department of the list is preselected.
  await choose('工区', '数控工区')
  await choose('班组', '数控一班')
  await screen().getByLabelText('名称').fill('砂轮间')
  // Class and grade filter only the reviews.
  await expect.element(screen().getByText('风险分类')).not.toBeInTheDocument()
  await button('确认').click()
  await expect.poll(cards).toBe(1)
  await card('砂轮间').getByRole('button', { name: '查看' }).click()
  await screen().getByText('安全通道', { exact: true }).click()
  await shows('频繁程度(E)：')
})

test('of two open steps the one tapped is decided', async () => {
  let decision: unknown
  const step = (id: string) => ({ id, deptName: '部门', userName: id, approvalDate: null })
  await startApp({
    page: 'service/ehs/verifyDetail',
    params: { Id: 'R' },
    async answer(request) {
      if (request.method === 'GET') return Response.json({ riskName: '风险', ehsApprovalLogs: [step('a'), step('b')] })
      decision = await request.json()
      return new Response('')
    },
  })
  await button('操作').first().click()
  await button('提交').click()
  await toasted('操作成功')
  expect(decision).toEqual({ approvalResult: '通过', realityApproval: '10001', remark: '', riskId: 'R', id: 'a' })
})

test('deadlines are moved by the right people, and moved back after a refusal', async () => {
  const now = '2026-03-01 10:00'
  const company = await startApp({ page: 'service/ehs/taskPostponed', as: '10006', now })
  const [task] = inspections(company).tasks
  expect(task!.deadline).toBe('2026-03-02 18:00:00')
  await screen().getByLabelText('员工号').fill('4711')
  await button('查询').click()
  await toasted('该员工不存在！')
  await screen().getByLabelText('员工号').fill('100 05')
  await button('查询').click()
  await pickDay('结束时间')
  await button('延期').click()
  await toasted('请选择开始时间！')
  await pickDay('开始时间')
  await pickDay('结束时间')
  await button('延期').click()
  await toasted('恭喜您,任务延期更改成功')
  expect(net.sent.at(-1)).toBe('GET /ehs/app/ehs/ehsInspectionLog/updateLogTaskDate/10005/1/2026-03-02')
  expect(task!.deadline).toBe('2026-03-03 18:00:00')
  await expect.element(button('延期')).not.toBeInTheDocument()

  await startApp({ page: 'service/ehs/holidays', as: '10005', company, now })
  await pickDay('结束日期')
  await button('确定').click()
  await toasted('对不起，您无权进行该操作！')
  company.signIn('10006')
  await button('确定').click()
  await expect.element(button('确定')).toBeDisabled()
  await shows('任务日期已更改')
  await askSafety(company, '10006', 'ehs/ehsInspectionLog/updateTaskDate/10006/3', { eTime: '2026-03-03' })
  expect(task!.deadline).toBe('2026-03-06 18:00:00')

  await startApp({ page: 'service/ehs/holiday-record-Audit', as: '10006', company, now })
  await button('拒绝').first().click()
  await toasted('暂无权限，请联系管理员')
  await startApp({ page: 'service/ehs/holiday-record-Audit', as: '10003', company, now })
  await button('拒绝').first().click()
  await agree('已驳回')
  expect(task!.deadline).toBe('2026-03-03 18:00:00')
})

test.for([
  [
    'TaskTable',
    [
      { countTaskCount: 3, countTaskNum: 1, countTaskCover: 1.0000001 },
      { countTaskCount: '5', countTaskNum: 0 },
    ],
    ['甲', '5', '0', '-%'],
    ['合计', '8', '1', '87.50%'],
  ],
  ['taskRiskCoverList', [{ riskCount: 0, coverCount: 0, riskCover: null }], ['甲', '0', '0.00%'], ['合计', '0', '-%']],
  [
    'searchHiddenDangerList',
    [{ findHidden: 4, zgHidden: 2, hiddenOverdueNum: 1, hiddenDangersRectification: 0.5, countTaskDoneNum: 0.25 }],
    ['甲', '4', '2', '1', '50.00%'],
    ['合计', '4', '2', '1', '25.00%'],
  ],
] as const)('the total of %s is calculated from the sums, not from the rates', async ([name, rows, last, total]) => {
  await startApp({
    page: `service/ehs/${name}`,
    answer: () => Response.json(rows.map((one) => ({ deptName: '甲', ...one }))),
  })
  await expect.poll(() => cells('合计')).toEqual(total)
  expect(cells('甲')).toEqual(last)
})

test('the statistics lead down to teams and to the dangers behind a figure', async () => {
  const company = await startApp({ page: 'service/ehs/taskRiskCoverList', as: '10003' })
  for (const unit of ['机加工车间', '数控工区']) await row(unit).click()
  await shows('数控一班')

  await startApp({ page: 'service/ehs/searchHiddenDangerList', as: '10003', company })
  await expect.element(row('仓储部')).toBeVisible()
  await radio('人的不安全行为').click()
  await expect.element(row('仓储部')).toBeVisible()
  const found = Number(cells('仓储部')[1])
  await row('仓储部').click()
  await expect.poll(() => card('违章名称：').elements().length).toBe(found)
  expect(cards()).toBe(found)
})

test.each([
  ['of another company', '液压公司', 2, undefined],
  ['before the departments have loaded', '设备部', 5, lose('getNewDeptSelectData')],
])('a filter %s stays with the department of its list', async (_, department, count, answer) => {
  await startApp({ page: 'service/ehs/searchRiskList', as: '10003', answer })
  await row(department).click()
  await expect.poll(cards).toBe(count)
  await button('筛选').click()
  await button('确认').click()
  await expect.element(button('已筛选')).toBeVisible()
  await expect.poll(() => net.open).toBe(0)
  expect(cards()).toBe(count)
})

test('a monthly table that has failed shows no figures of the last query', async () => {
  await startApp({ page: 'service/ehs/statisticalTable', as: '10003' })
  await shows('整改率')
  net.answer = ({ url }) => (url.includes('hiddenTableList') ? new Response('', { status: 500 }) : undefined)
  await screen().getByRole('button', { name: '筛选' }).click()
  await button('查询').click()
  await shows('内容没有加载成功')
  await expect.element(screen().getByText('整改率')).not.toBeInTheDocument()
  net.answer = undefined
  await button('重新加载').click()
  await shows('整改率')
})

test('a course is found by its name, and its video opens at the safety server', async () => {
  await startApp({ page: 'service/ehs/my-training-list', as: '10005' })
  await screen().getByPlaceholder('培训名称搜索').fill(' 急救 ')
  await button('查询').click()
  await expect.poll(cards).toBe(1)
  await screen().getByText('现场急救').click()
  await screen().getByText('章节1：教学视频').click()
  await shows('章节学习')
  expect(findWindow('train-video-plan')!.params.fileUrl).toBe(`${location.origin}/ehs/profile/train/film.mp4`)
})

test('the material of a course is never an action', async () => {
  await startApp({ page: 'service/ehs/train-list-details', params: { trainId: 'K1' }, as: '10005' })
  const { origin } = location
  const actions = ['app/act', '%61pp/act', 'system/user/act', 'profile/..;/app/act', `${origin}/tqeweb/act`]
  for (const uploadFileName of actions) {
    net.answer = ({ url }) =>
      url.includes('getMsgById') ? Response.json({ sourceMaterialType: 2, uploadFileName }) : undefined
    await screen().getByText('章节3：培训课件').click()
    await expect.element(page.getByText('下载失败！')).toBeVisible()
    await page.getByRole('button', { name: '确定' }).click()
  }
  expect(net.sent.filter((line) => line.endsWith('act'))).toEqual([])
})

test('certificates are narrowed by type, in all departments', async () => {
  await startApp({ page: 'service/ehs/specialOperation', as: '10001' })
  await expect.poll(cards).toBe(12)
  await screen().getByRole('button', { name: '筛选' }).click()
  await screen().getByRole('combobox', { name: '类型：', exact: true }).click()
  await page.getByRole('option', { name: '特种作业' }).click()
  await expect.element(screen().getByRole('combobox', { name: '子类型：' })).toHaveValue('焊接与热切割')
  await button('查询').click()
  await expect.poll(cards).toBe(2)
  await button('查看').first().click()
  await shows('复审中')
})
