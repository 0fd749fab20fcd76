import { expect } from 'vitest'
import { page } from 'vitest/browser'
import { net, nextFiles, screen } from '../app'
import { photo } from '../camera'
import { button } from '../hands'

export const radio = (name: string, within = screen()) => within.getByRole('radio', { name, exact: true })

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

/** The requests so far whose address contains this text. */
export const requests = (action: string) => net.sent.filter((line) => line.includes(action))
