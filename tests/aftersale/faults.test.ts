import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { closeWindows, openWindow } from '@/phone/windows'
import { afterSale } from '../../sandbox/aftersale/cases'
import { type Company, openCompany } from '../../sandbox/company'
import { messages, net, nextFiles, screen, signIn, startApp } from '../app'
import { photo } from '../camera'
import { placeOf, tap } from '../finger'
import { agree, answer as respond, ask, button, lose, loseAnswer, refuse, shows, titled, toasted } from '../hands'

const at = (name: string) => `service/aftersale/${name}`
const field = (label: string) => screen().getByLabelText(label, { exact: false }).and(page.getByRole('textbox'))
const picked = (name: string) => screen().getByRole('combobox', { name })
const answer = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true }).last().click()
const first = () => screen().getByRole('article').first()
/** The newest report, which its engineer has not submitted yet. */
const newestReport = (company: Company) => afterSale(company).reports.find((one) => one.userCode === '10008')!
const photosOf = (company: Company, { transNo }: { transNo: string }) =>
  afterSale(company).attachments.filter((one) => one.transNo === transNo)
/** The engineer's request at this mine that waits for its report. */
const requestAt = (company: Company, mine: string) =>
  afterSale(company).requests.find((one) => one.state === 4 && one.CUSTOMERNAME === mine)!.warrantyBillId

async function choose(label: string, choice: string) {
  await picked(label).last().click()
  if (label === '问题等级') await answer('已查阅')
  await page.getByRole('option', { name: choice }).last().click()
}
async function pickToday(label: string) {
  await picked(label).last().click()
  await answer('确认')
}
async function addPhotos(opener: string, ...colours: string[]) {
  nextFiles(...(await Promise.all(colours.map((colour) => photo(colour)))))
  await button(opener).click()
  await page.getByText('从相册选择').click()
  await expect.element(button(`删除照片${colours.length}`)).toBeVisible()
}
async function fillRequired() {
  await choose('问题等级', 'B')
  await choose('运行阶段', '4~6个月')
  await screen().getByRole('radio', { name: '是', exact: true }).click()
  await choose('反馈单状态', '召回维修')
  // The page begins the number, and the cursor is behind that, wherever the field was tapped.
  await field('施工号').click({ position: { x: 15, y: 10 } })
  await expect.poll(() => (field('施工号').element() as HTMLInputElement).selectionStart).toBe(4)
  await userEvent.keyboard('123a')
  await field('备注').fill('返厂更换密封')
}
/** Opens a page anew on the same phone, whose store stays. */
function reopen(path: string, params = {}) {
  closeWindows()
  openWindow(path, params)
}

test('a report is written on a line that loses its record and its photos, and submitted', async () => {
  const company = await startApp({ page: at('exceptionInfo-list'), as: '10008' })
  await button('添加').click()
  await button('保存').click()
  await toasted('请选择报修单')
  await choose('报修单', '双河煤矿')
  await fillRequired()
  await choose('解决措施', '补制')
  await field('问题描述').fill('立柱窜液')
  await button('添加问题').click()
  await choose('质量问题类型', '油漆')
  await field('问题描述').last().fill('底座掉漆')
  await addPhotos('上传图片', 'red', 'lime', 'blue')
  const inserts = () => net.sent.filter((sent) => sent.includes('insertExceptionInfo')).length
  const saves = loseAnswer(company, 'insertExceptionInfo')
  const unlucky = async (request: Request) => (await saves(request)) ?? lose('doUpload')(request)
  for (const fault of [lose('insertExceptionInfo'), unlucky]) {
    net.answer = fault
    const before = inserts()
    await button('保存').click()
    await expect.poll(inserts).toBe(before + 1)
    await expect.poll(() => net.open).toBe(0)
  }
  // The engineer's list shows that the second attempt was saved, so that only the correction is sent.
  await field('备注').fill('返厂更换立柱')
  net.answer = lose('doUpload')
  await button('保存').click()
  await toasted('照片可能没有上传')
  await button('提交').click()
  await toasted('还有内容没有保存')
  await button('返回').click()
  await respond('需要重新添加照片', '否')
  // They have arrived, though the answer was lost.
  net.answer = loseAnswer(company, 'doUpload')
  await button('保存').click()
  await titled('异常列表')
  net.answer = undefined
  const report = newestReport(company)
  expect(inserts()).toBe(2)
  expect(photosOf(company, report)).toHaveLength(3)
  expect(report).toMatchObject({
    written: {
      constructionNo: expect.stringMatching(/^Z\d\d-123A$/),
      defectGrade: '(2)一般缺陷',
      solution: '2',
      solutionRemark: '返厂更换立柱',
    },
    snapshot: { customerName: '双河煤矿' },
    itemS: [{ DESCRIPTION: '立柱窜液' }, { PROBLEM_TYPE: '9', DESCRIPTION: '底座掉漆' }],
  })
  await expect.element(first()).toHaveTextContent(report.transNo)
  await first().getByRole('button', { name: '提交审核' }).click()
  await agree('双河煤矿')
  await toasted('已提交审核')
  expect(report.audStatus).toBe('M')
})

