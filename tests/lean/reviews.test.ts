/*
 * Plays the reviewers of proposals, reports and filings: scoring, approving, rejecting, and
 * meeting records that were decided meanwhile. The page is used for the reviewer under test, while
 * `ask` lets other reviewers act directly at the server. Some tests also reach into the sandbox's
 * own records through `improvements`, to read a member's share or to take the members away. Lost
 * requests and lost answers are told apart, because only the first may be repeated without harm.
 */
import { expect, test } from 'vitest'
import { improvements } from '../../sandbox/shared/improvements'
import { net, screen } from '../app'
import {
  agree,
  ask,
  button,
  card,
  choose,
  field,
  lose,
  loseAnswer,
  openPage,
  sent,
  shows,
  tab,
  titled,
  toasted,
} from '../hands'
import { pick, type, waitingFor } from './hands'

/**
 * The cost stands first because the scoring test treats it apart and loops over the rest with
 * `slice(1)`.
 */
const items = ['成本降低', '人员缩减', '减少工钱', '安全', '卫生', '质量', '减少面积', '利用度', '独创性', '努力度']
/**
 * Terms and definitions are paired by position. The position is read when this is called, not
 * while the assertion waits, so the label must be on the page already.
 */
const fixed = (label: string) => screen().getByRole('definition').nth(labelAt(label))
const labelAt = (label: string) =>
  screen()
    .getByRole('term')
    .elements()
    .findIndex((one) => one.textContent === label)

