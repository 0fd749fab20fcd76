import { expect, test } from 'vitest'
import type { Company } from '../../sandbox/company'
import { billsOf } from '../../sandbox/payments/bills'
import { residents, staffOf } from '../../sandbox/shared/staff'
import { net } from '../app'
import { agree, ask, button, field, loseAnswer, openPage, row, sent, sheet, shows, titled, toasted } from '../hands'

const { idNumber, bank } = staffOf('10005')
const now = '2026-03-10T09:00'
const apply = 'refundHistory/insertKrvxAppRefundHistory'

/** An office confirms the refund of an employee. */
async function confirmRefund(company: Company, as: string, page: string, name: string, question: string) {
  await openPage({ page: `service/${page}`, as, company, now })
  await row(name).getByRole('radio').click()
  await button('确认').click()
  await titled('退款确认详情')
  await button('确认').click()
  await agree(question)
  await expect.element(row(name)).not.toBeInTheDocument()
}

test('the refund of a card is confirmed by the card office, then by finance', async () => {
  const company = await openPage({ page: 'service/refundAll', as: '10005', now })
  await button('补卡退款').click()
  await shows(bank!.cardNo)
  await field('联系电话').fill('1380001000')
  await button('确认').click()
  await agree('请填写正确手机号')
  await field('联系电话').fill('13800010005')
  net.answer = loseAnswer(company, apply)
  await button('确认').click()
  await agree(`请确认银行卡号${bank!.cardNo}`)
  await toasted('刚才的操作可能已生效')
  net.answer = undefined
  const card = billsOf(company).bills.find((bill) => bill.userCode === '10005' && bill.payType === '3')!
  const [form] = sent(apply)
  expect(form).toMatchObject({
    userCode: '10005',
    userName: '刘大伟',
    deptName: '机加工车间',
    deptCode: '1040',
    paymentId: card.billNo,
    refundType: '2',
    operation: '10005',
    bank: card.paymentType,
    refundAmount: '30',
    orderNubmer: bank!.cardNo,
    idNumber,
    checkIn: card.paid,
    telephone: '13800010005',
  })
  expect(await ask(company, '10005', apply, form)).toMatchObject({ returnCode: 1 })
  expect(await ask(company, '10005', 'refundHistory/getBKRefund', { userCode: '10005' })).toMatchObject({
    returnCode: 1,
  })

  await confirmRefund(company, '10022', 'XXZX-BKRefundTable', '刘大伟', '确认后将发送给财务审批,是否确认?')
  expect(card.refunded).toBeUndefined()
  await confirmRefund(company, '10002', 'BKRefundTable', '刘大伟', '确认退款？')
  expect(card.refunded).toBe('2026-03-10')
  expect(await ask(company, '10005', 'refundHistory/getBKRefund', { userCode: '10005' })).toMatchObject({
    returnCode: 1,
  })
})

test('a resident who moves out gets his deposit back, and his bed is free', async () => {
  const company = await openPage({ page: 'service/checkout', as: '10005', now })
  await field('联系电话').fill('13800010005')
  await field('退宿原因').fill('买房')
  await button('确认').click()
  await agree('请确认银行卡号')
  await toasted('申请成功')
  expect(sent(apply)[0]).toMatchObject({
    refundType: '1',
    refundAmount: '500',
    checkOutTime: '2026-03-10',
    refundReason: '买房',
  })
  await confirmRefund(company, '10021', 'checkoutTable', '刘大伟', '确认退款？')
  expect(residents(company).has('10005')).toBe(false)
  const { beans } = await ask(company, '10021', 'paymentHistory/selectInfo')
  expect(beans).toContainEqual({ roomBed: 'A305-2', ROOMNO: 'A305', BEDNUMBER: '2' })
})

test('a deposit is refunded to the bank card within days, and only once', async () => {
  const company = await openPage({ page: 'service/xexj/refund-dormXj', as: '10014', now })
  await shows('990100******')
  await button('确认').click()
  await agree('请确认银行卡号')
  await toasted('申请成功')
  const home = residents(company).get('10014')!
  expect(sent('refundHistory/insertSxyjAudit')[0]).toMatchObject({
    refundType: '4',
    refundAmount: '500',
    roomNo: home.roomNo,
    bednumber: home.bedNo,
    checkIn: home.since,
    beFrom: '公司宿舍',
    deptCode: '1040',
    bank: staffOf('10014').bank!.branch,
  })
  await openPage({ page: 'service/refundAll', as: '10014', company, now })
  await button('宿舍押金退至银行卡').click()
  await agree('已申请退款，请勿重试')
  await openPage({ page: 'service/tkcxByBank', as: '10014', company, now })
  await shows('已申请，等待审核')
  company.setClock(new Date('2026-03-14T09:00'))
  await openPage({ page: 'service/tkcxByBank', as: '10014', company, now })
  await shows('已退款至银行卡')
  expect(residents(company).has('10014')).toBe(false)
})

test('after a lost answer, the page finds out that the refund was applied for', async () => {
  const company = await openPage({ page: 'service/refundAll', as: '10014', now })
  await button('宿舍押金退至银行卡').click()
  await shows('990100******')
  const action = 'refundHistory/insertSxyjAudit'
  net.answer = loseAnswer(company, action)
  await button('确认').click()
  await agree('请确认银行卡号')
  await shows('刚才的操作可能已生效')
  await expect.element(button('确认')).not.toBeInTheDocument()
  expect(sent(action)).toHaveLength(1)
})

test('a missing deposit or bank card is not shown as a failure', async () => {
  const company = await openPage({ page: 'service/tkcxByBank', as: '10004' })
  await shows('没有退至银行卡的押金退款')
  await openPage({ page: 'service/sxtkByBank', as: '10004', company })
  await shows('没有可退款信息')
  await expect.element(button('确认')).not.toBeInTheDocument()
  await openPage({ page: 'service/BKRefund', as: '10004', company })
  await agree('请联系劳资员添加银行卡信息')
})

