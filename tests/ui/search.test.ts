import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { main, type Row } from '@/core/backends'
import { waits } from '@/phone/waiting'
import { goBack } from '@/phone/windows'
import { choicesOf, infoOf, useForm } from '@/ui/fields/form'
import FormFields from '@/ui/fields/FormFields.vue'
import type { Search } from '@/ui/fields/search'
import SearchList from '@/ui/fields/SearchList.vue'
import { runAction } from '@/ui/lists/actions'
import Page from '@/ui/page/Page.vue'
import { net, screen, startApp } from '../app'

const button = (name: string) => screen().getByRole('button', { name, exact: true })
const cell = (name: string) => screen().getByRole('cell', { name, exact: true })

/** Five mines on pages of two, whose names contain the search text. */
const mines = (asked = (typed: string) => typed): Search => ({
  title: '选择煤矿',
  label: '名称',
  columns: [{ title: '煤矿', value: 'name' }],
  paging: { limit: 2 },
  async load(typed, { pageNumber }) {
    const all = [1, 2, 3, 4, 5].map((id) => ({ id, name: `${asked(typed)}${id}矿` }))
    return { ok: true, lost: false, returnMessage: '', beans: all.slice(pageNumber * 2 - 2, pageNumber * 2) }
  },
})

test('a field that keeps its pick takes it again; every page of its search can be reached', async () => {
  const props = { take: 'confirm', keeps: true }
  const form = useForm([
    { name: 'id', shows: 'mine', label: '煤矿', search: mines(), fills: { id: 'id', mine: 'name' }, props },
  ])
  await startApp({ page: () => h(Page, { title: '表单' }, () => h(FormFields, { form })) })
  const field = screen().getByRole('combobox')
  await field.click()
  await screen().getByLabelText('名称').fill('东')
  await button('查询').click()
  await cell('东5矿').click()
  await button('确定').click()
  await expect.element(field).toHaveValue('东5矿')
  expect(form.changed).toBe(true)

  form.fill()
  await field.click()
  await expect.element(cell('东5矿')).not.toBeInTheDocument()
  await button('确定').click()
  await expect.poll(() => form.toSend()).toEqual({ id: '5' })
})

test('closing the sheet calls its search off in silence, and the next one is answered', async () => {
  const search = { ...mines(), load: () => main.read('test/mines'), paging: {} }
  const form = useForm([{ name: 'id', label: '煤矿', search, fills: { id: 'id' } }])
  await startApp({ page: () => h(Page, { title: '表单' }, () => h(FormFields, { form })) })
  net.answer = ({ url }) => (url.includes('test/mines') ? new Promise(() => {}) : undefined)
  await screen().getByRole('combobox').click()
  await button('查询').click()
  await expect.poll(() => [net.open, waits.length]).toEqual([1, 1])
  await goBack()
  await expect.poll(() => [net.open, waits.length]).toEqual([0, 0])
  await expect.element(page.getByText('网络连接失败')).not.toBeInTheDocument()
  net.answer = () => Response.json({ returnCode: 0, beans: [{ id: 7, name: '七矿' }] })
  await screen().getByRole('combobox').click()
  await button('查询').click()
  await cell('七矿').click()
  expect(form.values.id).toBe('7')
})

test('a picker page asks with fields of its own, and offers a first row', async () => {
  const area = ref('北')
  const onPick = vi.fn<(row?: Row) => void>()
  const search = { ...mines(() => area.value), label: undefined, start: true, first: { name: '全部' } }
  const filter = ({ query }: { query: () => void }) =>
    h('button', { onClick: () => [(area.value = '南'), query()] }, '南区')
  await startApp({ page: () => h(Page, { title: '选择' }, () => h(SearchList<Row>, { search, onPick }, { filter })) })
  await expect.element(cell('北5矿')).toBeVisible()
  await button('南区').click()
  await cell('南3矿').click()
  await cell('全部').click()
  expect(onPick.mock.calls).toEqual([[{ id: 3, name: '南3矿' }], [{ name: '全部' }]])
})

test('a form checks and shows only the fields that apply', () => {
  const fields = [
    { name: 'kind', label: '类别', choices: choicesOf(['1', '有偿'], ['2', '免费']) },
    { name: 'fee', label: '费用', unit: '元', missing: '请填写费用', when: ({ kind }: Row) => String(kind) === '1' },
  ]
  const tell = vi.fn<(text: string) => void>()
  expect([2, 1].map((kind) => useForm(fields, { kind, fee: null }).check(tell))).toEqual([true, false])
  expect(tell.mock.calls).toEqual([['请填写费用']])
  const read = (record: Row) => infoOf(fields, record).map(([, value]) => (value as (row: Row) => unknown)(record))
  expect([read({ kind: 1, fee: 0 }), read({ kind: 2, fee: 5 })]).toEqual([['有偿', '0元'], ['免费']])
})

test('an action tests every ticked row', async () => {
  const send = vi.fn<() => never>()
  expect(await runAction({ needs: 'some', refuse: (row) => row === 2 && '审批中', send }, [1, 2])).toBe(false)
  expect(send).not.toHaveBeenCalled()
})
