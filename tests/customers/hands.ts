import { expect } from 'vitest'
import type { Locator } from 'vitest/browser'
import { screen } from '../app'
import { button, row } from '../hands'

/** Confirms the date that a field's wheels start with. */
export async function pickToday(field: Locator) {
  await field.click()
  await button('确认').click()
  await expect.element(button('确认')).not.toBeInTheDocument()
}

export const unfold = () => screen().getByRole('button', { name: '筛选' }).click()

/** Scrolls a table to its last columns, which are drawn only when they are near. */
export const scrollRight = () => screen().getByRole('group', { name: '表格' }).element().scrollTo(9999, 0)

/** Taps a link in the last column of a row. */
export async function follow(text: string, link: string) {
  const target = row(text).getByRole('button', { name: link })
  await expect.poll(() => (scrollRight(), target.query())).not.toBeNull()
  await target.click()
  await expect.element(target).not.toBeInTheDocument()
}
