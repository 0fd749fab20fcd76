import type { Company } from '../../sandbox/company'

/** A request past the screen, by the employee who is named. */
export async function call(company: Company, as: string, action: string, fields: Record<string, string> = {}) {
  const before = company.employee()
  company.signIn(as)
  const body = new URLSearchParams(fields)
  const answer = await company.fetch(new Request(`http://x/tqeweb/${action}`, { method: 'POST', body }))
  company.signIn(before)
  return answer.json()
}
