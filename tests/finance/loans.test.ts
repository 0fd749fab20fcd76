import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openWindow } from '@/phone/windows'
import { net, screen } from '../app'
import { hold } from '../finger'
import {
  agree,
  answer,
  ask,
  button,
  choose,
  field,
  lose,
  loseNext,
  openPage,
  refuse,
  sent,
  sheet,
  tab,
  take,
  toasted,
} from '../hands'

const now = '2026-04-10 10:00'
async function refused(text: string) {
  await button('提交').click()
  await agree(text)
}

test('a trip is applied for once, with every colleague once, and can be chosen for a loan', async () => {
  const company = await openPage({ page: 'count/chuchai', now })
  await expect.element(field('派出单位：')).toHaveValue('销售部(1010)')
  await refused('请添加人员信息')
  await tab('参与人明细')
  for (const [typed, name] of [
    ['', '陈建国'],
    ['吴', '吴国栋'],
    ['吴', '吴国栋'],
    ['赵', '赵雪梅'],
  ] as const) {
    await button('添加人员信息').click()
    await sheet('选择员工').getByLabelText('员工姓名：').fill(typed)
    await take('选择员工', name)
  }
  const people = () => screen().getByRole('table').getByRole('row')
  await expect.poll(() => people().elements().length).toBe(4)
  await hold(people().last())
  await answer('确定要删除所选的信息吗', '是')
  await expect.poll(() => people().elements().length).toBe(3)

  await tab('基本信息')
  await field('出差地点：').fill('太原')
  await field('派出人数：').fill('05')
  await refused('派出人数请输入数字')
  await field('派出人数：').fill('12')
  await refused('预计天数请输入数字')
  await field('预计天数：').fill('4')
  net.answer = lose('insertChuChai')
  await button('提交').click()
  await toasted('网络连接失败，请重新尝试一下')
  net.answer = undefined
  await field('预计天数：').fill('5')
  await button('提交').click()
  await refuse('提交的“出差申请”没有收到答复')
  expect(sent('insertChuChai')).toHaveLength(1)
  await field('预计天数：').fill('4')
  await refused('没有收到答复')
  await agree('出差申请提交成功')
  expect(sent('insertChuChai')[0]).toMatchObject({
    empNo: "'10001','10008'",
    empName: "'陈建国','吴国栋'",
    empNum: '12',
  })

  await openPage({ page: 'service/jiekuan', company, now })
  await field('出差单号：').click()
  const search = sheet('选择出差单号')
  await search.getByPlaceholder('出差人员名称').fill('没有这个人')
  await expect.poll(() => search.getByRole('row').elements().length).toBe(2)
  await search.getByPlaceholder('出差人员名称').fill('吴国栋')
  const trip = search.getByRole('cell', { name: '陈建国、吴国栋 太原' })
  await expect.element(trip).toBeVisible()
  await trip.click()
  await search.getByRole('button', { name: '确定' }).click()
  await expect.element(field('出差单号：')).toHaveValue('CC2026041001')
})

test('a loan stays within the limit, and its payee depends on the payment type', async () => {
  const company = await openPage({ page: 'service/jiekuan', now, answer: lose('getCanLoanMoney') })
  await refused('借款额度不能为空或者0')
  await field('借款金额：').fill('-5')
  await refused('借款额度不能为空或者0')
  await field('借款金额：').fill('5500,5')
  await refused('借款金额请输入数字')
  await field('借款金额：').fill('60001')
  await button('提交').click()
  await toasted('网络连接失败，请重新尝试一下')
  net.answer = undefined
  // The limit is loaded again.
  await refused('此次借款大于您可借款额度，你的借款额度为:60000元！')
  await field('借款金额：').fill('60000')
  await refused('结算方式不能为空!')
  await choose('结算方式：', '转账')
  await refused('付款类型不能为空!')
  await choose('付款类型：', '付给给借款人')
  await expect.element(field('往来单位：')).toHaveValue('陈建国')
  await expect.element(field('开户省：')).toHaveValue('山东省')
  await choose('付款类型：', '付给单位')
  await expect.element(field('往来单位：')).toHaveValue('')
  await refused('银行类型不能为空!')

  // A late answer with the borrower's account is ignored if a company has been chosen.
  let arrive = () => {}
  const slow = new Promise<undefined>((resolve) => (arrive = () => resolve(undefined)))
  net.answer = (request) => (request.url.includes('getPersonInfo') ? slow : undefined)
  await choose('付款类型：', '付给给借款人')
  // Until then, the fields that the answer fills are disabled.
  await expect.element(field('往来单位：')).toBeDisabled()
  await button('提交').click()
  await toasted('正在查询借款人的银行信息，请稍候')
  await choose('付款类型：', '付给单位')
  await expect.element(field('往来单位：')).toBeEnabled()
  arrive()
  await expect.poll(() => net.open).toBe(0)
  await expect.element(field('往来单位：')).toHaveValue('')

  net.answer = lose('getPersonInfo')
  await choose('付款类型：', '付给给借款人')
  await toasted('网络连接失败，请重新尝试一下')
  await expect.element(field('付款类型：')).toHaveValue('付给单位')
  net.answer = undefined
  await choose('付款类型：', '付给给借款人')
  await expect.element(field('开户市：')).not.toHaveValue('')
  await refused('个人借款提交成功')
  expect(await ask(company, '10001', 'personloan/getCanLoanMoney', { empNo: '10001' })).toMatchObject({
    bean: { count: 0 },
  })
})

