/*
 * Takes topics, reports, proposals and the exchange of medals through their whole course, from the
 * form to the reviewer. Two kinds of failure are set in `net.answer`: `lose` keeps a request from
 * arriving, while `loseAnswer` lets the server act and drops the reply. After the first, repeating
 * is right; after the second it could file the same thing twice. The tests therefore count
 * requests and ask the server, through the shared `company`, what it really holds.
 */
import { expect, test } from 'vitest'
import { openWindow } from '@/phone/windows'
import { net, screen } from '../app'
import { hold } from '../finger'
import {
  agree,
  answer,
  ask,
  button,
  card,
  choose,
  field,
  lose,
  loseAnswer,
  openPage,
  refuse,
  row,
  sent,
  shows,
  tab,
  titled,
  toasted,
} from '../hands'
import { addMember, addPhoto, pick, type, waitingFor } from './hands'

test('a topic is filed with members whose shares add up, and approved', async () => {
  const company = await openPage({ page: 'service/jy-addketi', as: '10005' })
  await type('课题名称', '镗床防溅罩')
  await type('课题简介', '切屑飞溅')
  await type('预期目标', '飞溅为零')
  await button('提交').click()
  await agree('【参与人数】不能为空!')
  await tab('小组成员')
  await addMember('刘大伟', '0.6')
  // A share of 0.6 alone is refused; with the 0.4 added next the sum is 1.
  await button('提交').click()
  await agree('【权重之和】不等于1')
  await addMember('马建军', '0.4')
  await button('返回').click()
  // Members were added but the topic is not filed yet, so leaving is questioned; 否 keeps the page
  // and its input.
  await answer('已经添加了参与人员', '否')
  await button('提交').click()
  await toasted('提交成功')
  await expect.element(button('提交')).not.toBeInTheDocument()

  await openPage({ page: 'service/jy-my-ba-backlog', as: '10007', company })
  await card('镗床防溅罩').getByText('未审批').click()
  await shows('飞溅为零')
  // Deleting needs an opinion, while the approval below goes through without one.
  await button('删除').click()
  await toasted('删除意见不能为空')
  await button('同意').click()
  await toasted('审核成功')
  await expect.element(card('镗床防溅罩')).not.toBeInTheDocument()
  const [{ id }] = (await ask(company, '10020', 'myBacklog/getBAList', { projectName: '镗床防溅罩' })).beans
  // A second employee approves directly at the server. After both approvals the topic can be found
  // for a report, which the last query proves.
  await ask(company, '10020', 'myBacklog/saveBA', { id, empNo: '10020' })
  const { beans } = await ask(company, '10005', 'leanketi/getProjectName', { projectName: '镗床防溅罩' })
  expect(beans).toMatchObject([{ id }])
})

test('on a bad line a report is submitted once, with the members of its topic', async () => {
  const company = await openPage({ page: 'service/jy-addketi-reported', as: '10005' })
  await tab('参与人明细')
  // Members belong to a topic, so none can be added before one is chosen.
  await button('添加人员信息').click()
  await toasted('请先选择课题名称')
  await tab('基本信息')
  await pick('课题名称', /液压阀装配防错/, '选择课题')
  await addPhoto('改善前照片')
  await button('提交').click()
  await agree('【改善后照片】没有上传!')
  await addPhoto('改善后照片', 'blue')
  await pick('组长', '刘大伟')
  await pick('发起人', '马建军')
  await screen().getByRole('combobox', { name: '成立时间' }).click()
  await button('确认').click()
  for (const label of ['问题描述', '暂时措施', '根本原因', '永久措施', '效果把握']) await type(label, `${label}如下`)

  // The photos arrive and the members do not: only these are sent again.
  net.answer = lose('saveUserList')
  await button('提交').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('返回').click()
  // 否 keeps the form open, and with it the knowledge that the report itself has arrived.
  await answer('参与人员还没有保存', '否')
  await button('提交').click()
  await toasted('提交成功')
  // 提交 was tapped again after the failure, but only the members were sent a second time.
  expect(net.sent.filter((one) => one.includes('saveKetirReport'))).toHaveLength(1)

  const { id, empNo } = await waitingFor(company, '10007', 'KT')
  await openPage({
    page: 'service/jy-my-back-kt-detail',
    params: { leanId: id, empNo, audit: 0 },
    as: '10007',
    company,
  })
  await shows('永久措施如下')
  await tab('参与人明细')
  // The reviewer sees 0.6 and 0.4, the shares of the chosen topic, though nobody typed them into
  // the report.
  await expect.element(row('0.6')).toBeVisible()
  await expect.element(row('0.4')).toBeVisible()
})

test('medals are exchanged for prizes, whose account shows it when the answer is lost', async () => {
  const company = await openPage({ page: 'count/gift', as: '10005', now: '2026-12-20T08:00:00' })
  // Reads the balance from the server, independent of what the page shows.
  const account = async () => (await ask(company, '10005', 'duihuan/getSurPlusList', { empNo: '10005' })).beans[0].amt
  const before = await account()
  await button('兑换').click()
  await agree('兑换数量不能为0！')
  await choose('数量', '2')
  net.answer = loseAnswer(company, 'updateMedal')
  await button('兑换').click()
  await agree('你确定本月要兑换保温杯【2】个毛巾礼盒【0】个么？')
  // The reply never came, yet success is reported: the changed account shows that the exchange
  // took place.
  await agree('奖章兑换成功')
  // Two cups cost 120 together. The comparison is approximate because the amounts are
  // floating-point numbers.
  expect(await account()).toBeCloseTo(before - 120)
})

