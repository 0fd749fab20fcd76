/*
 * Checks the stock, material and kitting pages: unfolding rows, the chart, scanning, picking a
 * material, and moving from one window to the next. Tests act on the page as a user would, then
 * compare `cells` from the front window with the requests that `sent` returns for an action. The
 * scanner is replaced by the mock `scan`, whose results are queued one at a time before the button
 * is tapped. `net.answer` and `openWindow` let a test prepare a failure before the window that
 * meets it opens.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openWindow, windows } from '@/phone/windows'
import { net, screen, startApp } from '../app'
import { button, choose, sent, toasted } from '../hands'
import { query, unfold } from './query'

// The scanner has its own tests.
const scan = vi.hoisted(() => vi.fn<() => Promise<string | undefined>>())
// Vitest moves `vi.mock` above the imports, so the factory can use `scan` because `vi.hoisted`
// creates it there as well.
vi.mock('@/phone/camera/scanner', () => ({ scan }))

const soon = <T>(check: () => T) => vi.waitFor(check, 60_000)
/**
 * Reads the table afresh on each call and skips windows that are inert, so a table left open
 * behind the front window does not mix in.
 */
const cells = () =>
  [...document.querySelectorAll<HTMLElement>('.window:not([inert]) tbody tr')].map((row) =>
    [...row.querySelectorAll('td')].map((cell) => cell.innerText.trim()),
  )

test('a warehouse unfolds its stores, whose figures add up to its own', async () => {
  await startApp({ page: 'count/house-sort' })
  await query()
  const warehouse = screen().getByRole('cell', { name: '原材料库' })
  await warehouse.click()
  // Four warehouses and the four stores of this one make 8 rows. The stores follow their
  // warehouse, so row 0 is the sum of rows 1 to 4.
  await soon(() => expect(cells().length).toBe(8))
  const ends = cells().map((row) => Number(row[5]))
  expect(ends[1]! + ends[2]! + ends[3]! + ends[4]!).toBeCloseTo(ends[0]!, 1)
  await screen().getByRole('cell', { name: '成品库', exact: false }).last().click()
  await soon(() => expect(cells().length).toBe(10))
  await warehouse.click()
  // Folding takes away the four stores of 原材料库 but leaves the two of 成品库 open: 10 - 4 = 6.
  await soon(() => expect(cells().length).toBe(6))
})

test('the analysis shows the warehouses of the last query, once', async () => {
  await startApp({ page: 'count/house-sort' })
  const analyse = screen().getByRole('button', { name: '数据分析' })
  await expect.element(screen().getByLabelText('库房名称')).toHaveValue('全部')
  // Awaiting the field above proves that the page is drawn; before that, a missing button would
  // mean nothing.
  expect(analyse.elements()).toEqual([])
  await query()
  await analyse.click()
  await expect.poll(() => sent('stock/getZkInfo')[0]?.parentId).toBe('01,02,03,04')
  expect(sent('stock/getAllNum')[0]!.parentId).toBe('')
  await button('返回').click()
  await expect.element(page.getByRole('cell', { name: '成品库', exact: false }).last()).toBeVisible()
  // Coming back from the analysis leaves the page without the button, so another query is needed
  // to reach it again.
  expect(analyse.elements()).toEqual([])
})

test('a chart is edited, drawn in another way, restored and saved', async () => {
  const now = new Date()
  // `getMonth` counts from 0, and the page is given two digits: March is 2 + 1, padded to '03'.
  const month = String(now.getMonth() + 1).padStart(2, '0')
  await startApp({ page: 'count/dataAnalysis', params: { year: String(now.getFullYear()), month, parentId: '04' } })
  // The chart tells its kind and figures to a screen reader.
  const said = () => document.querySelector('.chart [aria-label]')?.getAttribute('aria-label') ?? ''
  await expect.poll(said).toContain('备件库')
  await page.getByTitle('切换为折线图').click()
  await expect.poll(said).toContain('折线图')
  await page.getByRole('button', { name: '数据视图' }).click()
  await page.getByLabelText('备件库 期初额').fill('4321.5')
  await page.getByRole('button', { name: '刷新' }).click()
  await expect.poll(said).toContain('4321.5')
  await page.getByRole('button', { name: '还原' }).click()
  await expect.poll(said).not.toMatch('4321.5')
  // Restoring undoes the edited figure and the switch to a line chart together, so no second wait
  // is needed.
  expect(said()).not.toContain('折线图')

  // Saving clicks a link, which would start a real download. The spy stops that and records the
  // link as the context of the call. It sits on the shared prototype, so it has to be restored
  // afterwards.
  const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
  await page.getByRole('button', { name: '保存为图片' }).click()
  expect(saved.mock.contexts[0]).toMatchObject({ download: '库存分析.png' })
  saved.mockRestore()
})

test('a scanned text fills the first empty field, or the one edited last', async () => {
  await startApp({ page: 'count/bom-info-sub' })
  const field = (name: string) => screen().getByLabelText(name, { exact: false })
  const read = async (text?: string) => {
    // Queued before the tap, because the tap consumes it. `undefined` stands for a scan without a
    // result, which must leave the fields alone.
    scan.mockResolvedValueOnce(text)
    await screen().getByRole('button', { name: '扫一扫' }).click()
  }
  await read('04010001')
  await expect.element(field('物料号')).toHaveValue('04010001')
  await read('支架')
  await expect.element(field('物料名称')).toHaveValue('支架')
  // Typing makes this the field edited last, so the next scan replaces 'ZY1' instead of going to
  // the next empty field.
  await field('图号').fill('ZY1')
  await read('ZY12000')
  await expect.element(field('图号')).toHaveValue('ZY12000')
  await read(undefined)
  await expect.element(field('图号')).toHaveValue('ZY12000')
  // Scanning fills in the form but does not send a query.
  expect(sent('otherinquire/getItemInfo')).toEqual([])
})