test('after a lost answer a report is not filed twice, and the list tells which photos may be missing', async () => {
  const company = await startApp({ page: at('exceptionInfo-list'), as: '10008' })
  const { reports } = afterSale(company)
  const count = reports.length
  const open = (mine: string) => openWindow(at('add-exceptionInfo'), { wId: requestAt(company, mine) })
  async function saveInVain() {
    await fillRequired()
    await addPhotos('上传图片', 'red')
    const saves = loseAnswer(company, 'insertExceptionInfo')
    net.answer = async (request) => (await saves(request)) ?? lose('ExceptionInfo/getList')(request)
    await button('保存').click()
    await toasted('网络连接失败')
    net.answer = undefined
  }
  open('双河煤矿')
  await saveInVain()
  await choose('报修单', '榆林东煤矿')
  await shows('刚才的反馈单可能已经保存')
  await choose('报修单', '双河煤矿')
  await button('返回').click()
  // Nobody is asked: the draft keeps texts and photos.
  await titled('异常列表')

  open('榆林东煤矿')
  await shows('可能已经保存，请在异常列表中核对')
  await button('清空').click()
  await agree('确定清空')
  await expect.element(field('备注')).toHaveValue('')
  await expect.element(button('删除照片1')).not.toBeInTheDocument()
  await expect.element(button('清空')).not.toBeInTheDocument()
  await saveInVain()
  await field('备注').fill('返厂更换立柱')
  await button('保存').click()
  await toasted('还需要在异常列表中提交审核')
  expect(reports).toHaveLength(count + 2)
  expect(reports[0]!.written.solutionRemark).toBe('返厂更换立柱')
  expect([1, 0].map((at) => photosOf(company, reports[at]!).length)).toEqual([0, 1])

  await titled('异常列表')
  await expect.element(first()).not.toHaveTextContent('照片')
  const second = screen().getByRole('article').nth(1)
  await expect.element(second).toHaveTextContent('照片可能没有上传')
  await second.getByRole('button', { name: '提交审核' }).click()
  await refuse('照片可能没有上传')
  await second.getByRole('button', { name: '修改' }).click()
  // Who corrects only a text is still told what is missing.
  await field('调研情况').fill('共查12架')
  await button('保存').click()
  await toasted('保存成功')
  await button('提交').click()
  await refuse('照片可能没有上传')
  await addPhotos('上传图片', 'lime')
  await button('保存').click()
  await titled('异常列表')
  await expect.element(second).not.toHaveTextContent('照片')
})

/** Decides on the newest report of an auditor's list. */
async function audit(company: Company, list: string, as: string, decision: string, before?: () => Promise<unknown>) {
  const waiting = async () => (await ask(company, as, 'app/information/getPushCount')).bean.excepAuditBillCount
  const { snapshot, itemS } = newestReport(company)
  const count = await waiting()
  await startApp({ page: at(list), as, company })
  await first().getByText(snapshot.customerName).click()
  await expect.element(screen().getByText(itemS[0]!.DESCRIPTION).first()).toBeVisible()
  await before?.()
  await button(decision).click()
  await titled('异常反馈审核列表页')
  expect(await waiting()).toBe(count - 1)
}

