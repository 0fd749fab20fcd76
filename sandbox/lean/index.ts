import type { Company } from '../company'
import staff from './staff'

export default (company: Company) => {
  staff(company)
}
