import { expect, test } from 'vitest'
import { resourceOf } from '@/areas/quotations/quotation/line'
import { day } from '@/core/clock'
import { windows } from '@/phone/windows'
import { approvals } from '../../sandbox/approvals/flow'
import { type Company, openCompany } from '../../sandbox/company'
import { outbox } from '../../sandbox/mail/outbox'
import { offeredTo, type QuotationLine, quotations } from '../../sandbox/shared/quotation-lines'
import { net, screen } from '../app'
import { hold } from '../finger'
import {
  agree,
  ask,
  button,
  card,
  field,
  lose,
  openPage,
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
import { agreeToTask, openTask, sendBack } from './approver'

const choose = (name: string) => screen().getByRole('radio', { name, exact: true }).click()
const reads = (label: string, text: string) =>
  expect.poll(() => screen().getByText(label, { exact: true }).query()?.nextElementSibling?.textContent).toBe(text)

async function pickItem(itemNo: string) {
  await field('物料号').click()
  await take('选择物料', itemNo)
}
async function pickWarehouse() {
  await field('库房号').click()
  await sheet('库房信息').getByRole('cell', { name: /库$/ }).click()
  if (sheet('库房信息').getByRole('button', { name: '确定' }).query()) await button('确定').click()
  await expect.element(sheet('库房信息')).not.toBeInTheDocument()
}

/** The numbers of the quotations that a company starts with. */
function seeded(company: Company) {
  approvals(company)
  const [holding, approved, sentBack, waiting, below, empty] = quotations(company)
    .slice(13)
    .map(({ no }) => no) as [string, string, string, string, string, string]
  return { holding, approved, sentBack, waiting, below, empty }
}
async function openStored(page: string, which: keyof ReturnType<typeof seeded>, lineNo?: string) {
  const company = await openCompany()
  const transNo = seeded(company)[which]
  const action = lineNo ? 'pricedetail/getById' : 'pricehead/getById'
  const { object: cdata } = await ask(company, '10001', action, { transNo, lineNo: lineNo ?? '' })
  return openPage({ page: `service/${page}`, params: { cdata }, company })
}

test('a quotation with a price below its benchmark is entered and handed in', async () => {
  const company = await openPage({ page: 'service/price_head-query' })
  await button('添加').click()
  await button('提交').click()
  await agree('请先选择客户')
  await field('电子邮箱：').fill('buyer@mine.example')
  await field('说明：').fill('a&b=c #1 100% <b>+')
  await field('客户编号：').click()
  // This customer has no stored address.
  await take('选择客户', '鲁中矿用钢材')
  await tab('物料信息')
  net.answer = lose('insertPriceHead')
  await button('添加物料单').click()
  await toasted('网络连接失败')
  expect(windows).toHaveLength(2)
  net.answer = undefined
  await button('添加物料单').click()
  await agree('没有收到答复')
  await titled('添加物料信息')
  await pickItem('GB0010020')
  await button('提交').click()
  await toasted('请添加库房信息')
  await pickWarehouse()
  await field('需求数量').fill('12')
  await field('实际价格').fill('5300')
  await button('提交').click()
  await shows('物料信息(1)')
  await button('提交').click()
  const { no } = quotations(company).at(-1)!
  expect(sent('updatePriceHead')).toMatchObject([{ transNo: no, email: 'buyer@mine.example', faxEmp: '0530-65550101' }])
  expect(quotations(company).at(-1)!.fields.notes).toBe('a&b=c #1 100% <b>+')

  await card(no).click()
  await tab('物料信息')
  await shows('物料信息(1)')
  await button('审批').click()
  await expect.element(card(no)).toHaveTextContent('审批中')
  await hold(card(no))
  await toasted('该报价信息已经在审批中，不能删除')
  await card(no).click()
  await button('发送邮件').click()
  await agree('发送邮件')
  await toasted('审批完成后才能发送')
})

/** The quotation of a company in this state, its first line, whose price is below the benchmark, and its customer. */
function storedIn(company: Company, which: keyof ReturnType<typeof seeded>) {
  const number = seeded(company)[which]
  const quotation = quotations(company).find(({ no }) => no === number)!
  const [line, second] = quotation.lines as [QuotationLine, QuotationLine]
  return { quotation, line, second, no: quotation.no, customer: quotation.customer }
}

test('an approver sees how far a price lies below its benchmark; it cannot be contracted when the next one objects', async () => {
  const company = await openCompany()
  const { no, line, customer } = storedIn(company, 'below')
  await ask(company, '10001', 'pricehead/beginAudit', { transNo: no })
  await openTask(company, '10002', 'PRICE_AUDIT', customer.name)
  await shows(`低于基准 ${(line.benchmark - line.price).toFixed(2)} 元`)
  await agreeToTask()
  await sendBack(company, no)
  expect(approvals(company).at(-1)!.steps[1]).toMatchObject({ empNo: '10003', state: 'F' })
  const offered = offeredTo(company, customer.code).filter(({ transNo }) => transNo === no)
  expect(offered.map(({ lineNo }) => lineNo)).toEqual([2])
})

test('a quotation that was sent back is corrected, and approved at its new price', async () => {
  const company = await openPage({ page: 'service/price_head-query' })
  const { no, line, customer } = storedIn(company, 'sentBack')
  const price = line.benchmark - 50
  await card(no).click()
  await tab('物料信息')
  await screen().getByText('物料信息:').first().click()
  await button('编辑').click()
  await field('实际价格').fill(String(price))
  await choose('包运')
  await field('运费').fill('45')
  await button('提交').click()
  await shows(`实际 ${price}.00`)
  await button('审批').click()
  await expect.element(card(no)).toHaveTextContent('审批中')
  for (const approver of ['10002', '10003']) {
    await openTask(company, approver, 'PRICE_AUDIT', customer.name)
    await shows('低于基准 50.00 元')
    await agreeToTask()
  }
  await openPage({ page: 'service/price_head-query', company })
  await expect.element(card(no)).toHaveTextContent('已审批')
})

test('an approved quotation is mailed from its preview', async () => {
  const company = await openPage({ page: 'service/price_head-query' })
  const { quotation, no, customer, second } = storedIn(company, 'approved')
  quotation.fields.notes = 'a&b=c #1 100% <b>+'
  const saved = savedFiles()
  await screen().getByPlaceholder('搜索客户名称').fill(customer.name)
  const own = quotations(company).filter((one) => one.customer === customer)
  await expect.poll(() => screen().getByRole('article').elements().length).toBe(own.length)
  await card(no).click()
  await button('邮件预览').click()
  // With the freight.
  await shows((second.price + Number(second.fields.freightPrice)).toFixed(2))
  await shows('备注：a&b=c #1 100% <b>+')
  await button('邮件发送').click()
  await agree('发送邮件')
  await expect.poll(saved).toEqual([`报价单${no}.pdf`])
  await titled('查看报价单')
  expect(outbox(company)).toMatchObject([{ to: [customer.email] }])
})

test('a contract takes an approved price, though it is below its benchmark', async () => {
  const company = await openPage({ page: 'service/contract-query' })
  const { line, customer } = storedIn(company, 'approved')
  await button('添加').click()
  await field('客户编号：').click()
  await take('选择客户', customer.name)
  await tab('物料信息')
  await button('添加物料单').click()
  await field('物料号：').click()
  await take('选择物料', String(line.price))
  await button('提交').click()
  await shows(`金额(${line.price * line.qty}元)`)
})

test('a quotation of the table whose prices hold is mailed at once', async () => {
  const company = await openPage({ page: 'service/price_head-query2' })
  await button('添加').click()
  await field('客户：').click()
  await take('选择客户', '金沟煤矿')
  await field('客户：').click()
  await take('选择客户')
  await button('提交').click()
  await shows('暂无数据')
  const { no } = quotations(company).at(-1)!
  expect(sent('insertPriceHead')).toMatchObject([{ customerCode: 'K1006', email: 'k1006@customer.example' }])

  await button('添加').click()
  await pickItem('XC0020219')
  await pickWarehouse()
  await reads('基准价格', '6710.00')
  await pickItem('XC0020219')
  await expect.element(field('库房号')).toHaveValue('102')
  await pickItem('GB0010016')
  await expect.element(field('物料号')).toHaveValue('GB0010016 普通钢板 Q355B 16×2000×6000')
  await expect.element(field('库房号')).toHaveValue('')
  await reads('基准价格', '')
  await reads('资源情况', '无货')
  await pickWarehouse()
  await field('实际价格').fill('4210')
  await field('需求数量').fill('100000')
  await button('提交').click()
  await expect.element(row('GB0010016')).toBeVisible()
  const [line] = sent('insertPriceDetail')
  expect(Object.keys(line!).slice(3, 6)).toEqual(['resourceType', 'priceType', 'transNo'])
  expect(line).toMatchObject({ resourceType: '03', lineNo: '1', jzPrice: '4210.00', deliverNote: '钢板库' })
  expect(windows.map(({ id }) => id)).toEqual(['service/price_head-query2', 'pricehead_sub'])

  await button('返回').click()
  await expect.poll(() => [sent('pricehead/getAll').length, net.open]).toEqual([2, 0])
  await tick(no)
  await button('发起审核').click()
  await toasted('实际价格没有小于基准价格的，无需审核')
  await button('发送邮件').click()
  await agree('发送邮件')
  await toasted('发送成功')
  expect(outbox(company)).toMatchObject([{ to: ['k1006@customer.example'], text: expect.stringContaining('4210.00') }])
})

test("the table's buttons depend on state and lines of the ticked quotation", async () => {
  const company = await openPage({ page: 'service/price_head-query2' })
  const { approved, waiting, below, empty } = seeded(company)
  for (const [no, action, text] of [
    [empty, '发起审核', '请至少添加一条报价物料信息'],
    [below, '发送邮件', '未审批完成'],
    [waiting, '编辑', '该报价信息已经在审批中，不能编辑'],
    [approved, '删除', '该报价信息已审核完成，不能删除'],
  ] as const) {
    await tick(no)
    await button(action).click()
    await toasted(text)
    await tick(no)
  }
  await row(waiting).getByRole('button', { name: '物料信息' }).click()
  await toasted('该报价信息已经在审批中，无法对物料信息进行操作')
  await tick(below)
  await tick(empty)
  await button('删除').click()
  await toasted('请选择一条信息')
  await tick(empty)
  await button('编辑').click()
  await button('提交').click()
  await toasted('修改成功')
  expect(sent('updatePriceHead')).toMatchObject([{ transNo: below, empDate: day() }])
  for (const { item } of quotations(company).at(-2)!.lines) await tick(item.no)
  await button('删除').click()
  await agree('确认删除？')
  await shows('暂无数据')
  expect(sent('deletePriceDetail')).toMatchObject([{ ids: `${below},${below}`, lines: '1,2' }])
  await button('返回').click()
  await tick(below)
  await button('删除').click()
  await agree('删除报价信息')
  await expect.element(row(below)).not.toBeInTheDocument()
  await expect.element(row(empty)).toBeVisible()
})

test.each(['add-pricedetail', 'add-pricedetail2', 'edit-pricedetail', 'edit-pricedetail2'])(
  '%s shows the cash price for 现款 and the higher one for 承兑',
  async (page) => {
    await openStored(page, 'below', '1')
    await pickItem('GB0010020')
    await pickWarehouse()
    await reads('基准价格', '5480.00')
    await choose('承兑')
    await reads('基准价格', '5589.60')
    await reads('交货地点', '钢板库')
    await choose('包运')
    await expect.element(field('交货地点')).toHaveValue('钢板库')

    await pickItem('GB0010030')
    await expect.element(field('交货地点')).toHaveValue(page.endsWith('2') ? '' : '钢板库')
    net.answer = lose('getZjprice')
    await pickWarehouse()
    await toasted('网络连接失败')
    await reads('基准价格', '')
    net.answer = undefined
    await pickItem('WG0040500')
    await pickWarehouse()
    await reads('基准价格', '0')
  },
)

test('a line is saved only with the benchmark price of its warehouse', async () => {
  await openStored('edit-pricedetail2', 'below', '1')
  await pickItem('GB0010020')
  const elsewhere = { returnCode: 0, beans: [{ stockNo: '909', note: '外库' }] }
  net.answer = ({ url }) => (url.includes('getStockFloor') ? Response.json(elsewhere) : undefined)
  await pickWarehouse()
  await expect.poll(() => [sent('getZjprice').length, net.open]).toEqual([1, 0])
  net.answer = lose('getZjprice')
  await pickWarehouse()
  await reads('基准价格', '')
  await button('提交').click()
  await expect.poll(() => [sent('getZjprice').length, net.open]).toEqual([3, 0])
  net.answer = undefined
  await button('提交').click()
  await toasted('添加成功')
  expect(sent('updatePriceDetail')).toMatchObject([{ stockId: '101', jzPrice: '5480.00' }])
})

test('another customer keeps neither person nor address of the first; the same one again corrects his', async () => {
  await openStored('edit-pricehead2', 'below')
  async function brings(customer: string, email: string, person: string) {
    await field('客户编号：').click()
    await take('选择客户', customer)
    await expect.element(field('电子邮箱：')).toHaveValue(email)
    await expect.element(field('收件人：')).toHaveValue(person)
  }
  await brings('鲁中矿用钢材', '', '')
  await toasted('请核对收件人')
  await field('收件人：').fill('高工')
  await field('电子邮箱：').fill('gao@mine.example')
  await brings('金沟煤矿', 'k1006@customer.example', '')
  await brings('鲁中矿用钢材', 'gao@mine.example', '高工')
  await brings('金沟煤矿', 'k1006@customer.example', '')
  await field('电子邮箱：').fill('wrong@customer.example')
  await brings('金沟煤矿', 'k1006@customer.example', '')
})

test.each([
  ['10', '10', '5', '01'],
  ['15', '10', '5', '02'],
  ['16', '10', '5', '03'],
  ['0', '0', '', '03'],
  ['', '10', '5', '03'],
  ['12', '10', '', '03'],
  ['0.8', '0.7', '0.1', '02'],
])('%j tonnes of %j in store and %j in transit are %s', (qty, stock, transit, state) =>
  expect(resourceOf(qty, stock, transit)).toBe(state),
)

test('the editor offers approval or mail according to the prices, and only for a saved quotation', async () => {
  await openStored('edit-pricehead2', 'below')
  await field('收件人：').fill('高工')
  await button('审批').click()
  await agree('还没有保存，请先提交')
  await tab('物料信息')
  await screen().getByText('物料信息:').first().click()
  await button('删除').click()
  await agree('确认删除？')
  await button('邮件预览').click()
  await agree('还没有保存，请先提交')
  expect(windows).toHaveLength(1)
  expect(sent('beginAudit')).toEqual([])

  const company = await openStored('edit-pricehead3', 'holding')
  await button('发送邮件').click()
  await toasted('发送成功')
  expect(outbox(company)).toHaveLength(1)
})

test.each([
  ['edit-pricehead2', '邮件预览'],
  ['edit-pricehead3', '发送邮件'],
])('%s sends no mail when the changed lines fail to load', async (page, mail) => {
  await openStored(page, 'holding')
  await tab('物料信息')
  await screen().getByText('物料信息:').first().click()
  await button('编辑').click()
  await field('实际价格').fill('1')
  net.answer = lose('pricedetail/getAll')
  await button('提交').click()
  await shows('内容没有加载成功')
  expect(screen().getByText('物料信息:').query()).toBeNull()
  net.answer = undefined
  await button(mail).click()
  await agree('请先审批')
  await expect.element(button('审批')).toBeVisible()
  expect([...sent('sendmail'), ...sent('pricehead/getById')]).toEqual([])
})

test('a letter without its lines cannot be sent', async () => {
  await openStored('view-pricehead', 'approved')
  net.answer = lose('pricedetail/getAll')
  await button('邮件预览').click()
  await shows('内容没有加载成功')
  expect(button('邮件发送').query()).toBeNull()
})

test('a card does not open an empty editor, nor a late one over another page', async () => {
  const company = await openPage({ page: 'service/price_head-query' })
  const { below } = seeded(company)
  net.answer = () => Response.json({ returnCode: 0, object: null })
  await card(below).click()
  await toasted('内容没有加载成功')

  let arrive!: (none: undefined) => void
  net.answer = () => new Promise((resolve) => (arrive = resolve))
  await card(below).click()
  await button('添加').click()
  await titled('添加报价单')
  arrive(undefined)
  await expect.poll(() => net.open).toBe(0)
  await field('收件人：').fill('高工')
  expect(windows.map(({ id }) => id)).toEqual(['service/price_head-query', 'add-pricehead2'])
})

test('an approval history that fails to load does not show that of another line', async () => {
  await openStored('pricehead-view', 'sentBack')
  await shows('未同意')
  net.answer = lose('getAppRove')
  await button('查看审批记录').click()
  await shows('内容没有加载成功')
  await expect.element(screen().getByText('未同意')).not.toBeInTheDocument()
  net.answer = undefined
  await button('重新加载').click()
  await shows('未同意')
})

test('the sandbox refuses to bypass the approval, and takes a benchmark price from its own list', async () => {
  const company = await openCompany()
  const { approved, waiting, sentBack, empty } = seeded(company)
  const line = { itemNo: 'GB0010020', stockId: '101', qty: '1', realPrice: '5500', priceType: '02', jzPrice: '1' }
  for (const [as, action, fields, text] of [
    ['10001', 'pricehead/sendmail', { transNo: sentBack }, '审批完成后'],
    ['10001', 'pricehead/sendmail', { transNo: empty }, '至少添加'],
    ['10001', 'pricehead/beginAudit', { transNo: empty }, '至少添加'],
    ['10001', 'pricehead/beginAudit', { transNo: waiting }, '审批中'],
    ['10001', 'pricehead/deletePriceHead', { ids: `${empty},${waiting}` }, '审批中'],
    ['10001', 'pricedetail/insertPriceDetail', { ...line, transNo: approved }, '已审批'],
    ['10001', 'pricedetail/insertPriceDetail', { ...line, transNo: '' }, '不存在'],
    ['10003', 'pricehead/getById', { transNo: empty }, '本人'],
  ] as const)
    expect(await ask(company, as, action, fields)).toMatchObject({ returnCode: 1, msg: expect.stringContaining(text) })

  await ask(company, '10001', 'pricedetail/insertPriceDetail', { ...line, transNo: empty })
  const { beans } = await ask(company, '10001', 'pricedetail/getAll', { transNo: empty })
  expect(beans).toMatchObject([{ jzPrice: '5589.60', numcount: 0 }])
})
