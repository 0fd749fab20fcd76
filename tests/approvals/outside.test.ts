import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { findWindow, fire, openWindow } from '@/phone/windows'
import { net, screen, startApp } from '../app'
import { agree, button, loseAnswer, shows, toasted } from '../hands'

const failure = '网络连接失败，请重新尝试一下'
const items = () => document.querySelectorAll('.list-row').length
/** Answers one action in place of the company; 'lost' is no answer at all. */
const reply = (replies: Record<string, unknown>) => (request: Request) => {
  const value = Object.entries(replies).find(([action]) => new URL(request.url).pathname.endsWith(action))?.[1]
  return value === 'lost' ? Response.error() : value === undefined ? undefined : Response.json(value)
}
const sent = (action: string) => net.sent.filter((line) => line.includes(action)).length

test('ticked items are passed in one request, leave the pending list and lower the count', async () => {
  const company = await startApp({ page: 'service/oa-approve-list' })
  await expect.poll(items).toBeGreaterThan(3)
  const before = items()
  expect(company.badges.get('OASPLB')!('10001')).toBe(before)
  let decision: any
  net.answer = async (request) => {
    if (request.url.includes('batchApprove')) decision = await request.json()
    return undefined
  }
  await button('批量选择').click()
  for (const box of page.getByRole('checkbox').all().slice(3)) await box.click()
  await button('通过').click()
  await agree('您勾选了【3】个事项，确定审批通过吗？')
  await expect.poll(items).toBe(before - 3)
  expect(Object.keys(decision)).toEqual(['djjh', 'spsm', 'spzt', 'approverId'])
  expect(decision).toMatchObject({ spsm: '通过', spzt: '1', approverId: '10001' })
  expect(decision.djjh).toHaveLength(3)
  expect(decision.djjh[0]).toEqual({ ddbh: 'QSD20260101', ddlx: 'QSD', bpmid: 'oa-0101' })
  expect(company.badges.get('OASPLB')!('10001')).toBe(before - 3)
  await expect.element(button('批量选择')).toBeVisible()
  await page.getByText('我已审批的').click()
  await shows('QSD20260101')
  await expect.element(button('批量选择')).not.toBeInTheDocument()
})

test('only what is ticked and on screen is decided; a lost decision keeps the ticks', async () => {
  const company = await startApp({ page: 'service/travel-approve-list' })
  await expect.poll(items).toBe(4)
  await button('批量选择').click()
  const missing = () => agree('请选择您要待办的事项')
  await button('全不选').click()
  await button('通过').click()
  await missing()
  await button('全选').click()
  await page.getByText('我已审批的').click()
  await button('不通过').click()
  await missing()
  expect(sent('batchApprove')).toBe(0)

  await page.getByText('待我审批的').click()
  net.answer = reply({ batchApprove: 'lost' })
  await button('不通过').click()
  await agree('您勾选了【4】个事项，确定审批不通过吗？')
  await toasted(failure)
  await expect.poll(() => net.open).toBe(0)
  await expect.element(page.getByRole('checkbox').first()).toBeChecked()

  // This time it arrives, and only the answer is lost.
  net.answer = loseAnswer(company, 'batchApprove')
  await button('不通过').click()
  await agree('确定审批不通过吗？')
  await expect.element(button('批量选择')).toBeVisible()
  expect(items()).toBe(0)
})

test('the approved items are there though the pending ones have not loaded', async () => {
  const answer = ({ url }: Request) => (url.includes('approveStatus=0') ? Response.error() : undefined)
  await startApp({ page: 'service/oa-approve-list', answer })
  await shows('加载失败，点击重试')
  await page.getByText('我已审批的').click()
  await shows('QSD20260102')
  expect(sent('getList')).toBe(2)
})

test('what a lost decision has passed is among the approved items once the line is back', async () => {
  const company = await startApp({ page: 'service/oa-approve-list' })
  await button('批量选择').click()
  const lost = loseAnswer(company, 'batchApprove')
  net.answer = async (request) => (await lost(request)) ?? reply({ getList: 'lost' })(request)
  await button('通过').click()
  await agree('确定审批通过吗？')
  await toasted(failure)
  net.answer = undefined
  await page.getByText('点击刷新').click()
  await page.getByText('我已审批的').click()
  await shows('QSD20260101')
})

test('an item opens in its own system, at the address meant for the employee', async () => {
  await startApp({ page: 'service/oa-approve-list' })
  const first = page.getByText('QSD20260101')
  await first.click()
  await expect.poll(() => findWindow('../webview_oa')?.params.oaptUrl).toMatch(/\/outside\/document\/.*user=10001$/)

  await startApp({ page: 'service/oa-approve-list' })
  net.answer = reply({ getOpenOAptApproverUrl: { returnCode: 0 } })
  await first.click()
  await toasted(failure)
  await expect.poll(() => findWindow('../webview_oa')?.params.oaptUrl).toMatch(/\/outside\/document\/[\w-]+$/)
})

test.for([
  ['travel', { clptUrl: '' }],
  ['zhzj', undefined],
] as const)('%s: an item without an address', async ([name, params]) => {
  const beans = [{ docNumber: 'D1', docType: 'A', taskId: '1' }]
  await startApp({ page: `service/${name}-approve-list`, answer: reply({ getList: { returnCode: 0, beans } }) })
  await page.getByText('D1').first().click()
  if (!params) await toasted(failure)
  await expect.poll(() => findWindow(`../webview_${name}`)?.params).toEqual(params)
})

