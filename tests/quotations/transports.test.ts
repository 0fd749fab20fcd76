import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { approvals } from '../../sandbox/approvals/flow'
import { openCompany } from '../../sandbox/company'
import { transports } from '../../sandbox/quotations/transports'
import { net, screen } from '../app'
import { hold } from '../finger'
import {
  agree,
  ask,
  button,
  card,
  field,
  loseAnswer,
  openPage,
  row,
  sent,
  shows,
  tab,
  take,
  tick,
  titled,
  toasted,
} from '../hands'
import { agreeToTask, openTask } from './approver'

test('a transport request is entered in the table and handed in', async () => {
  const company = await openPage({ page: 'service/transport_head-query2' })
  await button('添加').click()
  await button('提交').click()
  await toasted('请选择运输公司')
  await field('运输单位：').click()
  await take('选择运输单位', '远达运输')
  await field('运输起点：').fill('型材库')
  await button('提交').click()
  await toasted('请输入运输终点')
  await field('运输终点：').fill('南屯站')
  await button('提交').click()
  await shows('暂无数据')
  const { no } = transports(company).at(-1)!
  expect(sent('insertTransportHead')).toMatchObject([{ supplyCode: 'Y3002', empNo: '10001', deptNo: '1010' }])

  await button('添加').click()
  await field('名称规格：').fill('无缝钢管')
  await screen()
    .getByLabelText(/公路运输.*单价/)
    .fill('1.1')
  await field('货物数量(吨)：').fill('3')
  await button('提交').click()
  await expect.element(row('无缝钢管')).toBeVisible()
  const [line] = sent('insertTransportDetail')
  expect(line).toMatchObject({ transSeq: no, highwaySum: '3.3000000000000003', railwaySum: '0' })
  expect(line).not.toHaveProperty('lineNo')
  await button('添加').click()
  await field('名称规格：').fill('枕木')
  await button('提交').click()
  await tick('枕木')
  await button('删除').click()
  await agree('确认删除信息？')
  await expect.element(row('枕木')).not.toBeInTheDocument()
  await expect.element(row('无缝钢管')).toBeVisible()

  await button('返回').click()
  await tick(no)
  await button('发起审核').click()
  await agree('发起审核')
  await expect.element(row(no)).toHaveTextContent('审批中')
})

test('a transport request that was sent back is corrected in the table and handed in again', async () => {
  const company = await openPage({ page: 'service/transport_head-query2' })
  const { no, lines } = transports(company)[2]!
  const { itemNote, qty } = lines[0]!.fields
  await tick(no)
  await button('编辑').click()
  await field('运输终点：').fill('北宿站')
  await button('提交').click()
  await expect.element(row(itemNote!)).toBeVisible()
  await button('返回').click()
  await expect.element(row(no)).toHaveTextContent('北宿站')
  await row(no).getByRole('button', { name: '明细信息' }).click()
  await tick(itemNote!)
  await button('编辑').click()
  await field('名称规格：').fill('枕木')
  await screen()
    .getByLabelText(/铁路运输.*单价/)
    .fill('90')
  await button('提交').click()
  await expect.element(row('枕木')).toHaveTextContent(`${Number(qty) * 90}.00`)
  await button('返回').click()
  await tick(no)
  await button('发起审核').click()
  await agree('发起审核')
  await expect.element(row(no)).toHaveTextContent('审批中')
})

test('approvers read the lines of a transport request, and its salesperson sees it approved', async () => {
  const company = await openCompany()
  approvals(company)
  const { no, lines, fields } = transports(company)[4]!
  const { itemNote } = lines[0]!.fields
  await ask(company, '10001', 'transporthead/beginAudit', { transSeq: no })
  await openTask(company, '10002', 'TRANSPORT_AUDIT', `至${fields.endSite}`)
  await screen().getByText('查看明细').click()
  await shows(`名称规格：${itemNote}`)
  await button('返回').click()
  await agreeToTask()
  await openTask(company, '10003', 'TRANSPORT_AUDIT', `至${fields.endSite}`)
  await agreeToTask()

  await openPage({ page: 'service/transport_head-query2', company })
  await expect.element(row(no)).toHaveTextContent('已审批')
  await tick(no)
  await button('查看').click()
  await tab('物料信息')
  await screen().getByText(itemNote!).click()
  await shows('行号:')
  await expect.element(button('编辑')).not.toBeInTheDocument()
})