test('a report that the area manager rejects is corrected and submitted again', async () => {
  const company = await openCompany()
  const report = newestReport(company)
  report.audStatus = 'M'
  afterSale(company).attachments.push({ transNo: report.transNo, fileName: 'sh-cabinet.jpg' })
  const photos = photosOf(company, report).length
  await audit(company, 'auditExceptionList-manager', '10010', '拒绝')

  await startApp({ page: at('exceptionInfo-list'), as: '10008', company })
  await first().getByRole('button', { name: '修改' }).click()
  await field('施工号').click()
  await expect.element(field('施工号')).toHaveValue(report.written.constructionNo)
  // The photo is gone, though the answer was lost: whoever tried again would delete the next one.
  net.answer = loseAnswer(company, 'deleteImg')
  await button('删除已上传照片1').click()
  await answer('确认')
  await toasted('删除成功~')
  net.answer = undefined
  await field('调研情况').fill('共查12架')
  await button('提交').click()
  await toasted('还有内容没有保存')
  await button('返回').click()
  await respond('修改还没有保存', '否')
  await button('保存').click()
  await toasted('保存成功')
  await addPhotos('上传图片', 'red')
  await button('返回').click()
  await respond('需要重新添加照片', '否')
  const arrives = loseAnswer(company, 'doUpload')
  net.answer = async (request) => {
    const answer = await arrives(request)
    if (answer) net.answer = lose('queryAttachment')
    return answer
  }
  await button('保存').click()
  await toasted('照片可能没有上传')
  // The page cannot see that the photo has arrived.
  await button('保存').click()
  await page.getByRole('button', { name: '不再上传' }).click()
  await titled('异常列表')
  expect(net.sent.filter((sent) => sent.includes('doUpload'))).toHaveLength(1)
  await first().getByRole('button', { name: '提交审核' }).click()
  await answer('确定')
  await toasted('已提交审核')
  expect(photosOf(company, report)).toHaveLength(photos)
  expect(report).toMatchObject({ audStatus: 'M', written: { researchSituation: '共查12架' } })
})

test('a report that both auditors pass is counted', async () => {
  const company = await openCompany()
  const report = newestReport(company)
  Object.assign(report, { audStatus: 'M', itemS: [{ PROBLEM_TYPE: '1', DESCRIPTION: '立柱窜液' }] })
  const { beans } = await ask(company, '10003', 'app/ExceptionInfo/getQuestionTypeStatistics')
  await audit(company, 'auditExceptionList-manager', '10010', '通过', () => field('缺陷等级').fill('(1)严重缺陷'))
  await audit(company, 'auditExceptionList', '10003', '通过', () => choose('是否旧单', '是'))
  expect(report).toMatchObject({ audStatus: 'Y', isOldOrder: '1', written: { defectGrade: '(1)严重缺陷' } })
  await startApp({ page: at('questionTypeStatistics'), as: '10003', company })
  await expect.element(screen().getByRole('row', { name: `1 立柱类 ${beans[0].value + 1}` })).toBeVisible()
})

test('the engineer sends parts back, and the store ships the repaired ones', async () => {
  const company = await openCompany()
  const books = afterSale(company)
  const report = newestReport(company)
  books.decide(report, 'Y', '10003', company.now())
  await startApp({ page: at('exceptionInfo-list'), as: '10008', company })
  await first().getByRole('button', { name: '返厂' }).click()
  await shows(report.snapshot.customerName)
  await button('提交').click()
  await toasted('请选择返厂时间')
  await pickToday('返厂时间')
  await field('返厂信息').fill('立柱2根')
  await button('提交').click()
  await titled('异常列表')
  expect(books.requestOf(report).state).toBe(6)

  await startApp({ page: at('backFactory-list'), as: '10004', company })
  await first().getByRole('button', { name: '发运' }).click()
  await field('发运信息').fill('先发1根')
  await button('添加发运信息').click()
  await pickToday('到厂时间')
  await answer('提交')
  await expect.element(button('删除第2条')).toBeVisible()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await button('提交').click()
  await first().getByText(report.snapshot.customerName).click()
  await expect.element(screen().getByText('先发1根')).toBeVisible()
  expect(books.requestOf(report).state).toBe(7)
})

