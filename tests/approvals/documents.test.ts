/*
 * Checks the pages behind approval documents against the simulated company: lines that unfold,
 * tables, totals, merged cells, a chart and pictures. The tests go through `open`, which starts
 * the app on one page and hooks into its network, so that requests to the company are noted in the
 * shared `asked` and a test can replace the reply to an action. `open` empties `asked` first, so a
 * test that opens twice looks at the requests of its latest start. Replies are looked up anew at
 * each request, so a test that changes its `replies` object alters what the running page gets
 * next.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { lineDocuments, tableDocuments } from '@/areas/approvals/documents/documents'
import { fire } from '@/phone/windows'
import { approvals } from '../../sandbox/approvals/flow'
import { openCompany } from '../../sandbox/company'
import { startApp } from '../app'
import { toasted } from '../hands'

/** The requests to the company, oldest first. */
let asked: Record<string, string>[] = []
/** Opens the page behind a document of a process; `replies` take the place of the company's, by action. */
async function open(path: string, processCode: string, replies: Record<string, unknown> = {}, billNo?: string) {
  asked = []
  const company = await openCompany()
  // The last document of the process is used, and a process without one throws here. Inside this
  // function `document` is the approval and hides the DOM's global.
  const { lineNo, ...document } = approvals(company).findLast((one) => one.processCode === processCode)!
  const params = { billNo: billNo ?? document.billNo, lineNo, levelNo: '20', processCode }
  await startApp({
    company,
    page: `approve/${path}`,
    params,
    // The request is noted before a reply is chosen, so lost ones count in `asked` too. Reading
    // the body is harmless, since `startApp` hands over a clone and the company still gets the
    // original.
    answer: async (request) => {
      const action = new URL(request.url).pathname.split('/').at(-1)!
      asked.push({ action, ...Object.fromEntries(new URLSearchParams(await request.text())) })
      if (replies[action] === 'lost') return Response.error()
      // The default `returnCode` comes first so that a reply can override it, as the refusal with
      // 1 does. For undefined, `startApp` asks the company.
      return action in replies ? Response.json({ returnCode: 0, ...(replies[action] as object) }) : undefined
    },
  })
  return params
}
const rows = () => [...document.querySelectorAll('tbody tr')].map((row) => row.textContent)

/**
 * Maps the middle of a page name to its process code: `buy` opens `approve-buy-detail` with
 * BUY_PAYBILL. A kind of line or table document needs its entry here.
 */
const processes = {
  audit_trans: 'AUDIT_TRANS',
  bb: 'BB',
  buy: 'BUY_PAYBILL',
  fyht: 'FYHT',
  item: 'KRVX_SALE',
  fydsh: 'FYDSH',
  pack_bill: 'PACK_BILL',
  wage_gz1: 'WAGE_GZ1',
  wlhsj: 'WLHSJ',
  wwhtqp: 'WWHTQP',
  xsht: 'XSHT',
  'transport-head': 'TRANSPORT_AUDIT',
  contract: 'GXGSHTPS',
  mat_out: 'MAT_OUT',
  chaoe: 'GET_DETAIL',
  htbg: 'W4',
  zqzy: 'ZQZY',
  contractbg: 'CONTRACT_BG',
  supplybg: 'SUPPLY_BG',
}

test.for(Object.keys(lineDocuments) as (keyof typeof lineDocuments)[])('lines of %s', async (kind) => {
  const { billNo, processCode } = await open(`approve-${kind}-detail`, processes[kind])
  const { values } = lineDocuments[kind]
  const line = page.getByRole('group').first()
  await expect.element(line).toBeVisible()
  const folded = page
    .getByRole('group')
    .elements()
    .map(({ textContent }) => textContent)
  // Compared while still folded: three lines of which two read the same give a set of 2 against a
  // length of 3.
  expect(new Set(folded).size, 'lines that look alike').toBe(folded.length)
  await line.click({ position: { x: 20, y: 20 } })
  await expect.element(line.getByText(Object.keys(values).at(-1)!, { exact: true })).toBeVisible()
  // Checked after the click, so it also proves that unfolding a line sends no second request.
  expect(asked).toEqual([{ action: 'getprocessDetailChild', billNo, processCode }])
  // A field that the page misspells would leave its line empty.
  const empty = [...line.element().querySelectorAll('dd')].filter((value) => !value.textContent).length
  expect(empty).toBeLessThan(3)
  // A label with nothing behind its colon fails, as in "名称：，数量：5".
  expect(line.element().textContent).not.toMatch(/[:：](，|,|$)/)
})

test.for(Object.keys(tableDocuments) as (keyof typeof tableDocuments)[])('table of %s', async (kind) => {
  const { billNo, ...step } = await open(`approve-${kind}-detail`, processes[kind])
  await expect.poll(() => rows().length).toBeGreaterThan(1)
  const { processCode } = step
  // `step` holds `lineNo`, `levelNo` and `processCode`, so the last two kinds must ask without a
  // `billNo`.
  const fields = {
    chaoe: { ...step, billNo, deptNo: '1010' },
    htbg: { billNo, processCode, deptNo: '' },
    zqzy: { billNo, processCode, deptNo: '' },
    contractbg: step,
    supplybg: step,
  }
  expect(asked).toEqual([{ action: 'getprocessDetailChild', ...fields[kind] }])
})

// Amounts may be text, which must be added and not appended; 0.1 + 0.2 must not show its
// floating-point tail; a bean without MONEY adds nothing but still gets its row.
test.for([
  [[{ MONEY: 100 }, { MONEY: '250.5' }], '总价：350.5'],
  [[{ MONEY: 0.1 }, { MONEY: 0.2 }, {}], '总价：0.3'],
  [[], '总价：0'],
] as const)('a contract of %o ends with %s', async ([beans, total]) => {
  await open('approve-contract-detail', 'GXGSHTPS', { getprocessDetailChild: { beans } })
  await expect.element(page.getByText(total, { exact: true })).toBeVisible()
  expect(document.querySelectorAll('.list-row')).toHaveLength(beans.length)
})

