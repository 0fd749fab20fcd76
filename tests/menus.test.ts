import { expect, test } from 'vitest'
import { closeDialogs } from '@/phone/dialogs'
import { waits } from '@/phone/waiting'
import { closeWindows, openWindow, topWindow } from '@/phone/windows'
import { menus } from '@/areas/main/tabs/menus'
import type { Cell, Tab } from '../sandbox/company'
import { people } from '../sandbox/shared/people'
import { net, signIn, startApp } from './app'
import { collectErrors, settle } from './visits'

const errors = collectErrors()

const busy = ({ employeeNo }: { employeeNo: string }) => ['10001', '10014', '10005'].indexOf(employeeNo)
/** Waits for the page on top and its data. */
const opened = () => settle(() => !!(topWindow()?.component || topWindow()?.failure), 20)
const shown = () => document.querySelector<HTMLElement>('#app > .window:not([inert])')!
/** Texts that must not be shown to users; "null" can be part of a longer word. */
const riddles = () => shown().innerText.match(/.*(undefined|NaN|\[object|\bnull\b|Invalid Date).*/g) ?? []
const button = (name: string) =>
  [...shown().querySelectorAll('button')].find((one) => one.textContent!.trim() === name && !one.disabled)
const firstRow = () =>
  ['article button', '.list-row button', '.table-link', 'tbody tr']
    .map((row) => shown().querySelector<HTMLElement>(`main ${row}`))
    .find((row) => row)

/** What is wrong with a page and with what its first row opens; `row` tells whether it has one. */
async function faultsOf(where: string) {
  const faults: string[] = []
  const look = (at: string) => {
    faults.push(...errors.splice(0).map((error) => `${at}: ${error}`), ...riddles().map((text) => `${at}: “${text}”`))
  }
  await opened()
  if (!firstRow() && button('查询')) {
    button('查询')!.click()
    await opened()
  }
  look(where)
  const row = firstRow()
  const before = topWindow()?.key
  if (row) {
    row.click()
    await opened()
    if (topWindow()?.key !== before) look(`${where} → ${topWindow()?.path}`)
  }
  return { faults, row }
}

test('every cell of every menu opens, and so does the first row behind it', { timeout: 900_000 }, async () => {
  const company = await startApp({ page: 'login' })
  net.answer = async (request) => {
    const answer = await company.fetch(request)
    if (answer.status === 404) errors.push(`the company has no ${new URL(request.url).pathname}`)
    return answer
  }
  const faults: string[] = []
  let rows = 0
  for (const tab of ['approve', 'query', 'service'] as Tab[]) {
    for (const cell of company.cells[tab] as Cell[]) {
      const { group: _, roles, books = ['JT'], ...sent } = cell
      const allowed = people.filter((one) => !one.isAdmin && (!roles || roles.some((role) => one.roles.includes(role))))
      const waiting = company.badges.get(cell.id)
      // Employees who have records there come first.
      allowed.sort((a, b) => (waiting?.(b.employeeNo) ?? 0) - (waiting?.(a.employeeNo) ?? 0) || busy(b) - busy(a))
      for (const { employeeNo } of allowed.slice(0, 3)) {
        signIn(company, employeeNo, books[0])
        await menus[tab].tap(sent, (path, params, options) => openWindow(path, params, options))
        const found = await faultsOf(`${cell.text} (${employeeNo})`)
        faults.push(...found.faults)
        waits.length = 0
        closeWindows()
        await closeDialogs()
        errors.length = 0
        if (found.row && ++rows) break
      }
    }
  }
  expect(faults).toEqual([])
  expect(rows).toBeGreaterThan(130)
})