test('funds items are only decided in their own system; the list is reloaded afterwards', async () => {
  await startApp({ page: 'service/zhzj-approve-list' })
  await expect.poll(items).toBeGreaterThan(1)
  await expect.element(button('批量选择')).not.toBeInTheDocument()
  await page.getByText('FKD20260101').click()
  await expect.poll(() => findWindow('../webview_zhzj')?.params.tentranceType).toBe('sp')
  fire('service/zhzj-approve-list', 'restInfoDateEvent')
  await expect.poll(() => sent('krvxZHZJSystem/getList')).toBe(4)
})

test('a list that fails to reload keeps its rows, an empty one says so, and going back updates the count', async () => {
  await startApp({ page: 'tab-webview-approve' })
  await expect.poll(() => sent('getuNNumByEmpAndCode')).toBe(1)
  openWindow('service/oa-approve-list')
  await expect.poll(items).toBeGreaterThan(3)
  const before = items()
  net.answer = reply({ getList: { returnCode: 1, returnMessage: 'ORA-0001' } })
  fire('service/oa-approve-list', 'restInfoDateEvent')
  await toasted(failure)
  expect(items()).toBe(before)
  net.answer = reply({ getList: { returnCode: 0, beans: [] } })
  fire('service/oa-approve-list', 'restInfoDateEvent')
  await shows('暂时没有待审批的事项')
  await screen().getByRole('button', { name: '返回' }).click()
  await expect.poll(() => sent('getuNNumByEmpAndCode')).toBe(2)
})

test('a bill is drawn with the template of its type, approved, and moves to the next list', async () => {
  const company = await startApp({ page: 'service/vyb-bills-list' })
  await page.getByText('单据:差旅费报销单').first().click()
  await page.getByText('查看单据详情').first().click()
  expect(findWindow('vyb-dj-detail')!.params).toEqual({
    billId: 'BX20260001',
    auditTypeName: '差旅费报销单',
    aprEmpSeqId: 'S0001',
  })
  await shows('出差事由:')
  await shows('费用信息:')
  // The applicant's own step, withdrawn, is not listed.
  expect(document.querySelectorAll('.bill-part:last-of-type tbody tr')).toHaveLength(1)
  await button('同意').click()
  await expect.element(page.getByRole('img', { name: '同意' })).toBeVisible()
  await expect.element(button('驳回')).not.toBeInTheDocument()
  await screen().getByRole('button', { name: '返回' }).click()
  await expect.element(page.getByText('BX20260001')).not.toBeInTheDocument()
  await page.getByRole('tab', { name: '已审批' }).click()
  await page.getByText('单据:差旅费报销单').first().click()
  await expect.element(page.getByText('BX20260001')).toBeInTheDocument()
  expect(company.badges.get('DJSP')!('10001')).toBe(3)
})

const params = { billId: 'BX20260004', auditTypeName: '差旅费报销单', aprEmpSeqId: 'S0004' }

test('a decision on a bill that its applicant has closed is refused with the reason', async () => {
  await startApp({ page: 'service/vyb-dj-detail', params })
  await button('驳回').click()
  await expect.element(page.getByText(/^操作失败，该单据已经完结/)).toBeVisible()
  await expect.element(button('同意')).toBeEnabled()
})

test.each([
  [{ returnCode: 1, returnMessage: 'ORA-0001' }, /^操作失败，该单据已经完结/],
  [{ success: false, msg: '登录已超时' }, '登录已超时'],
  [{}, failure],
])('a bill whose decision is answered by %j', async (answer, told) => {
  await startApp({ page: 'service/vyb-dj-detail', params, answer: reply({ approveOperation: answer }) })
  await button('同意').click()
  await expect.element(page.getByText(told)).toBeVisible()
})

test('a bill is drawn when both replies have arrived, in any order, and its text is escaped', async () => {
  let send!: (template: Response) => void
  const template = new Promise<Response>((resolve) => (send = resolve))
  const object = {
    reason: '<img src=x onerror=alert(1)>',
    dstntList: [{ destination: '<b>太原</b>', departDat: '2026-03-02', arriveDat: '2026-03-04' }],
    aprHisList: [
      { aprNam: '甲', aprResult: '' },
      { aprNam: '乙', aprResult: 4 },
    ],
    expList: [
      { expNam: '机票', reimAmt: 860, cry: '人民币' },
      { expNam: '火车票', plcIlgFlg: 0 },
    ],
  }
  await startApp({
    page: 'service/vyb-dj-detail',
    params: { ...params, audit: '1' },
    answer: (request) =>
      request.url.includes('ShowByTypeName') ? template : reply({ getDetails: { returnCode: 0, object } })(request),
  })
  await expect.element(page.getByText('机票')).not.toBeInTheDocument()
  send(Response.json('<p>{{reason}}|{{getStartDate "departDat"}}</p>{{{showDstntList}}}'))
  await shows('<img src=x onerror=alert(1)>|2026-03-02')
  await shows('<b>太原</b>')
  await shows('违规1项：机票 860人民币')
  const rows = [...document.querySelectorAll('tbody tr')].map((row) => row.textContent)
  expect(rows).toEqual([
    expect.stringMatching(/机票.*(?<!不)违规/),
    expect.stringMatching(/火车票.*不违规/),
    '甲未审批',
  ])
  await expect.element(button('同意')).not.toBeInTheDocument()
})

test.each([
  { getDetails: { returnCode: 1 } },
  { getDetails: { returnCode: 0, object: null } },
  { ShowByTypeName: '' },
  { ShowByTypeName: null },
])('a bill that cannot be read offers no decision: %j', async (replies) => {
  await startApp({ page: 'service/vyb-dj-detail', params, answer: reply(replies) })
  await toasted('数据加载失败，请重新尝试一下')
  await expect.element(button('同意')).not.toBeInTheDocument()
  net.answer = undefined
  await button('重新加载').click()
  await expect.element(button('同意')).toBeVisible()
})
