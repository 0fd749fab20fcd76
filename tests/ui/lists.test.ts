import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { computed, h, reactive, ref } from 'vue'
import { main, type Row } from '@/core/backends'
import { waits } from '@/phone/waiting'
import ChoiceField from '@/ui/fields/ChoiceField.vue'
import { useChoices } from '@/ui/fields/choices'
import PagedList from '@/ui/lists/PagedList.vue'
import { type Paging, usePaging } from '@/ui/lists/paging'
import Page from '@/ui/page/Page.vue'
import { useRecord } from '@/ui/records/record'
import DataTable from '@/ui/tables/DataTable.vue'
import { net, screen, startApp } from '../app'

const ok = (rest: Row) => ({ ok: true, lost: false, returnMessage: '', ...rest })
const numbered = (count: number, from = 0) => Array.from({ length: count }, (_, at) => ({ id: from + at }))
const drawn = () => [...document.querySelectorAll<HTMLElement>('.list-row')]
const showList = (pages: Paging) =>
  startApp({
    page: () =>
      h(Page, { title: '列表' }, () =>
        h(PagedList<Row>, { pages }, { default: ({ row }: Row) => [h('p', { style: 'height: 60px' }, `行${row.id}`)] }),
      ),
  })

test('where a list ends', async () => {
  await startApp({ page: () => h('p') })
  const cases: [Row, string][] = [
    [{ beans: numbered(10), bean: { currentPage: '2', totalPages: 2 } }, 'done'],
    [{ beans: numbered(9), bean: { currentPage: 1, totalPages: 2 } }, 'idle'],
    [{ beans: numbered(9) }, 'done'],
    [{ beans: [...numbered(9), null] }, 'idle'],
  ]
  const pages = usePaging((asked) => main.read('any', asked, { waiting: false }), { start: false })
  for (const [reply, state] of cases) {
    net.answer = () => Response.json({ returnCode: 0, ...reply })
    await pages.restart()
    expect(pages.state, JSON.stringify(reply)).toBe(state)
  }
})

test('rows that come in meanwhile do not end a list early', async () => {
  await startApp({ page: () => h('p') })
  let all = numbered(24)
  net.answer = ({ url }) => {
    const from = (Number(new URL(url).searchParams.get('pageNumber')) - 1) * 10
    return Response.json({ returnCode: 0, beans: all.slice(from, from + 10) })
  }
  const pages = usePaging((asked) => main.read('any', { ...asked }, { waiting: false }), { start: false })
  await pages.query()
  all = [...numbered(10, 100), ...all]
  while (pages.state === 'idle') await pages.next()
  expect(pages.rows).toEqual(numbered(24))
})

test('a server with pages of its own length: every row can be reached, also after a refresh', async () => {
  await startApp({ page: () => h('p') })
  net.answer = ({ url }) => {
    const from = (Number(new URL(url).searchParams.get('pageNumber')) - 1) * 12
    return Response.json({ returnCode: 0, beans: numbered(30).slice(from, from + 12) })
  }
  const pages = usePaging((asked) => main.read('any', { ...asked }, { waiting: false }), { start: false })
  const readOn = async () => {
    while (pages.state === 'idle') await pages.next()
    expect(pages.rows).toEqual(numbered(30))
  }
  await pages.query()
  await readOn()
  await pages.refresh()
  await readOn()
})

test('a report that is loaded by a button shows the waiting dialog for its first page', async () => {
  await startApp({ page: () => h('p') })
  const dialogs: number[] = []
  net.answer = () => {
    dialogs.push(waits.length)
    return Response.json({ returnCode: 0, beans: numbered(10, dialogs.length * 10) })
  }
  const pages = usePaging((asked) => main.read('any', { ...asked }), { start: false, waiting: true })
  await pages.query()
  await pages.next()
  expect(dialogs).toEqual([1, 0])
})

