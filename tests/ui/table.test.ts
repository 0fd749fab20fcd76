import '@/theme.css'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { type App, createApp, h, nextTick, ref, shallowRef } from 'vue'
import type { Row } from '@/core/backends'
import DataTable from '@/ui/tables/DataTable.vue'
import { type Column, mergeEqual, mergeGroups, titleParts } from '@/ui/tables/table'
import { linesOf, typeOf, typeStyle } from '@/ui/tables/text-size'

// As in the app's start page: it determines the width of quotation marks.
document.documentElement.lang = 'zh-CN'

let app: App | undefined
function show(props: () => { columns: Column[]; rows?: Row[]; [name: string]: unknown }, slots?: object) {
  document.body.innerHTML = '<main class="page" style="height: 700px"></main>'
  app = createApp(() => h(DataTable as any, props(), slots as any))
  app.mount('.page')
  return document.querySelector('.table-frame')!
}
afterEach(() => {
  app?.unmount()
  app = undefined
  document.body.style.cssText = ''
})
const drawn = () => new Promise<void>((done) => requestAnimationFrame(() => requestAnimationFrame(() => done())))

/** The height of each cell in rows; 0 if it is merged with the one above. */
const spans = ({ from, end }: { from: number[]; end: number[] }) =>
  from.map((anchor, row) => (anchor === row ? end[row]! - row : 0)).join('')

test.each([
  ['equal neighbours, whatever stands beside them', 'a a b a', '2011'],
  ['nothing', '', ''],
])('joins %s', (_, texts, expected) => {
  expect(spans(mergeEqual(texts.split(' ').filter(Boolean)))).toBe(expected)
})

test.each([
  ['the first column by its value alone', 'A A A B', '', '3001'],
  ['a column only beside equal texts', 'x x y x', 'A A A B', '2011'],
  ['nothing beside other texts than the first time', 'x x x', 'A B B', '111'],
  ['values that differ by brackets, hyphens and bars', 'A-1 A1 (5) 5 [5|', '', '20300'],
  ['a value that comes back further down by itself', 'A A B A A', '', '20120'],
])('joins by group: %s', (_, texts, left, expected) => {
  const before = left ? left.split(' ') : undefined
  expect(spans(mergeGroups(texts.split(' '), before, before ?? texts.split(' ')))).toBe(expected)
})

test('a long and wide table draws what is near the view, and every row and merged cell can be reached', async () => {
  const rows = Array.from({ length: 2000 }, (_, no) => ({ mine: `${Math.floor(no / 500)}号矿`, no, name: `立柱${no}` }))
  const columns: Column[] = [
    { title: '煤矿', value: 'mine', merge: 'group' },
    { title: '序号', value: 'no', align: 'right' },
    ...Array.from({ length: 74 }, (_, at) => ({ title: `第${at}批`, value: 'name' })),
  ]
  const tapped: number[] = []
  const frame = show(() => ({ columns, rows, onTap: (_: Row, index: number) => tapped.push(index) }))
  await drawn()
  expect(frame.querySelectorAll('td').length).toBeLessThan(1000)
  expect(frame.clientHeight).toBe(700)

  frame.scrollTop = 44 * 800
  await drawn()
  // Only a part of the second mine's merged cell is drawn. Its text is visible, and a tap refers to its first row.
  await page.getByText('1号矿').click()
  expect(tapped).toEqual([500])

  // While scrolling back and forth, all rows in view are drawn completely and in order.
  for (const top of [200, 1900, 1500, 60, 75, 400, 380, 0]) {
    frame.scrollTop = 44 * top
    await drawn()
    const rows = [...frame.querySelectorAll<HTMLElement>('tr[data-row]')]
    const names = rows.map((row) => row.lastElementChild!.textContent)
    const first = Number(rows[0]!.dataset.row)
    expect(first).toBeLessThanOrEqual(top)
    expect(names).toEqual(rows.map((_, at) => `立柱${first + at}`))
  }

  frame.scrollTop = frame.scrollHeight
  frame.scrollLeft = frame.scrollWidth
  await drawn()
  const last = frame.querySelector('[aria-rowindex="2001"]')!
  expect(last.lastElementChild!.textContent).toContain('立柱1999')
  expect(last.getBoundingClientRect().bottom).toBeCloseTo(frame.getBoundingClientRect().bottom, -1)
  expect(last.lastElementChild!.getBoundingClientRect().right).toBeCloseTo(frame.getBoundingClientRect().right, -1)
  await expect.element(page.getByRole('columnheader', { name: '第73批' })).toBeInViewport()
  await expect.element(page.getByRole('columnheader', { name: '煤矿' })).toBeInViewport()
})

test('the first rows fill a tall screen', async () => {
  const { innerWidth, innerHeight } = window
  await page.viewport(820, 1180)
  const frame = show(() => ({
    columns: [{ title: '名称', value: 'no' }],
    rows: Array.from({ length: 900 }, () => ({})),
  }))
  frame.parentElement!.style.height = 'calc(100vh - 48px)'
  const last = frame.querySelector('.table-body')!.lastElementChild!
  expect(last.getBoundingClientRect().bottom).toBeGreaterThanOrEqual(frame.getBoundingClientRect().bottom)
  await page.viewport(innerWidth, innerHeight)
})