test('a request of the cards is inserted once, needs a line, and is handed in', async () => {
  const company = await openPage({ page: 'service/transport_head-query' })
  await button('添加').click()
  await button('提交').click()
  await agree('请先选择单位!')
  await field('单位编号：').click()
  await take('选择运输单位', '安捷物流')
  await tab('运输明细')
  await button('添加物料单').click()
  await expect.element(field('名称')).toBeVisible()
  await button('返回').click()
  await button('返回').click()
  const { no } = transports(company).at(-1)!
  await card(no).click()
  await button('审批').click()
  await agree('请至少添加一条物料信息')
  await tab('物料信息')
  await button('添加物料单').click()
  await expect.element(field('名称')).toBeVisible()
  await button('提交').click()
  await toasted('请添加运输信息')
  await field('名称').fill('中厚钢板')
  await button('提交').click()
  await shows('运输申请单明细(1)')
  await button('审批').click()
  await expect.element(card(no)).toHaveTextContent('审批中')
  expect(sent('insertTransportHead')).toHaveLength(1)

  const draft = transports(company).at(-2)!.no
  await hold(card(draft))
  await agree('确认删除信息？')
  await expect.element(card(draft)).not.toBeInTheDocument()
})

test('a head whose number the server did not return cannot be inserted again', async () => {
  await openPage({ page: 'service/transport_head-query' })
  await button('添加').click()
  await field('单位编号：').click()
  await take('选择运输单位', '安捷物流')
  await tab('运输明细')
  net.answer = ({ url }) => (url.includes('insertTransportHead') ? Response.json({ returnCode: 0 }) : undefined)
  await button('添加物料单').click()
  await titled('运输申请单')
})

test("the table deletes only drafts, and then clears the carrier's name", async () => {
  const company = await openPage({ page: 'service/transport_head-query2', now: '2024-03-01 09:00' })
  const [waiting, first, second] = transports(company)
    .slice(3)
    .map(({ no }) => no) as [string, string, string]
  await screen().getByText('筛选').click()
  await field('运输单位：').fill('物流')
  await button('查询').click()
  await expect.element(row(first)).not.toBeInTheDocument()
  await tick(second)
  await tick(waiting)
  await button('删除').click()
  await toasted('该运输信息已经在审批中，不能删除')
  await tick(waiting)
  await button('删除').click()
  await agree('确认删除信息？')
  await expect.element(row(first)).toBeVisible()
  await expect.element(row(second)).not.toBeInTheDocument()
  await expect.element(screen().getByRole('button', { name: '筛选' })).not.toHaveTextContent('物流')
  net.answer = loseAnswer(company, 'deleteTransportHead')
  await tick(first)
  await button('删除').click()
  await agree('确认删除信息？')
  await toasted('刚才的操作可能已生效')
  await expect.element(row(first)).not.toBeInTheDocument()
  expect(sent('deleteTransportHead')).toMatchObject([{ ids: second }, { ids: first }])
  const range = { startDate: '2024-02-20', endDate: '2024-03-02' }
  expect(sent('transporthead/getAll')).toMatchObject(
    ['', '物流', '', '', ''].map((supplyName) => ({ supplyName, ...range })),
  )
})

test.each([
  ['5。5', '5.5'],
  ['１２．５', '12.5'],
  ['5500,5', '货物数量(吨)必须是数字'],
  ['12 000', '货物数量(吨)必须是数字'],
])('%s tonnes travel as they read, or not at all: %s', async (typed, outcome) => {
  await openPage({ page: 'service/add-transportdetail2', params: { transSeq: 'YS1' } })
  await field('名称').fill('锚杆')
  await field('货物数量(吨)').click()
  await userEvent.keyboard(typed)
  await button('提交').click()
  if (outcome.startsWith('货物')) {
    await toasted(outcome)
    await expect.element(field('货物数量(吨)')).toHaveValue(typed)
    expect(sent('insertTransportDetail')).toEqual([])
  } else await expect.poll(() => sent('insertTransportDetail')).toMatchObject([{ qty: outcome }])
})
