import { expect, onTestFinished, vi } from 'vitest'
import { page } from 'vitest/browser'
import { waits } from '@/phone/waiting'
import { decide, waitingFor } from '../sandbox/approvals/flow'
import type { Company, Row } from '../sandbox/company'
import { messages, net, nextFiles, screen, startApp } from './app'

/** Waits until the page on top shows its data. */
export function loaded() {
  const state = () => ({
    titled: !!screen().getByRole('heading').first().query(),
    requests: net.open,
    waits: waits.length,
    spinners: screen().getByRole('status', { name: '正在加载' }).elements().length,
  })
  return expect.poll(state).toEqual({ titled: true, requests: 0, waits: 0, spinners: 0 })
}
/** Starts the app, and waits until the page shows its data. */
export async function openPage(options: Parameters<typeof startApp>[0]) {
  const company = await startApp(options)
  await loaded()
  return company
}

export const button = (name: string) => screen().getByRole('button', { name, exact: true })
export const field = (label: string) => screen().getByLabelText(label, { exact: true })
export const row = (text: string) => screen().getByRole('row').filter({ hasText: text })
export const card = (text: string) => screen().getByRole('article').filter({ hasText: text })
export const tab = (name: string) => screen().getByRole('tab', { name }).click()
export const sheet = (name: string) => screen().getByRole('dialog', { name })
/** Waits until a sheet has closed. While it does, it has no name. */
export const sheetGone = (name: string) =>
  expect
    .poll(
      () =>
        screen()
          .getByRole('dialog')
          .elements()
          .filter((one) => [null, name].includes(one.ariaLabel)).length,
    )
    .toBe(0)
export const shows = (text: string) => expect.element(screen().getByText(text).first()).toBeVisible()
export const titled = (name: string) =>
  expect.element(screen().getByRole('heading', { name, exact: true })).toBeVisible()
/** Waits for a toast that has come up since the last tap. */
export const toasted = (text: string) => expect.poll(() => [...messages].join()).toContain(text)
export const tick = (text: string) => row(text).getByRole('checkbox').click()

/** Opens a field and taps a choice. */
export async function choose(label: string, choice: string | RegExp) {
  await screen().getByRole('combobox', { name: label }).first().click()
  await page.getByRole('option', { name: choice, exact: true }).first().click()
}

/** Goes back, although that loses something. */
export async function leave(loss: string) {
  await button('返回').click()
  await answer(loss, '是')
}
/** Waits for a dialog with this text, and taps one of its buttons. */
export async function answer(text: string, name: string) {
  const dialog = page.getByRole('dialog').filter({ hasText: text })
  await dialog.getByRole('button', { name }).click()
  await expect.element(dialog).not.toBeInTheDocument()
}
/** Waits for a dialog with this text, and confirms it. */
export const agree = (text: string) => answer(text, '确定')
/** Waits for a question with this text, and says no. */
export const refuse = (text: string) => answer(text, '取消')

/** Searches in an open sheet and taps rows, then 确定 if there is one. */
export async function take(name: string, ...texts: string[]) {
  await sheet(name).getByRole('button', { name: '查询' }).click()
  const confirm = sheet(name).getByRole('button', { name: '确定' }).query()
  for (const text of texts) await sheet(name).getByRole('cell', { name: text }).first().click()
  if (confirm) await page.elementLocator(confirm).click()
  await sheetGone(name)
}

/** The fields of all requests for an action. */
export const sent = (action: string) =>
  net.sent
    .filter((one) => one.includes(`/${action}?`))
    .map((one) => Object.fromEntries(new URLSearchParams(one.split('?')[1])))

/** Sends a request as an employee, without the app. */
export async function ask(company: Company, as: string, action: string, fields: Row = {}) {
  const before = company.employee()
  company.signIn(as)
  const reply = await company.fetch(new Request(`http://x/tqeweb/${action}?${new URLSearchParams(fields)}`))
  company.signIn(before)
  return reply.json()
}

export function approve(company: Company, billNo: string, ...approvers: string[]) {
  for (const approver of approvers) {
    const waiting = waitingFor(company, approver).find((one) => one.billNo === billNo)!
    decide(waiting, true, '同意', company.now())
  }
}

/** Records the names of the files that are downloaded from now on. */
export function savedFiles() {
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
  onTestFinished(() => click.mockRestore())
  return () => click.mock.contexts.map((link) => (link as HTMLAnchorElement).download)
}

/** The user leaves the app for so many minutes. */
export function away(minutes: number) {
  const hidden = vi.spyOn(document, 'hidden', 'get')
  for (const gone of [true, false]) {
    hidden.mockReturnValue(gone)
    document.dispatchEvent(new Event('visibilitychange'))
    if (gone) vi.setSystemTime(Date.now() + minutes * 60_000)
  }
  hidden.mockRestore()
}

export async function attach(name: string) {
  nextFiles(new File([name], name))
  await button('上传附件').click()
  await shows(name)
}

/** For `net.answer`: requests for one action do not reach the server. */
export const lose = (action: string) => (request: Request) =>
  request.url.includes(action) ? Promise.reject(new TypeError('Failed to fetch')) : undefined
/** For `net.answer`: the server carries out one action, but its answer is lost. */
export const loseAnswer = (company: Company, action: string) => async (request: Request) => {
  if (!request.url.includes(action)) return
  await company.fetch(request)
  return Response.error()
}

/** The next request for this action is lost. With `arrives` the server receives it, and only the answer is lost. */
export function loseNext(action: string, arrives?: Company) {
  net.answer = async (request) => {
    if (!request.url.includes(action)) return
    net.answer = undefined
    await arrives?.fetch(request)
    throw new TypeError('Failed to fetch')
  }
  return () => expect.poll(() => net.answer).toBeUndefined()
}
