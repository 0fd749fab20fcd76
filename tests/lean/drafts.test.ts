/*
 * Follows drafts of reports and proposals from the list to the server and back, mostly over a line
 * that loses requests. The tests act through the page, put a function into `net.answer` to disturb
 * the traffic, and compare the recorded requests with what the user was told. A report and its
 * members travel in separate requests, so much here is about saving the second part later, with
 * the same ids. `net.answer` stays in force until it is replaced, which is why it is reset before
 * the step that should succeed.
 */
import { expect, test } from 'vitest'
import { settings } from '@/core/settings'
import { closeWindows, openWindow } from '@/phone/windows'
import { net, screen } from '../app'
import { hold } from '../finger'
import { agree, answer, ask, button, card, lose, loseNext, openPage, row, sent, tab, titled, toasted } from '../hands'
import { addMember, addPhoto, pick, type } from './hands'

/** Returns the fields and files of the next upload. */
function watchUpload(action: string) {
  let form: Promise<FormData> | undefined
  net.answer = (request) => {
    // A later matching request replaces the form, so the reader below gets the latest one.
    if (request.url.includes(action)) form = request.formData()
    return undefined
  }
  // Call this after the upload was sent, for before that there is no form to read. If a name
  // occurs twice, the last value wins.
  return async () => Object.fromEntries([...(await form!)].map(([name, value]) => [name, value]))
}

test("a report's draft keeps its photos and gets the members of another topic", async () => {
  await openPage({ page: 'service/jy-my-draft', as: '10005' })
  await card('课题').first().click()
  await titled('课题上报')
  await addPhoto('改善后照片', 'blue')
  await pick('课题名称', /液压阀装配防错/, '选择课题')
  await tab('参与人明细')
  await expect.element(row('0.6')).toBeVisible()
  // The member with 0.4 makes room for another with the same share, so the sum stays 0.6 + 0.4 =
  // 1.
  await hold(row('0.4'))
  await answer('确定要删除所选的信息吗', '是')
  await toasted('删除成功')
  await addMember('周海燕', '0.4')
  // The last query for members tells which topic was picked; the added member must be filed under
  // that id.
  const [picked] = sent('leanketi/queryUser').slice(-1)
  expect(sent('leandetail/insertleanDetail')).toMatchObject([{ leanId: picked!.id }])

  const upload = watchUpload('updateleanProject')
  await button('保存为草稿').click()
  await toasted('添加成功')
  const fields = await upload()
  // The untouched photo goes back as its old address and without a file. The replaced one is sent
  // as a name together with the file in `uploadkey_2`.
  expect(fields).toMatchObject({
    auditId: '2',
    beforeImprove: `${settings.jyimgurl}/lean/oil.jpg`,
    afterImprove: 'blue.jpg',
  })
  expect(fields.uploadkey_1).toBeUndefined()
  expect(fields.uploadkey_2).toBeInstanceOf(File)
  // The members are taken over from the topic (`id`) to the saved draft (`newLeanId`).
  expect(sent('leanketi/saveUserList')).toMatchObject([{ newLeanId: fields.id, id: picked!.id }])
})

test('without anybody to approve it a proposal can only be a draft', async () => {
  const company = await openPage({ page: 'service/jy-addta', as: '10004' })
  for (const label of ['提案名称', '改善前问题点', '改善过程及效果']) await type(label, '库区照明')
  await addPhoto('改善前照片')
  await addPhoto('改善后照片')
  await tab('参与人明细')
  await addMember('赵雪梅', '1')
  await button('提交').click()
  await agree('该工区没有定义扩展审批')
  await button('保存为草稿').click()
  await answer('确定要保存为草稿吗', '是')
  await toasted('保存成功,可在我的草稿中查看')

  // The same `company` is handed on, so that the draft saved above is in the list.
  await openPage({ page: 'service/jy-my-draft', as: '10004', company })
  await card('库区照明').click()
  await titled('提案上报')
  await button('提交').click()
  await toasted('不能生成审批流程')
  // The refused submission leaves the page and its input as they were.
  await expect.element(screen().getByLabelText('提案名称')).toHaveValue('库区照明')
})

test('a draft that was saved without its members gets them from its topic later; drafts are deleted', async () => {
  const company = await openPage({ page: 'service/jy-my-draft', as: '10005' })
  await card('课题').first().click()
  await pick('课题名称', /液压阀装配防错/, '选择课题')
  // The draft itself arrives and only its members are lost, so the user leaves with half of the
  // work done.
  net.answer = lose('saveUserList')
  await button('保存为草稿').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('返回').click()
  await answer('参与人员还没有保存', '是')

  await card('液压阀装配防错').click()
  await titled('课题上报')
  await tab('参与人明细')
  await expect.element(row('0.6')).toBeVisible()
  await button('保存为草稿').click()
  await toasted('添加成功')
  // The second request comes from the reopened draft, yet it must name the same draft and the same
  // topic as the lost one.
  const [first, second] = sent('leanketi/saveUserList')
  expect(second).toMatchObject({ newLeanId: first!.newLeanId, id: first!.id })

  for (const kind of ['课题', '提案']) {
    await titled('我的草稿')
    const draft = card(kind).first()
    const text = draft.element().textContent!
    // Several drafts can be of one kind, so the number identifies the one whose card has to
    // vanish.
    const number = /(KT|GX)\d+/.exec(text)![0]
    await hold(draft)
    // The list shows whether a lost request has counted.
    const lost = loseNext('/delete', company)
    // The question repeats the part of the card's text that stands before the kind.
    await answer(`确定要删除所选的信息吗，确认？ ${text.split(kind)[0]}`, '是')
    await lost()
    await toasted('刚才的操作可能已生效')
    await expect.element(card(number)).not.toBeInTheDocument()
  }
})

test('a report that was saved without its members gets them when the employee looks at his improvements', async () => {
  const company = await openPage({ page: 'service/jy-my-draft', as: '10005' })
  await card('课题').first().click()
  await pick('课题名称', /液压阀装配防错/, '选择课题')
  net.answer = lose('saveUserList')
  await button('提交').click()
  await toasted('网络连接失败')
  net.answer = undefined
  // The form is gone and another page is opened: what was left undone is sent from there, without
  // the user's help.
  closeWindows()
  openWindow('count/jy-myImprove')
  await toasted('的报告和参与人员已经保存')
  const [first, second] = sent('leanketi/saveUserList')
  expect(second).toMatchObject({ newLeanId: first!.newLeanId, id: first!.id })
  const { beans } = await ask(company, '10005', 'leanketi/queryUser', { id: first!.newLeanId })
  // Asking under the id of the new report shows that both members reached the server.
  expect(beans).toHaveLength(2)
})

test('a renamed draft that does not reach the server is neither saved nor submitted', async () => {
  await openPage({ page: 'service/jy-my-draft', as: '10005' })
  await card('提案').first().click()
  await type('提案名称', '新名称')
  net.answer = lose('updateleanHead')
  // Four taps must give exactly four requests, none of them followed by a save or a submission.
  // The second 提交 (index 3) first asks, because the one before it may have counted. Waiting for
  // `net.open` to be 0 keeps a tap from falling into a running request.
  for (const [index, name] of ['保存为草稿', '保存为草稿', '提交', '提交'].entries()) {
    await button(name).click()
    if (index === 3) await agree('可能已经成功')
    await expect.poll(() => net.sent.filter((one) => one.includes('updateleanHead'))).toHaveLength(index + 1)
    await expect.poll(() => net.open).toBe(0)
  }
  await expect.element(screen().getByLabelText('提案名称')).toHaveValue('新名称')
})
