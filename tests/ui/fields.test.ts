import { defineComponent, effectScope, h, nextTick, reactive, ref, type VNode } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { Reply } from '@/core/backends'
import { prompt } from '@/phone/dialogs'
import type { Photo } from '@/phone/camera/pictures'
import { openWindow, useWindow } from '@/phone/windows'
import ChoiceButtons from '@/ui/fields/ChoiceButtons.vue'
import ChoiceField from '@/ui/fields/ChoiceField.vue'
import { useChoices } from '@/ui/fields/choices'
import DateField from '@/ui/fields/DateField.vue'
import FilterSheet from '@/ui/fields/FilterSheet.vue'
import { useForm } from '@/ui/fields/form'
import FormFields from '@/ui/fields/FormFields.vue'
import QueryFields from '@/ui/fields/QueryFields.vue'
import { TextField } from '@/ui/fields/text-field'
import ListCard from '@/ui/lists/ListCard.vue'
import MultiChoiceField from '@/ui/fields/MultiChoiceField.vue'
import Page from '@/ui/page/Page.vue'
import TabBar from '@/ui/page/TabBar.vue'
import PhotoField from '@/ui/files/PhotoField.vue'
import type { InfoField } from '@/ui/records/info'
import InfoList from '@/ui/records/InfoList.vue'
import { nextFiles, screen, startApp } from '../app'
import { barriers } from '../axe'
import { photo } from '../camera'
import { answer } from '../hands'

const box = (part: { element(): Element }) => part.element().getBoundingClientRect()
const button = (name: string) => page.getByRole('button', { name, exact: true })

/** Simulates an open keyboard, and returns the height that it leaves. */
function raiseKeyboard(leaves = innerHeight - 340) {
  const height = vi.spyOn(visualViewport!, 'height', 'get').mockReturnValue(leaves)
  visualViewport!.dispatchEvent(new Event('resize'))
  onTestFinished(() => {
    height.mockRestore()
    visualViewport!.dispatchEvent(new Event('resize'))
  })
  return leaves
}

/** A page with a field of every kind. */
async function openForm() {
  const form = reactive({ name: '', mine: '', day: '2026年03月05日', fit: '1' as string | number })
  const model = (name: keyof typeof form): any => ({
    modelValue: form[name],
    'onUpdate:modelValue': (now: string) => (form[name] = now),
  })
  const mines = Array.from({ length: 30 }, (_, at) => ({ text: `${at + 1}号矿`, value: String(at + 1) }))
  const fits = [
    { text: '合格', value: 1 },
    { text: '返修', value: 0 },
  ]
  const filters = () => [...'一二三四五六'].map((label) => h(TextField as any, { label }))
  const fields = () => [
    h(TextField as any, { label: '名称：', ...model('name') }),
    h(ChoiceField, { label: '煤矿', choices: mines, ...model('mine') }),
    h(DateField, { label: '日期', format: 'YYYY年MM月DD日', min: '2020-01-01', ...model('day') }),
    h(ChoiceButtons, { label: '结论', choices: fits, ...model('fit') }),
  ]
  await startApp({ page: () => h(Page, { title: '检验' }, { default: fields, action: () => h(FilterSheet, filters) }) })
  await expect.element(page.getByPlaceholder('请输入名称', { exact: true })).toBeVisible()
  return form
}

test('a placeholder is level with its label', async () => {
  await openForm()
  const middle = (part: Element) => {
    const { top, bottom } = part.getBoundingClientRect()
    return (top + bottom) / 2
  }
  const field = page.getByPlaceholder('请输入名称', { exact: true }).element() as HTMLInputElement
  expect(middle(field)).toBeCloseTo(middle(field.labels![0]!), 0)
})

test('the keyboard covers neither the field in use nor the button', async () => {
  await startApp({ page: 'service/aqhb/bgt' })
  const field = screen().getByLabelText('问题描述')
  await field.click()
  const edge = raiseKeyboard()
  expect(box(button('提交')).bottom).toBeLessThanOrEqual(edge)
  expect(box(field).bottom).toBeLessThan(edge)
})

