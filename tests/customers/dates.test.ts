/*
 * Plays through two pages: one records acceptance dates for a construction number, the other books
 * invoices with an attachment. Both save row by row and close only when nothing is left to save or
 * upload, so the tests look at the state of each row, at whether the window is still open, and at
 * the requests sent. What the company has stored is then read back. The rules for a valid
 * acceptance are also tested directly, without a page.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { faultOf } from '@/areas/customers/dates/acceptance'
import { day } from '@/core/clock'
import { findWindow } from '@/phone/windows'
import { net, screen } from '../app'
import { agree, answer, ask, attach, button, field, lose, openPage, sent, sheet, sheetGone, toasted } from '../hands'
import { pickToday, unfold } from './hands'

const entry = (at: number) => screen().getByRole('article').nth(at)
const save = (at: number) => entry(at).getByRole('button', { name: '保存' }).click()
/**
 * Waits until the sheet is gone, so that the next tap reaches the page beneath it.
 */
async function takeRow(name: string, at: number) {
  await sheet(name).getByRole('row').nth(at).click()
  await button('确定').click()
  await sheetGone(name)
}

test('the dates of two rows are saved one after the other', async () => {
  const company = await openPage({ page: 'my/dateinput' })
  expect(sent('getInfo')).toHaveLength(1)
  await field('施工号：').click()
  await button('确定').click()
  await toasted('请选择一个施工号')
  await takeRow('选择施工号', 1)
  await button('查询').click()
  // Enters 2 in the first row and 3 in the second; the stored records are checked against these
  // numbers below.
  for (const at of [0, 1]) {
    await entry(at).getByText('详情').click()
    await entry(at)
      .getByLabelText('到矿验收数量')
      .fill(String(at + 2))
  }
  await pickToday(entry(1).getByRole('combobox', { name: '到矿验收合格日期' }))
  // Ticking the box confirms the row, and a confirmed row also needs its installation date, as the
  // blocked save shows.
  await entry(1).getByRole('checkbox').click()
  await save(1)
  await agree('安装调试日期不能为空!')
  await pickToday(entry(1).getByRole('combobox', { name: '安装调试日期' }))
  await save(1)
  await expect.element(entry(1)).toHaveTextContent('已保存')
  await expect.element(entry(1).getByRole('button', { name: '保存' })).toBeDisabled()
  // The first row still has an unsaved quantity, so saving the second must leave the page open.
  await expect.element(entry(0)).toHaveTextContent('未保存')
  await save(0)
  await expect.poll(() => findWindow('my/dateinput')).toBeUndefined()

  // The second row was saved first, so the first update is the confirmed one.
  const [confirmed] = sent('updateDate')
  expect(confirmed).toMatchObject({ queRen: '1', entryPerson: '10001' })
  // The unconfirmed row was accepted with a quantity alone, and its date stays empty.
  expect((await ask(company, '10001', 'eqmcheck/getInfo1')).beans.slice(0, 2)).toMatchObject([
    { checknum: 2, checkdate: '' },
    { checknum: 3, checkdate: day(), debugdate: day() },
  ])
  // Sends the confirmed update again with another quantity, past the page, to show that the
  // company itself refuses it.
  const changed = await ask(company, '10001', 'eqmcheck/updateDate', { ...confirmed, checkNum: '1' })
  expect(changed.returnMessage).toBe('日期已确认，不能修改')
})

test('entries are kept by a new query and a save in another row, and belong to one construction number', async () => {
  await openPage({ page: 'my/dateinput' })
  // A locator looks its element up anew at each use, so this one still means the first row after a
  // query has redrawn the list.
  const quantity = entry(0).getByLabelText('到矿验收数量')
  await field('施工号：').click()
  await takeRow('选择施工号', 1)
  await button('查询').click()
  await entry(0).getByText('详情').click()
  // A full-width digit is accepted and turned into a plain 3.
  await quantity.fill('３')
  await entry(0).getByRole('checkbox').click()
  await unfold()
  await button('查询').click()
  // The typed quantity survives the query, but the confirmation has to be given again.
  await expect.element(entry(0).getByRole('checkbox')).not.toBeChecked()
  await expect.element(quantity).toHaveValue('3')

  await unfold()
  await field('施工号：').click()
  await takeRow('选择施工号', 2)
  // Choosing another number clears the old rows at once, before any query, so nothing can be saved
  // under the wrong number.
  await expect.element(entry(0)).not.toBeInTheDocument()
  await button('查询').click()
  await entry(0).getByText('详情').click()
  await expect.element(quantity).toHaveValue('')
  await quantity.fill('1')
  await save(0)
  // The 3 typed for the first number is still unsaved, so the page stays open after this save and
  // asks before it is left.
  await toasted('还有未保存的内容')
  await button('返回').click()
  await answer('还有未保存的内容', '否')
  expect(findWindow('my/dateinput')).toBeDefined()
  // Still only the request from opening the page, despite two choices and three queries.
  expect(sent('getInfo')).toHaveLength(1)
})

