import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { goBack, openWindow } from '@/phone/windows'
import { type Company, openCompany } from '../../../sandbox/company'
import { inspections } from '../../../sandbox/safety/inspections/records'
import { messages, net, screen, startApp } from '../../app'
import { agree, button, card, loseAnswer, refuse, shows, toasted } from '../../hands'
import { askSafety, pickDay, refused } from '../steps'

// Lost answers, and decisions by colleagues in the meantime.

const submitInVain = () => refused('提交', '网络连接失败')
/** The item is recorded, but the network is gone until the user goes back. */
async function loseItem(company: Company) {
  net.answer = loseAnswer(company, '/')
  await submitInVain()
  await expect.poll(() => net.open).toBe(0)
  net.answer = undefined
}

test('a transfer without an answer shows in the task list, and the detail does not offer it again', async () => {
  const company = await startApp({ page: 'service/ehs/inspectionLog-list', as: '10005' })
  await card('普通车床').getByRole('button', { name: '查看' }).click()
  await button('巡检转移').click()
  await expect.element(screen().getByRole('combobox', { name: '责任人' })).not.toHaveValue('')
  net.answer = loseAnswer(company, 'inspectionTransfer')
  await submitInVain()
  await button('返回').click()
  await shows('刚才的操作可能已生效')
  await expect.element(button('巡检转移')).not.toBeInTheDocument()
  await button('返回').click()
  await expect.element(card('普通车床')).toHaveTextContent('转移审核：待审核')
})

test('a task whose last item got no answer leaves the unfinished ones', async () => {
  const company = await openCompany()
  const task = inspections(company).tasks.find(({ risk, checkDate }) => risk?.riskName === '普通车床' && !checkDate)!
  task.photo = 'iVBOR'
  for (const item of task.items.slice(1)) item.result = 1
  await startApp({ page: 'service/ehs/inspectionLog-list', as: '10005', company })
  await shows('未完成(25)')
  const params = { scanQRResultId: task.risk!.riskId, riskTaskId: task.id, type: 1 }
  openWindow('service/ehs/inspectionLogContentList', params, { id: 'inspectionLogContentList' })
  await screen().getByRole('row').nth(1).click()
  await loseItem(company)
  await button('返回').click()
  await shows('检查标准')
  await button('返回').click()
  await shows('未完成(24)')
  await expect.element(card('普通车床')).not.toBeInTheDocument()
})

test('a scanned point whose last item got no answer explains why its ticks are gone', async () => {
  const company = await startApp({ page: 'service/ehs/inspage', params: { scanQRResultId: 'FX1033' }, as: '10016' })
  await button('点检').click()
  for (const number of [1, 2, 3]) {
    await shows('检查标准')
    await screen().getByRole('row').nth(number).click()
    if (number < 3) await button('提交').click()
  }
  await loseItem(company)
  await button('返回').click()
  await agree('上一次巡检已结束')
})

test('counts that have failed are reloaded with the list', async () => {
  await startApp({ page: 'service/ehs/inspectionLog-list', as: '10005', answer: () => Response.error() })
  await shows('点击重试')
  net.answer = undefined
  await screen().getByText('点击重试').click()
  await shows('未完成(25)')
})

test.for([
  ['ehs/transferAudit-list', '10006', 'auditConsent', '同意'],
  ['ehs/holiday-record-Audit', '10003', '/apply/', '同意'],
  ['ehs/Hidden-danger-extension-application', '10006', 'ehsApplicationExtension/edit', '同意'],
  ['aqhb/bgtlist', '10006', 'updateIllegalInfo', '转为问题'],
])('%s drops a row that was decided without an answer, and says that this has perhaps counted', async (given) => {
  const [path, as, action, name] = given as [string, string, string, string]
  const company = await startApp({ page: `service/${path}`, as })
  await expect.element(button(name).first()).toBeVisible()
  const rows = () => [...document.querySelectorAll('.list-row')].map(({ textContent }) => textContent)
  const [decided] = rows()
  net.answer = loseAnswer(company, action)
  await button(name).first().click()
  const dialogs = () => page.getByRole('dialog').elements()
  const told = () => [...messages, ...dialogs().map((one) => one.querySelector('.van-dialog__message')?.textContent)]
  await expect.poll(told).toEqual(['刚才的操作可能已生效'])
  await expect.poll(rows).not.toContain(decided)
  expect(told()).toEqual(['刚才的操作可能已生效'])
})