test('the field in use stays in sight where the keyboard makes the window lower', async () => {
  await startApp({ page: 'service/aqhb/bgt' })
  const field = screen().getByLabelText('问题描述')
  await field.click()
  const [width, height] = [innerWidth, innerHeight]
  onTestFinished(() => page.viewport(width, height))
  await page.viewport(width, 300)
  await expect.poll(() => box(button('提交')).top - box(field).bottom).toBeGreaterThanOrEqual(0)
})

test('sheets and a prompt stand in the little that the keyboard leaves', async () => {
  await openForm()
  const edge = raiseKeyboard(230)
  const inSight = (part: { element(): Element }) =>
    expect.poll(() => box(part).top >= 0 && box(part).bottom <= edge).toBe(true)
  await page.getByRole('combobox', { name: '煤矿' }).click()
  await page.getByPlaceholder('搜索').fill('27')
  await inSight(page.getByPlaceholder('搜索'))
  await inSight(page.getByRole('option'))
  await page.getByRole('option').click()
  await button('筛选').click()
  await inSight(page.getByRole('heading', { name: '查询条件' }))
  await inSight(button('查询'))
  void prompt('请写明原因。'.repeat(20))
  await inSight(button('确定'))
})

test('the corners of a row take the tap; values keep the notation of the server', async () => {
  const form = await openForm()
  const row = (label: string) => page.elementLocator(screen().getByLabelText(label).element().closest('.van-field')!)
  await row('名称').click({ position: { x: 386, y: 2 } })
  await screen().getByLabelText('名称').fill('  ')
  expect(form.name).toBe('')
  await expect.element(page.getByLabelText('名称')).toHaveFocus()
  await expect.element(page.getByLabelText('日期')).toHaveValue('2026-03-05')
  await row('日期').click({ position: { x: 2, y: 42 } })
  await page.getByText('04', { exact: true }).first().click()
  await button('确认').click()
  await expect.element(page.getByRole('radio', { name: '合格' })).toBeChecked()
  await page.getByRole('radio', { name: '返修' }).click()
  expect(box(page.getByRole('radio', { name: '返修' })).height).toBeGreaterThanOrEqual(44)
  expect(form).toMatchObject({ day: '2026年04月05日', fit: 0 })
})

test.each(['number', 'text'])('a figure typed over 0.00 replaces it, wherever the cursor is (%s)', async (type) => {
  const fee = ref('0.00')
  const model = () => ({ modelValue: fee.value, 'onUpdate:modelValue': (now: string) => (fee.value = now) })
  await startApp({ page: () => [h(TextField as any, { label: '运费', type, ...model() }), h('button', '提交')] })
  const field = page.getByLabelText('运费')
  await field.click()
  await button('提交').click()
  await expect.element(field).toHaveValue('0.00')
  // The second tap places the cursor.
  await field.click()
  await field.click()
  await userEvent.keyboard('4250')
  expect(fee.value).toBe('4250')
})

test('a text that begins with 0 can be interrupted', async () => {
  const phone = ref('')
  const model = () => ({ modelValue: phone.value, 'onUpdate:modelValue': (now: string) => (phone.value = now) })
  await startApp({ page: () => [h(TextField as any, { label: '电话', type: 'tel', ...model() }), h('button', '提交')] })
  const field = page.getByLabelText('电话')
  await field.click()
  await userEvent.keyboard('0')
  await button('提交').click()
  await field.click()
  await userEvent.keyboard('571')
  expect(phone.value).toBe('0571')
})

test('a sheet opens by Enter, takes the focus, keeps it and gives it back', async () => {
  const form = await openForm()
  const field = page.getByRole('combobox', { name: '煤矿' })
  field.element().focus()
  // The second time, the sheet exists already.
  for (const [keys, mine] of [
    ['{Shift>}{Tab}{/Shift}{Tab}{Tab}{Tab}{Enter}', '1'],
    ['{Shift>}{Tab}{/Shift}{Enter}', '30'],
    ['{Escape}', '30'],
  ]) {
    await userEvent.keyboard('{Enter}')
    await expect.element(page.getByRole('dialog', { name: '煤矿' })).toHaveFocus()
    await userEvent.keyboard(keys!)
    await expect.element(field).toHaveFocus()
    expect(form.mine).toBe(mine)
  }
})

