import { bare, type Company, type Handler, perCompany } from '../../company'

const lastChange = perCompany(() => ({ call: '', answer: undefined as unknown }))

/** Handles a change. Sent again after a lost answer, it takes effect once and gets the same answer. */
export function change(company: Company, action: string, handler: (...call: Parameters<Handler>) => Response) {
  company.safety(action, async (fields, more) => {
    const last = lastChange(company)
    const call = JSON.stringify([company.employee(), action, fields])
    if (call !== last.call) {
      const answer = await handler(fields, more).json()
      if (answer.code) return bare(answer)
      Object.assign(last, { call, answer })
    }
    return bare(last.answer)
  })
}
