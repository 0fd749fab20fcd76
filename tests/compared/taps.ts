// Opens the pages behind the menus as employees who have records there, fills every field, taps the first row and the
// buttons, and goes on in what opens. Writes down the effects of each step, for `run.js` to compare.
import { closeToast } from 'vant'
import { test, vi } from 'vitest'
import { commands } from 'vitest/browser'
import { menus } from '@/areas/main/tabs/menus'
import { closeDialogs } from '@/phone/dialogs'
import { waits } from '@/phone/waiting'
import { closeWindows, goBack, openWindow, topWindow } from '@/phone/windows'
import type { Cell, Tab } from '../../sandbox/company'
import { people } from '../../sandbox/shared/people'
import { messages, net, nextFiles, screen, signIn, startApp } from '../app'

let lines: string[] = []
let effects: string[] = []
addEventListener('error', ({ message }) => effects.push(message))
addEventListener('unhandledrejection', ({ reason }) => effects.push(String(reason)))
const photo = new File([await (await fetch('/images/icon-192.png')).blob()], 'photo.png', { type: 'image/png' })

const visible = <T extends HTMLElement>(root: Element | null | undefined, selector: string) =>
  [...(root?.querySelectorAll<T>(selector) ?? [])].filter((one) => one.checkVisibility())
const page = () => screen().elements().at(-1) as HTMLElement | undefined
const dialog = () => visible(document.body, ':scope > .van-dialog, [role=dialog]:not(.van-toast)').at(-1)
const buttons = (root?: Element) => visible<HTMLButtonElement>(root, 'button:enabled')
const row = () => visible(page(), 'main :is(article button, .list-row button, .table-link, tbody tr)')[0]
const fields = () =>
  visible<HTMLInputElement>(page(), 'input, textarea, [role=checkbox], [role=radio], [role=switch], [role=combobox]')

/** On one line, without what is new each time and most of a photo. */
const plain = (text: string) =>
  text
    .replace(/-{6}\w+|blob:\S+|[\da-f]{32}|[\da-f]{8}-[\da-f-]{27}|localhost(:|%3A)\d+/g, '…')
    .replace(/[\s\p{C}\ufffd]+/gu, ' ')
    .trim()
    .slice(0, 2000)
const nameOf = (one: HTMLElement) =>
  plain(one.ariaLabel || (one as HTMLInputElement).labels?.[0]?.textContent || one.textContent || '').slice(0, 30)
const values = () => fields().map((one) => `${nameOf(one)} = ${one.ariaChecked ?? (one.checked || one.value)}`)

async function settle() {
  const end = performance.now() + 4000
  for (let idle = 0; idle < 6 && performance.now() < end; idle++) {
    await new Promise((later) => setTimeout(later, 10))
    const top = topWindow()
    const loads = visible(page(), '.spinner').length || page()?.textContent?.includes('载入中')
    if (net.open || waits.length || loads || (top && !top.component && !top.failure)) idle = 0
  }
}

async function step(name: string, run: () => unknown) {
  closeToast()
  messages.clear()
  effects = []
  nextFiles(photo)
  // The clock stands still, and Vue ignores a click at the time at which its button has appeared.
  vi.setSystemTime(Date.now() + 1000)
  const [top, before] = [topWindow(), values()]
  await run()
  await settle()
  effects.sort().push(...messages)
  const question = dialog()
  if (question) effects.push(`dialog ${question.innerText}`)
  if (topWindow() !== top) effects.push(`opens ${topWindow()?.path}`)
  else effects.push(...values().filter((one) => !before.includes(one)))
  lines.push(...effects.map((effect) => `  ${name}: ${plain(effect)}`))
}
const tap = (one: HTMLElement) => step(nameOf(one), () => one.click())

