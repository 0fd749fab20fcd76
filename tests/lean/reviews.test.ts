import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { net, screen } from '../app'
import { ask, button, card, field, lose, loseAnswer, openPage, sent, shows, tab, toasted } from '../hands'
import { choose } from './hands'

const items = ['成本降低', '人员缩减', '减少工钱', '安全', '卫生', '质量', '减少面积', '利用度', '独创性', '努力度']
const fixed = (label: string) => screen().getByRole('definition').nth(labelAt(label))
const labelAt = (label: string) =>
  screen()
    .getByRole('term')
    .elements()
    .findIndex((one) => one.textContent === label)

test('a proposal is scored: a new choice replaces the old one, and no medal outlives its total', async () => {
  const company = await openPage({ page: 'service/jy-my-backlog', as: '10020' })
  await card('提案').first().click()
  await button('同意').click()
  await toasted('成本降低不能为空')
  for (const item of items.slice(1)) await choose(item, /^(3|2.5|4|5)分/)
  await choose('成本降低', /^20分/)
  await choose('成本降低', /^10分/)
  const all = 10 + 4 + 4 + 5 + 2.5 + 5 + 2.5 + 3 + 3 + 3
  await expect.element(fixed('总分')).toHaveTextContent(String(all))
  await expect.element(fixed('奖章')).toHaveTextContent('5')

  net.answer = lose('queryMedal')
  await choose('成本降低', /^20分/)
  await toasted('网络连接失败')
  await expect.element(fixed('奖章')).toHaveTextContent('')
  net.answer = undefined
  await button('同意').click()
  await toasted('审核成功')
  const [review] = sent('myBacklog/taSave')
  expect(review).toMatchObject({ cost: '20', effort: '3', scoreSum: String(all + 10), medal: '5', level: '20' })
  // He reads it again as he gave it.
  const { beans } = await ask(company, '10020', 'myBacklog/alreadyAudit')
  const { id, empNo } = beans.find((one: { id: string }) => one.id === review!.id)
  await openPage({
    page: 'service/jy-my-back-ta-detail',
    params: { leanId: id, empNo, audit: 1 },
    as: '10020',
    company,
  })
  await expect.element(fixed('总分')).toHaveTextContent(String(all + 10))
  await expect.element(button('同意')).not.toBeInTheDocument()
})

test('whoever has no right to decide may read', async () => {
  const company = await openPage({ page: 'main', as: '10003' })
  const { id, empNo } = (await ask(company, '10007', 'myBacklog/getList')).beans.find((one: { id: string }) =>
    one.id.includes('KT'),
  )
  await openPage({
    page: 'service/jy-my-back-kt-detail',
    params: { leanId: id, empNo, audit: 0 },
    as: '10003',
    company,
  })
  await shows('III暂时措施')
  await button('同意').click()
  await toasted('当前账号无审批权限,请联系管理员')
  await field('审批意见').fill('不行')
  await button('驳回').click()
  await toasted('该单据不需要您审批')
  await tab('参与人明细')
  await shows('权重合计：1.0')
})

test('a filing that may have been agreed to is not deleted unawares', async () => {
  const company = await openPage({ page: 'service/jy-my-ba-backlog', as: '10007' })
  await card('未审批').first().getByText('未审批').click()
  await field('删除意见').fill('重复')
  net.answer = loseAnswer(company, 'saveBA')
  await button('同意').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('删除').click()
  await page.getByRole('dialog').filter({ hasText: '可能已经生效' }).getByRole('button', { name: '取消' }).click()
  expect(sent('myBacklog/deleteBA')).toEqual([])
})

test('a filing whose deletion got no answer is not said to fail for the network', async () => {
  const company = await openPage({ page: 'service/jy-my-ba-backlog', as: '10007' })
  await card('未审批').nth(1).getByText('未审批').click()
  await field('删除意见').fill('重复')
  net.answer = loseAnswer(company, 'deleteBA')
  await button('删除').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('删除').click()
  await toasted('该备案不存在或已删除')
})
