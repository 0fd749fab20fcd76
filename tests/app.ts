import { clear } from 'idb-keyval'
import { vi } from 'vitest'
import { type Locator, locators, page } from 'vitest/browser'
import type { App, FunctionalComponent } from 'vue'
import { closeDialogs } from '@/phone/dialogs'
import { store } from '@/phone/store'
import { openVault, vault } from '@/phone/vault'
import { waits } from '@/phone/waiting'
import { closeWindows, type Params } from '@/phone/windows'
import { pages } from '@/pages'
import { start } from '@/start'
import { isServed } from '../sandbox/visitors'
import { type Company, openCompany } from '../sandbox/company'

let app: App | undefined
const network = window.fetch.bind(window)

interface Start {
  /** The path of a page, or a page of the test's own that shows a piece of a screen. */
  page?: string | FunctionalComponent
  params?: Params
  /** Number of the employee who is signed in; '' for nobody. */
  as?: string
  book?: 'JT' | 'YYDK' | 'GXGS'
  /** Goes on in this company instead of a new one. */
  company?: Company
  /** The day and time for app and company alike; it stands still. */
  now?: string
  /** How the network behaves from the page's first request on; see `net`. */
  answer?: typeof net.answer
}

/** How the network behaves; a test changes it while the app runs. */
export const net: {
  /** Answers in place of the company; undefined lets the request through. */
  answer?: (request: Request) => Response | Promise<Response | undefined> | undefined
  /** Every request that reached the network, oldest first, as "GET /path?query". */
  sent: string[]
  /** How many requests still wait for their answer. */
  open: number
} = { sent: [], open: 0 }

export function signIn(company: Company, employeeNo: string, book = 'JT') {
  const person = company.signIn(employeeNo)
  if (!person) return
  const { name, deptNo, password } = person
  for (const [key, value] of Object.entries({ username: employeeNo, userId: employeeNo, cname: name, deptNo }))
    store.set(key, value)
  store.set('companyType', book)
  vault.set('loginInfo', JSON.stringify({ employeeNo, name, deptNo, password }))
  vault.set('password', password)
}

let pieces = 0
/** Opens a page on a fresh phone, against a company of its own in the same browser page. */
export async function startApp(options: Start = {}) {
  const { page: path, params, as = '10001', book = 'JT', company, now, answer } = options
  await closeApp()
  if (now) vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) })
  net.answer = answer
  const own = company ?? (await openCompany())
  localStorage.clear()
  await clear()
  await openVault([])
  window.fetch = async (input, init) => {
    const request = new Request(input, init)
    const { pathname, search } = new URL(request.url)
    if (!isServed(pathname)) return network(input, init)
    net.sent.push(`${request.method} ${pathname}${search}`)
    request.signal.throwIfAborted()
    net.open++
    const calledOff = new Promise<never>((_, fail) => (request.signal.onabort = () => fail(request.signal.reason)))
    async function answered() {
      const answer = await net.answer?.(request.clone())
      request.signal.throwIfAborted()
      return answer ?? own.fetch(request)
    }
    try {
      return await Promise.race([answered(), calledOff])
    } finally {
      net.open--
    }
  }
  signIn(own, as, book)
  await vault.settled()
  // The hosts of dialogs stay in the page: they are made once.
  document.querySelector('#app')?.remove()
  document.body.insertAdjacentHTML('afterbegin', '<div id="app"></div>')
  let first = path
  if (typeof first === 'function') {
    // A path of its own: the phone keeps the pages it has had.
    const piece = first
    first = `piece-${++pieces}`
    pages[first] = async () => ({ default: piece })
  }
  app = await start(first as string | undefined, params)
  return own
}

export async function closeApp() {
  if (app) await closeDialogs()
  app?.unmount()
  app = undefined
  net.answer = undefined
  net.sent = []
  waits.length = 0
  picks.length = 0
  closeWindows()
  window.fetch = network
  vi.useRealTimers()
}

declare module 'vitest/browser' {
  interface LocatorSelectors {
    getTopWindow(): Locator
  }
}
locators.extend({ getTopWindow: () => '#app > .window:not([inert])' })
/** The window the user sees, also when another one has come up since; texts of those beneath it do not count. */
export const screen = () => page.getTopWindow()

const picks: File[][] = []
const { showPicker } = HTMLInputElement.prototype
HTMLInputElement.prototype.showPicker = function () {
  const files = this.type === 'file' && picks.shift()
  if (!files) return showPicker.call(this)
  const picked = new DataTransfer()
  for (const file of files) picked.items.add(file)
  this.files = picked.files
  this.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
}
/** What the user picks the next time the phone asks for files or photos; nothing when he turns back. */
export const nextFiles = (...files: File[]) => void picks.push(files)