// An untouched row has no fault. '+12' passes although '012' does not. For a confirmed row a
// missing date is reported before a bad quantity, as the case with 'x' shows.
test.each<[object, string | undefined]>([
  [{}, undefined],
  [{ checkNum: '+12' }, undefined],
  ...['0', '012', '1.5', '-3'].map((checkNum): [object, string] => [{ checkNum }, '到矿验收数量必须是正整数!']),
  [{ confirmed: true, checkNum: 'x' }, '到矿验收合格日期不能为空!'],
  [{ confirmed: true, checkDate: '2026-03-01' }, '到矿验收数量不能为空!'],
])('an acceptance of %j says %s', (entered, fault) => {
  expect(faultOf({ checkDate: '', checkNum: '', debugDate: '', confirmed: false, ...entered })).toBe(fault)
})

test('an invoice is booked with its attachment, after another one was opened', async () => {
  const company = await openPage({ page: 'my/eqmcheck' })
  async function choose(invoice: RegExp) {
    // The invoices load after a contract is chosen, and the list can be opened only once the
    // loading text has gone.
    await expect.element(field('发票号：')).not.toHaveAttribute('placeholder', '正在加载…')
    await field('发票号：').click()
    await page.getByRole('option', { name: invoice }).click()
    // A new invoice must remove the rows of the one before, so the row found after the query
    // belongs to the new one.
    await expect.element(entry(0)).not.toBeInTheDocument()
    await button('查询').click()
    await entry(0).getByText('详情').click()
  }
  await button('查询').click()
  await agree('发票号不能为空！')
  await field('合同号：').click()
  await takeRow('选择合同', 1)
  await choose(/-1$/)
  await unfold()
  await field('合同号：').click()
  await takeRow('选择合同', 12)
  await expect.element(entry(0)).not.toBeInTheDocument()
  await choose(/-1$/)
  await pickToday(field('发票挂账日期'))
  await unfold()
  await choose(/-2$/)
  await save(0)
  // The date was picked for the first invoice and must not carry over to the second.
  await agree('发票挂账日期不能为空!')
  await pickToday(field('发票挂账日期'))
  await attach('挂账单.pdf')
  // Loses only the upload: the booking itself is stored, and the row is left with an attachment
  // that waits.
  net.answer = lose('doUpload2')
  await save(0)
  await expect.element(entry(0)).toHaveTextContent('未上传')
  net.answer = undefined
  await unfold()
  await button('查询').click()
  await expect.element(entry(0)).toHaveTextContent('未上传')
  // Saving another row does not close the page while an attachment waits.
  await entry(1).getByText('详情').click()
  await pickToday(entry(1).getByRole('combobox'))
  await save(1)
  await agree('还有附件未上传')
  await expect.element(entry(1).getByRole('button', { name: '保存' })).toBeDisabled()
  await save(0)
  await expect.poll(() => findWindow('my/eqmcheck')).toBeUndefined()
  await expect.element(page.getByText('挂账日期维护成功', { exact: true })).toBeVisible()

  // One update for each row. The blocked save sent none, and the last save of the first row only
  // brought its attachment.
  expect(sent('updateInvoice')).toHaveLength(2)
  const booked = company.sections.find(({ title }) => title === '已挂账的发票')!.html()
  // The anchors allow a single paragraph, so two saved rows of one invoice make one booking. The
  // stored file name has 14 digits and a hyphen in front.
  expect(booked).toMatch(new RegExp(`^<p>FP\\d+-2 · ${day()} · \\d{14}-挂账单.pdf</p>$`))
})
