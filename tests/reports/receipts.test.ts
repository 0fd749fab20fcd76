import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { net, screen, startApp } from '../app'
import { type Company, openCompany, type Row } from '../../sandbox/company'
import { agree, answer, ask, away, button, field, lose, loseAnswer, refuse, sent, toasted } from '../hands'

const rows = () => document.querySelectorAll('.list-row').length
const tick = (at: number) => page.getByRole('checkbox').nth(at).click()
async function turn(name: string, to: number) {
  await page.getByRole('button', { name }).click()
  await expect.element(page.getByText(`第${to}页`)).toBeInTheDocument()
}

test('work orders are received with their notes and leave the open list', async () => {
  await startApp({ page: 'service/workorder', as: '10004' })
  await expect.poll(rows).toBeGreaterThan(9)
  await page.getByRole('button', { name: '接收' }).click()
  await expect.element(page.getByText('请至少选择一条数据进行操作')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()

  await tick(0)
  await tick(1)
  await page.getByPlaceholder('接收说明').first().fill(' 划伤1处,已修.好 ')
  // Ticks and notes are kept while another page is shown.
  await turn('下一页', 2)
  expect(rows()).toBeLessThanOrEqual(10)
  await expect.element(page.getByText('ZY120-10')).not.toBeInTheDocument()
  await turn('上一页', 1)
  await page.getByPlaceholder('接收数量').nth(1).fill('1')
  await page.getByRole('button', { name: '接收' }).click()
  await expect.element(page.getByText('接收数量应等于合格量')).toBeVisible()
  expect(document.querySelector('.receipt-wrong')?.textContent).toContain('掩护梁')
  await page.getByRole('button', { name: '确定' }).click()
  expect(sent('updateWorkOrderInfo')).toHaveLength(0)

  await tick(1)
  await tick(1)
  expect(document.querySelector('.receipt-wrong')).toBeNull()
  await page.getByRole('button', { name: '接收' }).click()
  await expect.element(page.getByText('接收成功')).toBeVisible()
  expect(sent('updateWorkOrderInfo')[0]!.idqtys).toBe('HB260100.2.划伤1处，已修．好,HB260101.9.')
  await expect.element(page.getByText('ZY120-10')).not.toBeInTheDocument()
})

test('what is ticked on all pages is received page by page, and the message tells how much has arrived', async () => {
  const company = await startApp({ page: 'service/workorder', as: '10004' })
  await expect.poll(rows).toBe(10)
  for (const number of [2, 3]) {
    await button('全选').click()
    await turn('下一页', number)
  }
  await button('全选').click()
  const sizes = () => sent('updateWorkOrderInfo').map(({ idqtys }) => idqtys!.split(',').length)
  const lost = loseAnswer(company, 'updateWorkOrder')
  net.answer = (request) => (sizes().length === 2 ? lost(request) : undefined)
  await button('接收28条').click()
  await agree('已提交 10 条。其余：网络连接失败，请核对后再提交')
  expect(sizes()).toEqual([10, 10])
  // The second page has arrived, too.
  await expect.poll(rows).toBe(8)
  await button('返回').click()
  await answer('还没有提交', '否')
  net.answer = undefined
  await button('接收').click()
  await agree('接收成功')
  await expect.element(page.getByText('没有工单汇报')).toBeVisible()
  expect(sizes()).toEqual([10, 10, 8])
})

test('a typed reason ticks nothing, and keeps its goods from being received unasked', async () => {
  await startApp({ page: 'service/xfreceive', as: '10004' })
  await expect.poll(rows).toBeGreaterThan(9)
  await tick(0)
  await page.getByPlaceholder('拒收原因').nth(1).fill('缺3件')
  await button('接收').click()
  await agree('接收成功。另有 1 条勾选或填写的还没有提交')
  expect(sent('updateDocumentTransferInfo')).toMatchObject([{ idqtys: '88000.10' }])
  await button('全选').click()
  await button('接收').click()
  await refuse('填写了拒收原因')
  expect(sent('updateDocumentTransferInfo')).toHaveLength(1)
})

test('a failed rejection keeps ticks and notes, and can be repeated', async () => {
  await startApp({ page: 'service/xfreceive', as: '10004' })
  await expect.poll(rows).toBeGreaterThan(9)
  await tick(0)
  await page.getByPlaceholder('拒收原因').first().fill('数量不符')
  net.answer = (request) => (request.url.includes('updateDocument') ? Response.error() : undefined)
  await page.getByRole('button', { name: '拒收' }).click()
  await toasted('网络连接失败，请重新尝试一下')
  await expect.element(page.getByPlaceholder('拒收原因').first()).toHaveValue('数量不符')
  net.answer = undefined
  await page.getByRole('button', { name: '拒收' }).click()
  await expect.element(page.getByText('拒收成功')).toBeVisible()
})

test('a receipt leaves the list though its answer was lost', async () => {
  const company = await startApp({ page: 'service/workorder', as: '10004' })
  await tick(0)
  net.answer = loseAnswer(company, 'update')
  await page.getByRole('button', { name: '接收' }).click()
  await agree('没有收到答复，列表已更新')
  await expect.element(screen().getByText('ZY120-10')).not.toBeInTheDocument()
  expect(rows()).toBe(10)
})

test.for([false, true])(
  'what was received in part is not received again after a lost answer; dead line: %s',
  async (dead) => {
    const company = await startApp({ page: 'service/xfreceive', as: '10004' })
    await page.getByPlaceholder('接收数量').first().fill('4')
    let isDead = dead
    net.answer = async (request) => {
      if (isDead || request.url.includes('updateDocument')) return Response.error()
      const reply = await (await company.fetch(request)).json()
      reply.beans[0].QTY_COMP = 6
      return Response.json(reply)
    }
    await button('接收').click()
    if (dead) {
      await toasted('网络连接失败，请重新尝试一下')
      isDead = false
      await button('接收').click()
    }
    await agree('请核对后再操作')
    await expect.element(page.getByPlaceholder('接收数量').first()).toHaveValue('')
  },
)

test('what is entered stays though ten new rows arrive, and is sent only in view', async () => {
  const company = await startApp({ page: 'service/storeConfirm', as: '10004' })
  await tick(0)
  net.answer = async ({ url }) => {
    const { pageNumber, limit, ...fields } = Object.fromEntries(new URL(url).searchParams)
    if (!limit) return
    const { beans } = await ask(company, '10004', 'storeConfirm/selectConfirm', { ...fields, pageNumber: 1, limit: 99 })
    const all = [...Array.from({ length: 10 }, (_, at) => ({ ...beans[0], tranSeq: `N${at}` })), ...beans]
    return Response.json({ returnCode: 0, beans: all.slice((+pageNumber! - 1) * +limit, +pageNumber! * +limit) })
  }
  await button('确认接收').click()
  await agree('列表已有变化，请核对后再提交')
  await expect.element(page.getByRole('checkbox').first()).not.toBeChecked()
  await turn('下一页', 2)
  await expect.element(page.getByRole('checkbox').first()).toBeChecked()
  expect(sent('updateConfirm')).toHaveLength(0)
})

test.for([
  ['0', false],
  ['', false],
  ['11', false],
  ['9', true],
  ['９。５', true],
] as const)('of 10 delivered, "%s" can be received: %s', async ([quantity, fits]) => {
  await startApp({ page: 'service/xfreceive', as: '10004' })
  await expect.poll(rows).toBeGreaterThan(9)
  await tick(0)
  await page.getByPlaceholder('接收数量').first().fill(quantity)
  await page.getByRole('button', { name: '接收', exact: true }).click()
  await expect.element(page.getByText(fits ? '接收成功' : '接收数量不能为0或者大于交货数量')).toBeVisible()
})

test('a filter applies to all pages, and a chosen order clears it', async () => {
  await startApp({ page: 'count/workorder' })
  await page.getByRole('button', { name: '筛选' }).click()
  await page.getByLabelText('规格：').fill('φ')
  await page.getByRole('button', { name: '查询' }).click()
  await expect.poll(() => sent('getWorkOrderList').at(-1)!.grade).toBe('φ')
  await turn('下一页', 2)
  expect(sent('getWorkOrderList').at(-1)!.grade).toBe('φ')
  await page.getByText('施工号：').click()
  await page.getByRole('option', { name: '(%)全部' }).click()
  await expect.poll(() => sent('getWorkOrderList').at(-1)!.grade).toBe('')
  expect(sent('getWorkOrderList').at(-1)!.orderIds).toBe('')
})

test('the store confirms ticked lines, and resets the others', async () => {
  await startApp({ page: 'service/storeConfirm', as: '10004' })
  await expect.poll(rows).toBeGreaterThan(9)
  await turn('下一页', 2)
  await turn('下一页', 3)
  await expect.poll(rows).toBe(3)
  await tick(1)
  await page.getByRole('button', { name: '确认接收' }).click()
  await expect.element(page.getByText('接收成功')).toBeVisible()
  expect(sent('updateConfirm')).toMatchObject([{ auditIds: 'Y,Y,N', tranSeqs: '3020,3021,3022' }])
})

test.each([
  { tranSeq: '7', auditType: 'CGRK', seqNo: 1, deptNo: '1030', auditId: 'Y', note: '轴承' },
  { TRAN_SEQ: '7', AUDIT_TYPE: 'CGRK', SEQ_NO: 1, DEPT_NO: '1030', AUDIT_ID: 'Y', NOTE: '轴承' },
])('a line to confirm is read in either spelling: %o', async (line) => {
  const answer = ({ url }: Request) =>
    url.includes('selectConfirm') ? Response.json({ returnCode: 0, beans: [line] }) : undefined
  await startApp({ page: 'service/storeConfirm', as: '10004', answer })
  await expect.element(page.getByText('轴承').first()).toBeVisible()
  await page.getByRole('button', { name: '确认接收' }).click()
  await expect.poll(() => sent('updateConfirm')).toHaveLength(1)
  expect(sent('updateConfirm')[0]).toMatchObject({
    tranSeqs: '7',
    auditTypes: 'CGRK',
    seqNos: '1',
    deptNos: '1030',
    auditIds: 'Y',
  })
})

test('a confirmation includes the changed pages; a filter that was not applied changes nothing', async () => {
  await startApp({ page: 'service/storeConfirm', as: '10004' })
  await expect.poll(rows).toBeGreaterThan(9)
  await tick(0)
  await page.getByRole('button', { name: '筛选' }).click()
  await page.getByLabelText('订单号：').fill('CG')
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByRole('button', { name: '下一页' }).click()
  await expect.element(page.getByText('第2页')).toBeVisible()
  await expect.poll(() => sent('selectConfirm').at(-1)!.orderNo).toBe('')
  await expect.poll(rows).toBeGreaterThan(9)
  await button('确认接收1条').click()
  await expect.element(page.getByText('接收成功')).toBeVisible()
  await expect.element(page.getByText('第1页')).toBeInTheDocument()
  await expect.element(page.getByRole('checkbox').first()).toBeChecked()
  expect(sent('updateConfirm').map(({ auditIds }) => auditIds)).toEqual(['Y,N,Y,N,N,N,N,N,Y,N', 'N,N,N,N,Y,N,N,N,N,N'])
})

test("a colleague's confirmation is not reset; the current page stays when the next one fails to load", async () => {
  const company = await startApp({ page: 'service/storeConfirm', as: '10004' })
  await expect.poll(rows).toBe(10)
  net.answer = () => Response.error()
  await page.getByRole('button', { name: '下一页' }).click()
  await expect.element(page.getByText('加载失败，点击重试')).toBeVisible()
  await expect.element(page.getByText('第1页')).toBeInTheDocument()
  expect(rows()).toBe(10)

  await startApp({ page: 'service/storeConfirm', as: '10004', company })
  await expect.poll(rows).toBe(10)
  await tick(0)
  await tick(2)
  await company.fetch(new Request('http://x/tqeweb/storeConfirm/updateConfirm?tranSeqs=3001&auditIds=Y&empNo=10004'))
  await page.getByRole('button', { name: '确认接收' }).click()
  await expect.element(page.getByText('接收成功')).toBeVisible()
  expect(sent('updateConfirm')[0]!.auditIds).toMatch(/^Y,Y,N,N,/)
})

test('全选 keeps typed quantities; a refusal keeps the filter of the list', async () => {
  await startApp({ page: 'service/xfreceive', as: '10004' })
  await expect.poll(rows).toBeGreaterThan(9)
  await page.getByRole('button', { name: '筛选' }).click()
  await page.getByLabelText('物料图号：').fill('ZF')
  await page.getByRole('button', { name: '查询' }).click()
  await expect.poll(() => sent('getunTransferList').at(-1)!.itemGraph).toBe('ZF')
  await expect.poll(rows).toBeGreaterThan(9)
  await tick(0)
  await page.getByPlaceholder('接收数量').first().fill('9')
  await page.getByRole('button', { name: '全选' }).click()
  await expect.element(page.getByPlaceholder('接收数量').first()).toHaveValue('9')
  net.answer = (request) =>
    request.url.includes('updateDocument') ? Response.json({ returnCode: 1, returnMessage: '月末盘点' }) : undefined
  await page.getByRole('button', { name: '接收', exact: true }).click()
  await expect.element(page.getByText('月末盘点')).toBeVisible()
  document.querySelector('.list-foot')!.scrollIntoView()
  await expect.poll(() => sent('getunTransferList').at(-1)!.pageNumber).toBe('2')
  expect(sent('getunTransferList').at(-1)!.itemGraph).toBe('ZF')
})

test('a delivery is looked up by its number and received up to what was delivered', async () => {
  await startApp({ page: 'service/door', as: '10004' })
  await page.getByRole('button', { name: '查询' }).click()
  expect(page.getByText('下一页').elements()).toEqual([])
  await expect.element(page.getByText('请输入单据号', { exact: true })).toBeVisible()
  await page.getByLabelText('单据号：').fill('FH260101')
  await page.getByRole('button', { name: '查询' }).click()
  await expect.element(page.getByText('鲁H8K21挂')).toBeVisible()
  // Only a quantity ticks its row, as long as it stands there.
  await page.getByPlaceholder('接收说明').nth(2).fill('缺2件')
  await page.getByPlaceholder('接收数量').nth(3).fill('5')
  await page.getByPlaceholder('接收数量').nth(3).fill('')
  await page.getByPlaceholder('接收数量').first().fill('10.9')
  await page.getByRole('button', { name: '接收', exact: true }).click()
  await expect.element(page.getByText('接收数量应小于等于实际数量')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByPlaceholder('接收数量').first().fill('10.1')
  await page.getByLabelText('单据号：').fill('FH260102')
  await page.getByRole('button', { name: '接收', exact: true }).click()
  await toasted('单据号已修改，请先查询')
  await page.getByLabelText('单据号：').fill('FH260101')
  await page.getByRole('button', { name: '接收', exact: true }).click()
  await expect.element(page.getByText('接收成功')).toBeVisible()
  // The line that was received in full before is sent again.
  expect(sent('updateDoorInfo')[0]!.idqtys).toBe('6600.10.1.,6601.3.')
  await expect.element(page.getByPlaceholder('接收数量').first()).toHaveValue('10.1')
})

const book = (company: Company, idqtys: string) =>
  ask(company, '10004', 'door/updateDoorInfo', { getEmp: '10004', idqtys })

test('a colleague who has received the same line is neither overwritten nor taken for oneself', async () => {
  const company = await startApp({ page: 'service/door', as: '10004' })
  await field('单据号：').fill('FH260101')
  await button('查询').click()
  const quantity = page.getByPlaceholder('接收数量').nth(2)
  await quantity.fill('4')
  await book(company, '6602.1.缺3件')
  await button('接收').click()
  await agree('勾选或填写已清除：前连杆 ZY12000-3')
  await expect.element(quantity).toHaveValue('1')

  await quantity.fill('4')
  const lost = lose('updateDoor')
  net.answer = async (request) => {
    if (request.url.includes('updateDoor')) await book(company, '6602.2.')
    return lost(request)
  }
  await button('接收').click()
  await agree('勾选或填写已清除：前连杆 ZY12000-3')
  await expect.element(quantity).toHaveValue('2')
  expect(document.body.textContent).not.toContain('接收成功')

  net.answer = loseAnswer(company, 'updateDoor')
  await quantity.fill('4')
  await button('接收').click()
  await toasted('接收成功')
})

test('a remark ticks nothing: a tick still enters the whole quantity, and asks about a remark that stands there', async () => {
  const company = await startApp({ page: 'service/door', as: '10004' })
  await book(company, '6602.1.缺3件')
  await field('单据号：').fill('FH260101')
  await button('查询').click()
  const note = (at: number) => page.getByPlaceholder('接收说明').nth(at)
  const quantity = page.getByPlaceholder('接收数量').nth(2)
  await note(2).fill('缺3件，周五补')
  await expect.element(page.getByRole('checkbox').nth(2)).not.toBeChecked()
  await tick(2)
  await button('接收').click()
  await refuse('前连杆 ZY12000-3：缺3件，周五补')
  await quantity.fill('1')
  // Nobody is asked about a line that was received in full before.
  await note(1).fill('已验')
  await button('接收').click()
  await toasted('接收成功')
  expect(sent('updateDoorInfo').at(-1)!.idqtys).toBe('6601.3.已验,6602.1.缺3件，周五补')
  await note(2).fill('')
  await tick(2)
  await expect.element(quantity).toHaveValue('4')
  await button('接收').click()
  await expect.poll(() => sent('updateDoorInfo').at(-1)!.idqtys).toBe('6601.3.已验,6602.4.')
})

test('a server that numbers its rows drops no entries but those of the rows that a colleague has received', async () => {
  const company = await openCompany()
  await startApp({
    page: 'service/workorder',
    as: '10004',
    company,
    async answer(request) {
      if (!request.url.includes('getunWorkOrderList')) return
      const reply = await (await company.fetch(request)).json()
      reply.beans.forEach((row: Row, at: number) => (row.ORACLESTART = at + 1))
      return Response.json(reply)
    },
  })
  await tick(0)
  await tick(2)
  await tick(3)
  await page.getByPlaceholder('接收说明').nth(2).fill('已验')
  // He returns twice before he reads the message.
  for (const [idqtys, name] of [
    ['HB260100.2.', '液压支架顶梁 ZY120-10'],
    ['HB260103.23.', '底座 ZY123-13'],
  ]) {
    await ask(company, '10004', 'workorder/updateWorkOrderInfo', { flag: 'receive', idqtys })
    away(12)
    await expect.element(page.getByRole('dialog')).toHaveTextContent(`勾选或填写已清除：${name}`)
  }
  await agree('液压支架顶梁 ZY120-10')
  await expect.element(page.getByRole('checkbox').nth(1)).toBeChecked()
  await expect.element(page.getByPlaceholder('接收说明').nth(1)).toHaveValue('已验')
  await button('接收').click()
  await agree('接收成功')
  expect(sent('updateWorkOrderInfo')).toMatchObject([{ idqtys: 'HB260102.16.已验' }])
})

test.for([
  [
    'service/door',
    () =>
      field('单据号：')
        .fill('FH260101')
        .then(() => button('查询').click()),
  ],
  ['service/storeConfirm', async () => {}],
] as const)('全选 and 取消 leave alone what is stored: %s', async ([path, search]) => {
  const company = await startApp({ page: path, as: '10004' })
  await book(company, '6602.1.缺3件')
  await search()
  await expect.poll(rows).toBe(10)
  const state = () => [...document.querySelectorAll('input')].map(({ value, checked }) => [value, checked])
  const before = state()
  await button('全选').click()
  if (path === 'service/door') await expect.element(page.getByPlaceholder('接收数量').nth(2)).toHaveValue('1')
  await button('取消').click()
  expect(state()).toEqual(before)
})

test('a received quantity of 0 counts as none; a stored line without its tick is only left out', async () => {
  const company = await startApp({ page: 'service/door', as: '10004' })
  await book(company, '6602.0.')
  await field('单据号：').fill('FH260101')
  await button('查询').click()
  await expect.element(page.getByRole('checkbox').nth(1)).toBeChecked()
  await tick(1)
  await button('全选').click()
  await expect.element(page.getByPlaceholder('接收数量').nth(2)).toHaveValue('4')
  await button('接收').click()
  await toasted('接收成功')
})
