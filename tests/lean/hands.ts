/*
 * Holds the steps that the tests of this folder share: filling and picking fields, adding photos
 * and members, and finding the record that waits for a reviewer. The steps on the page end by
 * waiting for their visible result where a later tap depends on it, so callers can chain them.
 * `addMember` builds on `pick`, while `waitingFor` goes to the server and needs no page.
 */
import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { BacklogRow } from '@/areas/lean/records'
import type { Company } from '../../sandbox/company'
import { nextFiles, screen } from '../app'
import { photo } from '../camera'
import { ask, button, field, sheet } from '../hands'

/** Fills a field; the label may have a star. */
export const type = (label: string, text: string) => screen().getByLabelText(label).fill(text)

/** Opens a field and picks a row from its sheet. */
export async function pick(label: string, row: string | RegExp, title = '选择员工') {
  await screen().getByRole('combobox', { name: label }).click()
  await sheet(title).getByRole('cell', { name: row }).first().click()
  // An open sheet would still cover the form when the next step taps it.
  await expect.element(sheet(title)).not.toBeInTheDocument()
}
export async function addPhoto(label: string, colour = 'red') {
  const group = screen().getByRole('group', { name: label })
  // The file has to be ready before the tap that asks for it.
  nextFiles(await photo(colour))
  // The button is named 添加 while the field is empty and 更换 afterwards, so the same step also
  // replaces a photo.
  await group.getByRole('button', { name: /^(添加|更换)照片$/ }).click()
  await page.getByText('从相册中选择').click()
  await expect.element(group.getByRole('button', { name: '更换照片' })).toBeVisible()
}
export async function addMember(name: string, weight: string) {
  await button('添加人员信息').click()
  await pick('员工号', name)
  await field('权重').fill(weight)
  await button('提交').click()
  await expect.element(screen().getByRole('row').filter({ hasText: name })).toBeVisible()
}
/** The newest topic report or proposal that waits for a reviewer. */
export async function waitingFor(company: Company, reviewer: string, kind: 'KT' | 'GX') {
  const { beans } = await ask(company, reviewer, 'myBacklog/getList')
  // `find` takes the first match in the server's order. With nothing waiting the result is
  // undefined despite the cast, and a caller that takes it apart fails there.
  return beans.find((one: BacklogRow) => one.id.includes(kind)) as BacklogRow
}
