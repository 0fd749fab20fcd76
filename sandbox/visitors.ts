import { type Company, openCompany } from './company'

interface Visit {
  /** Another one after every edit of the sandbox. */
  open: typeof openCompany
  company: Promise<Company>
}
// Outlives those edits: a new company opens, and whoever was signed in still is.
const visits: Map<string, Visit> = ((globalThis as { visits?: Map<string, Visit> }).visits ??= new Map())

async function openAfter(last?: Visit) {
  const company = await openCompany()
  const before = await last?.company
  if (before) {
    company.signIn(before.employee())
    company.setClock(before.now())
  }
  return company
}

/** Every visitor has a company of his own, which outlives reload, logout and the next login. */
export function companyOf(visitor: string) {
  const last = visits.get(visitor)
  if (last?.open === openCompany) return last.company
  const company = openAfter(last)
  visits.set(visitor, { open: openCompany, company })
  // A slip in the sandbox: the next request tries again.
  company.catch(() => (last ? visits.set(visitor, last) : visits.delete(visitor)))
  if (visits.size > 100) visits.delete(visits.keys().next().value!)
  return company
}

const served = /^\/(tqeweb|tqebidadminweb|tqebidweb|ehs|oa|jy|invoiceFolder|uploadfile|outside|sandbox)(\/|\?|$)/
/** Whether the company answers this address; the rest is the app's. In dev, the sandbox's own sources are not. */
export const isServed = (url: string) => served.test(url) && !/\.ts(\?|$)/.test(url)
