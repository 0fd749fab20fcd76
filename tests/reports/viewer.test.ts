/*
 * Checks the general report viewer, whose columns, filters and merged cells come from the server's
 * reply, and three purchase and stock reports started with the book 'GXGS'. `open` starts the
 * viewer for a report code; the tests then query, read rows by position, and compare the request
 * with what the page shows. Much of it concerns the difference between the form and the last
 * successful query: the table, the folded line and the opened details follow the query, not what
 * was typed since.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { day } from '@/core/clock'
import { net, screen, startApp } from '../app'
import { choose, sent, toasted } from '../hands'
import { query, unfold } from './query'

/**
 * `more` is spread last, so it can add a clock or an answer, and a `params` in it would replace
 * these altogether.
 */
const open = (reportCode: string, more = {}) =>
  startApp({ page: 'count/report', params: { reportCode, butName: '我的报表' }, ...more })
/**
 * The header is a row too: index 0 holds the titles and index 1 the first record.
 */
const rows = () => screen().getByRole('row')
const cells = (row: number) => [...rows().elements()[row]!.children].map((cell) => cell.textContent)

// The period depends on the report: this month, last month, or last month and this one. The dates
// are month ends because stepping back from 31 March must give February, and from January the year
// before. The end is the first day of the following month.
test.each([
  ['XSMX', '2027-01-31', '2027-01-01', '2027-02-01'],
  ['WDGS', '2027-01-31', '2026-12-01', '2027-01-01'],
  ['ZNBJCX', '2026-03-31', '2026-02-01', '2026-04-01'],
])('%s asks on %s for %s to %s', async (code, now, start, end) => {
  await open(code, { now: `${now}T09:00` })
  await expect.element(screen().getByRole('heading', { name: '我的报表' })).toBeVisible()
  await expect.element(screen().getByText(`${start} 至 ${end}`)).toBeVisible()
  // Matching against a list of one also checks that opening the report sends a single request.
  expect(sent('report/getReportListInfo')).toMatchObject([{ startDate: start, endDate: end }])
})

test("the server's filters narrow the rows, and the folded line sums up the query", async () => {
  await open('HTCX')
  await expect.element(screen().getByRole('button', { name: /筛选$/ })).toBeVisible()
  await unfold()
  await screen().getByLabelText('客户名称').fill('双河')
  await query()
  await expect.element(screen().getByText(/至 .* · 双河$/)).toBeVisible()
  const condition = JSON.parse(sent('report/getReportListInfo').at(-1)!.condition!)
  expect(condition).toEqual([{ code: 'P1', relation: 'like', value: '双河' }])
  const all = rows().elements().length
  expect(cells(1)[1]).toBe('双河煤矿有限公司')

  // Hides completed contracts, without a request.
  await unfold()
  expect(screen().getByLabelText('客户名称').elements()).toHaveLength(1)
  await choose('过滤条件', '未完结')
  await expect.poll(() => rows().elements().length).toBeLessThan(all)
  // One request on opening and one for the query; choosing 未完结 filters the rows already loaded.
  expect(sent('report/getReportListInfo')).toHaveLength(2)

  // A refused query keeps the table and the folded line.
  net.answer = () => Response.json({ returnCode: 1, returnMessage: '报表正在更新' })
  await screen().getByLabelText('客户名称').fill('青峰')
  await query()
  await toasted('报表正在更新')
  // 青峰 is still in the form, but the line describes the table below it, which the refused query
  // did not change.
  await expect.element(screen().getByText(/至 .* · 双河$/)).toBeVisible()
  expect(cells(1)[1]).toBe('双河煤矿有限公司')
})

test('a row with a hidden key opens its record', async () => {
  await open('SCRB')
  await rows().nth(1).click()
  await expect.element(screen().getByText('不含返修件')).toBeVisible()
  await expect.element(screen().getByRole('heading', { name: '我的报表' })).toBeVisible()
  await screen().getByRole('button', { name: /附图/ }).click()
  await expect.poll(() => net.sent.at(-1)).toContain('/tqeweb/report/download?fileName=')
})