test('open sheets and dialogs have no barriers', async () => {
  await openForm()
  const openers = [
    () => page.getByRole('combobox', { name: '煤矿' }).click(),
    () => page.getByRole('combobox', { name: '日期' }).click(),
    () => button('筛选').click(),
    () => void prompt('原因'),
  ]
  for (const open of openers) {
    await open()
    await expect.element(page.getByRole('dialog')).toHaveFocus()
    expect(await barriers(document.body)).toEqual([])
    await userEvent.keyboard('{Escape}')
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  }
})

test('a long title is read to its end, a long tag leaves room, and a unit stays with its number', async () => {
  const title = '采购合同采购周期与供应商到货及时率统计明细'
  const card = {
    title: '液压支架立柱检修',
    tag: '等待设备管理部门负责人审核确认中',
    details: [['数量', '共计12470.5万元，'.repeat(9)]] as [string, string][],
  }
  await startApp({ page: () => h(Page, { title }, () => h(ListCard, card)) })
  await expect.element(page.getByText(title)).toBeVisible()
  const heading = page.getByText(title).element()
  expect(heading.scrollHeight).toBeLessThan(heading.clientHeight + 6)
  expect(box(page.getByText(card.title)).height).toBeLessThan(30)
  const amounts = page.getByText('12470.5万元', { exact: true }).elements()
  expect(amounts.map((amount) => amount.getClientRects().length)).toEqual(Array(9).fill(1))
})

test('on a narrow phone with large letters, tabs and what was asked stay whole', async () => {
  await page.viewport(320, 640)
  document.body.style.setProperty('text-size-adjust', '130%')
  onTestFinished(() => {
    document.body.style.removeProperty('text-size-adjust')
    return page.viewport(390, 844)
  })
  const answer = ref<unknown>()
  const period = '2026-12-01 至 2026-12-27'
  const tabs = ['未完成(128)', '已完成(1024)', '已逾期(256)'].map((text) => ({ text, value: text }))
  const top = () => h(TabBar, { tabs, modelValue: '' })
  const query = () => h(QueryFields, { answer: answer.value, summary: period, note: '14条 合计 24406881.25' })
  await startApp({ page: () => h(Page, { title: '合同' }, { top, default: query }) })
  await expect.element(page.getByRole('tablist')).toBeVisible()
  answer.value = []
  await expect.element(page.getByText(period)).toBeVisible()
  const asked = page.getByText(period).element()
  expect(asked.scrollHeight).toBeLessThan(asked.clientHeight + 6)
  expect(box(page.getByRole('tab').last()).right).toBeLessThan(321)
})

test('on a narrow phone, no number, size or code breaks inside', async () => {
  const codes = ['CCSQ20260101', '45×2500×90', 'ZY12000/28/64D', '1,104,000.00 元', '2026-ZY160']
  const details = codes.map((code) => ['申请时间', `单${code}`] as [string, string])
  const fields = codes.map((code, at): InfoField => [`使用证书编号${at}：`, () => `第${code}`])
  const narrow = (...parts: VNode[]) => h('div', { style: 'width: 210px' }, parts)
  await startApp({
    page: () =>
      narrow(
        ...codes.map((code) => h(ListCard, { title: `施工号：${code}`, tag: '未确认' })),
        h(ListCard, { title: '', details }),
        h(InfoList, { fields, record: {} }),
      ),
  })
  await expect.element(page.getByText(codes[0]!).first()).toBeVisible()
  const range = document.createRange()
  for (const code of codes) {
    const places = page.getByText(code, { exact: true }).elements()
    expect(places).toHaveLength(3)
    for (const place of places) {
      range.selectNodeContents(place)
      expect([code, new Set([...range.getClientRects()].map(({ top }) => top)).size]).toEqual([code, 1])
      expect(box(page.elementLocator(place)).right).toBeLessThan(211)
    }
  }
})