test('a department answers a quality problem with the text of an old order', async () => {
  const company = await openCompany()
  const report = newestReport(company)
  const [photos, text] = [photosOf(company, report).length, afterSale(company).mainInfor(report)]
  afterSale(company).decide(report, 'Y', '10003', company.now())
  report.isOldOrder = '1'
  await startApp({ page: at('oldFeedbackTableVindicate-list'), as: '10007', company })
  await first().getByRole('button', { name: '修改' }).click()
  await field('处理结果').fill('正在更换')
  const takeOldOrder = async () => (await button('旧单').click(), first().getByText(report.transNo).click())
  net.answer = ({ url }) => (url.includes('queryInfoByTransNo') ? Response.json({ returnCode: 0 }) : undefined)
  await takeOldOrder()
  await toasted('该旧单没有可引用的内容')
  await expect.element(field('处理结果')).toHaveValue('正在更换')
  net.answer = undefined
  await takeOldOrder()
  await expect.element(field('处理结果')).toHaveValue(text)
  await field('处理结果').fill('已更换密封')
  await addPhotos('添加照片', 'pink')
  net.answer = lose('doUpload')
  await button('提交').click()
  await toasted('照片可能没有上传')
  // The page cannot know that this is another department's photo.
  afterSale(company).attachments.push({ transNo: report.transNo, fileName: 'sh-cabinet.jpg' })
  // This time it arrives, though the answer is lost, and is stored once.
  net.answer = loseAnswer(company, 'doUpload')
  await button('提交').click()
  await page.getByRole('button', { name: '再次上传' }).click()
  await first().getByRole('button', { name: '详情' }).click()
  await expect.element(screen().getByText('已更换密封')).toBeVisible()
  expect(photosOf(company, report)).toHaveLength(photos + 2)
})

test('a draft is restored for its engineer, and its site data for the same mine only', async () => {
  const company = await startApp({ as: '10008', page: at('exceptionInfo-list') })
  const form = at('add-exceptionInfo')
  const mine = (name: string) => expect.element(screen().getByText(name, { exact: true })).toBeVisible()
  reopen(form, { wId: requestAt(company, '榆林东煤矿') })
  await mine('榆林东煤矿')
  await field('合同数量').fill('777')
  await field('工作面：').fill('')
  await field('问题描述').fill('顶梁开焊')
  await button('添加问题').click()
  await field('问题描述').last().fill('底座掉漆')

  reopen(form)
  await mine('榆林东煤矿')
  await expect.element(field('合同数量')).toHaveValue('777')
  await expect.element(field('工作面：')).toHaveValue('')
  await expect.element(field('问题描述').first()).toHaveValue('顶梁开焊')
  await expect.element(field('问题描述').last()).toHaveValue('底座掉漆')
  await button('删除问题2').click()

  // What is typed while the list of requests fails to load does not replace the earlier draft.
  net.answer = lose('getUnFeedBackOfAll')
  reopen(form)
  await field('走向').fill('9')
  net.answer = undefined
  await picked('报修单').click()
  await mine('榆林东煤矿')
  await expect.element(field('合同数量')).toHaveValue('777')
  await expect.element(field('走向')).toHaveValue('9')
  const stray = screen().getByText('上次的内容是为')
  await expect.element(stray).not.toBeInTheDocument()

  net.answer = lose('customer/getAll')
  await choose('报修单', '双河煤矿')
  await expect.element(stray).toBeVisible()
  await choose('报修单', '榆林东煤矿')
  await expect.element(stray).not.toBeInTheDocument()
  await choose('报修单', '双河煤矿')
  await expect.element(field('合同数量')).toHaveValue('')
  net.answer = undefined
  await button('重新加载').click()
  await expect.element(field('合同数量')).toHaveValue('156')

  reopen(form, { wId: 'none' })
  await expect.element(picked('报修单')).toHaveAttribute('placeholder', '请选择')
  await expect.element(picked('报修单')).toHaveValue('')

  signIn(company, '10011')
  reopen(form)
  await expect.element(field('问题描述')).toHaveValue('')
  await field('问题描述').fill('胶管破裂')
  signIn(company, '10008')
  reopen(form)
  await expect.element(field('问题描述')).toHaveValue('顶梁开焊')
  await button('保留').click()
  await expect.element(stray).not.toBeInTheDocument()
})

test('a report that was saved is in the list after going back', async () => {
  await startApp({ page: at('exceptionInfo-list'), as: '10008' })
  await button('添加').click()
  await choose('报修单', '榆林东煤矿')
  await fillRequired()
  await button('保存').click()
  await toasted('保存成功，确认无误后点击提交进行审核')
  await button('返回').click()
  await expect.element(first()).toHaveTextContent(/榆林东煤矿.*提交审核/)
})