test('a tender opens its cost estimate, whose last line is the total', async () => {
  await open('ZNBJCX')
  await rows().nth(1).click()
  await expect.element(screen().getByRole('heading', { name: /液压支架/ })).toBeVisible()
  await expect.element(screen().getByRole('row', { name: /^合计/ })).toBeVisible()
})

test("cells show the server's markup without scripts; merged cells and a key in second place", async () => {
  // The reply has three keys, but 主键 gets no column, so two headers remain. A-1 and A1 are
  // expected to share one cell of 矿 although they differ by a hyphen. The markup carries two event
  // handlers that must be gone, while its text stays visible.
  const beans = [
    { 矿: 'A-1', 主键: 7, 状态: '<b onclick="location=1">停</b><img src=x onerror="document.title=1">' },
    { 矿: 'A1', 主键: 8, 状态: null },
  ]
  await open('ANY', { answer: () => Response.json({ returnCode: 0, beans, object: { dimension: '矿' } }) })
  await expect.element(screen().getByText('停')).toBeVisible()
  expect(screen().element().querySelector('td [onclick], td [onerror]')).toBe(null)
  expect(screen().getByRole('columnheader').elements()).toHaveLength(2)
  expect(rows().elements()[1]!.querySelector('td')!.rowSpan).toBe(2)
  await screen().getByText('停').click()
  await expect.element(screen().getByRole('heading', { name: '我的报表' })).toBeVisible()
})

test('a customer opens with the month of the last query', async () => {
  await startApp({ page: 'count/gxinforeport', book: 'GXGS' })
  const [year, month] = day().split('-')
  await query()
  await expect.element(screen().getByText(`${year}-${month}`)).toBeVisible()
  await unfold()
  await screen().getByLabelText('查询年月').click()
  // The form now names last year, but no query follows. The detail must still ask for the month in
  // the table: after a query for 2026-03 it sends 202603, not 202503.
  await page.getByText(`${+year! - 1}`, { exact: true }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect.element(screen().getByLabelText('查询年月')).toHaveValue(`${+year! - 1}-${month}`)
  await rows().nth(1).click()
  await expect.element(screen().getByRole('heading', { name: '购销情况明细' })).toBeVisible()
  await expect.element(screen().getByRole('heading', { name: /公司/ })).toBeVisible()
  expect(sent('gxgsreport/getGxInfoReportDetail')[0]!.yearMonth).toBe(`${year}${month}`)
})

test('stock is queried for the ticked stores, or for all', async () => {
  await startApp({ page: 'count/gxkykcreport', book: 'GXGS' })
  await screen().getByLabelText('库房').click()
  await page.getByLabelText('钢板库').click()
  await page.getByLabelText('密封件库').click()
  await page.getByRole('button', { name: '确定' }).click()
  await query()
  await expect.element(screen().getByRole('button', { name: /^钢板库、密封件库/ })).toBeVisible()
  // The ticked names are sent as quoted numbers joined by commas.
  expect(sent('gxgsreport/getUseStock')[0]!.stockNo).toBe("'101','103'")
  expect(rows().elements()).toHaveLength(7)
})

test('the purchase cycle joins suppliers and their contracts over 76 columns', async () => {
  await startApp({ page: 'count/gxcgzqreport', book: 'GXGS', now: '2026-12-26T09:00' })
  await query()
  await expect.element(screen().getByRole('columnheader', { name: '合同编号' })).toBeVisible()
  const frame = screen().element().querySelector('.table-frame')!
  // Suppliers and contracts share one table, so all titles are counted in a single frame.
  expect(frame.querySelectorAll('th')).toHaveLength(76)
  expect(frame.querySelectorAll('td[rowspan]').length).toBeGreaterThan(5)
  // Rows keep their position when longer titles come into view.
  const height = frame.querySelector('thead')!.offsetHeight
  // Scrolling to the far right brings the last titles into view; the height measured before must
  // still hold, or the rows would jump.
  frame.scrollLeft = frame.scrollWidth
  await expect.element(screen().getByRole('columnheader', { name: '最终履约率' })).toBeInViewport()
  expect(frame.querySelector('thead')!.offsetHeight).toBe(height)
})
