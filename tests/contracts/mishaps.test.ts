import { expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { windows } from '@/phone/windows'
import { decide } from '../../sandbox/approvals/flow'
import { openCompany } from '../../sandbox/company'
import { contracts } from '../../sandbox/contracts/records'
import { net, screen } from '../app'
import {
  agree,
  answer as answerQuestion,
  ask,
  button,
  card,
  field,
  lose,
  loseAnswer,
  openPage,
  refuse,
  row,
  sent,
  sheet,
  shows,
  tab,
  take,
  tick,
  titled,
  toasted,
} from '../hands'

function answer(action: string, reply: object) {
  net.answer = ({ url }) => (url.includes(action) ? Response.json({ returnCode: 0, ...reply }) : undefined)
}
/** Delays the answers to an action until the returned function is called. */
function hold(action: string) {
  let release: (none: undefined) => void
  const held = new Promise<undefined>((resolve) => (release = resolve))
  net.answer = ({ url }) => (url.includes(action) ? held : undefined)
  return () => release(undefined)
}
async function pick(label: string, title: string, text: string) {
  await field(label).click()
  await take(title, text)
}

test('a failed confirmation is not reported as a success', async () => {
  const company = await openPage({ page: 'service/contract_confirm', as: '10003' })
  await card(contracts(company)[1]!.no).click()
  await tab('物料信息')
  await shows('物料信息(2)')
  net.answer = lose('contractConfirm')
  await button('合同确认').click()
  await agree('合同信息确认')
  await toasted('网络连接失败')
  expect(windows).toHaveLength(2)
})

test('a mail is sent once to each address, and the list shows it though the answer was lost', async () => {
  const company = await openPage({ page: 'service/contract-email2' })
  const { no } = contracts(company)[4]!
  const beans = [
    { customerName: '甲', email: null },
    { customerName: '乙', email: 'a@mine.example' },
    { customerName: '丙', email: 'a@mine.example' },
  ]
  answer('getCustomerEmail', { beans })
  await tick(no)
  await button('发送邮件').click()
  await button('查询').click()
  for (const name of ['甲（无邮箱）', '乙', '丙']) await sheet('选择收件人').getByRole('cell', { name }).click()
  net.answer = loseAnswer(company, 'sendmail')
  await button('确定').click()
  await expect.element(row(no)).toHaveTextContent('已发送')
  await tick(no)
  await button('发送邮件').click()
  await take('选择收件人', '青峰煤矿')
  await refuse('很可能已经生效')
  expect(sent('sendmail')).toMatchObject([{ ids: 'a@mine.example' }])
})

test('a mail cannot be repeated before the list has been reloaded', async () => {
  const company = await openPage({ page: 'service/contract-email2' })
  const { no } = contracts(company)[4]!
  await tick(no)
  await button('发送邮件').click()
  net.answer = lose('getAllEmail')
  await take('选择收件人', '青峰煤矿')
  await shows('操作已完成，但页面没有更新')
  await tick(no)
  await button('发送邮件').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('发送邮件').click()
  await agree('内容已有变化')
  await expect.element(row(no)).toHaveTextContent('已发送')
  expect(sheet('选择收件人').query()).toBeNull()
})

test('编辑 shows a spinner, and opens the contract that was ticked last; a missing one is not opened', async () => {
  const company = await openPage({ page: 'service/contract-query2' })
  const [first, second] = contracts(company)
  await tick(first!.no)
  answer('getById', { object: null })
  await button('编辑').click()
  await toasted('内容没有加载成功')

  const release = hold('getById')
  await button('编辑').click()
  await expect.element(screen().getByRole('status', { name: '正在加载' })).toBeVisible()
  await tick(first!.no)
  await tick(second!.no)
  await button('编辑').click()
  release()
  await expect.element(field('客户：')).toHaveValue(second!.customer.code)
})

test('a changed customer is saved before a line is added; a text for the freight is kept', async () => {
  const company = await openCompany()
  const contract = contracts(company)[0]!
  contract.fields.transFee = '到付，另计'
  await openPage({ page: 'service/contract-query', company })
  await card(contract.no).click()
  await pick('客户编号：', '选择客户', '榆林东煤矿')
  await tab('物料信息')
  await button('添加物料单').click()
  await titled('添加合同物料信息')
  expect(contract).toMatchObject({ customer: { code: 'K1001' }, fields: { transFee: '到付，另计' } })
})

test.each(['edit-contract', 'edit-contract2'])(
  '%s asks before a contract with lines gets another customer',
  async (editor) => {
    const company = await openCompany()
    const contract = contracts(company)[1]!
    const { customer, no: contractNo } = contract
    const { object: cdata } = await ask(company, '10001', 'contract/getById', { contractNo })
    await openPage({ page: `service/${editor}`, params: { cdata }, company })
    await pick(editor === 'edit-contract' ? '客户：' : '客户编号：', '选择客户', '榆林东煤矿')
    if (editor === 'edit-contract2') {
      await tab('物料信息')
      await screen().getByText('物料信息:').first().click()
      await button('编辑').click()
      await titled('编辑合同物料信息')
      await button('返回').click()
    }
    await button('提交').click()
    const question = page.getByRole('dialog').filter({ hasText: '确定更换客户？' })
    await question.getByRole('button', { name: '取消' }).click()
    await expect.element(question).not.toBeInTheDocument()
    expect(contract.customer).toBe(customer)
    await button('提交').click()
    await agree('确定更换客户？')
    await toasted('修改成功')
    expect(contract.customer.code).toBe('K1001')
    const line = { contractNo, endNotes: contract.lines[0]!.fields.endNotes!, citemNote: '1' }
    const refused = { returnCode: 1, msg: expect.stringContaining('报价') }
    expect(await ask(company, '10001', 'contracDdetail/insertContractSalemanDetail', line)).toMatchObject(refused)
    expect(await ask(company, '10003', 'contract/contractConfirm', { contractNo })).toMatchObject(refused)
  },
)

test('an agreed amount that a new quantity replaces is shown before it is sent', async () => {
  const company = await openCompany()
  const { no: contractNo, lines } = contracts(company)[1]!
  lines[0]!.fields.money = '100000'
  const line = { contractNo, operator: '10001', lineNo: '1' }
  const { object: cdata } = await ask(company, '10001', 'contracDdetail/getById', line)
  await openPage({ page: 'service/edit-contractdetail', params: { cdata, contractNo }, company })
  await field('长度：').fill('5,5')
  await field('订购数量(结算)：').fill('21')
  await button('提交').click()
  await toasted('长度必须是数字')
  await field('长度：').fill('5.5')
  await button('提交').click()
  await toasted('金额已重新计算为115500元')
  expect(sent('updateContractSalemanDetail')).toEqual([])
  await button('提交').click()
  await toasted('编辑成功')
  expect(sent('updateContractSalemanDetail')).toMatchObject([{ qtyRequired: '21', money: '115500' }])
})

test('a customer whose save was not answered is saved again before a line is added, also the old one', async () => {
  const company = await openCompany()
  const contract = contracts(company)[0]!
  const { customer, no } = contract
  contract.fields.planStation = '兖州站 王工'
  await openPage({ page: 'service/contract-query', company })
  await card(no).click()
  await pick('客户编号：', '选择客户', '榆林东煤矿')
  await toasted('请核对到站及接货人')
  await expect.element(field('到站及接货人：')).toHaveValue('')
  net.answer = loseAnswer(company, 'updateContractSaleman')
  await button('提交').click()
  await toasted('网络连接失败')
  expect(contract.customer).not.toBe(customer)
  net.answer = undefined
  await pick('客户编号：', '选择客户', customer.name)
  await expect.element(field('到站及接货人：')).toHaveValue('兖州站 王工')
  await button('返回').click()
  await answerQuestion('没有收到答复', '否')
  await tab('物料信息')
  await button('添加物料单').click()
  await titled('添加合同物料信息')
  expect(contract).toMatchObject({ customer, fields: { planStation: '兖州站 王工' } })
})

test('a new line is in view, however many there are', async () => {
  const company = await openCompany()
  const contract = contracts(company)[1]!
  onTestFinished(() => page.viewport(390, 844))
  await page.viewport(390, 320)
  await openPage({ page: 'service/contract-query', company })
  await card(contract.no).click()
  await tab('物料信息')
  await button('添加物料单').click()
  await pick('物料号：', '选择物料', 'GB')
  await button('提交').click()
  await shows(`物料信息(${contract.lines.length})`)
  const last = screen().getByRole('article').last()
  await expect.element(last).toBeInViewport({ ratio: 0.9 })
})

test('a head whose number the server did not return gets no lines, and is not inserted again', async () => {
  await openPage({ page: 'service/contract-query' })
  await button('添加').click()
  await pick('客户编号：', '选择客户', '榆林东煤矿')
  await tab('物料信息')
  answer('insertContractSaleman', {})
  await button('添加物料单').click()
  await titled('销售合同')
  expect(windows).toHaveLength(1)
})

test('a letter does not open without lines, nor for the previous customer', async () => {
  await openPage({ page: 'service/Pack-email' })
  await shows('请先选择客户')
  async function choose(name: string) {
    await screen().getByRole('combobox').click()
    await take('选择客户', name)
    await screen().getByRole('checkbox').first().click()
  }
  await choose('金沟煤矿')
  answer('pack/getById', { beans: null })
  await button('邮件阅览').click()
  await toasted('内容没有加载成功')

  const release = hold('pack/getById')
  await button('邮件阅览').click()
  await choose('榆林东煤矿')
  release()
  await expect.element(screen().getByRole('status', { name: '正在加载' })).not.toBeInTheDocument()
  expect(windows).toHaveLength(1)
})

test('a contract that an approver refuses can be changed and confirmed again', async () => {
  const company = await openCompany()
  const { no: contractNo, approval } = contracts(company)[3]!
  decide(approval!, false, '价格偏低', company.now())
  expect((await ask(company, '10001', 'contract/getById', { contractNo })).object.checkFlag).toBe('未审批')
  expect(await ask(company, '10003', 'contract/contractConfirm', { contractNo })).toMatchObject({ returnCode: 0 })
})
