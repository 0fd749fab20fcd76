import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { toProducePage } from '@/core/push/routing'
import { store } from '@/phone/store'
import { special } from '../../sandbox/equipment/machines'
import { equipment } from '../../sandbox/equipment/records'
import { proposals } from '../../sandbox/equipment/tester'
import { net, screen, signIn, startApp } from '../app'
import { holdCode } from '../camera'
import { placeOf, tap } from '../finger'
import { agree, ask, button, card, leave, lose, loseNext, shows, toasted } from '../hands'
import { radio, requests, takePhoto, typeMachine, widthOf } from './shop'

const checkPage = { page: 'service/equipment/check/check_point', as: '10005' }
async function describeFault(item: string, mode: string, text: string) {
  await radio(mode, card(item)).click()
  await radio('机械', card(item)).click()
  await card(item).getByLabelText('异常情况').fill(text)
}

test('an exception whose answer is lost is filed once, with the photo of its position', async () => {
  const company = await startApp({ ...checkPage, page: 'service/equipment/check/czg-check' })
  const { checks, exceptions } = equipment(company)
  const before = exceptions.length
  await button('点检').click()
  await holdCode('ZJ-0407')
  await button('扫码').click()
  await shows('当前点检1/6')
  expect(store.get('machineId')).toBeFalsy()
  await expect.element(card('油位')).not.toBeInTheDocument()
  await takePhoto('拍摄图片')

  let lost = loseNext('insertCheckedResult')
  await radio('正常', card('油位')).click()
  await lost()
  await expect.element(radio('正常', card('油位'))).not.toBeChecked()
  await radio('正常', card('油位')).click()
  await shows('当前点检:2/6')
  await expect.element(radio('异常', card('油位'))).toBeDisabled()

  await radio('异常', card('油路')).click()
  await button('提交').click()
  await agree('请选择处理方式')
  await describeFault('油路', '自行处理', '接头渗油')
  lost = loseNext('insertCheckedResult')
  await button('提交').click()
  await lost()
  await shows('本项结果还没有送达')
  await button('提交').click()
  await agree('点检异常提交成功！')
  await shows('当前点检:3/6')
  await radio('正常', card('油液')).click()
  await shows('操作面板')

  expect([requests('insertProductExceptionItem').length, exceptions.length - before]).toEqual([1, 1])
  const { id, answers } = checks.find((one) => one.machineId === 'ZJ-0407')!
  expect(Object.values(answers)).toMatchObject([
    { equipmentStatus: 1 },
    { equipmentStatus: 2, exceptionId: exceptions[0]!.id },
    { equipmentStatus: 1 },
  ])
  for (const { checkPic } of Object.values(answers)) expect(await widthOf(checkPic)).toBe(720)
  toProducePage({ proType: 'produce', type: 6, objId: id })
  await shows('异常：接头渗油')
  await screen().getByText('点检部位:润滑系统').nth(1).click()
  await expect.element(screen().getByAltText('点检图片1')).toBeVisible()
})

