import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { Company } from '../../sandbox/company'
import { nextFiles, screen } from '../app'
import { photo } from '../camera'
import { ask, button, field, sheet } from '../hands'

/** Fills a field by its label, which may carry the star of a required one. */
export const type = (label: string, text: string) => screen().getByLabelText(label).fill(text)

/** Takes a row from the sheet behind a field. */
export async function pick(label: string, row: string | RegExp, title = '选择员工') {
  await screen().getByRole('combobox', { name: label }).click()
  await sheet(title).getByRole('cell', { name: row }).first().click()
  await expect.element(sheet(title)).not.toBeInTheDocument()
}
export async function choose(label: string, choice: string | RegExp) {
  await screen().getByRole('combobox', { name: label }).first().click()
  await page.getByRole('option', { name: choice, exact: true }).first().click()
}
export async function addPhoto(label: string, colour = 'red') {
  const group = screen().getByRole('group', { name: label })
  nextFiles(await photo(colour))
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
export async function told(text: string) {
  const dialog = page.getByRole('dialog').filter({ hasText: text })
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
}

const scores = { cost: 20, person: 10, hours: 10, safe: 10, health: 5, quality: 15, area: 5, use: 10, original: 10 }
/** A reviewer gives nearly all points: 98, which earn 20 medals. */
export const score = (company: Company, as: string, action: string, id: string, level: number) =>
  ask(company, as, action, { ...texts(scores), effort: '3', id, empNo: as, level: String(level) })
const texts = (fields: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, String(value)]))