test('a failed query leaves the rows and says so; those of another tab go; a row stays with its record', async () => {
  let reply: Row = { beans: numbered(3) }
  const load = vi.fn(async () => ok(reply))
  const pages = usePaging(load)
  await showList(pages)
  await expect.poll(drawn).toHaveLength(3)
  const last = drawn()[2]

  reply = { ok: false }
  await pages.query()
  await expect.element(screen().getByText('这是之前的结果')).toBeVisible()
  expect(drawn()).toHaveLength(3)
  reply = { beans: numbered(2, 1) }
  await screen().getByText('这是之前的结果').click()
  await expect.poll(drawn).toHaveLength(2)
  expect(load).toHaveBeenLastCalledWith({ pageNumber: 1, limit: 10 }, undefined)
  expect(drawn()[1]).toBe(last)

  reply = { ok: false }
  await pages.restart()
  await expect.poll(drawn).toHaveLength(0)
})

test('a long table says within view that its rows are those of an earlier query', async () => {
  let reply: Row = { beans: numbered(200) }
  const pages = usePaging(async () => ok(reply), { paged: false })
  const columns = [{ title: '编号', value: 'id' }]
  await startApp({ page: () => h(Page, { title: '表' }, () => h(DataTable, { columns, rows: pages.rows, pages })) })
  reply = { ok: false }
  await pages.query()
  await expect.element(screen().getByText('这是之前的结果')).toBeInViewport()
})

test('of 1,000 rows only those near the view are drawn; all can be reached, and a reload keeps the place', async () => {
  const pages = usePaging(async () => ok({ beans: numbered(1000) }), { paged: false })
  const search = ref('')
  const rows = computed(() => pages.rows.filter(({ id }) => String(id).includes(search.value)))
  await showList(reactive({ rows, state: computed(() => pages.state), known: true, next: pages.next }))
  await expect.poll(drawn).toHaveLength(40)
  const frame = document.querySelector('.page')!
  await expect.poll(() => (frame.scrollTo(0, frame.scrollHeight), drawn().length)).toBe(1000)
  const place = frame.scrollTop
  await pages.refresh()
  await new Promise(requestAnimationFrame)
  expect(frame.scrollTop).toBe(place)
  frame.scrollTo(0, 0)
  search.value = '1'
  await expect.poll(() => drawn().length).toBeLessThan(60)
})

test('a load that throws ends as failed', async () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  const broken = () => Promise.reject(new TypeError('odd record'))
  const loads = [usePaging(broken), useRecord(broken), useChoices(broken, 'id', 'name')]
  await expect.poll(() => loads.map(({ state }) => state)).toEqual(['failed', 'failed', 'failed'])
  logged.mockRestore()
})

test('a pick list starts over with its owner, shows a stored value that it lacks, and tells that it loads', async () => {
  const form = reactive({ factory: '', person: '' })
  const answers: Record<string, (reply: any) => void> = {}
  const load = (of: string) => new Promise<any>((resolve) => (answers[of] = resolve))
  const people = useChoices(
    load,
    'id',
    'name',
    () => form.factory,
    (row) => row.head,
  )
  const model = () => ({ modelValue: form.person, 'onUpdate:modelValue': (now: string) => (form.person = now) })
  await startApp({
    page: () => h(Page, { title: '处罚' }, () => h(ChoiceField, { label: '人员', choices: people, ...model() })),
  })
  const field = screen().getByRole('combobox', { name: '人员' })
  async function answer(factory: string, ...beans: Row[]) {
    await expect.poll(() => Object.keys(answers)).toContain(factory)
    answers[factory]!(ok({ beans }))
    await people.settled()
  }

  Object.assign(form, { factory: 'A', person: '9' })
  await field.click()
  await expect.element(page.getByRole('status').getByText('正在加载…')).toBeVisible()
  await answer('A', { id: 1, name: '刘大伟' })
  await expect.element(screen().getByText('不在可选项中')).toBeInTheDocument()
  expect(form.person).toBe('9')
  await page.getByRole('option', { name: '刘大伟' }).click()

  form.factory = 'B'
  await answer('B', { id: 1, name: '王五' })
  await expect.element(field).toHaveValue('')
  expect(form.person).toBe('')

  form.factory = 'C'
  await answer('C', { id: 1, name: '马建军' }, { id: 2, name: '周海燕', head: true })
  await expect.element(field).toHaveValue('周海燕')

  Object.assign(form, { factory: 'D', person: '1' })
  await answer('D', { id: 1, name: '董庆生' })
  await expect.element(field).toHaveValue('董庆生')
})