test('a check that is left after a fault was filed is resumed and ended, and files it once', async () => {
  const company = await startApp({ ...checkPage, page: 'service/equipment/check/czg-check' })
  const { checks, repairs } = equipment(company)
  const before = repairs.length
  const check = checks.find((one) => one.machineId === 'ZJ-0407')!
  const normal = { equipmentStatus: 1 }
  Object.assign(check, { checkStatus: 2, answers: { 1: normal, 2: normal, 3: normal } })
  await button('点检').click()
  await typeMachine('ZJ-0407', '点检开始')
  await radio('异常', card('急停')).click()
  await radio('异常', card('指示灯')).click()
  await expect.element(card('急停').getByRole('button', { name: '添加照片' })).toBeVisible()
  await expect.element(card('指示灯').getByRole('button', { name: '添加照片' })).toBeVisible()
  await describeFault('急停', '维修处理', '按下后不复位')
  let lost = loseNext('insertCheckedResult')
  await card('急停').getByRole('button', { name: '提交' }).click()
  await lost()
  await shows('本项结果还没有送达')
  await button('返回').click()

  await button('点检').click()
  await card('ZJ-0407').getByRole('button').click()
  await shows('当前点检4/6')
  await expect.element(card('急停').getByLabelText('异常情况')).toHaveValue('按下后不复位')
  await button('提交').click()
  await agree('报修已提交！')
  await radio('正常', card('指示灯')).click()
  await shows('当前点检:6/6')
  lost = loseNext('updateProductCheckRecord')
  await radio('正常', card('按键')).click()
  await lost()
  await button('结束点检').click()
  await shows('点检结束，请开始工作')

  expect([requests('saveRepair').length, repairs.length - before]).toEqual([1, 1])
  expect(check.checkStatus).toBe(3)
  const answers = Object.values(check.answers)
  expect(answers.map((one) => one.equipmentStatus)).toEqual([1, 1, 1, 3, 1, 1])
  expect(answers.some((one) => one.checkPic || one.exceptionId)).toBe(false)
  expect(store.get('checkFiled')).toBeFalsy()
})

test('after the last answer nobody is asked about its photo, also if the check has not ended', async () => {
  const company = await startApp({ ...checkPage, page: 'service/equipment/check/czg-check' })
  const check = equipment(company).checks.find((one) => one.machineId === 'ZJ-0407')!
  const normal = { equipmentStatus: 1 }
  Object.assign(check, { checkStatus: 2, answers: { 1: normal, 2: normal, 3: normal, 4: normal, 5: normal } })
  await button('点检').click()
  await typeMachine('ZJ-0407', '点检开始')
  await radio('异常', card('按键')).click()
  await takePhoto('拍摄图片')
  await describeFault('按键', '维修处理', '按下后不复位')
  const lost = loseNext('updateProductCheckRecord')
  await button('提交').click()
  await lost()
  await agree('报修已提交！')
  await button('返回').click()
  await expect.element(button('结束点检')).not.toBeInTheDocument()
})

test.each([
  ['维修处理', 'saveRepair', 'repairs', 3],
  ['自行处理', 'insertProductExceptionItem', 'exceptions', 2],
] as const)('a fault for %s is found after a lost answer, also after midnight', async (mode, action, list, status) => {
  const company = await startApp({ ...checkPage, page: 'service/equipment/check/czg-check', now: '2026-03-10T23:50' })
  const { checks, [list]: filed } = equipment(company)
  const before = filed.length
  await button('点检').click()
  await typeMachine('ZJ-0407', '点检开始')
  await takePhoto('拍摄图片')
  await radio('异常', card('油路')).click()
  await describeFault('油路', mode, '渗油')
  const lost = loseNext(action, company)
  await button('提交').click()
  await lost()
  await toasted('网络连接失败')

  await leave('照片')
  vi.setSystemTime('2026-03-11T00:10')
  await button('点检').click()
  await typeMachine('ZJ-0407', '点检开始')
  await takePhoto('拍摄图片')
  await card('油路').getByLabelText('异常情况').fill('接头渗油')
  await button('提交').click()
  await agree('上一次提交已经保存，以当时的内容为准')
  expect([requests(action).length, filed.length - before]).toEqual([1, 1])
  const { answers } = checks.find((one) => one.machineId === 'ZJ-0407')!
  expect(Object.values(answers).map(({ equipmentStatus }) => equipmentStatus)).toEqual([status])
})

