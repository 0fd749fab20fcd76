import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { residents } from '../../sandbox/shared/staff'
import { billsOf, monthsAfter } from '../../sandbox/payments/bills'
import { store } from '@/phone/store'
import { net, screen } from '../app'
import { agree, ask, button, card, field, lose, openPage, refuse, sent, shows, titled, toasted } from '../hands'
import { atCashier, confirmPayment } from './hands'

const create = 'paymentHistory/insertKrvxAppPaymentHistory'
const cell = (text: string) => button(text).click()

test('a renewal is paid once, whatever fails before the payment, and extends the lease', async () => {
  const company = await openPage({ page: 'service/cashBusiness', as: '10005', now: '2026-03-10T09:00' })
  const home = residents(company).get('10005')!
  const end = home.leaseEnd
  await cell('房租续交')
  await shows('刘大伟(档案号:SS3052)')
  await shows(monthsAfter(end, 1))
  await button('去支付').click()

  // The server has the order, but its answer is lost.
  net.answer = async (request) => {
    if (!request.url.includes(create)) return
    await company.fetch(request.clone())
    throw new TypeError('Failed to fetch')
  }
  await confirmPayment()
  await toasted('网络连接失败，请重新尝试一下')
  net.answer = undefined
  // Nobody has paid yet, so there is no question.
  await confirmPayment()
  await atCashier(company, 'cancel')
  await agree('支付失败：用户取消')
  await page.getByText('支付宝支付').click()
  net.answer = lose('alipay/pay2')
  await confirmPayment()
  await agree('获取订单信息失败！')
  net.answer = undefined
  await confirmPayment()
  await atCashier(company, 'pay')
  await agree('支付成功！')
  await titled('现金业务')
  expect(sent(create)).toHaveLength(2)
  const [bill, ...others] = billsOf(company).bills.filter((one) => one.paid === '2026-03-10')
  expect(others).toEqual([])
  expect(bill).toMatchObject({ paymentType: '2', leasetermStart: end, paymentMoney: '200' })

  await cell('房租续交')
  await toasted('上一次续租已付款，请等待宿管人员确认')
  await ask(company, '10021', 'paymentHistory/RentsConfirm', { billNo: bill!.billNo })
  expect(residents(company).get('10005')!.leaseEnd).toBe(monthsAfter(end, 1))
})

test('a card is not paid twice on a slow line, nor if the result of the payment is unknown', async () => {
  const company = await openPage({ page: 'service/cashBusiness', as: '10005', now: '2026-03-10T09:00' })
  await cell('补卡(内部员工)')
  await button('去支付').click()
  // The user goes back while the order is being created, and tries again.
  let arrive = () => {}
  net.answer = ({ url }) => (url.includes(create) ? new Promise((go) => (arrive = () => go(undefined))) : undefined)
  await confirmPayment()
  await button('返回').click()
  await button('去支付').click()
  await confirmPayment()
  arrive()
  net.answer = undefined
  await atCashier(company, 'pay', false)
  await button('返回').click()
  const unknown = '没有收到支付结果。如已付款，请先在缴费记录中核对，不要重复支付'
  await agree(unknown)

  // A new form also asks before another payment, even if the company has not yet heard of the first.
  await button('返回').click()
  await button('取消').click()
  await cell('补卡(内部员工)')
  await button('去支付').click()
  const [bill] = billsOf(company).bills
  const { paid } = bill!
  bill!.paid = undefined
  await confirmPayment()
  await refuse('提交的“补卡（内部员工）”没有收到答复，可能已经成功')
  bill!.paid = paid
  // The phone may have forgotten it, as after a logout.
  store.remove('lostChanges')
  await confirmPayment()
  await refuse('今天已支付“补卡（内部员工）”￥30，确定再支付一次？')
  expect(sent(create)).toHaveLength(1)
  await confirmPayment()
  await agree('今天已支付')
  await atCashier(company, 'pay', false)
  await button('返回').click()
  await agree(unknown)
  // This page knows the order, and finds out that it is paid.
  await confirmPayment()
  await agree('该订单已支付，无需重复付款')
  await titled('现金业务')
  expect(sent(create)).toHaveLength(2)
})

test('an empty order string is passed on to the payment channel', async () => {
  await openPage({ page: 'service/cashBusiness', as: '10005' })
  await cell('补卡(内部员工)')
  await button('去支付').click()
  net.answer = ({ url }) => (url.includes('wxpayController/appPay') ? new Response('') : undefined)
  await confirmPayment()
  await expect.element(page.getByTitle('支付', { exact: true })).toBeInTheDocument()
  await expect.element(page.getByText('正在跳转支付窗口')).not.toBeVisible()
})

test('a lease that ends on the 31st is renewed, but not for more than three months ahead, nor without a room', async () => {
  const company = await openPage({ page: 'service/cashBusiness', as: '10014', now: '2026-01-05T09:00' })
  await cell('房租续交')
  await shows('2026-01-31')
  await shows('2026-03-03')
  await button('取消').click()
  residents(company).get('10014')!.leaseEnd = '2026-04-01'
  await cell('房租续交')
  await button('去支付').click()
  await toasted('续租日期不能超过当前日期3个月')
  residents(company).delete('10014')
  await button('取消').click()
  await cell('房租续交')
  await toasted('请联系宿管人员录入信息')
})

