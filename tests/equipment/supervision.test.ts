import { expect, test } from 'vitest'
import { month } from '@/core/clock'
import { topWindow } from '@/phone/windows'
import { special } from '../../sandbox/equipment/machines'
import { equipment } from '../../sandbox/equipment/records'
import { net, screen, startApp } from '../app'
import { ask, button, card, choose, loseNext, shows, toasted } from '../hands'
import { requests } from './shop'

const at = (path: string) => `service/equipment/${path}`
const firstCard = () => screen().getByRole('article').first().getByRole('button').first()

test.each([
  ['uncheck-list', '10005', 'check/detail', 'recordId'],
  ['inspec-list', '10005', 'inspection/op_detail', 'id'],
  ['inspec-list', '10014', 'inspection/detail', 'id'],
  ['precise-plan', '10014', 'maintenance/plan-detail-list', 'planId'],
  ['period-plan', '10014', 'maintenance/period-plan-detail-list', 'planId'],
  ['shift-list', '10014', 'message/message-shift-list', ''],
])('a message of %s takes %s to %s', async (list, as, path, parameter) => {
  const company = await startApp({ page: at(`message/message-${list}`), as })
  await expect.element(firstCard()).toBeVisible()
  const { messages } = equipment(company)
  for (const message of messages) message.status = 1
  await firstCard().click()
  await expect.poll(() => messages.filter((one) => one.status === 2).length).toBe(1)
  const { objId } = messages.find((one) => one.status === 2)!
  expect([topWindow()!.path, topWindow()!.params[parameter]]).toEqual([at(path), parameter ? objId : undefined])
})

test('the message centre counts unread messages by type, and the service tab all of them', async () => {
  const company = await startApp({ page: at('message/my-message-list'), as: '10017' })
  const unread = equipment(company).messages.filter((one) => one.recepeEmp === '10017' && one.status === 1)
  await expect.element(screen()).toHaveTextContent(`点检信息巡检信息${unread.length}报修信息定期保养信息`)
  const badge = await ask(company, '10017', 'app/push/getuNNumByEmpAndCodeService', { empNo: '10017' })
  expect(badge.object.COUNT).toBe(unread.length)
  for (const message of unread) message.status = 2
  await expect.element(screen()).toHaveTextContent('巡检信息报修信息')
})

test('the service tab counts anew when the centre is left', async () => {
  const company = await startApp({ page: 'main', as: '10017' })
  await button('业务').click()
  const cell = screen().getByRole('button', { name: '我的消息' })
  await expect.element(cell).toHaveTextContent(/\d/)
  await cell.click()
  await shows('报修信息')
  for (const message of equipment(company).messages) message.status = 2
  await button('返回').click()
  await expect.element(cell).not.toHaveTextContent(/\d/)
})

test('the push switch shows what the server has, after a refusal and after a lost answer', async () => {
  const company = await startApp({ page: at('message/message-config'), as: '10005' })
  const push = screen().getByRole('checkbox', { name: '是否接受消息推送' })
  await expect.element(push).toBeChecked()
  await push.click()
  await toasted('消息推送已关闭')
  expect([...equipment(company).noPush]).toEqual(['10005'])
  net.answer = () => Response.json({ returnCode: 1, returnMessage: '登录已超时' })
  await push.click()
  await toasted('登录已超时')
  await expect.element(push).not.toBeChecked()
  loseNext('noPush', company)
  await push.click()
  await toasted('网络连接失败')
  await expect.element(push).toBeChecked()
})

test('a notice is read from the board', async () => {
  await startApp({ page: at('notice/notice-list'), params: { title: '设备通知' }, as: '10005' })
  await shows('设备通知')
  await card('停电检修').click()
  await shows('请提前备份数控程序')
})

/** Opens a chart and records its requests for statistics. */
async function openChart(name: string, as: string) {
  const asked: string[] = []
  const answer = async (request: Request) =>
    void (request.url.includes('Statistics') && asked.push(await request.text()))
  await startApp({ page: at(`count/${name}`), as, answer })
  return asked
}

test('a chart shows the figures that the role may see', async () => {
  let asked = await openChart('check-data', '10016')
  await expect.poll(() => asked).toEqual(['factoryId=1040&workId=104001'])
  await expect.element(button('筛选')).not.toBeInTheDocument()

  asked = await openChart('precise-maint', '10007')
  await button('筛选').click()
  await choose('工区', '镗铣工区')
  await expect.element(screen().getByLabelText('部门')).not.toBeInTheDocument()
  await screen().getByLabelText('资产号').fill('ZJ-0407')
  const { answer } = net
  const lost = loseNext('maintStatistics')
  await button('查询').click()
  await lost()
  net.answer = answer
  await button('这是之前的结果，点击再试一次').click()
  await shows('无数据可查询')
  await button('已筛选').click()
  await button('重置').click()
  await shows('整改率')
  const all = 'type=1&factoryId=1040&workId=&machineId='
  expect(asked).toEqual([all, 'type=1&factoryId=1040&workId=104002&machineId=ZJ-0407', all])

  asked = await openChart('repair-data', '10005')
  await expect.poll(() => [requests('getEmployee').length, net.open]).toEqual([1, 0])
  await expect.element(screen().getByRole('status')).not.toBeInTheDocument()
  expect([asked, screen().getByRole('main').element().textContent]).toEqual([[], '无数据可查询'])
})

test('a wide chart scrolls beneath its legend', async () => {
  await openChart('repair-data', '10018')
  await expect.poll(() => document.querySelector('.chart canvas')).toBeTruthy()
  const frame = document.querySelector('.chart-frame')!
  frame.scrollLeft = 10_000
  expect(frame.scrollLeft).toBeGreaterThan(0)
  await expect.element(screen().getByText('已完成')).toBeInViewport()
})

test('open work is narrowed to a work area, urged and opened', async () => {
  const company = await startApp({ page: at('count/data-list'), as: '10016' })
  await button('巡检查询').click()
  await card(special.noCarer).first().getByRole('button', { name: '督办' }).click()
  await toasted('此设备还没有人负责！')
  await button('筛选').click()
  await choose('部门', '机加工车间')
  await choose('工区', '数控工区')
  await button('查询').click()
  await expect.element(card(special.noCarer)).not.toBeInTheDocument()
  await expect.element(card('待确认').getByRole('button', { name: '督办' })).not.toBeInTheDocument()
  await card('待确认').first().click()
  await button('已完成').click()
  // The list starts over, without its filter.
  await expect.element(button('筛选')).toBeVisible()
  await expect.element(card(special.noCarer).first()).toBeVisible()
  await button('返回').click()

  await button('点检查询').click()
  await button('督办').first().click()
  await toasted('督办消息已发送')
  expect(equipment(company).messages[0]).toMatchObject({ recepeEmp: '10005', msgTitle: '点检督办' })
  await button('返回').click()
  await button('计划保养查询').click()
  await firstCard().click()
  await shows('保养部位：主轴')
})

test('the ranking has several pages, and a month is sent as its first day', async () => {
  await startApp({ page: at('count/inspection-top'), as: '10018' })
  await expect.poll(() => requests('pageNumber=2')).toHaveLength(1)
  await button('筛选').click()
  await screen().getByLabelText('巡检月').first().click()
  await button('确认').click()
  await button('查询').click()
  await expect.poll(() => requests(`createDate=${month()}-01&pageNumber=1`)).toHaveLength(1)
})