test('a fault that one employee has left unanswered does not stand in the form of the next one', async () => {
  const company = await startApp({ ...checkPage, page: 'service/equipment/check/czg-check' })
  await button('点检').click()
  await typeMachine('ZJ-0407', '点检开始')
  await takePhoto('拍摄图片')
  await radio('异常', card('油路')).click()
  await describeFault('油路', '维修处理', '渗油')
  const lost = loseNext('saveRepair', company)
  await button('提交').click()
  await lost()
  await toasted('网络连接失败')
  await leave('照片')

  signIn(company, '10014')
  await button('点检').click()
  await typeMachine('ZJ-0407', '点检开始')
  await takePhoto('拍摄图片')
  await expect.element(radio('异常', card('油路'))).not.toBeChecked()

  signIn(company, '10005')
  await leave('照片')
  await button('点检').click()
  await typeMachine('ZJ-0407', '点检开始')
  await takePhoto('拍摄图片')
  await expect.element(card('油路').getByLabelText('异常情况')).toHaveValue('渗油')
})

test('a fault that did not arrive is filed, though a handled one had the same text', async () => {
  const company = await startApp({ ...checkPage, page: 'service/equipment/check/czg-check' })
  const { exceptions } = equipment(company)
  Object.assign(exceptions[0]!, { machineId: 'ZJ-0407', exceptionContent: '渗油', itemStatus: 1 })
  const before = exceptions.length
  await button('点检').click()
  await typeMachine('ZJ-0407', '点检开始')
  await takePhoto('拍摄图片')
  await radio('异常', card('油路')).click()
  await describeFault('油路', '自行处理', '渗油')
  net.answer = lose('insertProductExceptionItem')
  await button('提交').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('提交').click()
  await agree('点检异常提交成功！')
  expect(exceptions.length - before).toBe(1)
})

test('after a refused start another number can be typed, and a half-done check goes on', async () => {
  await startApp(checkPage)
  await button('点检开始').click()
  await agree('请输入设备资产号！')
  await expect.element(card('ZJ-0407')).toBeVisible()
  for (const [machineId, text] of [
    ['XX-1', '设备不存在，请联系管理员!'],
    [special.noWorkArea, '该设备没有所属工区'],
    [special.noCheck, '设备不需要点检!'],
  ] as const) {
    await typeMachine(machineId, '点检开始')
    await toasted(text)
  }
  await typeMachine(special.halfChecked, '点检开始')
  await shows('当前点检3/6')
  await takePhoto('拍摄图片')
  await expect.element(radio('正常', card('油路'))).toBeChecked()
  await expect.element(radio('正常', card('油路'))).toBeDisabled()
  net.answer = () => Response.json({ returnCode: 1, returnMessage: '登录已超时' })
  await radio('正常', card('油液')).click()
  await toasted('登录已超时')
  await shows('当前点检3/6')
})

/** Opens the page with a machine whose first items are answered, and returns the function that counts all answers. */
async function checked(items: number) {
  const company = await startApp(checkPage)
  const { answers } = equipment(company).checks.find((one) => one.machineId === special.manyItems)!
  for (let id = 1; id <= items; id++) answers[id] = { equipmentStatus: 1 }
  return () => Object.keys(answers).length
}
const later = (time: number) => vi.mocked(performance.now).mockReturnValue(performance.now() + time)

test('after a slow answer, an impatient tap answers no item of the next position; one that has read it does', async () => {
  const answers = await checked(5)
  await typeMachine(special.manyItems, '点检开始')
  const { x, y } = await placeOf(radio('正常', card('按键')))
  net.answer = ({ url }) => void (url.includes('insertCheckedResult') && later(900))
  await tap(x + 20, y + 20)
  await shows('主轴箱')
  expect(document.elementFromPoint(x + 20, y + 20)).toBe(radio('正常', card('变速')).element())
  await tap(x + 20, y + 20, 1000)
  await expect.element(radio('正常', card('变速'))).not.toBeChecked()
  expect(answers()).toBe(6)
  await tap(x + 20, y + 20, 1100)
  await expect.poll(answers).toBe(7)
})

test('an impatient tap on a machine answers no item of the check that it resumes', async () => {
  const answers = await checked(3)
  const { x, y } = await placeOf(card(special.manyItems))
  await tap(x + 60, y + 40)
  await shows('操作面板')
  expect(document.elementFromPoint(x + 60, y + 40)).toBe(radio('正常', card('指示灯')).element())
  await tap(x + 60, y + 40, 900)
  await toasted('内容刚刚显示')
  expect(answers()).toBe(3)
})

