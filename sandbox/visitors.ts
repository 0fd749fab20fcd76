import { type Company, openCompany } from './company'

const companies = new Map<string, Promise<Company>>()

/** Every visitor has a company of his own, which outlives reload, logout and the next login. */
export function companyOf(visitor: string) {
  let company = companies.get(visitor)
  if (!company) {
    companies.set(visitor, (company = openCompany()))
    if (companies.size > 100) companies.delete(companies.keys().next().value!)
  }
  return company
}

const served = /^\/(tqeweb|tqebidadminweb|tqebidweb|ehs|oa|jy|invoiceFolder|uploadfile|outside|sandbox)(\/|\?|$)/
/** Whether the company answers this address; the rest is the app's. In dev, the sandbox's own sources are not. */
export const isServed = (url: string) => served.test(url) && !/\.ts(\?|$)/.test(url)
