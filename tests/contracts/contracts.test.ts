import { expect, test } from 'vitest'
import { day } from '@/core/clock'
import { windows } from '@/phone/windows'
import { openCompany } from '../../sandbox/company'
import { inCapitals } from '../../sandbox/contracts/capitals'
import { amountOf, type Contract, contracts } from '../../sandbox/contracts/records'
import { outbox } from '../../sandbox/mail/outbox'
import { customers } from '../../sandbox/shared/steel'
import { net, screen } from '../app'
import { hold } from '../finger'
import {
  agree,
  answer,
  approve,
  ask,
  button,
  card,
  field,
  loaded,
  lose,
  openPage,
  refuse,
  row,
  savedFiles,
  sent,
  sheet,
  shows,
  tab,
  take,
  tick,
  titled,
  toasted,
} from '../hands'

test('a contract is entered from the table, with its lines', async () => {
  const company = await openPage({ page: 'service/contract-query2' })
  const [customer] = customers
  await button('添加').click()
  await button('提交').click()
  await toasted('请先选择客户')
  await field('客户：').click()
  await take('选择客户', customer!.name)
  // A row that was tapped but not confirmed is not taken.
  await field('客户：').click()
  await sheet('选择客户').getByRole('button', { name: '查询' }).click()
  await sheet('选择客户').getByText('金沟煤矿').click()
  await sheet('选择客户').getByRole('button', { name: '关闭' }).click()
  await button('提交').click()
  await titled('合同物料信息')
  const head = sent('insertContractSaleman').at(-1)
  expect(head).toMatchObject({ feeDept: 'K1001', accountNo: customer!.account, contractType: '100', footCode1: '' })
  expect(head).not.toHaveProperty('contractNo')
  const { no } = contracts(company)[0]!

  await button('添加').click()
  await button('提交').click()
  await toasted('请添加物料信息')
  await field('物料号：').click()
  await take('选择物料', 'GB0010020')
  await shows(String(5500 / 1.17))
  await field('电控厂家：').click()
  await take('选择厂家', '津海特钢')
  await field('主阀厂家：').click()
  await take('选择厂家')
  await field('单重(吨)(结算)：').fill('0.1')
  await field('订购数量(结算)：').fill('3')
  await button('提交').click()
  await expect.element(row('GB0010020')).toBeVisible()
  expect(sent('insertContractSalemanDetail')).toMatchObject([
    { contractNo: no, money: '16500', totalWeight: String(0.1 * 3), dkSupply: 'G2002', zfSupply: '', taxRate: '0.17' },
  ])
  await tick('GB0010020')
  await button('编辑').click()
  await expect.element(field('电控厂家：')).toHaveValue('津海特钢有限公司')
  await field('金额：').fill('16000')
  // Neither the same material again nor a quantity that was only looked at replaces the agreed amount.
  await field('物料号：').click()
  await take('选择物料', 'GB0010020')
  await field('订购数量(结算)：').click()
  await button('提交').click()
  await toasted('编辑成功')
  expect(windows.map(({ id }) => id)).toEqual(['service/contract-query2', 'contractdetail_sub'])
  await button('返回').click()
  await expect.element(row(no)).toHaveTextContent('16000.00')
})

test('the manager confirms several contracts of the table at once', async () => {
  const company = await openPage({ page: 'service/contract_confirm2', as: '10003' })
  const [, no, other] = contracts(company).map((one) => one.no) as [string, string, string]
  await tick(other)
  await tick(no)
  await button('查看').click()
  await toasted('请选择一条信息')
  await button('合同确认').click()
  await agree('合同信息确认')
  await expect.element(row(no)).not.toBeInTheDocument()
  expect(sent('contractConfirm')).toMatchObject([{ contractNo: `${no},${other}`, deptNo: '1001' }])
})