test('an empty shipping document says so; a refused or lost one never looks empty', async () => {
  await open('approve-fydsh-detail', 'FYDSH', { getprocessDetailChild: { beans: [] } })
  await expect.element(page.getByText('暂无数据')).toBeVisible()
  await open('approve-fydsh-detail', 'FYDSH', { getprocessDetailChild: { returnCode: 1, msg: '单据已撤回' } })
  await toasted('单据已撤回')
  // Wait for the toast first: before the reply arrives, the text would be absent anyway.
  await expect.element(page.getByText('暂无数据')).not.toBeInTheDocument()
  const replies: Record<string, unknown> = { getprocessDetailChild: 'lost' }
  await open('approve-fydsh-detail', 'FYDSH', replies)
  const again = page.getByRole('button', { name: '加载失败，点击重试' })
  await expect.element(again).toBeVisible()
  // `open` still reads this same object, so the retry now reaches the company.
  delete replies.getprocessDetailChild
  await again.click()
  await expect.element(page.getByRole('group').first()).toBeVisible()
})

test('scores are added up, and equal neighbours of an index share a cell', async () => {
  const score = (NAME1: string, NAME2: string, SCORE_REFERENCE: unknown, SCORE_REAL: unknown) => ({
    NAME1,
    NAME2,
    NAME3: '指标',
    SCORE_REFERENCE,
    SCORE_REAL,
  })
  const beans = [score('甲', '共同', 10, '8.1'), score('甲', '共同', 5, 4.2), score('乙', '共同', '5', 3)]
  const { billNo } = await open('approve-fxpg-yc-detail', 'FXPG_YC', { getYici: { beans } })
  // The cells' texts run together: 10 + 5 + 5 = 20, then 8.1 + 4.2 + 3 = 15.3.
  await expect.poll(() => document.querySelector('tfoot')?.textContent).toBe('合计2015.3')
  expect(asked).toEqual([{ action: 'getYici', invoiceNo: billNo }])
  const spans = [...document.querySelectorAll<HTMLTableCellElement>('tbody td[rowspan]')]
    .filter((cell) => cell.rowSpan > 1)
    .map((cell) => [cell.textContent.trim(), cell.rowSpan])
  // 共同 spans all three rows although 乙 starts in the third, so a change in the first column does
  // not split the second. The equal NAME3 cells stay unmerged.
  expect(spans).toEqual([
    ['甲', 2],
    ['共同', 3],
  ])
})

test('a tender is turned into its estimate, with a total line and a chart that can be read aloud', async () => {
  await open('approve-zjcs-detail', 'ZJCS', {}, 'TB20260311')
  await expect.element(page.getByRole('img', { name: /分项占比.*顶梁的数据是/ })).toBeVisible()
  expect(document.querySelector('tfoot')!.textContent).toMatch(/^合计/)
  // The tender number is first exchanged for the estimate's, and both later requests must carry
  // that one.
  expect(asked.map(({ action, billNo, measureId }) => [action, billNo ?? measureId])).toEqual([
    ['getMeasure', 'TB20260311'],
    ['getprocessDetailChild', 'CS20260311'],
    ['getTongji', 'CS20260311'],
  ])
})

test('a cost table that did not load beside its chart can be loaded again', async () => {
  const replies: Record<string, unknown> = { getprocessDetailChild: 'lost' }
  await open('approve-zjcs-detail', 'ZJCS', replies, 'CS20260311')
  await expect.element(page.getByRole('img', { name: /分项占比/ })).toBeVisible()
  delete replies.getprocessDetailChild
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect.element(page.getByRole('cell', { name: '顶梁' })).toBeVisible()
})

test('an unknown tender has titles and no chart; any other number is the estimate itself', async () => {
  await open('approve-zjcs-detail', 'ZJCS', {}, 'TB1')
  await expect.element(page.getByText('项目明细')).toBeVisible()
  expect(asked).toHaveLength(1)
  await open('approve-zjcs-detail', 'ZJCS', { getTongji: { beans: [] } }, 'tb20260311')
  await expect.element(page.getByText('没有分项数据')).toBeVisible()
  // Lower-case "tb" does not count as a tender: no `getMeasure` comes first, and the number is
  // sent unchanged.
  expect(asked[0]).toMatchObject({ action: 'getprocessDetailChild', billNo: 'tb20260311' })
})

test('the pictures of a vehicle are shown, previewed and loaded anew', async () => {
  const replies = { getById: { returnCode: '0', object: { attachmentInformation: '车 头.png,,车厢.png' } } }
  await open('wlcl-img-detail', 'L_DOOR_WL', replies)
  const second = page.getByRole('img', { name: '备注图片2' })
  // The empty name between the commas is skipped without using up a number, so 车厢.png is picture
  // 2.
  await expect.element(second).toHaveAttribute('src', expect.stringContaining('/uploadfile/%E8%BD%A6%E5%8E%A2.png'))
  await second.click()
  await expect.poll(() => document.querySelector('.van-image-preview')).toBeTruthy()
  replies.getById.object.attachmentInformation = ''
  fire('approve/wlcl-img-detail', 'reloadView')
  // The heading checked next shows that the page itself is still there and only its pictures went.
  await expect.element(second).not.toBeInTheDocument()
  await expect.element(page.getByRole('heading', { name: '附件查看' })).toBeInTheDocument()
})