test('a picked material is expanded to its last line', async () => {
  await startApp({ page: 'count/bom-info' })
  await screen().getByLabelText('物料号').click()
  await expect.element(screen().getByRole('heading', { name: '物料选择' })).toBeVisible()
  await screen().getByRole('button', { name: '确定' }).click()
  await toasted('请选择物料')
  await screen().getByLabelText('物料名称').fill('支架')
  await query()
  await screen().getByRole('cell', { name: '掩护式液压支架' }).click()
  // It stays picked when the next query does not find it.
  await unfold()
  await screen().getByLabelText('物料名称').fill('钢板')
  await query()
  await expect.element(screen().getByRole('cell', { name: '掩护式液压支架' })).not.toBeInTheDocument()
  await screen().getByRole('button', { name: '确定' }).click()

  await expect.element(screen().getByLabelText('物料名称')).toHaveValue('掩护式液压支架')
  // The picked number stays in `localStorage` until the page has queried it; the key is gone once
  // the lines are loaded.
  expect(localStorage.getItem('bomItemNo')).toBe('04010001')
  await query()
  const seen = (part: string) => document.querySelector(`.window:not([inert]) ${part}`)!
  // Each poll also scrolls: the browser limits 1e6 to the real bottom, and reaching the bottom
  // loads the next page until the foot says that nothing is left.
  const end = () => {
    seen('.table-frame').scrollTop = 1e6
    return seen('.list-foot').textContent
  }
  await expect.poll(end).toBe('没有更多数据了')
  // Equal lines are shown, such as the pins of three beams.
  expect(cells().filter((row) => row[1] === '03020005').length).toBe(3)
  expect(localStorage.getItem('bomItemNo')).toBe(null)
  const pages = sent('otherinquire/getBomInfo').map((one) => `${one.itemNo} ${one.pageNumber}`)
  // Although `end` scrolls again while a page is still loading, each of the four pages is
  // requested once and in order.
  expect(pages).toEqual(['04010001 1', '04010001 2', '04010001 3', '04010001 4'])

  // The next material opens in the same page.
  await unfold()
  await screen().getByLabelText('物料号').click()
  await unfold()
  await screen().getByLabelText('物料名称').fill('支架')
  await query()
  await screen().getByRole('cell', { name: '端头液压支架' }).click()
  await screen().getByRole('button', { name: '确定' }).click()
  await expect.element(screen().getByLabelText('物料名称')).toHaveValue('端头液压支架')
  // Picking again goes back to the window that is already open and does not stack a second one.
  expect(windows.filter((one) => one.id === 'bom-info').length).toBe(1)
})

test('kitting goes from a construction number to its days and parts', async () => {
  await startApp({ page: 'count/fixtures1' })
  await query()
  await toasted('施工号不能为空!')
  // An empty number is caught in the page, before a request goes out.
  expect(sent('eqmcheck/getFixtures1')).toEqual([])
  await screen().getByLabelText('施工号').fill('SG2601')
  await query()
  await expect.element(screen().getByText('架型:\u00a0\u00a0ZY12000/28/63D')).toBeVisible()
  await screen().getByRole('cell', { name: '油缸分厂' }).click()
  // 全部 appears once the list of units is there, so it is safe to choose from it after this.
  await soon(() => expect(screen().getByLabelText('责任单位').element()).toHaveValue('全部'))
  await choose('责任单位', '油缸分厂')
  // Choosing a unit queries by itself. The last request is read, since the page already sent one
  // on opening.
  await soon(() => expect(sent('eqmcheck/getDetail1').at(-1)!.dept).toBe('油缸分厂'))
  await soon(() => expect(cells()[0]![1]).toBe('9'))
  const [date] = cells()[0]!
  await screen().getByRole('cell', { name: date }).click()
  await expect.element(screen().getByRole('definition').first()).toHaveTextContent(date!)
  await soon(() => expect(sent('eqmcheck/getDetail')[0]!.nodeCode).toBe('%'))
  await expect.element(screen().getByRole('cell', { name: '顶梁' })).toBeVisible()
})

test('a kitting detail shows its rows when its choices fail to load', async () => {
  // Starts on another page so that the failing answer is in place before the detail window asks
  // for its choices.
  await startApp({ page: 'count/zcmx' })
  net.answer = (request) => (request.url.includes('getListinfo') ? new Response('', { status: 500 }) : undefined)
  openWindow('count/fixtures-detail', { orderid: 'SG2602', sDate: '2026-12-01' })
  await toasted('网络连接失败，请重新尝试一下')
  await soon(() => screen().getByRole('cell', { name: '顶梁' }).element())
  // With its choices loaded the page sends '%' here, as in the test above; without them it sends
  // an empty code and still shows the rows.
  expect(sent('eqmcheck/getDetail')[0]!.nodeCode).toBe('')
})

test('the stock of a class is the sum of its materials', async () => {
  await startApp({ page: 'count/threePrincipalInfo' })
  await soon(() => expect(cells().length).toBe(4))
  // Read before the app is started again, because `cells` sees just the current page.
  const [, tons] = cells().find(([name]) => name === '焊材')!
  await startApp({ page: 'count/zcmx' })
  await choose('物料分类', '0105焊材')
  await query()
  await soon(() => expect(cells().length).toBe(4))
  // `toBe` compares exactly, so the sum may not differ from the class figure by even a rounding
  // remainder.
  expect(cells().reduce((sum, row) => sum + Number(row[4]), 0)).toBe(Number(tons))
})