test('a proposal is kept as a draft, gets another member and is submitted, though every answer is lost', async () => {
  const company = await openPage({ page: 'service/jy-addta', as: '10005' })
  /** The server acts, but all answers are lost: the app finds that out with the next tap. */
  async function twice(action: string, says: string, act: () => Promise<unknown>) {
    // The path of a request contains a slash, so this filter hits them all.
    net.answer = loseAnswer(company, '/')
    await act()
    await toasted('网络连接失败')
    // The fault may be lifted only when nothing is under way; otherwise a late request would get
    // its answer after all.
    await expect.poll(() => net.open).toBe(0)
    net.answer = undefined
    await act()
    await toasted(says)
    // The user acted twice, but the action went out once: the second time the app found the
    // record.
    expect(net.sent.filter((one) => one.includes(action))).toHaveLength(1)
  }
  await type('提案名称', '吊索挂架')
  await type('改善前问题点', '吊索乱放')
  await addPhoto('改善前照片')
  await addPhoto('改善后照片', 'blue')
  await button('保存为草稿').click()
  await agree('【改善过程及效果】不能为空!')
  await type('改善过程及效果', '做了挂架')
  await tab('参与人明细')
  await button('添加人员信息').click()
  await pick('员工号', '刘大伟')
  await field('权重').fill('1')
  // The whole share of 1 goes to one member here and is split later, when the draft is opened
  // again.
  await twice('insertleanDetail', '添加成功', () => button('提交').click())
  await button('保存为草稿').click()
  await answer('确定要保存为草稿吗', '否')
  await toasted('用户取消操作')
  await twice('saveProposal', '保存成功,可在我的草稿中查看', async () => {
    await button('保存为草稿').click()
    await answer('确定要保存为草稿吗', '是')
  })

  await openPage({ page: 'service/jy-my-draft', as: '10005', company })
  await card('吊索挂架').getByText('提案').click()
  await titled('提案上报')
  await tab('参与人明细')
  await addMember('马建军', '0.5')
  await button('提交').click()
  // 1 + 0.5 = 1.5. The first member has to be deleted and added again with 0.5 to bring the sum
  // back to 1.
  await agree('【权重之和】不等于1')
  await hold(row('刘大伟'))
  await answer('确定要删除所选的信息吗', '是')
  await toasted('删除成功')
  await addMember('刘大伟', '0.5')
  await tab('基本信息')
  await addPhoto('改善后照片', 'green')
  net.answer = loseAnswer(company, 'updateleanHead')
  await button('提交').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('提交').click()
  // The submission may have counted, so the user has to agree before it is sent again.
  await agree('可能已经成功')
  await toasted('添加成功')
  await expect.element(card('吊索挂架')).not.toBeInTheDocument()

  const [waiting] = (await ask(company, '10007', 'myBacklog/getList')).beans
  expect(waiting).toMatchObject({ motionName: '吊索挂架', empNo: '10005' })
  const { beans } = await ask(company, '10007', 'leandetail/getLeanDetailList', { leanId: waiting.id })
  // 刘大伟 comes second now, because he was added anew after 马建军.
  expect(beans).toMatchObject([{ empName: '马建军' }, { empName: '刘大伟' }])
})

test('a proposal that is corrected after a lost answer arrives corrected', async () => {
  const company = await openPage({ page: 'service/jy-addta', as: '10005' })
  for (const label of ['提案名称', '改善前问题点', '改善过程及效果']) await type(label, '库区照明')
  await addPhoto('改善前照片')
  await addPhoto('改善后照片')
  await tab('参与人明细')
  await addMember('刘大伟', '1')
  await tab('基本信息')
  // The server gets the proposal with the old text, and the app cannot know that.
  net.answer = loseAnswer(company, '/')
  await button('提交').click()
  await toasted('网络连接失败')

  // The correction does not arrive at first, but the record is there.
  await type('改善过程及效果', '换了灯')
  net.answer = lose('saveProposal')
  await button('提交').click()
  await agree('可能已经成功')
  await toasted('网络连接失败')
  net.answer = undefined
  await button('提交').click()
  // The question comes again: the failed correction has not settled whether the first attempt
  // counted.
  await agree('可能已经成功')
  await toasted('提交成功')
  const { id } = await waitingFor(company, '10007', 'GX')
  // The server must hold the new text, not the one that arrived first.
  expect((await ask(company, '10007', 'leanhead/getById', { id })).object).toMatchObject({ afterNote: '换了灯' })
})

test('after a lost answer, the user is asked before the topic is filed again, renamed or on a new page', async () => {
  async function file() {
    for (const label of ['课题名称', '课题简介', '预期目标']) await type(label, '库区照明')
    await tab('小组成员')
    await addMember('刘大伟', '1')
    await button('提交').click()
  }
  const company = await openPage({ page: 'service/jy-addketi', as: '10005' })
  net.answer = loseAnswer(company, 'saveKeti')
  await file()
  await toasted('网络连接失败')
  await tab('基本信息')
  // A new name does not make it a new topic: the earlier filing is still in doubt, so the question
  // must come.
  await type('课题名称', '库区照明改造')
  await button('提交').click()
  await refuse('可能已经成功')
  // Another id opens a second, empty form. The doubt about the first filing has to reach it too.
  openWindow('service/jy-addketi', {}, { id: 'another' })
  await shows('单据编号')
  await file()
  await refuse('可能已经成功')
  // 提交 was tapped three times, and the user refused twice, so one request is right.
  expect(sent('leanketi/saveKeti')).toHaveLength(1)
})
