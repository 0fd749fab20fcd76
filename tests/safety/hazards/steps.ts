import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { Company } from '../../../sandbox/company'
import { net, nextFiles, screen, startApp } from '../../app'
import { photo } from '../../camera'

export const button = (name: string) => screen().getByRole('button', { name, exact: true })
/** A required field's name begins with its star. */
const labelled = (label: string) => ({ name: new RegExp(`^\\*? ?${label}[:：]?$`) })
export const field = (name: string) => screen().getByRole('textbox', labelled(name))
export const pickField = (name: string) => screen().getByRole('combobox', labelled(name))
export const card = (text: string) => screen().getByRole('article').filter({ hasText: text })
export const said = (text: string) => expect.element(page.getByText(text, { exact: true }).last()).toBeVisible()
export const shows = (text: string) => expect.element(screen().getByText(text).first()).toBeVisible()
export const pictures = () => [...screen().element().querySelectorAll<HTMLImageElement>('.photo img')]

export const visit = (company: Company | undefined, as: string, name: string, params?: object) =>
  startApp({ page: `service/ehs/${name}`, as, company, params })

/** Taps a button of the row that shows a text. */
export const tapIn = (text: string, name: string) => card(text).getByRole('button', { name, exact: true }).click()
/** The page has closed, and its list has lost the row. */
export async function left(list: string, text: string) {
  await expect.element(screen().getByRole('heading', { level: 1 })).toHaveTextContent(list)
  await expect.element(card(text)).not.toBeInTheDocument()
}
export async function refused(name: string, text: string) {
  await button(name).click()
  await said(text)
}
export async function told(text: string) {
  const dialog = page.getByRole('dialog').filter({ hasText: text })
  // The first dialog of a run comes while its code is still being compiled.
  await dialog.getByRole('button', { name: '确定' }).click({ timeout: 15_000 })
  await expect.element(dialog).not.toBeInTheDocument()
}
export async function choose(label: string, choice: string) {
  await pickField(label).click()
  await page.getByRole('option', { name: choice, exact: true }).click()
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument()
}
export const side = (label: string, name: string) =>
  screen().getByRole('radiogroup', { name: label }).getByRole('radio', { name, exact: true }).click()
export const takePerson = (name: string) => screen().getByRole('dialog').getByText(name).click()
/** Confirms the date that the wheels open with. */
export async function pickDate(label: string) {
  await pickField(label).click()
  await screen().getByRole('dialog', { name: label }).getByRole('button', { name: '确认' }).click()
  await expect.element(screen().getByRole('dialog')).not.toBeInTheDocument()
}
export async function addPhotos(...colours: string[]) {
  const before = pictures().length
  nextFiles(...(await Promise.all(colours.map((colour) => photo(colour)))))
  await button('添加照片').click()
  await page.getByText('从相册选择').click()
  await expect.poll(() => pictures().length).toBe(before + colours.length)
}

/** Asks the safety server directly, as somebody. */
export async function send(company: Company, as: string, action: string, fields: Record<string, string> = {}) {
  company.signIn(as)
  const request = new Request(`http://x/ehs/app/${action}`, { method: 'POST', body: new URLSearchParams(fields) })
  return (await company.fetch(request)).json()
}

/** The company acts, but its answers to an action never arrive. */
export function loseAnswers(company: Company, action: string) {
  net.answer = async (request) => {
    if (!request.url.includes(action)) return
    await company.fetch(request)
    throw new TypeError('lost')
  }
}