test('a contract is mailed from the table after its last approval, and counts as signed', async () => {
  const company = await openPage({ page: 'service/contract-email2' })
  const { no, lines } = contracts(company)[3]!
  const [first, , third] = customers
  async function mail() {
    await button('发送邮件').click()
    await take('选择收件人', first!.name, third!.name)
  }
  approve(company, no, '10002')
  await tick(no)
  await mail()
  await toasted('合同尚未审批完成')
  await expect.element(row(no).getByRole('checkbox')).toBeChecked()
  approve(company, no, '10003')
  await mail()
  await expect.element(row(no)).toHaveTextContent(`已发送${day()}`)
  expect(outbox(company)).toMatchObject([{ to: [first!.email, third!.email], text: '' }])
  await tick(no)
  await button('查看').click()
  await screen().getByText(`名称规格：${lines[0]!.item.note}`).first().click()
  await shows('津海特钢有限公司')
  await shows('审批意见:同意')

  const { beans } = await ask(company, '10001', 'huikuan/getHuiKuanList1', { endBillDate: day(), contractNo: no })
  expect(beans).toMatchObject([{ statusid: '已审核' }])
})

test('a contract is entered from the cards, with its lines', async () => {
  const company = await openPage({ page: 'service/contract-query' })
  await button('添加').click()
  await tab('物料信息')
  await button('添加物料单').click()
  await agree('请先选择客户')
  await tab('基本信息')
  await field('客户编号：').click()
  await take('选择客户', '榆林东煤矿')
  await tab('物料信息')
  for (const item of ['GB0010020', 'GB0010045']) {
    await button('添加物料单').click()
    await field('物料号：').click()
    await take('选择物料', item)
    await button('提交').click()
    await titled('添加合同信息')
  }
  await shows('金额(315450元)')
  await screen().getByText('物料信息:特厚钢板').click()
  await button('删除').click()
  await agree('确认删除？')
  await shows('金额(110000元)')
  await tab('基本信息')
  await field('到站及接货人：').fill('榆林站 & 高工')
  await button('返回').click()
  await answer('基本信息的修改还没有保存', '否')
  net.answer = lose('updateContractSaleman')
  await button('提交').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('提交').click()
  const { no, fields } = contracts(company)[0]!
  await expect.element(card(no)).toBeVisible()
  expect(sent('insertContractSaleman')).toHaveLength(1)
  expect(fields).toMatchObject({
    planStation: '榆林站 & 高工',
    footCode1: '51',
    contractType: '111',
    transMode: '供方',
  })
  expect(sent('insertContractSalemanDetail')[0]).not.toHaveProperty('priceNotax')
})

test('the manager reads a contract and confirms it', async () => {
  const company = await openPage({ page: 'service/contract_confirm', as: '10003' })
  const [empty, { no, customer }] = contracts(company) as [Contract, Contract]
  await card(empty.no).click()
  await button('合同确认').click()
  await agree('请至少添加一条物料信息')
  await button('返回').click()
  await screen().getByPlaceholder('搜索客户').fill(customer.name)
  await expect.poll(() => screen().getByRole('article').elements().length).toBe(1)
  await card(no).click()
  await tab('物料信息')
  await shows('物料信息(2)')
  await button('合同确认').click()
  await agree('合同信息确认')
  await shows('暂无数据')
})

test('the letter of a contract is read, changed and mailed, and its file opened', async () => {
  const company = await openPage({ page: 'service/contract-email' })
  const contract = contracts(company)[4]!
  const { no } = contract
  const saved = savedFiles()
  await card(no).click()
  net.answer = lose('getByIdEmail')
  await button('邮件阅览').click()
  await shows('内容没有加载成功')
  await expect.element(button('邮件发送')).not.toBeInTheDocument()
  net.answer = undefined
  await button('重新加载').click()
  await shows(`合计人民币金额(大写):${inCapitals(amountOf(contract))}`)
  await field('六、结算方式：').fill('六、结算方式：预付30%')
  await button('邮件发送').click()
  await take('选择收件人')
  await toasted('请选择收件人')
  await button('邮件发送').click()
  await take('选择收件人', '榆林东煤矿')
  await expect.poll(saved).toEqual([`钢材购销合同${no}.pdf`])
  await expect.element(button('邮件阅览')).toBeVisible()
  expect(outbox(company)[0]!.text).toMatch(/^三、交.* 四、运输.* 六、结算方式：预付30%$/)
  // A second mail does not offer other terms.
  await button('邮件阅览').click()
  await expect.element(field('六、结算方式：')).toHaveValue('六、结算方式：预付30%')
  await button('返回').click()
  await button('返回').click()
  await expect.element(card(no)).toHaveTextContent('已发送')
})