async function enter(amount: string) {
  await field('借款金额：').fill(amount)
  await choose('结算方式：', '转账')
  await choose('付款类型：', '付给给借款人')
  await expect.element(field('开户市：')).not.toHaveValue('')
}

test('after a lost answer, only the borrower says whether the loan is sent again', async () => {
  const company = await openPage({ page: 'service/jiekuan', now })
  const left = async () =>
    (await ask(company, '10001', 'personloan/getCanLoanMoney', { empNo: '10001' })).bean.count as number
  await enter('100')
  const arrived = loseNext('insertPersonLoan', company)
  await button('提交').click()
  await arrived()
  await expect
    .element(page.getByRole('dialog'))
    .toHaveTextContent(/已从60000元变为59900元，请核对刚才的借款是否已提交确定$/)
  await agree('借款额度')
  await field('付款备注：').fill('差旅')
  await button('提交').click()
  await refuse('提交的“个人借款申请”没有收到答复')
  expect(await left()).toBe(59_900)

  // A loan from another phone lowers the limit, too.
  await openPage({ page: 'service/jiekuan', now, company })
  await enter('200')
  const lost = loseNext('insertPersonLoan')
  await button('提交').click()
  await toasted('网络连接失败，请重新尝试一下')
  await lost()
  await ask(company, '10001', 'personloan/insertPersonLoan', { ...sent('insertPersonLoan').at(-1), moneyPlan: '300' })
  await button('提交').click()
  await agree('借款额度已从59900元变为59600元')
  await agree('没有收到答复')
  await agree('个人借款提交成功')
  expect(await left()).toBe(59_400)
})

test('a loan whose answer was lost is asked about when it is typed anew in other words, but no other one', async () => {
  await openPage({ page: 'service/jiekuan', now, answer: lose('insertPersonLoan') })
  await enter('100')
  await button('提交').click()
  await toasted('网络连接失败，请重新尝试一下')
  net.answer = undefined

  async function applyAnew(page = 'service/jiekuan') {
    openWindow(page)
    await enter('100')
    if (page === 'service/jiekuan') return field('借款用途：').fill('差旅')
    await field('客户名(合同)：').fill('松树湾煤矿')
    await field('招议标时间：').click()
    await button('确认').click()
  }
  await button('返回').click()
  await applyAnew()
  await button('提交').click()
  await refuse('提交的“个人借款申请”没有收到答复')
  await button('返回').click()
  await applyAnew('service/jiekuan1')
  await refused('个人借款提交成功')
  await applyAnew()
  await button('提交').click()
  await agree('没有收到答复')
  await agree('个人借款提交成功')
  await applyAnew()
  await refused('个人借款提交成功')
  expect(sent('insertPersonLoan')).toHaveLength(4)
})

test('without bank data the user is told, and what he has typed stays', async () => {
  await openPage({ page: 'service/jiekuan', as: '10004' })
  await field('开户市：').fill('泰安')
  await choose('付款类型：', '付给给借款人')
  await agree('借款人没有维护银行信息请核对')
  await expect.element(field('开户市：')).toHaveValue('泰安')
})
