import { expect } from 'vitest'
import { page } from 'vitest/browser'
import { main } from '@/core/backends'
import { forApp } from '@/phone/owner'
import type { Company } from '../../sandbox/company'
import { net, nextFiles, screen, startApp } from '../app'
import { photo } from '../camera'
import { button, card, titled, toasted } from '../hands'

/** Labels of these pages may end with a colon, and those of required fields begin with a star. */
const labelled = (label: string) => ({ name: new RegExp(`^\\*? ?${label}[:：]?$`) })
export const textField = (label: string) => screen().getByRole('textbox', labelled(label))
export const pickField = (label: string) => screen().getByRole('combobox', labelled(label))
/** A button of a choice; `group` is its label, if the page has several with this text. */
export const radio = (name: string, group = '') =>
  (group ? screen().getByRole('radiogroup', { name: group }) : screen()).getByRole('radio', { name, exact: true })
export const pictures = () => [...screen().element().querySelectorAll<HTMLImageElement>('.photo img')]

export const visit = (company: Company | undefined, as: string, name: string, params?: object) =>
  startApp({ page: `service/ehs/${name}`, as, company, params })

/** Taps a button of the row with this text. */
export const tapIn = (text: string, name: string) => card(text).getByRole('button', { name, exact: true }).click()
/** The page has closed, and the row has left its list. */
export async function left(list: string, text: string) {
  await titled(list)
  await expect.element(card(text)).not.toBeInTheDocument()
}
export async function refused(name: string, text: string) {
  await button(name).click()
  await toasted(text)
}
export async function choose(label: string, choice: string) {
  await pickField(label).click()
  await page.getByRole('option', { name: choice, exact: true }).click()
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
}
export const takePerson = (name: string) => screen().getByRole('dialog').getByText(name).click()
/** Confirms the day that the wheels show, or the same day of another year. */
export async function pickDay(label: string, year?: number) {
  await pickField(label).click()
  const wheels = screen().getByRole('dialog', { name: label })
  if (year) await wheels.getByText(String(year), { exact: true }).click()
  await wheels.getByRole('button', { name: '确认' }).click()
  await expect.element(wheels).not.toBeInTheDocument()
}
export async function addPhotos(...colours: string[]) {
  const before = pictures().length
  nextFiles(...(await Promise.all(colours.map((colour) => photo(colour)))))
  await button('添加照片').click()
  await page.getByText('从相册选择').click()
  await expect.poll(() => pictures().length).toBe(before + colours.length)
}

/** The user changes something on another page, so that this one reloads. */
export async function changeElsewhere() {
  net.answer = ({ url }) => (url.includes('elsewhere') ? Response.json({ returnCode: 0 }) : undefined)
  await forApp(() => main.change('elsewhere'))
}

/** Sends a request to the safety server, as `ask` does to the main one. */
export async function askSafety(company: Company, as: string, action: string, fields: Record<string, string> = {}) {
  company.signIn(as)
  const request = new Request(`http://x/ehs/app/${action}`, { method: 'POST', body: new URLSearchParams(fields) })
  return (await company.fetch(request)).json()
}
