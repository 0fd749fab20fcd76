import type { Company } from '../company'
import { invoices } from './invoices'

export default (company: Company) => {
  for (const part of [invoices]) part(company)
}
