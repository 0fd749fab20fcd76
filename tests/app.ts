import { clear } from 'idb-keyval'
import { closeToast } from 'vant'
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
  /** The path of a page, or a component to test. */
  page?: string | FunctionalComponent
  params?: Params
  /** Number of the signed-in employee; '' for nobody. */
  as?: string
  book?: 'JT' | 'YYDK' | 'GXGS'
  /** Uses this company instead of a new one. */
  company?: Company
  /** A fixed time for app and company. */
  now?: string
  /** Sets `net.answer` before the first request. */
  answer?: typeof net.answer
}

/** The simulated network, which tests can change while the app runs. */
export const net: {
  /** Answers instead of the company; undefined passes the request on. */
  answer?: (request: Request) => Response | Promise<Response | undefined> | undefined
  /** All requests so far, as "GET /path?query". */
  sent: string[]
  /** Number of requests that wait for their answer. */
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
/** Starts the app with empty storage on a page, with a new company that runs in the same browser page. */
export async function startApp(options: Start = {}) {
  const { page: path, params, as = '10001', book = 'JT', company, now, answer } = options
  await closeApp()
  if (now) vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) })
  net.answer = answer
  const own = company ?? (await openCompany())
  localStorage.clear()
  store.forget()
  await clear()
  await openVault([])
  window.fetch = async (input, init) => {
    const request = new Request(input, init)
    const { pathname, search } = new URL(request.url)
    if (!isServed(pathname)) return network(input, init)
    net.sent.push(`${request.method} ${pathname}${search}`)
    request.signal.throwIfAborted()
    net.open++
    const aborted = new Promise<never>((_, fail) => (request.signal.onabort = () => fail(request.signal.reason)))
    async function answered() {
      const answer = await net.answer?.(request.clone())
      request.signal.throwIfAborted()
      return answer ?? own.fetch(request)
    }
    try {
      return await Promise.race([answered(), aborted])
    } finally {
      net.open--
    }
  }
  signIn(own, as, book)
  await vault.settled()
  // Only the app's element is replaced: Vant creates those of its dialogs once.
  document.querySelector('#app')?.remove()
  document.body.insertAdjacentHTML('afterbegin', '<div id="app"></div>')
  let first = path
  if (typeof first === 'function') {
    // A new path for every component, since the app caches pages by path.
    const piece = first
    first = `piece-${++pieces}`
    pages[first] = async () => ({ default: piece })
  }
  app = await start(first as string | undefined, params)
  return own
}

/** The company goes on answering: errors of late requests would cover the next test's page. */
export async function closeApp() {
  if (app) await closeDialogs()
  app?.unmount()
  app = undefined
  net.answer = undefined
  net.sent = []
  waits.length = 0
  picks.length = 0
  messages.clear()
  closeWindows()
  vi.useRealTimers()
}

declare module 'vitest/browser' {
  interface LocatorSelectors {
    getTopWindow(): Locator
  }
}
locators.extend({ getTopWindow: () => '#app > .window:not([inert])' })
/** The window on top, whichever that is when the locator is used. */
export const screen = () => page.getTopWindow()

/** The toasts since the last tap, also those that have gone again. */
export const messages = new Set<string>()
new MutationObserver(() => {
  const toast = document.querySelector('body > .van-toast:not([class*="-leave"])')
  if (toast?.checkVisibility()) messages.add(toast.textContent!)
}).observe(document.body, { subtree: true, childList: true, characterData: true, attributes: true })
addEventListener(
  'pointerdown',
  () => {
    closeToast()
    messages.clear()
  },
  true,
)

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
/** The files that the next file picker returns; none if the user cancels. */
export const nextFiles = (...files: File[]) => void picks.push(files)
