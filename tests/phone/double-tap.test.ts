import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref, type VNode } from 'vue'
import { confirm } from '@/phone/dialogs'
import { startWaiting } from '@/phone/waiting'
import { startApp } from '../app'
import { tap } from '../finger'

const tapped = ref<string[]>([])
const row = (text: string, key: string | number = text) =>
  h('button', { key, style: 'display: block; width: 100%; height: 50px', onClick: () => tapped.value.push(text) }, text)
const saveAtOnce = () => startWaiting('', true).end()
const line = (text: string, key: number) =>
  h('li', { key, style: 'display: block' }, h('button', { ...row(text, key).props }, '×'))
const untapped = () => ['甲', '乙', '丙'].filter((text) => !tapped.value.includes(text))

test.each<[string, () => VNode[], y: number, after: number, string[]]>([
  ['not what has come up since', () => [row('甲', tapped.value.length)], 40, 500, ['甲']],
  ['not the row that has slid under it', () => untapped().map((text) => row(text)), 40, 120, ['甲']],
  ['not a row that shows another record now', () => untapped().map(row), 40, 120, ['甲']],
  ['not what has just sent a change', () => [h('p', { onClick: saveAtOnce }, row('甲'))], 40, 300, ['甲']],
  ['not the × of the row that took its place', () => untapped().map(line), 40, 120, ['甲']],
  ['the same "+"', () => [row('+')], 40, 120, ['+', '+']],
  ['the key beside the first', () => [row('1'), row('2')], 65, 120, ['1', '2']],
  ['what is new, after a look at it', () => untapped().map((text) => row(text)), 40, 700, ['甲', '乙']],
])('a second tap reaches %s', async (_, rows, y, after, expected) => {
  tapped.value = []
  await startApp({ page: () => h('div', rows()) })
  await expect.element(page.getByRole('button').first()).toBeVisible()
  await tap(100, 40)
  await tap(104, y, after)
  expect(tapped.value).toEqual(expected)
})

test('an impatient third tap is held back like the second, but not for ever', async () => {
  tapped.value = []
  await startApp({ page: () => row('甲', tapped.value.length) })
  await expect.element(page.getByText('甲')).toBeVisible()
  await tap(100, 40)
  for (let more = 0; more < 3; more++) await tap(100, 40, 400)
  expect(tapped.value).toHaveLength(1)
  await tap(100, 40, 400)
  expect(tapped.value).toHaveLength(2)
})

test('a double tap answers one question, not the next one as well', async () => {
  await startApp({ page: () => h('p') })
  const answered: string[] = []
  for (const text of ['保存吗？', '提交吗？']) void confirm(text).then(() => answered.push(text))
  const ok = page.getByRole('button', { name: '确定' })
  await expect.element(ok).toBeVisible()
  await expect.poll(() => document.querySelector('.van-dialog-bounce-enter-active')).toBeNull()
  const { x, y } = ok.element().getBoundingClientRect()
  await tap(x + 20, y + 20)
  await expect.element(page.getByText('提交吗？')).toBeVisible()
  await tap(x + 20, y + 20, 300)
  expect(answered).toEqual(['保存吗？'])
})
