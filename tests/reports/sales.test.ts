/*
 * Drives the report pages 'count/htcx', 'count/huikuan' and 'count/yingshou' in a real browser,
 * and checks both the request a query sends and the table it leaves. A test starts the app, sets
 * the filters, runs `query`, waits with `soon`, then reads the DOM through `total` and `rows` and
 * the request through `fields`. `net` is shared by the helpers and the page: `net.sent` holds the
 * requests, and `net.answer` replaces replies from the moment it is set. It must therefore be set
 * before the query it is meant for.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openWindow } from '@/phone/windows'
import { net, screen, startApp } from '../app'
import { toasted } from '../hands'
import { query, unfold } from './query'

/**
 * Retries as long as `check` throws, for up to 60 seconds. A false return value counts as success,
 * so checks have to assert or throw.
 */
const soon = <T>(check: () => T) => vi.waitFor(check, 60_000)
const total = () =>
  [...document.querySelectorAll<HTMLElement>('.window:not([inert]) .table-total td')].map((cell) =>
    cell.innerText.trim(),
  )
const rows = () => document.querySelectorAll('.window:not([inert]) tbody tr').length
/**
 * Throws while no such request has been sent, which `soon` turns into waiting. The `?` in the
 * pattern keeps getHuiKuanList from matching getHuiKuanList1. The three deleted names are left out
 * of comparisons, so an exact `toEqual` covers just the remaining parameters.
 */
const fields = (action: string) => {
  const last = net.sent.findLast((one) => one.includes(`/${action}?`))!
  const own = new URLSearchParams(last.split('?')[1])
  for (const name of ['tokenName', 'dataSource', 'companyCode']) own.delete(name)
  return Object.fromEntries(own)
}
/** Answers an action with these rows, or refuses it. */
function answer(action: string, beans?: object[]) {
  // An empty array is truthy, so `answer(action, [])` is a successful reply without rows; leaving
  // `beans` out makes it a refusal.
  const reply = beans ? { returnCode: 0, beans } : { returnCode: 1, returnMessage: '查询超时，请缩短日期' }
  net.answer = (request) => (request.url.includes(`/${action}?`) ? Response.json(reply) : undefined)
}
/**
 * Without names this just opens the field. A click toggles a box, so naming one that is already
 * ticked would clear it.
 */
async function tick(field: string, ...names: string[]) {
  await screen().getByLabelText(field).click()
  for (const name of names) await page.getByRole('checkbox', { name }).click()
}
const take = () => page.getByRole('button', { name: '确定', exact: true }).click()

test('contracts are narrowed by several choices and summed up', async () => {
  await startApp({ page: 'count/zcmx' })
  // Set after the app has started but before the window opens, because the window takes its
  // default dates on opening: 31 March gives 2026-03-01 to 2026-04-01.
  vi.setSystemTime('2026-03-31T08:00')
  openWindow('count/htcx')
  await soon(() => screen().getByLabelText('处别').element())
  // With a fixed clock, taps would not work.
  vi.useRealTimers()
  await tick('处别', '煤机销售一处', '配件销售处')
  await take()
  await expect.element(screen().getByLabelText('处别')).toHaveValue("'X01','X03'")
  await soon(() => expect(fields('yingshou/getSaleorList')).toEqual({ chu: "'X01','X03'" }))
  await screen().getByLabelText('销售员').click()
  const people = () => page.getByRole('option').elements()
  await expect.poll(() => people().map((one) => one.textContent)).toEqual(['全部', '陈建国', '马晓东', '邓海波'])
  await page.getByRole('option', { name: '马晓东' }).click()
  await query()
  await soon(() => expect(total()[0]).toBe('合计'))
  expect(fields('huikuan/getHuiKuanList1')).toEqual({
    startBillDate: '2026-03-01',
    endBillDate: '2026-04-01',
    contractNo: '',
    orderId: '',
    chu: "'X01','X03'",
    saleor: '11021',
  })
  expect(total()[7]).toBe(`${rows()}条`)

  // 取消 clears the ticks, not the confirmed choice.
  await unfold()
  await tick('处别')
  await page.getByRole('button', { name: '取消', exact: true }).click()
  await tick('处别')
  await expect.element(page.getByRole('checkbox', { name: '煤机销售一处' })).not.toBeChecked()
  await expect.element(screen().getByRole('combobox', { name: '处别' })).toHaveValue("'X01','X03'")
})