test("when a colleague's number is corrected on a slow line, only his own data is sent", async () => {
  const company = await openPage({ page: 'service/surrender', as: '10005' })
  await cell('代交房租')
  await shows('刘大伟(10005)')
  const late: (() => void)[] = []
  net.answer = (request) => {
    if (request.url.includes('userCode=10014')) return new Promise((go) => late.push(() => go(undefined)))
  }
  await field('员工号').fill('10014')
  await field('员工号').fill('10013')
  await shows('唐**(档案号:SS1081)')
  late[0]!()
  await expect.poll(() => net.open).toBe(0)
  await field('员工号').fill('1001')
  await button('去支付').click()
  await toasted('请选择人员')
  await field('员工号').fill('10013')
  await shows('唐**')
  await button('去支付').click()
  await shows('付款人：刘大伟')
  await confirmPayment()
  await atCashier(company, 'pay')
  const rent = { userCode: '10013', userName: '唐海涛', roomNo: 'B-108', paymentMoney: '180', draweeNo: '10005' }
  expect(sent(create)).toEqual([expect.objectContaining(rent)])
  expect(billsOf(company).bills[0]).toMatchObject(rent)
})

test.each([
  ['service/xexj/employeeCardBusiness', '补卡', {}, '补卡(内部)', '30', { payType: '3', notes: '刘大伟', roomNo: '' }],
  [
    'service/xexj/wxCardBusiness',
    '补卡',
    { 卡号: 'K7', 联系电话: '13800000000' },
    '补卡（外协单位）',
    '100',
    { payType: '4', cardNo: 'K7' },
  ],
  ['service/surrender', '代补卡(外部)', { 单位: ' 矿 建 ' }, '代补卡(外部)', '30', { payType: '4', company: '矿建' }],
])('%s: %s', async (menu, entry, typed, title, money, order) => {
  await openPage({ page: menu, as: '10005' })
  await cell(entry)
  await titled(title)
  if (money === '100') await page.getByText('未丢失').click()
  if (Object.keys(typed).length) {
    await button('去支付').click()
    await toasted(menu.includes('surrender') ? '请至少填写一项有效信息' : '请添加公司名称 、卡号、联系电话')
  }
  for (const [label, text] of Object.entries(typed)) await field(label).fill(text)
  await button('去支付').click()
  await shows(`￥ ${money}`)
  await confirmPayment()
  await expect.element(page.getByTitle('支付', { exact: true })).toBeInTheDocument()
  expect(sent(create)).toEqual([expect.objectContaining({ ...order, paymentMoney: money, paymentType: '1' })])
})

test('the payment history can be filtered by kind', async () => {
  await openPage({ page: 'service/paymentHistory', as: '10014' })
  const kinds = () =>
    screen()
      .getByRole('article')
      .elements()
      .map((one) => one.querySelector('.card-title')!.textContent!.split(' ')[0])
  await expect.poll(kinds).toEqual(['车辆出入卡', '补卡（内部）', '入住押金'])
  await page.getByRole('tab', { name: '车辆卡' }).click()
  await expect.poll(kinds).toEqual(['车辆出入卡'])
  await expect.element(card('鲁K.70B3D')).toHaveTextContent('露天车位')
})

test('in the older form, a new resident chooses his first day, and pays after the approval', async () => {
  const company = await openPage({ page: 'service/paymentHistory', as: '10004', now: '2026-03-10T09:00' })
  const stay = { leasetermStart: '2026-03-18', leasetermEnd: '2026-04-18' }
  const bill = billsOf(company).add({ payType: '2', userCode: '10004', paymentMoney: '700', ...stay })
  const { bean: cdata } = await ask(company, '10004', 'paymentHistory/getEmpInfo', { userCode: '10004', payType: '2' })
  const approve = [{ EMP_NAME: '韩秀兰', AUDIT_ID: 'N' }]
  const form = { page: 'service/add-cashBusiness2', as: '10004', company, now: '2026-03-10T09:00' }
  await openPage({ ...form, params: { cdata, payType: 2, approve } })
  await field('入住开始时间').click()
  await page.getByRole('dialog').getByText('20', { exact: true }).click()
  await button('确认').click()
  await shows('2026-05-18')
  await button('保存').click()
  await toasted('保存成功！')
  expect(bill).toMatchObject({
    leasetermStart: '2026-03-20',
    leasetermEnd: '2026-05-18',
    rentDays: '59',
    paymentMoney: '893',
  })
  await openPage({ ...form, params: { cdata, payType: 2, approve: [] } })
  await button('去支付').click()
  await shows('￥ 700')
  // The amount has changed since the page was opened.
  await confirmPayment()
  await toasted('金额已有变化')
})