test("a colleague's refund contains only his own data, which not everybody can see", async () => {
  const company = await openPage({ page: 'service/checkoutRep', as: '10021', now })
  await field('员工号').fill('10005')
  await shows('刘大伟(10005)')
  await field('联系电话').fill('13800010005')
  await field('退宿原因').fill('买房')
  await field('退宿时间').click()
  await sheet('退宿时间').getByText('12', { exact: true }).last().click()
  await sheet('退宿时间').getByRole('button', { name: '确认' }).click()
  await expect.element(field('退宿时间')).toHaveValue('2026-03-12')
  await field('员工号').fill('1001')
  await shows('没有可退款信息或已在审批中')
  await button('确认').click()
  await agree('请先确认员工号！')
  // What is typed while a colleague is looked up stays for him, but not for the next.
  let arrive = () => {}
  net.answer = ({ url }) =>
    url.includes('userCode=') ? new Promise((go) => (arrive = () => go(undefined))) : undefined
  await field('员工号').fill('10005')
  await field('联系电话').fill('13800010005')
  await field('员工号').fill('10014')
  await expect.element(field('联系电话')).toHaveValue('')
  await field('联系电话').fill('1380001001')
  arrive()
  net.answer = undefined
  await shows('马建军(10014)')
  await expect.element(field('联系电话')).toHaveValue('1380001001')
  await expect.element(field('退宿原因')).toHaveValue('')
  await button('确认').click()
  await agree('请填写正确手机号')
  await field('联系电话').fill('13800010014')
  await button('确认').click()
  await agree(`请确认银行卡号${staffOf('10014').bank!.cardNo}`)
  await toasted('申请成功')
  const mine = { userCode: '10014', userName: '马建军', idNumber: staffOf('10014').idNumber, operation: '10021' }
  expect(sent(apply)).toEqual([expect.objectContaining({ ...mine, checkOutTime: '2026-03-10' })])

  // Everybody can open the form, but only finds colleagues for whom he has paid.
  const lookUp = (as: string) => ask(company, as, 'refundHistory/getBKRefund', { userCode: '10014' })
  expect(await lookUp('10005')).toMatchObject({ returnCode: 1 })
  billsOf(company).bills.find((bill) => bill.userCode === '10014' && bill.payType === '3')!.draweeNo = '10005'
  expect(await lookUp('10005')).toMatchObject({ object: { userName: '马建军' } })
})

test('after a lost answer, a refund is neither applied for nor confirmed twice', async () => {
  const company = await openPage({ page: 'service/checkoutBankRep', as: '10021', now })
  // The stored phone number does not replace one that was typed before.
  await field('联系电话').fill('13900010014')
  await field('员工号').fill('10014')
  await shows('马建军(10014)')
  await expect.element(field('联系电话')).toHaveValue('13900010014')
  // His refund is in progress.
  await field('员工号').fill('10008')
  await shows('没有可退款信息或已在审批中')

  await openPage({ page: 'service/checkoutRep', as: '10021', company, now })
  await field('员工号').fill('10005')
  await shows('刘大伟(10005)')
  await field('联系电话').fill('13800010005')
  net.answer = loseAnswer(company, apply)
  await button('确认').click()
  await agree('请确认银行卡号')
  await shows('没有可退款信息或已在审批中')
  await expect.element(field('联系电话')).toHaveValue('13800010005')
  await button('确认').click()
  await agree('请先确认员工号！')
  expect(sent(apply)).toHaveLength(1)

  await openPage({ page: 'service/checkoutTable', as: '10021', company, now })
  await row('刘大伟').getByRole('radio').click()
  await button('确认').click()
  await titled('退款确认详情')
  const confirm = 'refundHistory/confirmCheckout'
  // The record itself may not show the decision.
  const record = await ask(company, '10021', 'refundHistory/getById', { id: sent('refundHistory/getById')[0]!.id! })
  const lose = loseAnswer(company, confirm)
  net.answer = (request) => (request.url.includes('getById') ? Response.json(record) : lose(request))
  await button('确认').click()
  await agree('确认退款？')
  await button('刚才的操作可能已生效，点击返回列表').click()
  await titled('押金退款确认')
  await expect.element(row('刘大伟')).not.toBeInTheDocument()
})

test('a vehicle card is refunded to the bank account that its owner enters', async () => {
  const company = await openPage({ page: 'service/xexj/refund-clcrk', as: '10014', now })
  await shows('鲁K.70B3D')
  await field('开户行').fill(' ')
  await button('确认').click()
  await agree('请完善银行信息！')
  await field('开户行').fill('矿区支行')
  await field('银行卡号').fill('6299000011112222333')
  await button('确认').click()
  await agree('请确认银行卡号6299000011112222333')
  await toasted('申请成功')
  expect(sent('refundHistory/insertCrkRefundHistory')[0]).toMatchObject({
    refundType: '3',
    carNo: '鲁K.70B3D',
    refundAmount: '80',
    orderNubmer: '6299000011112222333',
    depositBankName: '矿区支行',
    depositBankType: staffOf('10014').bank!.type,
    depositProvince: '山东省',
    depositCity: 'Lunvale市',
    telephone: '13800010014',
  })
  await confirmRefund(company, '10022', 'CrkRefundTable', '马建军', '确认退款？')
  const [decision] = sent('refundHistory/confirmCheckout')
  expect(decision).toMatchObject({ cardNumber: expect.stringMatching(/^990100\*{6}\d{5}[\dX]$/), confirmUser: '10022' })
  expect(decision).not.toHaveProperty('idNumber')
})
