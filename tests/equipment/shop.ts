import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { Company, Row } from '../../sandbox/company'
import { net, nextFiles, screen } from '../app'
import { photo } from '../camera'

export const button = (name: string) => screen().getByRole('button', { name, exact: true })
export const radio = (name: string, within = screen()) => within.getByRole('radio', { name, exact: true })
export const card = (text: string) => screen().getByRole('article').filter({ hasText: text })
export const sees = (text: string) => expect.element(screen().getByText(text).first()).toBeVisible()
export const toasted = (text: string) => expect.element(page.getByText(text)).toBeVisible()
/** Reads an alert and puts it away. */
export async function told(text: string) {
  const dialog = page.getByRole('dialog').filter({ hasText: text })
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
}

export async function typeMachine(machineId: string, start = '查询', at = 0) {
  await screen().getByLabelText('资产编号').nth(at).fill(machineId)
  await button(start).click()
}

/** Takes a photo of 1600 by 1200 px for the field with this label. */
export async function takePhoto(label: string, colour = 'red') {
  const field = screen().getByRole('group', { name: label })
  nextFiles(await photo(colour, 1600, 1200))
  await field.getByRole('button', { name: /(添加|更换)照片/ }).click()
  await page.getByRole('button', { name: '拍照', exact: true }).click()
  await expect.element(field.getByRole('button', { name: '删除照片1' })).toBeVisible()
}
export async function widthOf(text?: string) {
  return (await createImageBitmap(new Blob([Uint8Array.from(atob(text!), (sign) => sign.charCodeAt(0))]))).width
}

export { holdCode } from '../camera'

/** Sends a request as an employee, without a phone. */
export async function send(company: Company, as: string, action: string, fields: Row = {}): Promise<Row> {
  const before = company.employee()
  company.signIn(as)
  const body = new URLSearchParams(fields)
  const answer = await company.fetch(new Request(`http://x/tqeweb/${action}`, { method: 'POST', body }))
  company.signIn(before)
  return answer.json()
}

/** The next request for this action is lost: on its way there, or with `arrives` on its way back. */
export function loseNext(action: string, arrives?: Company) {
  net.answer = async (request) => {
    if (!request.url.includes(action)) return
    net.answer = undefined
    await arrives?.fetch(request)
    throw new TypeError('Failed to fetch')
  }
  return () => expect.poll(() => net.answer).toBeUndefined()
}
export const sent = (action: string) => net.sent.filter((line) => line.includes(action))