test('a photo that is sent at once can be sent again after a failure', async () => {
  const upload = vi.fn<(photo: Photo) => Promise<boolean>>()
  upload.mockResolvedValueOnce(false).mockResolvedValue(true)
  const photos = ref<Photo[]>([])
  const keep = () => ({ modelValue: photos.value, 'onUpdate:modelValue': (now: Photo[]) => (photos.value = now) })
  const field = { label: '证件照片', most: 1, sources: ['拍照'], shape: { longest: 100 }, upload }
  await startApp({ page: () => h(Page, { title: '证件' }, () => h(PhotoField, { ...field, ...keep() })) })
  nextFiles(await photo('red', 200, 100))
  await screen().getByRole('button', { name: '添加照片' }).click()
  await screen().getByRole('button', { name: '重新上传' }).click()
  await expect.element(screen().getByRole('button', { name: '重新上传' })).not.toBeInTheDocument()
  const [first, second] = upload.mock.calls.map(([sent]) => sent)
  expect(second!.picture).toBe(first!.picture)
  expect(first!.file).toBeInstanceOf(File)

  // If only one photo is allowed, the next one replaces it.
  nextFiles(await photo('blue', 200, 100))
  await screen().getByRole('button', { name: '更换照片' }).click()
  await expect.poll(() => photos.value[0]?.picture).not.toBe(first!.picture)
  expect(photos.value).toHaveLength(1)
})

test('nobody leaves new photos without a question, which comes once for all that would be lost', async () => {
  const photos = reactive<Photo[][]>([[], []])
  const form = defineComponent(() => {
    useWindow().mayLose(() => '明细还没有保存')
    return () =>
      h(Page, { title: '隐患' }, () =>
        photos.map((own, at) => {
          const model = { modelValue: own, 'onUpdate:modelValue': (now: Photo[]) => (photos[at] = now) }
          return h(PhotoField, { label: `照片${at + 1}`, sources: ['拍照'], ...model })
        }),
      )
  })
  await startApp({ page: () => h(Page, { title: '列表' }) })
  const opened = openWindow('form', {}, { load: async () => ({ default: form }) })
  const fields = ['照片1', '照片2'].map((name) => screen().getByRole('group', { name }))
  for (const field of fields) {
    nextFiles(await photo('red'))
    await field.getByRole('button', { name: '添加照片' }).click()
    await expect.element(field.getByRole('button', { name: '删除' })).toBeVisible()
  }
  await button('返回').click()
  await answer('明细还没有保存。离开后需要重新添加照片。确定离开？', '否')
  expect(opened.closed).toBeFalsy()
  for (const field of fields) {
    await field.getByRole('button', { name: '删除' }).click()
    await answer('正在删除图片', '删除')
  }
  await button('返回').click()
  await answer('明细还没有保存。确定离开？', '是')
  expect(opened.closed).toBe(true)
})

test('a pick list shows the answer for the choice of now, not a late one for an earlier choice', async () => {
  const answers: Record<string, (reply: Partial<Reply>) => void> = {}
  const factory = ref('')
  const scope = effectScope()
  const people = scope.run(() =>
    useChoices(
      (of) => new Promise<any>((resolve) => (answers[of] = resolve)),
      'EID',
      'NAME',
      () => factory.value,
    ),
  )!
  expect(people.state).toBe('known')
  factory.value = 'old'
  await nextTick()
  factory.value = 'new'
  await nextTick()
  answers.new!({ ok: true, beans: [{ EID: 7, NAME: '周海燕' }] })
  await nextTick()
  answers.old!({ ok: true, beans: [{ EID: 5, NAME: '刘大伟' }] })
  await nextTick()
  expect(people.rows).toEqual([{ text: '周海燕', value: '7' }])
  scope.stop()
})