test('a proposal is scored: its medals follow the total, also after a failure', async () => {
  const company = await openPage({ page: 'service/jy-my-backlog', as: '10020' })
  await card('提案').first().click()
  await button('同意').click()
  await toasted('成本降低不能为空')
  // The pattern fits one choice per item, whichever of these points it offers.
  for (const item of items.slice(1)) await choose(item, /^(3|2.5|4|5)分/)
  // Choosing twice shows that the second choice replaces the first in the total instead of adding
  // to it.
  await choose('成本降低', /^20分/)
  await choose('成本降低', /^10分/)
  // 10 for the cost and 32 for the other nine make 42, which earns 5 medals.
  const all = 10 + 4 + 4 + 5 + 2.5 + 5 + 2.5 + 3 + 3 + 3
  await expect.element(fixed('总分')).toHaveTextContent(String(all))
  await expect.element(fixed('奖章')).toHaveTextContent('5')

  net.answer = lose('queryMedal')
  await choose('成本降低', /^20分/)
  await toasted('网络连接失败')
  // Without an answer the old number of medals must not stay beside a new total.
  await expect.element(fixed('奖章')).toHaveTextContent('')
  net.answer = undefined
  await button('同意').click()
  await toasted('审核成功')
  const [review] = sent('myBacklog/taSave')
  // The total is now 42 + 10 = 52, still worth 5 medals. The review carries them although the
  // query had failed, so approving has to fetch them again.
  expect(review).toMatchObject({ cost: '20', effort: '3', scoreSum: String(all + 10), medal: '5', level: '20' })
  // Afterwards he can read his review.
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

/**
 * The points add up to 98: 20 + 10 + 10 + 10 + 5 + 15 + 5 + 10 + 10 + 3.
 */
const scores = {
  cost: 20,
  person: 10,
  hours: 10,
  safe: 10,
  health: 5,
  quality: 15,
  area: 5,
  use: 10,
  original: 10,
  effort: 3,
}

test('a report is confirmed by its first reviewer and scored by the others in turn, and earns medals', async () => {
  const company = await openPage({ page: 'service/jy-my-backlog', as: '10007' })
  const { id } = await waitingFor(company, '10007', 'KT')
  await card(id).getByText('课题').click()
  await shows('V永久措施')
  await button('同意').click()
  // The first reviewer gives no points; he has to enter when and how the effect was confirmed.
  await toasted('确认时间不能为空')
  await screen().getByRole('combobox', { name: '确认时间' }).click()
  await button('确认').click()
  await type('效果记录', '跟踪两周')
  await type('结论', '有效')
  await pick('确认者', '周海燕')
  await button('同意').click()
  await toasted('审批通过')

  // The first member and his share come from the sandbox's records, as the gain below depends on
  // the share.
  const { empNo: member, weight } = improvements(company).members.get(id)![0]!
  const account = async () => (await ask(company, member, 'duihuan/getSurPlusList', { empNo: member })).beans[0].amt
  const before = await account()
  const score = (empNo: string, level: number) =>
    ask(company, empNo, 'myBacklog/okMes', { ...scores, id, empNo, level })
  // Level 30 is refused while level 20 has not scored; the same call passes once 10020 has done
  // so.
  expect(await score('10003', 30)).toMatchObject({ returnCode: 1 })
  expect(await score('10020', 20)).toMatchObject({ returnCode: 0 })
  expect(await score('10003', 30)).toMatchObject({ returnCode: 0 })
  // 98 points earn 20 medals at 20 yuan.
  expect(await account()).toBeCloseTo(before + 400 * weight)
})

test('a reviewer without a level can read a report, but not approve it', async () => {
  const company = await openPage({ page: 'service/jy-my-backlog', as: '10007' })
  const { id } = await waitingFor(company, '10007', 'KT')
  // The query for the level succeeds but returns an empty object; other requests are answered as
  // usual.
  net.answer = ({ url }) => (url.includes('getLevel') ? Response.json({ returnCode: 0, object: {} }) : undefined)
  await card(id).click()
  await shows('III暂时措施')
  await button('同意').click()
  await toasted('当前账号无审批权限,请联系管理员')
  await tab('参与人明细')
  await shows('权重合计：1.0')
  await tab('基本信息')
  await field('审批意见').fill('不行')
  // Rejecting needs an opinion but no level, so it works where approving was refused.
  await button('驳回').click()
  await toasted('驳回成功')
  await card('提案').first().click()
  await button('驳回').click()
  await toasted('审批意见不能为空')
})

test('a proposal that was decided elsewhere, or by a lost answer, is not offered again', async () => {
  const company = await openPage({ page: 'service/jy-my-backlog', as: '10020' })
  const reject = async (id: string) =>
    ask(company, '10020', 'myBacklog/reject', { id, empNo: '10020', auditNote: '不行' })
  const first = await waitingFor(company, '10020', 'GX')
  // Decided behind the page's back: the list on the screen still shows the card.
  await reject(first.id)
  await card(first.id).click()
  // Opening the card finds the decision, and the list then drops it.
  await agree('该单据已经审批，无需再审！')
  await expect.element(card(first.id)).not.toBeInTheDocument()

  const second = await waitingFor(company, '10020', 'GX')
  await card(second.id).click()
  await field('审批意见').fill('不行')
  // The server has rejected the proposal, but the page cannot tell. It offers the way back to the
  // list, where the absent card gives the answer.
  net.answer = loseAnswer(company, 'myBacklog/reject')
  await button('驳回').click()
  await button('刚才的操作可能已生效，点击返回列表').click()
  await titled('改善待办')
  await expect.element(card(second.id)).not.toBeInTheDocument()
})

test('a proposal is rejected after a failure, and is then shown without scores', async () => {
  const company = await openPage({ page: 'service/jy-my-backlog', as: '10020' })
  const { id, motionName } = await waitingFor(company, '10020', 'GX')
  await card(id).click()
  await shows('申请人')
  await button('驳回').click()
  await toasted('审批意见不能为空')
  await field('审批意见').fill('请补充数据')
  // This time the request never arrives, so the record is unchanged and the same tap may simply be
  // repeated.
  net.answer = lose('myBacklog/reject')
  await button('驳回').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('驳回').click()
  await toasted('驳回成功')
  await expect.element(card(id)).not.toBeInTheDocument()

  await tab('已审批')
  await screen().getByText('筛选').click()
  await button('清除结束日期').click()
  await button('查询').click()
  await expect.element(card(id)).toHaveTextContent('驳回')
  await card(motionName).first().click()
  await shows('请补充数据')
  // A rejected proposal was not scored, so the items have no place on its page.
  await expect.element(screen().getByText('成本降低')).not.toBeInTheDocument()
})

test('a filing is decided once, whether the request or its answer was lost', async () => {
  const company = await openPage({ page: 'service/jy-my-ba-backlog', as: '10007' })
  const [{ id }] = (await ask(company, '10007', 'myBacklog/getBAList')).beans
  await card('未审批').first().click()
  // First the request is lost and nothing happens at the server; the second tap arrives and only
  // its answer is lost.
  net.answer = lose('saveBA')
  await button('同意').click()
  await toasted('网络连接失败')
  net.answer = loseAnswer(company, 'saveBA')
  await button('同意').click()
  await button('刚才的操作可能已生效，点击返回列表').click()
  await titled('备案审批')
  // Two requests for two taps: nothing was sent on its own after the lost answer.
  expect(sent('myBacklog/saveBA')).toHaveLength(2)

  await card('未审批').first().click()
  await field('删除意见').fill('重复')
  net.answer = loseAnswer(company, 'deleteBA')
  await button('删除').click()
  await toasted('刚才的操作可能已生效')
  net.answer = undefined
  await titled('备案审批')
  const { beans } = await ask(company, '10020', 'myBacklog/getBAList', { limit: '50' })
  // The filing now waits for the next reviewer, 10020, which proves that the approval counted.
  expect(beans.map((one: { id: string }) => one.id)).toContain(id)

  const [due] = (await ask(company, '10007', 'myBacklog/getBAList')).beans
  // Approves the next filing at the server while the list on the page still offers it.
  await ask(company, '10007', 'myBacklog/saveBA', { id: due.id, empNo: '10007' })
  await card(due.PROJECT_NAME).first().click()
  await agree('该单据已经审批，无需再审！')
  await titled('备案审批')
})

test('a report without members cannot be approved', async () => {
  const company = await openPage({ page: 'main', as: '10007' })
  const { id } = await waitingFor(company, '10007', 'KT')
  // Works on the server's own records, after the id was fetched through the normal list.
  improvements(company).members.delete(id)
  // The first reviewer's entries are complete, so the refusal can only be about the members.
  const effect = { firstDate: '2026-03-01', firstNote: '有效', firstConclusion: '有效', firstConfirm: '周海燕' }
  expect(await ask(company, '10007', 'myBacklog/okMes', { id, empNo: '10007', level: '10', ...effect })).toMatchObject({
    returnCode: 1,
    returnMessage: expect.stringContaining('参与人员'),
  })
})
