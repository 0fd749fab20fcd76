/*
 * Walks through four pages as a user does: a multiple choice, a sum of payments, a permit in steps
 * and a file browser. The tests find elements by their visible labels, act on them and wait for
 * the resulting text. The file test also looks into the browser's own storage, to compare the list
 * on the page with what is really there.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { screen } from '../app'
import { hold } from '../finger'
import { agree, button, field, openPage, savedFiles, shows, toasted } from '../hands'

/**
 * Names match by substring, so one label may give several boxes; callers then take one with `nth`,
 * which counts from 0.
 */
const box = (label: string) => screen().getByRole('checkbox', { name: label })

test('several choices are shown in the order of the list', async () => {
  await openPage({ page: 'my/select-multiple' })
  await button('打开弹出菜单').click()
  await box('checkbox左侧显示示例').nth(4).click()
  // The lower box is ticked first. The text "2222,Item 1" therefore proves the order of the list,
  // not that of the taps.
  await box('checkbox左侧显示示例').nth(1).click()
  await button('确定').click()
  await expect.element(button('2222,Item 1')).toBeVisible()
})

test('collected payments are added up, and need an amount', async () => {
  await openPage({ page: 'static/refeed-money' })
  await shows('205000.5')
  await button('添加').click()
  // A blank, a zero and a comma as decimal sign get the same refusal. The form stays open, so the
  // next round can overwrite the field.
  for (const nothing of [' ', '0', '5,5']) {
    await field('金额').fill(nothing)
    await button('确定').click()
    await toasted('请填写正确的数值')
  }
  await field('金额').fill('0.2')
  await button('确定').click()
  await shows('205000.7')
  await button('删除').first().click()
  // The first payment was 120000: 205000.7 - 120000 = 85000.7.
  await shows('85000.7')
})

test('each step of the permit starts with its default ticks, and the last one stays', async () => {
  await openPage({ page: 'sp/index' })
  await button('下一步').click()
  await box('用电').click()
  await expect.element(box('用电')).toBeChecked()
  await button('下一步').click()
  await button('上一步').click()
  // Going back does not restore the tick that was set before: the step starts afresh, with 焊接
  // ticked and 用电 not.
  await expect.element(box('用电')).not.toBeChecked()
  await expect.element(box('焊接')).toBeChecked()
  await button('下一步').click()
  await button('下一步').click()
  await button('提交').click()
  await shows('列出其他要求')
})

test("folders of the phone's storage are made, opened and deleted", async () => {
  const files = savedFiles()
  const root = await navigator.storage.getDirectory()
  // The storage outlives a page, and the list is compared as a whole below, so leftovers would
  // break the test.
  for await (const { name } of root.values()) await root.removeEntry(name, { recursive: true })
  const writer = await (await root.getFileHandle('说明.txt', { create: true })).createWritable()
  await writer.write('安全第一')
  await writer.close()
  // The exact list below has no entry for this file, so names that begin with a dot must stay
  // hidden.
  await root.getFileHandle('.hidden', { create: true })

  await openPage({ page: 'home/notice/file' })
  await button('新建').click()
  await page.getByPlaceholder('文件夹名').fill('照片')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  // Until the folder exists the call rejects; `String` turns that into a value, and the poll goes
  // on.
  await expect.poll(() => root.getDirectoryHandle('照片').then(({ kind }) => kind, String)).toBe('directory')

  await openPage({ page: 'home/notice/file' })
  const entries = screen().getByRole('main').getByRole('button')
  // Four Chinese characters take three bytes each in UTF-8, which makes 12 B.
  await expect.element(entries.last()).toHaveTextContent('说明.txt12 B')
  expect(entries.elements().map((entry) => entry.textContent)).toEqual([
    '照片文件夹数量：0 文件数量：0',
    '说明.txt12 B',
  ])
  await entries.last().click()
  await expect.poll(files).toEqual(['说明.txt'])
  await hold(entries.first())
  await agree('你确定要删除这个文件夹？')
  // Here the rejection is the goal: while the folder exists the poll sees 'directory', afterwards
  // the name of the error.
  await expect
    .poll(() =>
      root.getDirectoryHandle('照片').then(
        ({ kind }) => kind,
        ({ name }) => name,
      ),
    )
    .toBe('NotFoundError')
})
