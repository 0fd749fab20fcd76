import { type Context, Hono } from 'hono'
import { people, type Person } from './shared/people'

export type Row = Record<string, any>

export interface Call {
  method: string
  /** Origin of the request, for full addresses in replies. */
  origin: string
  /** The uploaded files. */
  files: File[]
  /** The uploaded files by the names of their parts. */
  parts: Record<string, File>
  /** The body of a JSON request. */
  json?: any
  /** Path parameters. */
  path: Record<string, string>
  /** The part of a file that is asked for. */
  range?: string
}
/**
 * Gets the fields of query and body. A returned object is completed with `returnCode` 0; a Response is sent unchanged.
 */
export type Handler = (fields: Record<string, string>, call: Call) => unknown

/** A menu cell; `roles` and `books` limit who sees it, and in which account books. */
export interface Cell {
  id: string
  text: string
  /** The group in the tab's menu. */
  group: string
  url?: string
  butCode?: string
  butName?: string
  roles?: string[]
  books?: ('JT' | 'YYDK' | 'GXGS')[]
}
export type Tab = 'approve' | 'query' | 'service'

export type Company = Awaited<ReturnType<typeof openCompany>>

export const refuse = (text: string, returnCode = 1) => ({ returnCode, returnMessage: text, msg: text })
/** A reply without the envelope: just a list, a number or a text. */
export const bare = (value: unknown) =>
  new Response(typeof value === 'string' ? value : JSON.stringify(value), {
    headers: { 'Content-Type': typeof value === 'string' ? 'text/plain; charset=utf-8' : 'application/json' },
  })

/** Data of each company, created at the first call: `const orders = perCompany(…)`, then `orders(company)`. */
export function perCompany<T>(make: (company: Company) => T) {
  const made = new WeakMap<Company, T>()
  return (company: Company): T => {
    if (!made.has(company)) made.set(company, make(company))
    return made.get(company)!
  }
}

const areas = import.meta.glob<(company: Company) => void>('./*/**/index.ts', { import: 'default' })

async function readCall(request: Request, path: Record<string, string>) {
  const { origin, searchParams } = new URL(request.url)
  const fields: Record<string, string> = Object.fromEntries(searchParams)
  const range = request.headers.get('range') ?? undefined
  const call: Call = { method: request.method, origin, files: [], parts: {}, path, range }
  const type = request.headers.get('content-type') ?? ''
  if (type.includes('json')) {
    const text = await request.text()
    call.json = text ? JSON.parse(text) : undefined
    if (!Array.isArray(call.json)) Object.assign(fields, call.json)
  } else if (type.includes('form')) {
    for (const [name, value] of await request.formData())
      if (typeof value === 'string') fields[name] = value
      else {
        call.files.push(value)
        call.parts[name] = value
      }
  }
  return { fields, call }
}

const signing = /^\/tqeweb\/applogin\/(login|logout|insertPhoneInfo|getByClientIdAndDeviceToken)$/

/** Creates a company with all its back ends and data, for one visitor or one test. */
export async function openCompany() {
  const app = new Hono()
  const cells: Record<Tab, Cell[]> = { approve: [], query: [], service: [] }
  const sections: { title: string; html: () => string }[] = []
  const actions = new Set<string>()
  const badges = new Map<string, (employeeNo: string) => number>()
  let actor: Person | undefined
  let clockOffset = 0

  /** The main server sets a session cookie at a login. Requests of tests have no cookies. */
  function isKnown({ req }: Context) {
    const cookies = req.header('cookie')
    return actor && (!cookies || cookies.includes(`session=${actor.employeeNo}`))
  }
  const signedOut = (c: Context) => c.json(refuse('登录已超时，请重新登录'), 401)
  for (const folder of ['uploadfile', 'invoiceFolder'])
    app.use(`/${folder}/*`, async (c, next) => (isKnown(c) ? next() : signedOut(c)))

  const backend = (base: string) => (action: string, handler: Handler) => {
    const path = `${base}/${action.replace(/^\//, '')}`
    const shape = path.replace(/:\w+/g, ':')
    if (actions.has(shape)) throw new Error(`Two areas answer ${path}`)
    actions.add(shape)
    app.all(path, async (c) => {
      // All three back ends require a session, except for what signs an employee in or out.
      if (!isKnown(c) && !signing.test(path)) return signedOut(c)
      const { fields, call } = await readCall(c.req.raw, c.req.param() as Record<string, string>)
      const answer = await handler(fields, call)
      if (answer instanceof Response) return answer
      const reply = { returnCode: 0, returnMessage: '', ...(answer as Row) }
      if (/applogin.(login|insertPhoneInfo)$/.test(path) && actor && !reply.returnCode)
        c.header('Set-Cookie', `session=${actor.employeeNo}; Path=/; HttpOnly; SameSite=Lax`)
      return c.json(reply)
    })
  }

  const company = {
    /** For addresses outside the three back ends, such as files and other systems. */
    app,
    main: backend('/tqeweb'),
    bidding: backend('/tqebidadminweb'),
    /** The safety back end has no envelope: answer with `bare(…)`. */
    safety: backend('/ehs'),
    people,
    person: (employeeNo: string) => people.find((one) => one.employeeNo === employeeNo),
    /** Number of the signed-in employee. */
    employee: () => actor?.employeeNo ?? '',
    actor: () => actor,
    signIn: (employeeNo?: string) => (actor = people.find((one) => one.employeeNo === employeeNo)),
    /** The company's time, which testers can change. */
    now: () => new Date(Date.now() + clockOffset),
    setClock: (time?: Date) => (clockOffset = time ? time.getTime() - Date.now() : 0),
    /** Adds cells to a tab's menu. */
    menu: (tab: Tab, ...more: Cell[]) => void cells[tab].push(...more),
    cells,
    /** Adds a section to the page `/sandbox`, for what happens outside the app. */
    section: (title: string, html: string | (() => string)) =>
      void sections.push({ title, html: typeof html === 'string' ? () => html : html }),
    sections,
    /** Counts the open tasks of an employee, for the badge of a menu cell. */
    badge: (cell: string, count: (employeeNo: string) => number) => void badges.set(cell, count),
    badges,
    fetch: (request: Request) => {
      const url = new URL(request.url)
      const single = url.pathname.replace(/\/{2,}/g, '/')
      if (single === url.pathname) return app.fetch(request)
      url.pathname = single
      return app.fetch(new Request(url, request))
    },
  }
  for (const load of Object.values(areas)) (await load())(company)
  return company
}