test('a table can be closed while it scrolls', async () => {
  const failed = vi.fn((event: Event) => event.preventDefault())
  addEventListener('error', failed)
  const frame = show(() => ({
    columns: [{ title: '名称', value: 'no' }],
    rows: Array.from({ length: 900 }, () => ({})),
  }))
  await drawn()
  frame.scrollTop = 500
  app!.unmount()
  app = undefined
  await drawn()
  removeEventListener('error', failed)
  expect(failed).not.toHaveBeenCalled()
})

test('no text takes more lines than its row has room for: rows would jump while the table scrolls', () => {
  const texts = [
    '本项目为综采工作面液压支架整体更新改造，包括立柱、千斤顶、阀组、胶管及电液控制系统的供货与安装调试，工期九十天',
    '质保金10%，ZY12000/28/64D共12.5吨(台)的供货：按《安全规程》φ200/φ140执行！',
    '第3批 2026-12-05 到货\nHT-26001/PM32-A',
    '更换‘立柱’及‘千斤顶’各‘贰’件，‘阀组’与‘胶管’照‘旧’使用',
  ]
  const box = document.createElement('p')
  document.body.replaceChildren(box)
  for (let room = 80; room < 200; room += 3) {
    box.style.cssText = `width: ${room}px; margin: 0; ${typeStyle(13)}; white-space: pre-line`
    for (const text of texts) {
      box.textContent = text
      expect(linesOf(text, room, typeOf(13)), `${text} in ${room} px`).toBeGreaterThanOrEqual(box.offsetHeight / 18)
    }
  }
})

test('rows are ticked anywhere, singly or all', async () => {
  const ticked = ref<Row[]>([])
  const ticks = ref<boolean | string>(true)
  const rows = [{ name: '甲' }, { name: '乙' }]
  show(() => ({
    columns: [{ title: '名称', value: 'name' }],
    rows,
    ticks: ticks.value,
    ticked: ticked.value,
    'onUpdate:ticked': (now: Row[]) => (ticked.value = now),
  }))
  await page.getByText('乙').click()
  expect(ticked.value).toEqual([rows[1]])
  await page.getByLabelText('全选').click()
  expect(ticked.value).toHaveLength(2)
  await page.getByLabelText('选择第1行').click()
  expect(ticked.value).toEqual([rows[1]])

  ticks.value = 'fixed'
  await page.getByText('甲').click()
  expect(ticked.value).toEqual([rows[1]])
  ticks.value = 'one'
  await page.getByText('甲').click()
  expect(ticked.value).toEqual([rows[0]])
})

/** Number of lines of a cell's text. */
function linesIn(cell: Element) {
  const range = document.createRange()
  range.selectNodeContents(cell)
  return new Set([...range.getClientRects()].map(({ top }) => top)).size
}

test.each([
  ['as they come', ''],
  ['set larger', 'text-size-adjust: 130%; -webkit-text-size-adjust: 130%'],
  ['of another width', 'font-family: monospace; letter-spacing: 1.5px'],
])('no figure breaks, with letters %s while the table stands', async (_, style) => {
  const figures = ['12470020.00', '-1,111,111,111,111,111,111.11', '2026-12-05', '88.88%', 'ZY12000/28/64D']
  const frame = show(() => ({
    columns: figures.map((_, at) => ({ title: '额', value: (row: Row) => row[at], pin: at === 1 })),
    rows: [figures, [...figures]],
    rowClass: (_: Row, index: number) => index && 'strong',
    total: ['112470020.00'],
  }))
  await drawn()
  document.body.style.cssText = style
  await drawn()
  await expect.poll(() => Math.max(...[...frame.querySelectorAll('td')].map(linesIn))).toBe(1)
})

test('a very long table is shown before all of it is read, and still has room for its one long figure', async () => {
  const rows = Array.from({ length: 20_000 }, (_, no) => ({ sum: no === 12_345 ? '123456789012.00' : '1' }))
  let read = 0
  const value = (row: Row) => (read++, row.sum)
  const frame = show(() => ({ rows, columns: Array.from({ length: 20 }, () => ({ title: '额', value })) }))
  expect(frame.querySelector('td')!.textContent).toBe('1')
  expect(read).toBeLessThan(10_000)
  frame.scrollTop = 36 * 12_345
  await expect.element(page.getByText('123456789012.00').first()).toBeInViewport()
  expect(linesIn(page.getByText('123456789012.00').first().element())).toBe(1)
})

