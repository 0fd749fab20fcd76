import { expect, test } from 'vitest'
import { net, screen } from '../app'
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
  sent,
  sheet,
  shows,
  toasted,
} from '../hands'

const now = '2026-04-10 10:00'

async function addRepayment(amount: string) {
  await button('添加回款').click()
  await sheet('添加回款').getByLabelText('回款金额(元)').fill(amount)
  await sheet('添加回款').getByRole('button', { name: '添加', exact: true }).click()
}

test('a loan for a tender goes to the customer, with the date of the tender', async () => {
  const company = await openPage({ page: 'service/jiekuan1', now })
  async function refused(text: string) {
    await button('提交').click()
    await agree(text)
  }
  await field('借款金额：').fill('50000')
  await choose('结算方式：', '转账')
  await refused('招议标时间不能为空!')
  await field('招议标时间：').click()
  await sheet('招议标时间').getByRole('button', { name: '确认' }).click()
  await refused('客户名称不能为空!')
  await field('客户名(合同)：').fill('新河煤矿')
  await choose('付款类型：', '付给单位')
  await field('往来单位：').fill('新河煤矿,招标办')
  await choose('银行类型：', '矿区商业银行')
  await choose('开户省：', '山西省')
  await field('开户市：').fill('太原')
  await refused('个人借款提交成功')
  const [loan] = sent('insertPersonLoan')
  expect(loan).toMatchObject({ acceptMan: '新河煤矿', notes: '', bidDate: '2026-04-10', moneyPlan: '50000' })
  const { beans } = await ask(company, '10001', 'workorder/getBidConList', { empNo: '10001' })
  expect(beans[0]).toMatchObject({ CUSTOMER_NAME: '新河煤矿', MONEYS: 50_000, BID_DATE: '2026-04-10' })
})

test("a tender's result and repayments are entered, until finance has audited them", async () => {
  const company = await openPage({ page: 'service/bidcon', now })
  const bill = /JK\d+/.exec(screen().getByRole('article').first().element().textContent!)![0]
  await button('保存').click()
  await agree('请至少选择一条数据进行操作')

  // Entering a result ticks its bill.
  await card(bill).getByText(bill).first().click()
  const fee = card(bill).getByLabelText('中标服务费', { exact: true })
  await card(bill).getByRole('checkbox', { name: '中标', exact: true }).click()
  await card(bill).getByRole('checkbox', { name: '转履约' }).click()
  await fee.fill('1200.5')
  await button('保存').click()
  await agree(`借款单 ${bill}`)
  await fee.fill('1200.00')

  // The entries stay while the user looks at the repayments.
  await card(bill).getByRole('button', { name: '回款明细' }).click()
  await shows('合计回款金额:0元')
  await addRepayment('0')
  await toasted('请填写正确的数值')
  await sheet('添加回款').getByRole('button', { name: '取消' }).click()
  await addRepayment('30000')
  // With a digit of a Chinese keyboard.
  await addRepayment('５000.00')
  await addRepayment('700')
  await card('700 元').getByRole('button', { name: '删除' }).click()
  await shows('合计回款金额:35000元')
  await expect.element(card('30000 元').getByText('未保存')).toBeVisible()
  await button('返回').click()
  await answer('回款的修改还没有保存', '否')
  net.answer = loseAnswer(company, 'insertBidConInfo')
  await button('保存').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('返回').click()
  await answer('回款的保存没有收到答复', '否')
  await button('保存').click()
  await agree('保存成功')
  await expect.element(card('30000 元').getByText('未审核')).toBeVisible()
  expect(sent('insertBidConInfo')[0]!.billNos).toBe(`${bill},30000,2026-04-10.${bill},5000,2026-04-10`)
  // What is repaid can be borrowed again.
  const limit = await ask(company, '10001', 'personloan/getCanLoanMoney', { empNo: '10001' })
  expect(limit).toMatchObject({ bean: { count: 60_000 + 35_000 } })
  await button('返回').click()
  await expect.element(fee).toHaveValue('1200.00')
  net.answer = loseAnswer(company, 'updateBidCon')
  await button('保存').click()
  await agree('保存成功')
  net.answer = undefined
  expect(sent('updateBidConInfo')[0]!.idqtys).toBe(`Y.Y.N.1200.N.${bill}`)

  await openPage({ page: 'service/bidcon', company, now: '2026-04-14 10:00' })
  await expect.element(card(bill).getByText('已审核')).toBeVisible()
  await expect.element(card(bill).getByRole('checkbox', { name: /^选择/ })).not.toBeInTheDocument()
  await card(bill).getByText(bill).first().click()
  await expect.element(fee).toBeDisabled()
  await card(bill).getByRole('button', { name: '回款明细' }).click()
  await expect.element(card('30000 元')).toBeVisible()
  await expect.element(button('删除')).not.toBeInTheDocument()
})

test('removing the tick at 中标 empties and locks the fields that depend on it', async () => {
  await openPage({ page: 'service/bidcon', now })
  const bill = screen().getByRole('article').first()
  await bill.getByText('借款单号').click()
  const part = (name: string) => bill.getByLabelText(name, { exact: true })
  await part('中标服务费').fill('50')
  await part('中标').click()
  await part('中标').click()
  // An entry that was taken back is none.
  await button('保存').click()
  await agree('请至少选择一条数据进行操作')
  await expect.element(part('中标服务费')).toHaveValue('')
  for (const name of ['宣标时间', '转履约', '中标服务费', '发票日期']) await expect.element(part(name)).toBeDisabled()
})

test('a result that was saved on another phone meanwhile is not overwritten', async () => {
  const company = await openPage({ page: 'service/bidcon', now })
  const bill = screen().getByRole('article').first()
  const number = /JK\d+/.exec(bill.element().textContent!)![0]
  await bill.getByText('借款单号').click()
  await bill.getByRole('checkbox', { name: '中标', exact: true }).click()
  await ask(company, '10001', 'workorder/updateBidConInfo', { empNo: '10001', idqtys: `Y.N.N.900.N.${number}` })
  await button('保存').click()
  await agree('列表已有变化，请核对后再提交')
  await expect.element(bill.getByLabelText('中标服务费', { exact: true })).toHaveValue('900')
  expect(sent('updateBidConInfo')).toHaveLength(0)
})

test('repayments cannot be saved before the stored ones have loaded', async () => {
  const company = await openPage({
    page: 'service/bidcon-sub',
    params: { billNo: 'x' },
    answer: lose('getBidConSubList'),
  })
  await expect.element(button('重新加载')).toBeVisible()
  await expect.element(button('保存')).not.toBeInTheDocument()
  net.answer = undefined
  const foreign = { empNo: '10002', billNo: 'x', billNos: '' }
  expect(await ask(company, '10002', 'workorder/insertBidConInfo', foreign)).toMatchObject({ returnCode: 1 })
})