/** Takes the first choice of what has come up, or says yes. */
async function answer() {
  for (let round = 0; round < 4 && dialog(); round++) {
    const choices = round ? [] : visible(dialog(), '[role=option], tbody td, article button')
    const choice = choices.find((one) => !/^(请选择)?$/.test(one.innerText.trim()))
    const yes = buttons(dialog()).findLast((one) => /确[认定]|^是$|完成|知道|提交|保存/.test(one.innerText))
    const control = choice ?? yes ?? buttons(dialog())[0]
    if (control) await tap(control)
  }
  await closeDialogs()
}

const tried = new Set<string>()
async function tryPage(depth = 0) {
  const own = topWindow()
  if (!own || tried.has(own.path) || depth > 3) return
  tried.add(own.path)
  lines.push(own.path, page()!.innerText.replace(/^/gm, '  '))
  /** Does something, tries the page that opens, and comes back. False if this page has closed. */
  const attempt = async (run: () => unknown) => {
    await run()
    await answer()
    if (topWindow()?.opener === own) await tryPage(depth + 1)
    for (let back = 0; back < 4 && topWindow() !== own && !own.closed; back++) {
      void goBack()
      await settle()
      if (dialog()) await answer()
    }
    return !own.closed
  }

  const query = buttons(page()).find((one) => one.innerText === '查询')
  if (query && !row() && !(await attempt(() => tap(query)))) return
  if (row() && !(await attempt(() => tap(row()!)))) return
  for (let at = 0; at < Math.min(fields().length, 20); at++) {
    const field = fields()[at]!
    const types = !field.readOnly && /^(text|tel|number|search|textarea|password)$/.test(field.type)
    const fill = () => {
      field.value = /decimal|numeric/.test(field.inputMode) ? '3' : '试写'
      for (const event of ['input', 'change', 'blur']) field.dispatchEvent(new Event(event, { bubbles: true }))
    }
    if (!(await attempt(() => (types ? step(nameOf(field), fill) : tap(field))))) return
  }
  for (const name of new Set(buttons(page()).map(nameOf))) {
    // It may add meanwhile how many rows are ticked.
    const button = buttons(page()).find((one) => nameOf(one).replace(/\d+条$/, '') === name)
    if (button && !/返回|查询/.test(name) && !(await attempt(() => tap(button)))) return
  }
}

async function tryItem(tab: Tab, cell: Cell) {
  const { id, roles, books } = cell
  const company = await startApp({ page: 'login', now: '2026-12-21T09:30' })
  await settle()
  closeWindows()
  net.answer = async (request) => {
    // Pictures and counts come at any time.
    if (!/updateBadge|countNoMessageNum|getuNNum|\.(jpg|png|svg)$/.test(request.url))
      effects.push(`${request.method} ${decodeURI(request.url)} ${await request.text()}`)
    return undefined
  }
  const waiting = company.badges.get(id) ?? (() => 0)
  const [person] = people
    .filter((one) => !one.isAdmin && (!roles || roles.some((role) => one.roles.includes(role))))
    .sort((a, b) => waiting(b.employeeNo) - waiting(a.employeeNo))
  signIn(company, person!.employeeNo, books?.[0])
  tried.clear()
  await menus[tab].tap(cell, openWindow)
  await settle()
  await tryPage()
}

const [, part, parts] = /(\d+)-of-(\d+)/.exec(import.meta.url)!.map(Number)
const items: string[] = JSON.parse(import.meta.env.VITE_ITEMS)
test('taps', { timeout: 0, retry: 0 }, async () => {
  const { cells } = await startApp({ page: 'login' })
  const tabs = ['approve', 'query', 'service'] as const
  const all = tabs.flatMap((tab) => (cells[tab] as Cell[]).map((cell) => ({ tab, cell })))
  const named = all.map((one) => ({ ...one, name: `${one.tab} ${one.cell.text} ${one.cell.id}`.replaceAll('/', '') }))
  const wanted = named.filter(({ name }) => items.some((item) => name.includes(item)))
  for (const { tab, cell, name } of wanted.filter((_, at) => at % parts! === part)) {
    lines = []
    await tryItem(tab, cell)
    await commands.writeFile(`compared/${name}`, lines.concat('').join('\n'))
  }
})
