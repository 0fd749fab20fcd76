import { expect, test } from 'vitest'
import { improvements } from '../../sandbox/shared/improvements'
import { net, screen } from '../app'
import { ask, button, card, field, lose, loseAnswer, openPage, sent, shows, tab, titled, toasted } from '../hands'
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

test('a proposal is rejected after a lost attempt, and is read again without scores', async () => {
  const company = await openPage({ page: 'service/jy-my-backlog', as: '10020' })
  const [{ id, motionName }] = (await ask(company, '10020', 'myBacklog/getList')).beans.filter((one: { id: string }) =>
    one.id.includes('GX'),
  )
  await card(id).click()
  await shows('申请人')
  await button('驳回').click()
  await toasted('审批意见不能为空')
  await field('审批意见').fill('请补充数据')
  net.answer = lose('myBacklog/reject')
  await button('驳回').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('驳回').click()
  await toasted('驳回成功')
  await expect.element(card(id)).not.toBeInTheDocument()

  await tab('已审批')
  await button('清除结束日期').click()
  await button('查询').click()
  await expect.element(card(id)).toHaveTextContent('驳回')
  await card(motionName).first().click()
  await shows('请补充数据')
  await expect.element(screen().getByText('成本降低')).not.toBeInTheDocument()
})

test('a filing is decided once, whether the request or its answer was lost', async () => {
  const company = await openPage({ page: 'service/jy-my-ba-backlog', as: '10007' })
  const [{ id }] = (await ask(company, '10007', 'myBacklog/getBAList')).beans
  await card('未审批').first().click()
  net.answer = lose('saveBA')
  await button('同意').click()
  await toasted('网络连接失败')
  net.answer = loseAnswer(company, 'saveBA')
  await button('同意').click()
  await button('内容已有变化，点击返回列表').click()
  await titled('备案审批')
  expect(sent('myBacklog/saveBA')).toHaveLength(2)

  await card('未审批').first().click()
  await field('删除意见').fill('重复')
  net.answer = loseAnswer(company, 'deleteBA')
  await button('删除').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('删除').click()
  await toasted('该备案不存在或已删除')
  const { beans } = await ask(company, '10020', 'myBacklog/getBAList', { limit: '50' })
  expect(beans.map((one: { id: string }) => one.id)).toContain(id)
})

test('a report without members cannot be agreed to', async () => {
  const company = await openPage({ page: 'main', as: '10007' })
  const { beans } = await ask(company, '10007', 'myBacklog/getList', { limit: '50' })
  const { id } = beans.find((one: { id: string }) => one.id.includes('KT'))
  improvements(company).members.delete(id)
  const effect = { firstDate: '2026-03-01', firstNote: '有效', firstConclusion: '有效', firstConfirm: '周海燕' }
  expect(await ask(company, '10007', 'myBacklog/okMes', { id, empNo: '10007', level: '10', ...effect })).toMatchObject({
    returnCode: 1,
    returnMessage: expect.stringContaining('参与人员'),
  })
})
