import type { Company } from '../company'
import { healthDesk } from './health'
import { invoices } from './invoices'
import { loanDesk } from './loans'
import { tripDesk } from './trips'

export default (company: Company) => {
  for (const part of [invoices, tripDesk, loanDesk, healthDesk]) part(company)
}