test('the new form changes the report that it has saved, and leaves no draft', async () => {
  const company = await startApp({ as: '10008', page: at('exceptionInfo-list') })
  const { reports } = afterSale(company)
  const count = reports.length
  reopen(at('add-exceptionInfo'), { wId: requestAt(company, '榆林东煤矿') })
  await fillRequired()
  await button('保存').click()
  await toasted('保存成功')
  await expect.element(picked('报修单')).toBeDisabled()
  await field('乳化液检测浓度').fill('4,5')
  await button('保存').click()
  await toasted('乳化液检测浓度必须是数字')
  await field('乳化液检测浓度').fill('4.5')
  await button('保存').click()
  await expect.poll(() => reports[0]!.snapshot.emulsionConcentration).toBe('4.50')
  expect(reports).toHaveLength(count + 1)
  reopen(at('add-exceptionInfo'))
  await expect.element(field('施工号')).toHaveValue('')
})

test('a correction whose answer was lost does not stay when it is taken back, and the report is submitted once', async () => {
  const company = await startApp({ as: '10008', page: at('exceptionInfo-list') })
  await button('添加').click()
  // What is typed before the right request is chosen belongs to that one.
  await choose('报修单', '双河煤矿')
  await fillRequired()
  await field('工作面：').fill('1203面')
  await choose('报修单', '榆林东煤矿')
  await expect.element(button('清空')).not.toBeInTheDocument()
  await button('保存').click()
  await toasted('保存成功')
  await field('备注').fill('更换30架')
  net.answer = loseAnswer(company, 'updateExceptionInfo')
  await button('保存').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await field('备注').fill('返厂更换密封')
  await button('提交').click()
  await toasted('还有内容没有保存')
  await button('保存').click()
  await toasted('保存成功')
  const report = newestReport(company)
  expect(report).toMatchObject({ written: { solutionRemark: '返厂更换密封' }, snapshot: { workingFace: '1203面' } })
  net.answer = loseAnswer(company, 'saveVerify')
  await button('提交').click()
  await agree('您确定提交审核吗')
  await toasted('已提交审核')
  expect(report.audStatus).toBe('M')
})

test('photos are not sent for a report without a number', async () => {
  await startApp({ as: '10008', page: at('exceptionInfo-list') })
  await button('添加').click()
  await choose('报修单', '双河煤矿')
  await fillRequired()
  await addPhotos('上传图片', 'red')
  net.answer = ({ url }) => (url.includes('insertExceptionInfo') ? Response.json({ returnCode: 0 }) : undefined)
  await button('保存').click()
  await toasted('照片没有上传')
  expect(net.sent.join()).not.toContain('doUpload')
})

test.each([
  ['add-exceptionInfo', '添加问题', '删除问题2'],
  ['add-backFactory', '添加返厂信息', '删除第2条'],
])('%s: the second tap on 删除 does not reach the next block', async (form, add, remove) => {
  await startApp({ as: '10008', page: at(form), params: { eId: 'without rows' } })
  await button(add).click()
  await button(add).click()
  const { x, y } = await placeOf(button(remove))
  for (const after of [undefined, 120]) await tap(x + 10, y + 10, after)
  expect(screen().getByRole('button', { name: /^删除/ }).elements()).toHaveLength(1)
})

test('a report leaves the list, even if the answer to its decision was lost', async () => {
  const company = await startApp({ as: '10010', page: at('auditExceptionList-manager') })
  const { createTime } = afterSale(company).reports.find((one) => one.audStatus === 'M')!
  await screen().getByText(createTime).click()
  net.answer = loseAnswer(company, 'updateAudit')
  await button('通过').click()
  await toasted('刚才的操作可能已生效')
  await button('返回').click()
  await titled('异常反馈审核列表页')
  await expect.element(screen().getByText(createTime)).not.toBeInTheDocument()
})

test('after the answer to a deletion was lost, the other shipping rows can be saved', async () => {
  const company = await startApp({ as: '10004', page: at('backFactory-list') })
  const books = afterSale(company)
  const { eId, warrantyBillId } = books.returns.find((row) => row.STATE_INSERT === 'FC')!
  books.returns.unshift({ ID: 'doomed', eId, warrantyBillId, STATE_INSERT: 'FY', FORWARDING_DESCRIPTION: '发错了' })
  openWindow(at('add-backtrans'), { eId, wId: warrantyBillId })
  await field('发运信息').nth(1).fill('先发1根')
  net.answer = loseAnswer(company, 'deleteTime')
  await button('删除第1条').click()
  await answer('是')
  await expect.element(field('发运信息').first()).toHaveValue('先发1根')
  await button('提交').click()
  await toasted('提交成功')
})

