import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { getTaxRate, ifHaveYuan, ifXxxToNum, moneyBigToSmall } from '@/areas/finance/invoices/amounts'
import { inCapitals } from '../../sandbox/contracts/capitals'
import { net, nextFiles, screen } from '../app'
import { photo } from '../camera'
import { agree, answer, ask, button, card, field, lose, loseAnswer, openPage, shows, toasted } from '../hands'

const now = '2026-03-20 10:00'
/** Takes a photo of an invoice, which the sandbox recognises by its name. */
async function capture(title: string, kind?: string) {
  const file = await photo('white', 400, 300)
  nextFiles(new File([file], `${title}.jpg`, { type: file.type }))
  await button('拍照').click()
  if (kind) await page.getByText(kind, { exact: true }).last().click()
  await page.getByText('从相册中选择').click()
}
const uploads = () => net.sent.filter((one) => one.includes('/invoiceOcr')).length

test('on a bad line, a VAT invoice is saved once, with its photo and all its lines', async () => {
  const company = await openPage({ page: 'service/invoicelist', now: '2026-03-31 10:00' })
  const before = (await screen().getByRole('article').all()).length
  net.answer = lose('invoiceOcr')
  await capture('增值税专用发票', '增值税发票')
  await shows('照片还没有上传，点击保存重新上传。')
  net.answer = undefined
  await button('保存').click()
  await expect.element(field('税前金额')).toHaveValue('1,600.00')
  await expect.element(field('校验码')).not.toBeInTheDocument()
  expect(uploads()).toBe(2)
  expect(net.sent.some((one) => one.includes('insertOcrMessage'))).toBe(false)

  await field('备注').fill('出差 & 住宿=2晚')
  // After the lost answers, the list shows that the invoice was saved, and the invoice that its lines were.
  for (const action of ['insertOcrMessage', 'insertInvoiceListDetail']) {
    net.answer = loseAnswer(company, action)
    await button('保存').click()
    await expect.poll(() => net.sent.filter((one) => one.includes(action)).length).toBeGreaterThan(0)
    await expect.poll(() => net.open).toBe(0)
    vi.setSystemTime('2026-04-01 10:00')
    await button('返回').click()
    await answer('货物明细还没有保存', '否')
  }
  net.answer = undefined
  await field('金额').fill('1696')
  await button('保存').click()
  await toasted('保存成功!')
  await expect.poll(async () => (await screen().getByRole('article').all()).length).toBe(before + 1)

  const { beans } = await ask(company, '10001', 'ocr/getList', { empNo: '10001', selectDate: '2026-03' })
  const {
    beans: [stored],
    object,
  } = await ask(company, '10001', 'ocr/getDetailById', { id: beans[0].id })
  expect(stored).toMatchObject({ invoiceMoney: '1696', remark: '出差 & 住宿=2晚', invoiceName: '增值税发票' })
  expect(object).toMatchObject([{ name: '*住宿服务*住宿费', price: '400.00' }, { name: '*餐饮服务*餐费' }])

  await card('1696').click()
  await screen().getByText('2 *餐饮服务*餐费').click()
  await field('税额').last().fill('25')
  await button('保存').click()
  // Not by the toast: that of the first save may still be shown.
  await expect
    .poll(async () => (await ask(company, '10001', 'ocr/getDetailById', { id: beans[0].id })).object)
    .toMatchObject([{ taxTotal: '72.00' }, { taxTotal: '25' }])
  await card('1696').click()
  net.answer = loseAnswer(company, 'deleteInvoice')
  await button('删除').click()
  await agree('是否删除?')
  await toasted('删除成功!')
  await expect.element(card('1696')).not.toBeInTheDocument()
})