test('several stored choices outlive a list that is late, and one that it lacks stays in sight', async () => {
  const value = ref('1,9')
  const late = Promise.withResolvers<any>()
  const choices = useChoices(() => late.promise, 'id', 'name')
  const field = { label: '人员', plain: true, choices, 'onUpdate:modelValue': (now: string) => (value.value = now) }
  await startApp({ page: () => h(MultiChoiceField, { ...field, modelValue: value.value }) })
  await page.getByRole('combobox').click()
  await page.getByRole('button', { name: '确定' }).click()
  late.resolve({ ok: true, beans: [{ id: 1, name: '周海燕' }] })
  await expect.element(page.getByText('9 不在可选项中，请重新选择')).toBeVisible()
  expect(value.value).toBe('1,9')
})

test('a time to the minute is read and written in any notation', async () => {
  const value = ref('2026年03月05日 09:40')
  const props = () => ({ label: '时间', minutes: true, format: 'YYYY年MM月DD日 HH:mm', modelValue: value.value })
  await startApp({ page: () => h(DateField, { ...props(), 'onUpdate:modelValue': (now) => (value.value = now) }) })
  await expect.element(page.getByLabelText('时间')).toHaveValue('2026-03-05 09:40')
  await page.getByLabelText('时间').click()
  await page.getByText('41', { exact: true }).click()
  await button('确认').click()
  expect(value.value).toBe('2026年03月05日 09:41')
  // An invalid date from text recognition is shown as it would be sent.
  value.value = '2O26年03月05日'
  await expect.element(page.getByLabelText('时间')).toHaveValue('2O26年03月05日')
})

test('what was chosen can be removed again, unless the field is required or filled by the form', async () => {
  const search = { title: '选择厂家', columns: [], load: () => Promise.resolve({ ok: true } as Reply) }
  const stored = {
    found: '2026-03-05',
    maker: '7',
    makerName: '泰和液压件厂',
    due: '2026-03-06',
    checked: '2026-03-07',
  }
  const form = useForm(
    [
      { name: 'found', label: '成立时间：', kind: 'date' },
      { name: 'maker', shows: 'makerName', label: '厂家：', search, fills: { maker: 'code', makerName: 'name' } },
      { name: 'due', label: '交货日期：', kind: 'date', start: '2026-03-01' },
      { name: 'checked', label: '确认时间：', kind: 'date', missing: '确认时间不能为空' },
    ],
    stored,
  )
  await startApp({ page: () => h(FormFields, { form }) })
  await button('清除成立时间').click()
  await button('清除厂家').click()
  await expect.element(page.getByRole('button', { name: /清除/ })).not.toBeInTheDocument()
  expect(form.toSend()).toEqual({ found: '', maker: '', due: stored.due, checked: stored.checked })
})

test('a label breaks before its remark in brackets, not inside', async () => {
  await startApp({ page: () => h(TextField as any, { label: '公路运输(吨/单价)' }) })
  await expect.element(page.getByText('公路运输')).toBeVisible()
  const label = page.getByText('公路运输').element()
  const range = document.createRange()
  const text = label.firstChild as Text
  range.selectNodeContents(text)
  label.parentElement!.style.width = `${range.getBoundingClientRect().width - 3}px`
  expect(range.getClientRects()).toHaveLength(2)
  range.setStart(text, text.data.indexOf('('))
  expect(range.getClientRects()).toHaveLength(1)
})

test('every one of hundreds of choices is reached by scrolling, though few are drawn at first', async () => {
  const bed = ref('')
  const choices = Array.from({ length: 300 }, (_, at) => ({ text: `${at + 1}号床`, value: String(at + 1) }))
  const model = { modelValue: '', 'onUpdate:modelValue': (now: string) => (bed.value = now) }
  await startApp({ page: () => h(ChoiceField, { label: '床位', choices, ...model }) })
  await page.getByRole('combobox').click()
  await expect.element(page.getByRole('option').first()).toBeVisible()
  expect(page.getByRole('option').elements().length).toBeLessThan(50)
  const last = page.getByRole('option', { name: '300号床' })
  const list = page.getByRole('listbox').element()
  await expect.poll(() => (list.scrollTo(0, list.scrollHeight), last.query()), { interval: 20 }).toBeTruthy()
  await last.click()
  expect(bed.value).toBe('300')
})
