/*
 * Covers lessons from planning to scoring: a lecturer plans, reports and deletes them, and
 * listeners give scores. Reporting and scoring take several requests in a row, and the tests break
 * the chain at different places, then tap again and check that finished steps are not repeated.
 * Dates are fixed with `now` where the result depends on the day. As in the other tests, `lose`
 * stops a request and `loseAnswer` only its reply.
 */
import { expect, test } from 'vitest'
import type { OwnCourse } from '@/areas/lean/lecturers/records'
import { net, screen } from '../app'
import {
  agree,
  answer,
  ask,
  button,
  card,
  choose,
  lose,
  loseAnswer,
  openPage,
  refuse,
  sent,
  shows,
  tab,
  toasted,
} from '../hands'
import { addPhoto, pick, type } from './hands'

/** 返回 says what is missing, and the user stays. */
async function staysAfter(warning: string) {
  await button('返回').click()
  // 否 declines to leave, so the caller can go on with the same form.
  await answer(warning, '否')
}

test('a lesson is planned once, though an answer is lost, and cannot be reported before its day', async () => {
  const company = await openPage({ page: 'service/js-teacherList', as: '10006', now: '2026-03-14T08:00:00' })
  await button('添加').click()
  await button('保存').click()
  await toasted('教育时间不能为空!')
  await screen().getByRole('combobox', { name: '教育时间' }).click()
  await button('确认').click()
  // On 14 March the picker offers the next day at 08:00.
  await expect.element(screen().getByRole('combobox', { name: '教育时间' })).toHaveValue('2026-03-15 08:00')
  await button('保存').click()
  // The checks come one at a time: the number is asked for only after the time is set.
  await toasted('教育人数不能为空!')
  await type('教育人数', '12')
  await pick('听众身份', '1040 机加工车间', '选择听众')
  await choose('方向', '安全')
  await type('教育主题', '吊索报废标准')
  await screen().getByRole('combobox', { name: '教育时间' }).click()
  // Moves the lesson from the 15th to the 16th and keeps the hour, as the list shows later.
  await screen().getByText('16', { exact: true }).first().click()
  await button('确认').click()
  // The server has the lesson: with a changed number, it would be a second one.
  net.answer = loseAnswer(company, 'addTeacher')
  await button('保存').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await type('教育人数', '13')
  await button('保存').click()
  // The user declines, so the changed number is not sent and the list must hold a single lesson.
  await refuse('可能已经成功')
  await button('返回').click()
  const planned = screen().getByText('吊索报废标准')
  await expect.poll(() => planned.elements().length).toBe(1)
  await shows('授课时间:2026-03-16 08:00')

  // Still the 14th, two days before the lesson, so it cannot be reported yet.
  await openPage({ page: 'count/js-leanTeacher-my', as: '10006', company, now: '2026-03-14T10:00:00' })
  await card('吊索报废标准').click()
  await agree('不能上报还未授课的课程!')
})

test("on a bad line, the photos of today's lesson are uploaded once", async () => {
  const company = await openPage({ page: 'count/js-leanTeacher-my', as: '10006' })
  const { beans } = await ask(company, '10006', 'leanTeacherHead/getByEmpNo')
  // The date of the lesson that waits for its report identifies the card. The locator is looked up
  // anew at each use, so it also finds the card after the list was loaded again.
  const today = card(beans.find(({ ZT }: OwnCourse) => ZT === '待上报').teachDate)
  await today.click()
  await button('讲师提交').click()
  await agree('授课图片1没有上传!')
  await addPhoto('授课照片1')
  await addPhoto('授课照片2', 'blue')
  // The photos arrive and the change of status does not, which leaves the lesson half reported.
  net.answer = lose('updateStatus')
  await button('讲师提交').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await staysAfter('课程还没有登记为已授课')
  // Only the answer is lost: the lesson shows that it was reported.
  net.answer = loseAnswer(company, 'updateStatus')
  await button('讲师提交').click()
  await toasted('更改成功')
  net.answer = undefined
  // One upload for three taps on 讲师提交 after the photos were added would be one too many to expect
  // elsewhere: here the finished step is remembered.
  expect(net.sent.filter((one) => one.includes('updatePhoto'))).toHaveLength(1)
  await expect.element(today).toHaveTextContent('已授课')
})

test('a lecturer is scored once by each listener, whichever request or answer is lost', async () => {
  const now = '2026-03-16T17:00:00'
  const company = await openPage({ page: 'main', as: '10005', now })
  for (const [as, score, fault] of [
    ['10005', '5', lose('updateScore')],
    ['10014', '4', loseAnswer(company, 'insertScore')],
  ] as const) {
    await openPage({ page: 'count/js-leanTeacherDetail', as, company, now })
    await screen().getByText('孙立新').first().click()
    await button('为讲师评分').click()
    await tab('课程明细')
    await shows('工具定置管理')
    await tab('基本信息')
    await choose('你的评分', score)
    // The fault starts only now, so that loading the page is not disturbed.
    net.answer = fault
    await button('提交').click()
    await toasted('网络连接失败')
    net.answer = undefined
    await staysAfter('讲师的平均分还没有更新')
    await button('提交').click()
    await toasted('评分成功')
    await button('为讲师评分').click()
    // Opening the form again shows that the score is known to the server.
    await agree('已为该讲师评过分数了，无需再评！')
  }
  const { beans } = await ask(company, '10005', 'leanTeacherHead/selectJy', { empNo: '10006', startMonth: '2026-03' })
  // (5 + 4) / 2 = 4.5. A score counted twice would shift the average.
  expect(beans).toMatchObject([{ month: '3', score: '4.5' }])
})

test('a planned lesson is deleted', async () => {
  await openPage({ page: 'service/js-teacherList', as: '10006' })
  await screen()
    .getByText(/^授课时间/)
    .first()
    .click()
  await button('删除').click()
  await answer('确定要删除所选的信息吗', '是')
  await toasted('删除成功')
  // The request must carry the id of a lesson, or the server would not know which one to delete.
  const [{ id }] = sent('leanTeacher/delTeacher') as [{ id: string }]
  expect(id).toBeTruthy()
})

test('an earlier score that could not be loaded is found before another is sent', async () => {
  const company = await openPage({ page: 'main', as: '10005' })
  const { beans } = await ask(company, '10005', 'leanTeacherHead/getCountTeacher2', {
    empNo: '%%',
    workId: '1040',
    no: '10005',
  })
  const { empNo, month } = beans[0]
  // Puts the earlier score straight into the server, without the page.
  await ask(company, '10005', 'leanTeacherHead/insertScore', {
    month,
    teacherId: empNo,
    empNo: '10005',
    score: '3',
    remark: ' ',
    status: '1',
  })
  const params = { empNo, month }
  // The check for an earlier score is lost while the page loads, so the form opens as if there
  // were none.
  await openPage({ page: 'service/js-leanTeacher-score', params, as: '10005', company, answer: lose('pdStatus') })
  net.answer = undefined
  await button('提交').click()
  await agree('已为该讲师评过分数了，无需再评！')
  // 提交 repeats the check first, and the new score is never sent.
  expect(net.sent.filter((one) => one.includes('insertScore'))).toEqual([])
})