test.each([
  ['edit-contract', '51', '51'],
  ['edit-contract2', '1', undefined],
])('%s keeps the payment method %s, which its list lacks', async (editor, stored, travels) => {
  const company = await openCompany()
  const contract = contracts(company).find(({ approval, fields }) => !approval && fields.footCode1 === stored)!
  const { object: cdata } = await ask(company, '10001', 'contract/getById', { contractNo: contract.no })
  await openPage({ page: `service/${editor}`, params: { cdata }, company })
  await button('提交').click()
  await toasted('修改成功')
  expect(sent('updateContractSaleman')[0]!.footCode1).toBe(travels)
  expect(contract.fields).toMatchObject({ footCode1: stored, signDate: day() })
})

test('the table deletes several contracts at once, and reloads with the dates of the last query', async () => {
  const company = await openPage({ page: 'service/contract-query2', now: '2024-01-03 09:00' })
  const [first, second, , confirmed] = contracts(company).map(({ no }) => no) as string[]
  await tick(confirmed!)
  await button('编辑').click()
  await toasted('已确认，不能修改')
  await tick(confirmed!)
  await screen().getByText('筛选').click()
  await field('结束日期：').click()
  await screen().getByText('2023', { exact: true }).click()
  await button('确认').click()
  await tick(second!)
  await tick(first!)
  await button('删除').click()
  await agree('确认删除')
  await expect.element(row(first!)).not.toBeInTheDocument()
  expect(sent('deleteContractSaleman')).toMatchObject([{ contractNo: `${first},${second}` }])
  const range = { startDate: '2023-12-24', overDate: '2024-01-04' }
  expect(sent('contract/getAll')).toMatchObject([range, range])
})

test('ticks stay while the lines of a contract are read, and the question names what will be deleted', async () => {
  const company = await openPage({ page: 'service/contract-query2' })
  const { no, customer } = contracts(company)[1]!
  await tick(no)
  screen().getByRole('group', { name: '表格' }).element().scrollTo({ left: 9999 })
  await row(no).getByRole('button', { name: '物料信息' }).click()
  await titled('合同物料信息')
  await button('返回').click()
  await titled('销售合同')
  await loaded()
  await button('删除').click()
  await refuse(`确认删除 ${no} ${customer.name}`)
})

test('the table of lines finds a material and deletes ticked lines', async () => {
  const company = await openCompany()
  const { no, lines } = contracts(company)[2]!
  const [first, second, third] = lines.map(({ item }) => item.no) as [string, string, string]
  await openPage({ page: 'service/contractdetail_sub', params: { contractNo: no }, company })
  await tick(first)
  await tick(third)
  await button('删除').click()
  await agree('确认删除')
  await expect.element(row(first)).not.toBeInTheDocument()
  expect(sent('deleteContractSalemanDetail')).toMatchObject([{ ids: `${no},${no}`, lines: '1,3' }])
  await tick(second)
  await screen().getByText('筛选').click()
  await button('查询').click()
  await button('编辑').click()
  await toasted('请选择一条信息')
  await screen().getByText('筛选').click()
  await field('物料号：').fill(first)
  await button('查询').click()
  await expect.element(row(second)).not.toBeInTheDocument()
})

test('a long tap deletes a card; a department without an area adds nothing', async () => {
  const company = await openPage({ page: 'service/contract-query' })
  const { no } = contracts(company)[0]!
  await hold(card(no))
  await agree('确认删除')
  await expect.element(card(no)).not.toBeInTheDocument()

  await openPage({ page: 'service/contract-query', as: '10003', company })
  await button('添加').click()
  await toasted('您的部门没有负责区域权限')
  await screen().getByRole('article').first().click()
  await toasted('只能操作本人录入的合同')
  expect(windows).toHaveLength(1)
})

test.each([
  [0, '零元整'],
  [100_200.05, '壹拾万零贰佰元零伍分'],
  [100_003_010.5, '壹亿零叁仟零壹拾元伍角整'],
])('%d is written out', (amount, words) => expect(inCapitals(amount)).toBe(words))