test('after a failure, the news that a row was decided is in the way of the next tap', async () => {
  const company = await startApp({ page: 'service/ehs/Hidden-danger-extension-application', as: '10006' })
  await expect.element(button('同意').first()).toBeVisible()
  let arrive = () => {}
  const slow = new Promise<void>((resolve) => (arrive = resolve))
  const lost = loseAnswer(company, 'ehsApplicationExtension/edit')
  net.answer = async (request) => (await lost(request)) ?? void (await slow)
  await button('同意').first().click()
  await toasted('网络连接失败')
  arrive()
  await agree('刚才的操作可能已生效')
})

test('transfers that were refused elsewhere, or without an answer, leave the audit', async () => {
  const company = await startApp({ page: 'service/ehs/transferAudit-list', as: '10006' })
  await expect.element(button('同意').first()).toBeVisible()
  inspections(company).transfers[0]!.state = 3
  await button('同意').first().click()
  await toasted('该转移已被处理')
  await expect.poll(() => button('拒绝').elements().length).toBe(1)

  await button('拒绝').click()
  await screen().getByLabelText('驳回原因').fill('人手不足')
  net.answer = loseAnswer(company, '/refuse/')
  await submitInVain()
  await button('返回').click()
  await shows('暂无数据')
})

test('a risk that was decided meanwhile is no longer offered, on its page or in the list', async () => {
  const company = await startApp({ page: 'service/ehs/verify', as: '10006' })
  await card('砂轮间').getByRole('button', { name: '查看' }).click()
  await button('操作').click()
  await askSafety(company, '10006', 'ehs/ehsRisk/approvalRisk', {
    riskId: 'FX1034',
    id: 'FX1034-2',
    approvalResult: '驳回',
    remark: '不全',
  })
  await button('提交').click()
  await toasted('该风险已被处理')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(button('操作')).not.toBeInTheDocument()
  await goBack()
  await expect.element(card('叉车充电区')).toBeVisible()
  await expect.element(card('砂轮间')).not.toBeInTheDocument()
})

test.for([
  ['holidays', 'updateTaskDate', '确定', '起始日期', '结束日期'],
  ['taskPostponed', 'updateLogTaskDate', '延期', '开始时间', '结束时间'],
] as const)('%s moves no deadline a second time unasked', async ([name, action, submit, start, end]) => {
  const company = await startApp({ page: `service/ehs/${name}`, as: '10006' })
  const { shifts } = inspections(company)
  const before = shifts.length
  async function findEmployee(number: string) {
    if (name === 'holidays') return
    await screen().getByLabelText('员工号').fill(number)
    await button('查询').click()
  }
  await findEmployee('10005')
  await pickDay(start)
  await pickDay(end)
  net.answer = loseAnswer(company, action)
  await button(submit).click()
  await toasted('网络连接失败')
  net.answer = undefined
  // Corrected dates would also move them again.
  const nextYear = new Date().getFullYear() + 1
  await pickDay(start, nextYear)
  await pickDay(end, nextYear)
  await button(submit).click()
  await refuse('可能已经成功')
  expect(shifts).toHaveLength(before + 1)

  // Another holiday or employee has nothing to do with that.
  if (name === 'holidays') openWindow(`service/ehs/${name}`, {}, { fresh: true })
  await findEmployee('10014')
  await pickDay(start, nextYear)
  await pickDay(end, nextYear)
  await button(submit).click()
  await expect.poll(() => shifts.length).toBe(before + 2)
})
