import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { Company } from '../../sandbox/company'
import { billsOf } from '../../sandbox/payments/bills'
import { residents } from '../../sandbox/shared/staff'
import { net } from '../app'
import { agree, button, choose, field, loseAnswer, openPage, row, sent, shows, tick, titled, toasted } from '../hands'
import { atCashier, confirmPayment } from './hands'

const select = (text: string) => row(text).getByRole('radio').click()

/** Pays the deposit of a new resident, as from the page `/sandbox`. */
async function payDeposit(company: Company, billNo: string) {
  const body = new URLSearchParams({ billNo })
  const led = await company.fetch(new Request('http://x/sandbox/check-in/pay', { method: 'POST', body }))
  await company.fetch(new Request(`http://x${led.headers.get('location')}&act=pay`))
}

test('the office confirms a new resident, and assigns the chosen bed', async () => {
  const company = await openPage({ page: 'service/checkInTable', as: '10021' })
  await button('去确认').click()
  await toasted('请选择一行信息')
  await select('贺佳')
  await button('去确认').click()
  await shows('贺佳(12014)')
  await button('确认').click()
  await expect.element(row('贺佳')).not.toBeInTheDocument()
  const [order] = sent('paymentHistory/insertKrvxAppPaymentHistory')
  expect(order).toMatchObject({ payType: '2', paymentMoney: '700', draweeNo: '12014', deptNote: '采购部(1070)' })

  await openPage({ page: 'service/checkInRegister', as: '10021', company })
  await select('贺佳')
  await shows('贺佳 700元 未支付')
  await button('去确认').click()
  await toasted('尚未支付，不能登记')
  await payDeposit(company, order!.billNo!)
  await button('去确认').click()
  await titled('入住登记')

  const pickBed = async (search: string, at = 0) => {
    await field('房间号-床位号').click()
    if (search) await page.getByPlaceholder('搜索').fill(search)
    await page.getByRole('option').nth(at).click()
  }
  await pickBed('A101/')
  // After the choice is undone, no bed is sent.
  await pickBed('')
  await button('确认').click()
  await toasted('请选择房间号-床位号')
  await pickBed('B-101/')
  const taken = { ...residents(company).get('10005')!, roomNo: 'B-101', bedNo: '1' }
  residents(company).set('12004', taken)
  await button('确认').click()
  await toasted('B-101-1已有人入住')
  await shows('不在可选项中，请重新选择')
  await pickBed('B-101/')
  await button('确认').click()
  await titled('新入住申请登记')
  await expect.element(row('贺佳')).not.toBeInTheDocument()
  const beds = sent('paymentHistory/insertDormRegister').map(({ roomno, bednumber }) => `${roomno}/${bednumber}`)
  expect(beds).toEqual(['/', 'B-101/1', 'B-101/2'])
  expect(residents(company).get('12014')).toMatchObject({ roomNo: 'B-101', bedNo: '2' })
})

const bed = async () => {
  await field('房间号-床位号').click()
  await page.getByRole('option').nth(1).click()
}
test.for([
  ['service/checkInTable', '10021', '贺佳', '去确认', '新入住确认', 'insertKrvxAppPaymentHistory'],
  ['service/checkInRegister', '10021', '方雨晴', '去确认', '入住登记', 'insertDormRegister', bed],
  ['service/crksq-query', '10022', '董庆生', '确认', '车辆出入卡车位确认', 'updatecrkcw'],
] as const)('%s: after a lost answer, an office does not decide again', async (office) => {
  const [path, as, name, go, title, action, prepare] = office
  const company = await openPage({ page: path, as })
  await select(name)
  await button(go).click()
  await titled(title)
  await prepare?.()
  net.answer = loseAnswer(company, action)
  await button('确认').click()
  await button('刚才的操作可能已生效，点击返回列表').click()
  await expect.element(row(name)).not.toBeInTheDocument()
  expect(sent(`paymentHistory/${action}`)).toHaveLength(1)
})

test('several renewals are confirmed at once, and none a second time', async () => {
  const company = await openPage({ page: 'service/rentsConfirm', as: '10021' })
  const due = billsOf(company).bills.filter((bill) => bill.payType === '1' && !bill.confirmed)
  const numberOf = (name: string) => due.find((bill) => bill.userName === name)!.billNo
  for (const names of [['田志刚', '冯立军'], ['吴国栋']]) {
    for (const name of names) await tick(name)
    await button('确认续租').click()
    await agree('是否确认')
    await toasted('信息确认成功！')
    await expect.element(row(names[0]!)).not.toBeInTheDocument()
  }
  expect(sent('paymentHistory/RentsConfirm').map(({ billNo }) => billNo)).toEqual([
    `${numberOf('田志刚')},${numberOf('冯立军')}`,
    numberOf('吴国栋'),
  ])
  expect(residents(company).get('10011')!.leaseEnd).toBe(due.find((one) => one.userCode === '10011')!.leasetermEnd)
})

test('a vehicle card is applied for, gets its parking space and is paid', async () => {
  const company = await openPage({ page: 'service/xexj/carBusiness', as: '10005' })
  await button('申请').click()
  await shows('刘大伟(10005)')
  await shows('9901**********')
  await field('手机号：').fill('138 0001 0005')
  await field('品牌和车型：').fill('两厢轿车')
  await button('提交').click()
  await toasted('请输入车牌号！')
  await field('车牌号：').click()
  await userEvent.keyboard('{End}b{Backspace}')
  await expect.element(field('车牌号：')).toHaveValue('鲁B.')
  await userEvent.keyboard('{Backspace}a')
  await expect.element(field('车牌号：')).toHaveValue('鲁A.')
  await userEvent.keyboard('12b345')
  await expect.element(field('车牌号：')).toHaveValue('鲁A.12B34')
  await button('提交').click()
  await agree('出入卡申请提交成功!')
  await button('支付押金').click()
  await agree('没有可以支付的车辆出入卡信息!')

  await openPage({ page: 'service/crksq-query', as: '10022', company })
  await select('董庆生')
  await button('确认').click()
  await shows('鲁K.D1234')
  await button('驳回').click()
  await toasted('驳回成功')
  await select('刘大伟')
  await button('确认').click()
  await shows('鲁A.12B34')
  await choose('押金类型：', '地下车位')
  await shows('200')
  await button('确认').click()
  await toasted('添加车位成功')
  await expect.element(row('刘大伟')).not.toBeInTheDocument()

  await openPage({ page: 'service/xexj/carBusiness', as: '10005', company })
  await button('申请').click()
  await agree('您的车辆出入卡申请正在办理')
  await button('支付押金').click()
  await shows('地下停车场')
  await button('付款').click()
  await shows('￥ 200')
  await confirmPayment()
  await atCashier(company, 'pay')
  await agree('支付成功！')
  await titled('车辆出入卡业务')
  expect(net.sent.filter((one) => one.includes('insertKrvxAppPaymentHistory'))).toEqual([])
  expect(billsOf(company).bills.find((bill) => bill.carno === '鲁A.12B34')).toMatchObject({
    qty: '2',
    paid: expect.any(String),
  })
})