test('an item that was tapped during a slow answer takes the next tap at once', async () => {
  const answers = await checked(3)
  await typeMachine(special.manyItems, '点检开始')
  const [first, next] = [await placeOf(radio('正常', card('急停'))), await placeOf(radio('正常', card('指示灯')))]
  const slow = Promise.withResolvers<undefined>()
  net.answer = ({ url }) => (url.includes('insertCheckedResult') ? slow.promise : undefined)
  await tap(first.x + 20, first.y + 20)
  await tap(next.x + 20, next.y + 20, 500)
  slow.resolve(undefined)
  await shows('当前点检:5/')
  await tap(next.x + 20, next.y + 20, 300)
  await expect.poll(answers).toBe(5)
})

test('the form of an exception scrolls into view, also below the last item', async () => {
  await startApp(checkPage)
  await typeMachine('ZJ-0407', '点检开始')
  await takePhoto('拍摄图片')
  await radio('异常', card('油液')).click()
  await expect.element(button('提交')).toBeInViewport()
})

test('a resumed check without open items sends its end', async () => {
  const company = await startApp(checkPage)
  const done = equipment(company).checks.find((one) => one.checkStatus === 3)!
  done.checkStatus = 2
  await typeMachine(done.machineId, '点检开始')
  await shows('点检结束，请开始工作')
  await shows(done.machineId)
  expect(done.checkStatus).toBe(3)
})

test('the head of the department says why a machine was not checked; others only read it', async () => {
  const company = await startApp({ page: 'service/equipment/check/czg-check-list', as: '10007' })
  await screen().getByRole('tab', { name: '未点检' }).click()
  await typeMachine('ZJ-0407', '扫描查询')
  await expect.element(card('ZJ-0369')).not.toBeInTheDocument()
  await card('ZJ-0407').first().getByRole('button').click()
  await screen().getByLabelText('未点检原因').click()
  await page.getByRole('dialog').getByRole('textbox').fill('停机待料')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await toasted('已提交')
  const { id, uncheckedReason } = equipment(company).checks.find((one) => one.machineId === 'ZJ-0407')!
  expect(uncheckedReason).toBe('停机待料')
  // An operator has no role, and the server may refuse to tell it.
  const answer = ({ url }: Request) => (url.includes('getEmployee') ? Response.json({ returnCode: 1 }) : undefined)
  await startApp({ page: 'service/equipment/check/detail', params: { recordId: id }, as: '10005', company, answer })
  await shows('停机待料')
  const byOperator = await ask(company, '10005', 'product/checkrecord/updateProductCheckRecord', {
    id,
    uncheckedReason,
  })
  expect(byOperator.returnCode).toBe(1)
})

test('督办 reaches the operator of the machine, or says that there is none', async () => {
  const company = await startApp({ page: 'service/equipment/check/excep-check-list', as: '10016' })
  await card('ZJ-0407').first().getByRole('button', { name: '督办' }).click()
  await toasted('督办消息已发送')
  expect(equipment(company).messages[0]).toMatchObject({ recepeEmp: '10005', type: 0, msgTitle: '点检督办' })
  await card(special.noCarer).first().getByRole('button', { name: '督办' }).click()
  await toasted('此设备还没有人负责！')
})

test('push messages open the records that the sandbox proposes', async () => {
  const company = await startApp({ page: 'service/equipment/check/czg-check', as: '10016' })
  const ids = proposals(company)
  const texts = { 0: '点检部位:', 1: '反馈提交时间', 3: '保养部位：', 4: '保养内容：', 5: '申请理由', 6: '已点检' }
  for (const [type, text] of Object.entries(texts)) {
    toProducePage({ proType: 'produce', type: +type, objId: ids[+type] })
    await shows(text)
  }
})
