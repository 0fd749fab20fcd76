import type { Company } from '../../sandbox/company'

/** Sends a request without the app, signed in as the employee `as`. */
export async function call(company: Company, as: string, action: string, fields: Record<string, string> = {}) {
  const before = company.employee()
  company.signIn(as)
  const body = new URLSearchParams(fields)
  const answer = await company.fetch(new Request(`http://x/tqeweb/${action}`, { method: 'POST', body }))
  company.signIn(before)
  return answer.json()
}
