import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { Company } from '../../../sandbox/company'
import { screen } from '../../app'

export const lost = () => Promise.reject(new TypeError('Failed to fetch'))
export const button = (name: string) => screen().getByRole('button', { name, exact: true })
export const card = (text: string) => screen().getByRole('article').filter({ hasText: text })
export const row = (text: string) => screen().getByRole('row').filter({ hasText: text })
export const radio = (name: string) => screen().getByRole('radio', { name, exact: true })
export const shows = (text: string) => expect.element(screen().getByText(text).first()).toBeVisible()
export const toasted = (text: string) => expect.element(page.getByText(text).first()).toBeVisible()

export async function told(text: string) {
  const dialog = page.getByRole('dialog').filter({ hasText: text })
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
}
export async function choose(label: string, choice: string) {
  await screen().getByRole('combobox', { name: label }).click()
  await page.getByRole('option', { name: choice }).click()
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
}
/** Takes the day at which the wheels open, or the same in another year. */
export async function pickDay(label: string, year?: number) {
  await screen().getByRole('combobox', { name: label }).click()
  const sheet = page.getByRole('dialog')
  if (year) await sheet.getByText(String(year), { exact: true }).click()
  await sheet.getByRole('button', { name: /确[定认]/ }).click()
  await expect.element(sheet).not.toBeInTheDocument()
}

/** Asks the safety server directly, as whoever is signed in. */
export async function ehs(company: Company, action: string, fields: Record<string, string> = {}) {
  const request = new Request(`http://x/ehs/app/${action}`, { method: 'POST', body: new URLSearchParams(fields) })
  return (await company.fetch(request)).json()
}
