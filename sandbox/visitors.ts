import { type Company, openCompany } from './company'

interface Visit {
  /** Changes when the sandbox was edited: its modules are loaded anew. */
  open: typeof openCompany
  company: Promise<Company>
}
// Global, to survive such a reload: the visitor gets a new company, but stays signed in.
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

/**
 * The company of a visitor; it stays the same after a page reload or a logout. Of more than 100, the one that has not
 * been used for the longest time is dropped.
 */
export function companyOf(visitor: string) {
  const last = visits.get(visitor)
  visits.delete(visitor)
  if (last?.open === openCompany) {
    visits.set(visitor, last)
    return last.company
  }
  const company = openAfter(last)
  visits.set(visitor, { open: openCompany, company })
  // After an error in the sandbox, the next request tries again.
  company.catch(() => (last ? visits.set(visitor, last) : visits.delete(visitor)))
  if (visits.size > 100) visits.delete(visits.keys().next().value!)
  return company
}

const served = /^\/(tqeweb|tqebidadminweb|tqebidweb|ehs|oa|jy|invoiceFolder|uploadfile|outside|sandbox)(\/|\?|$)/
/**
 * Whether the sandbox answers this address; all others belong to the app, also the sandbox's sources during `npm run
 * dev`.
 */
export const isServed = (url: string) => served.test(url) && !/\.ts(\?|$)/.test(url)