test('the user is warned about unsaved goods lines, and can add them later', async () => {
  const company = await openPage({ page: 'service/invoicelist', now })
  await field('月份').click()
  await page.getByRole('dialog').getByRole('button', { name: '02', exact: true }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await capture('增值税专用发票', '增值税发票')
  await field('金额').fill('1696')
  net.answer = lose('insertInvoiceListDetail')
  await button('保存').click()
  await toasted('网络连接失败，请重新尝试一下')
  net.answer = undefined
  await button('返回').click()
  await answer('货物明细还没有保存', '是')
  // The list shows the month of the new invoice.
  await card('1696').click()
  await button('添加货物明细').click()
  await screen().getByText('1 未填写').click()
  await field('货物或应税劳务服务名称').fill('住宿费')
  await button('保存').click()
  await toasted('保存成功!')
  const { beans } = await ask(company, '10001', 'ocr/getList', { empNo: '10001', selectDate: '2026-03' })
  const { object } = await ask(company, '10001', 'ocr/getDetailById', { id: beans[0].id })
  expect(object).toMatchObject([{ name: '住宿费' }])
})

test.for([
  ['火车票', '火车票', '¥263.5', '车次', 'G1862'],
  ['出租车票', '出租车票', '¥35.50', '上下车时间', '09:12-09:40'],
  ['定额发票', '定额发票', '¥50.00', '发票号码', '00931846'],
  // If the chosen kind is wrong, nothing is recognised.
  ['定额发票', '火车票', '¥', '车次', ''],
] as const)('a photo of %s taken for %s is read as %s', async ([title, kind, amount, label, value]) => {
  await openPage({ page: 'service/invoicelist', now })
  await capture(title, kind)
  await expect.element(field('金额')).toHaveValue(amount)
  await expect.element(field(label)).toHaveValue(value)
  if (title === '出租车票') await agree('现支持北京、上海、深圳的出租车票')
  else if (amount === '¥') {
    await button('保存').click()
    await expect.element(card('¥0.00')).toBeVisible()
  }
})

test('the second wallet recognises the kind, and refuses unknown ones', async () => {
  const company = await openPage({ page: 'service/pxm_invoicelist', book: 'YYDK', now })
  await capture('过路费票据')
  await toasted('识别失败,无效的票据类型10507,请重试')
  await expect.element(button('保存')).not.toBeInTheDocument()
  await button('返回').click()

  await capture('增值税卷票')
  await expect.element(screen().getByRole('heading', { name: '增值税普通发票(卷票)' })).toBeVisible()
  await expect.element(field('税率')).toHaveValue('6')
  await field('税率').fill('7%')
  await button('保存').click()
  await toasted('保存成功!')
  const fields = { empNo: '10001', selectDate: '2026-03' }
  const { beans } = await ask(company, '10001', 'pxmOcr/getList', fields)
  expect(beans[0]).toMatchObject({ invoice_taxRate: '7', invoiceTypeCode: 'zzsjpInvoice', deptNo: '1010' })

  // This wallet cannot save goods lines, so that it does not show them.
  net.answer = ({ url }) =>
    url.includes('getDetailById')
      ? Response.json({ returnCode: 0, beans: [beans[0]], object: [{ name: '住宿费' }] })
      : undefined
  await card(beans[0].photoDate).click()
  await expect.element(field('税率')).toHaveValue('7')
  await expect.element(screen().getByText('1 住宿费')).not.toBeInTheDocument()
  net.answer = undefined
  await button('返回').click()

  const used = beans.find((one: { if_employ: string }) => one.if_employ === '已使用')
  await expect.element(card(used.photoDate).getByText('已使用')).toBeVisible()
  await card(used.photoDate).click()
  await shows(used.invoice_number)
  await expect.element(button('删除')).not.toBeInTheDocument()
  await expect.element(button('保存')).not.toBeInTheDocument()
  const refused = await ask(company, '10001', 'pxmOcr/deleteInvoice', { id: used.id })
  expect(refused).toMatchObject({ returnCode: 1 })
  expect(await ask(company, '10002', 'pxmOcr/getDetailById', { id: used.id })).toMatchObject({ returnCode: 1 })
})

test('printed amounts are converted', () => {
  for (const amount of [5, 20, 50, 105, 150, 5000, 10_000, 12_034.56, 230_000_000, 0.5])
    expect(moneyBigToSmall(inCapitals(amount))).toBe(`¥${amount.toFixed(2)}`)
  expect(['贰拾元', '伍仟元', '', '50元'].map((text) => moneyBigToSmall(text))).toEqual([
    '¥20.00',
    '¥5000.00',
    '¥',
    '¥50',
  ])
  expect(['¥35.5元', '35.5元', '￥12.00', undefined].map(ifHaveYuan)).toEqual(['¥35.5', '¥35.5', '￥12.00', '¥'])
  expect(getTaxRate('13', '100')).toBe('13%')
  expect(getTaxRate('¥156.00', '1,200.00')).toBe('13%')
  expect([getTaxRate('', '100'), getTaxRate('免税', '100'), getTaxRate('3', '0')]).toEqual(['', '', ''])
  expect(['CNY 1,200.00', 'ABC', undefined].map(ifXxxToNum)).toEqual(['1,200.00', '0', '0'])
})