test('a return or shipping row whose answer was lost is stored once, also if it is sent again', async () => {
  const company = await startApp({ as: '10008', page: at('exceptionInfo-list') })
  const books = afterSale(company)
  const mine = new Set(books.reports.filter((one) => one.userCode === '10008').map(({ eid }) => eid))
  const { eId } = books.returns.find((row) => row.STATE_INSERT === 'FC' && mine.has(row.eId))!
  const rows = () => books.returns.filter((row) => row.eId === eId)
  const before = rows().length
  openWindow(at('add-backFactory'), { eId })
  await button('添加返厂信息').click()
  await pickToday('返厂时间')
  await field('返厂信息').last().fill('立柱1根')
  const arrives = loseAnswer(company, 'addFactoryTime')
  net.answer = async (request) => (await arrives(request)) ?? lose('getBackFactoryTimeByEId')(request)
  await button('提交').click()
  await toasted('网络连接失败')
  await field('返厂信息').last().fill('立柱2根')
  net.answer = undefined
  await button('提交').click()
  // Only now the page learns that the first row was stored.
  await toasted('内容已有变化')
  await button('提交').click()
  await titled('异常列表')
  expect(rows()).toHaveLength(before + 1)
  expect(rows().at(-1)).toMatchObject({ BACK_DESCRIPTION: '立柱2根' })

  await startApp({ as: '10004', page: at('backFactory-list'), company })
  openWindow(at('add-backtrans'), { eId })
  await button('添加发运信息').click()
  await pickToday('到厂时间')
  net.answer = loseAnswer(company, 'addFactoryTime')
  await answer('提交')
  await respond('该发运信息已保存', '确定')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  expect([...messages].join()).not.toContain('网络连接失败')
  expect(rows()).toHaveLength(before + 2)

  // Whoever tried again would delete the row that has moved up.
  net.answer = loseAnswer(company, 'deleteTime')
  await button(`删除第${before + 2}条`).click()
  await answer('是')
  await toasted('删除成功')
  expect(rows()).toHaveLength(before + 1)
})

test('the area manager corrects a report without the list of requests; a missing concentration stays empty', async () => {
  const company = await startApp({ as: '10010', page: at('auditExceptionList-manager') })
  const report = afterSale(company).reports.find((one) => one.audStatus === 'M')!
  report.snapshot.emulsionConcentration = null
  net.answer = lose('warrantyBill/getAll')
  await first().getByRole('button', { name: '修改' }).click()
  await field('合理化建议').fill('加装护套')
  await expect.element(button('提交')).not.toBeInTheDocument()
  await button('保存').click()
  await titled('异常反馈审核列表页')
  expect(report).toMatchObject({
    audStatus: 'M',
    written: { proposal: '加装护套' },
    snapshot: { emulsionConcentration: null },
  })
})

test('a date after that of the report is labelled as planned', async () => {
  const company = await startApp({ as: '10008', page: at('exceptionInfo-list') })
  reopen(at('detail-exceptionInfo'), { eid: afterSale(company).reports.find((one) => one.audStatus === 'U')!.eid })
  await expect.element(screen().getByText('预计下井时间')).toBeVisible()
})

test('the people who are shown are notified, also if the field is not touched', async () => {
  const company = await startApp({ as: '10003', page: 'count/shzlwtwh-list' })
  const problem = afterSale(company).problems[0]!
  await screen().getByText(problem.transNo).click()
  await button('查看改善详情').click()
  await screen().getByRole('radio', { name: 'A' }).click()
  await button('提交').click()
  await toasted('保存成功!')
  expect(problem).toMatchObject({ gradeInfor: 'A', pushEmp: '10007,10010' })
  await button('查看改善详情').click()
  await picked('推送人员').click()
  await page.getByRole('checkbox', { name: '周海燕' }).click()
  await page.getByRole('checkbox', { name: '陈建国' }).click()
  await answer('确定')
  await button('提交').click()
  await expect.poll(() => problem.pushEmp).toBe('10001,10010')

  net.answer = lose('getPushPeopleList')
  await button('查看改善详情').click()
  await screen().getByRole('radio', { name: 'C' }).click()
  await button('提交').click()
  await expect.poll(() => problem).toMatchObject({ gradeInfor: 'C', pushEmp: '10001,10010' })
})