test('a wide table fades out at each side on which it goes on, beside the columns that are whole', async () => {
  const columns = Array.from({ length: 12 }, (): Column => ({ title: '金额', value: () => '12345.00' }))
  const frame = show(() => ({ columns, rows: [{}] }))
  const box = (element: Element) => element.getBoundingClientRect()
  function fades() {
    const shades = [...frame.querySelectorAll('.table-shade')].map(box)
    const first = box(frame.querySelector('td.pinned')!).right
    const whole = [...frame.querySelectorAll('td:not(.pinned)')]
      .map(box)
      .filter(({ left, right }) => left >= first && right <= innerWidth)
    // The padding of a cell may be faded.
    const covered = whole.filter((cell) => shades.some((one) => one.left < cell.right - 9 && one.right > cell.left + 9))
    const isAt = [
      shades.some(({ left }) => Math.abs(left - first) < 1),
      shades.some(({ right }) => right === innerWidth),
    ]
    return [...isAt, covered.length]
  }
  await expect.poll(fades).toEqual([false, true, 0])
  for (let place = 90; place < 190; place += 9) {
    frame.scrollLeft = place
    await drawn()
    expect(fades()).toEqual([true, true, 0])
  }
  frame.scrollLeft = frame.scrollWidth
  await expect.poll(fades).toEqual([true, false, 0])
})

test.each([
  ['到货未挂账数量', '到货未', '挂账数量'],
  ['单价(不含税)', '单价', '(不含税)'],
  ['申请金额', '申请金额'],
])('the title %s breaks only between its words', (title, ...parts) => {
  expect(titleParts(title)).toEqual(parts)
})

test('long texts are wrapped if their column is then in view as a whole', async () => {
  const other: Column = { title: '原值', value: () => '1', width: innerWidth * 0.3 }
  const column: Column = { title: '新值', value: () => '预付30%，余款货到60日内付清' }
  show(() => ({ columns: [other, other, column, other, other], rows: [{}] }))
  expect(page.getByText('预付').element().getBoundingClientRect().right).toBeLessThan(innerWidth)
})

test('nothing jumps while one scrolls down and up again, whatever the cells hold', async () => {
  const notes = [
    '<p>一</p><p>二</p><p>三</p>',
    '<img src="data:," width="900">图',
    '<font size="7">大</font>',
    '甲\n乙',
  ]
  const rows = Array.from({ length: 600 }, (_, no) => ({ no, note: notes[no % 4] }))
  const columns: Column[] = [
    { title: '说明', value: 'note', markup: true },
    { title: '照片', value: 'no', slot: 'photo', width: 80 },
  ]
  const photo = ({ index }: { index: number }) => h('div', { style: { height: index % 5 ? '10px' : '130px' } })
  const frame = show(() => ({ columns, rows }), { photo })
  // The rows above were never drawn.
  frame.scrollTop = 9000
  await drawn()
  for (const move of [250, 250, 250, -250, -250, -250, -250, -250, -250, -250]) {
    const row = document.elementFromPoint(20, 350)!.closest('tr')!
    const before = row.getBoundingClientRect().top
    frame.scrollTop += move
    await drawn()
    expect(row.getBoundingClientRect().top).toBeCloseTo(before - move, -0.5)
  }
})

test('ticks outlast a further page, but not their rows', async () => {
  const rows = shallowRef<Row[]>([{ name: '甲' }, { name: '乙' }])
  const ticked = ref<Row[]>([...rows.value])
  show(() => ({
    columns: [{ title: '名称', value: 'name' }],
    rows: rows.value,
    ticks: true,
    ticked: ticked.value,
    'onUpdate:ticked': (now: Row[]) => (ticked.value = now),
  }))
  rows.value = [rows.value[1]!, { name: '丙' }]
  await nextTick()
  expect(ticked.value).toEqual([{ name: '乙' }])
  rows.value = structuredClone(rows.value)
  await nextTick()
  expect(ticked.value).toEqual([])
})

test.each([
  ['no rows yet', undefined, undefined, [[]]],
  ['rows that are no answer', [], '', [[{}], []]],
])('an answer without rows says so, but not %s', async (_, start, empty, answers) => {
  const rows = shallowRef<Row[] | undefined>(start)
  const frame = show(() => ({ columns: [{ title: '名称', value: 'name' }], rows: rows.value, empty }))
  expect(frame.textContent).toBe('名称')
  for (rows.value of answers) await nextTick()
  expect(frame.textContent).toBe('名称暂无数据')
})

test('only a row that opens something looks like a link and takes the focus', async () => {
  const rows = [
    { name: '车间', level: 2 },
    { name: '班组', level: 3 },
  ]
  const columns = [{ title: '部门', value: 'name' }]
  const frame = show(() => ({ columns, rows, onTap: () => {}, opens: (row: Row) => row.level === 2 }))
  await drawn()
  const [opening, plain] = frame.querySelectorAll<HTMLElement>('tbody tr')
  const colour = (part: Element) => getComputedStyle(part).color
  expect(colour(opening!.firstElementChild!)).not.toBe(colour(frame))
  expect(colour(plain!.firstElementChild!)).toBe(colour(frame))
  expect([opening!.tabIndex, plain!.tabIndex]).toEqual([0, -1])
})