test('amounts are shown as the server sends them, and a refusal keeps the table', async () => {
  await startApp({ page: 'count/htcx' })
  // The unit is dropped and text without a number counts as 0: 12.5 + 0 + 0.105 = 12.605, shown as
  // 12.61.
  answer('huikuan/getHuiKuanList1', [{ moneysum: ' 12.5元' }, { moneysum: '暂无' }, { moneysum: 0.105 }])
  await query()
  await soon(() => expect(total().slice(7, 9)).toEqual(['3条', '12.61']))
  answer('huikuan/getHuiKuanList1')
  await query()
  await toasted('查询超时，请缩短日期')
  // The toast is awaited first, so the refusal has arrived by the time the old count is read.
  expect(total()[7]).toBe('3条')
  answer('huikuan/getHuiKuanList1', [])
  await query()
  await soon(() => expect(total().slice(7, 9)).toEqual(['0条', '0.00']))
})

test('collections are halved in the total, and equal neighbours are one cell', async () => {
  await startApp({ page: 'count/huikuan' })
  const row = (shortName: string, bbMoneys: string) => ({ shortName, billDate: '2026-12-01', bbMoneys })
  // 2.00 + 4.00 + 4.01 = 10.01, and half of it is 5.005, shown unrounded.
  answer('huikuan/getHuiKuanList', [row('双河煤矿', '2.00'), row('双河煤矿', '4.00'), row('青峰煤矿', '4.01')])
  await query()
  await soon(() => expect(total()).toEqual(['合计', '--', '--', '--', '--', '5.005']))
  // `element()` throws if several cells match, so equal neighbours left unmerged would fail here
  // too.
  const spans = (name: string) => (screen().getByRole('cell', { name }).element() as HTMLTableCellElement).rowSpan
  expect([spans('双河煤矿'), spans('青峰煤矿'), spans('2026-12-01')]).toEqual([2, 1, 3])
  expect(fields('huikuan/getHuiKuanList')).toMatchObject({ directionType: '%', bankId: '%' })
  expect(fields('huikuan/getHuiKuanList')).not.toHaveProperty('saleor')
})

test('the total of the collections is what the customers paid', async () => {
  await startApp({ page: 'count/huikuan' })
  await tick('处别', '煤机销售二处')
  await page.getByRole('button', { name: '取消', exact: true }).click()
  await expect.element(page.getByRole('checkbox', { name: '煤机销售二处' })).not.toBeChecked()
  await page.getByRole('checkbox', { name: '煤机销售二处' }).click()
  await take()
  await query()
  await soon(() => expect(rows()).toBeGreaterThan(1))
  const cells = [...document.querySelectorAll('tbody tr')].map((one) => [...one.querySelectorAll('td')])
  // The subtotal rows repeat the amounts of the payments, which is why the page halves its sum.
  // Without them the plain sum must equal that total.
  const paid = cells.filter((row) => !row.some((cell) => cell.textContent!.includes('小计')))
  // Merged cells leave some rows with fewer `td`s, so the amount is taken from the end of the row.
  const sum = paid.reduce((all, row) => all + Number(row.at(-1)!.textContent), 0)
  expect(Number(total()[5])).toBeCloseTo(sum, 2)
})

test('receivables are queried by area', async () => {
  await startApp({ page: 'count/yingshou' })
  await expect.element(screen().getByLabelText('区域')).toHaveValue('全部')
  await screen().getByLabelText('区域').click()
  await page.getByRole('option', { name: '山西' }).click()
  await query()
  await soon(() => expect(rows()).toBe(2))
  expect(fields('yingshou/getYingShouList')).toEqual({ saleor: '%', areaCode: '03' })
})

test('receivables wait for their list of areas', async () => {
  let release!: (answer: undefined) => void
  const held = new Promise<undefined>((resolve) => (release = resolve))
  await startApp({ page: 'count/yingshou', answer: ({ url }) => (url.includes('getAreaCodeList') ? held : undefined) })
  const button = screen().getByRole('button', { name: '查询', exact: true })
  await expect.element(button).toBeInTheDocument()
  // A dispatched event reaches the button at once, while the list of areas is still held back; a
  // locator click would first wait for the button to become clickable.
  button.element().dispatchEvent(new MouseEvent('click'))
  release(undefined)
  await soon(() => expect(fields('yingshou/getYingShouList')).toMatchObject({ areaCode: '%' }))
})
