import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { net, startApp } from '../app'
import { answer, toasted } from '../hands'

test('a manager is scored, checked and saved; the unsaved scores of another stay', async () => {
  await startApp({ page: 'count/zgkh' })
  await expect.element(page.getByText('未打分共计3人')).toBeVisible()
  await page.getByText('马晓东').first().click()
  await page.getByRole('group', { name: '执行力' }).last().getByLabelText('加一分').click()
  await page.getByText('马晓东').first().click()

  await page.getByText('张宏伟').first().click()
  await page.getByRole('button', { name: '保存' }).click()
  await toasted('打分项不能为0')
  for (const item of ['工作业绩', '执行力', '团队建设', '创新改善', '学习成长', '廉洁自律'])
    await page.getByRole('group', { name: item }).first().getByLabelText('加一分').click()
  await expect.element(page.getByText('总分:71.00')).toBeVisible()
  net.answer = (request) => (request.url.includes('getKaohe') ? Response.error() : undefined)
  await page.getByRole('button', { name: '保存' }).click()
  await expect.element(page.getByText('未打分共计2人')).toBeVisible()
  await expect.element(page.getByText('总分:71.00')).toBeVisible()
  // Raised by one from the lowest score, and not saved.
  await expect.element(page.getByText('总分:70.20')).toBeVisible()
  // The scores are saved; only their reload has failed.
  await expect.element(page.getByText('网络连接失败')).not.toBeInTheDocument()
  await page.getByRole('button', { name: '返回' }).click()
  await answer('有打分还没有保存', '否')
})

test('the tender plan proposes its dates, adds up and breaks lines', async () => {
  await startApp({ page: 'count/zbap', now: '2026-12-31T09:00' })
  await expect.element(page.getByLabelText('开始日期')).toHaveValue('2027-01-01')
  await expect.element(page.getByLabelText('结束日期')).toHaveValue('2027-03-03')
  await page.getByRole('button', { name: '查询' }).click()
  await expect.element(page.getByText('ZF15000/23/43\n端头支架').first()).toBeVisible()
  await expect.element(page.getByRole('cell', { name: '合计' })).toBeVisible()
})

test('bus stops in order; the share quote is read from a script that never runs', async () => {
  await startApp({ page: 'count/gongjiao' })
  await page.getByRole('button', { name: '查询' }).click()
  await toasted('线路不能为空!')
  await page.getByLabelText('公交路线：').fill('12')
  await page.getByRole('button', { name: '查询' }).click()
  await expect.element(page.getByText('矿机厂东门')).toBeVisible()
  expect(net.sent.at(-1)).toContain('/189/bus/busline?city=0530&dtype=&bus=12&key=')
  await startApp({ page: 'count/share' })
  await expect.element(page.getByText('矿机股份')).toBeVisible()
  await expect.element(page.getByText('12.55')).toBeVisible()
})
