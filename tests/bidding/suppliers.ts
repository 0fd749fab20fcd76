import type { Company } from '../../sandbox/company'
import { net } from '../app'

/** Sends one of the suppliers' forms on `/sandbox`, and returns the text of the answer. */
export async function supplier(company: Company, deed: string, fields: Record<string, string>) {
  const body = new URLSearchParams(fields)
  const answer = await company.fetch(new Request(`http://x/sandbox/supplier/${deed}`, { method: 'POST', body }))
  return answer.text()
}

/** Records the fields of all requests for these actions, whether in the URL or in the body. */
export function listen(...actions: string[]) {
  const heard: Record<string, string>[] = []
  net.answer = async (request) => {
    const { pathname, searchParams } = new URL(request.url)
    const action = actions.find((one) => pathname.endsWith(`/${one}`))
    if (action)
      heard.push({ action, ...Object.fromEntries([...searchParams, ...new URLSearchParams(await request.text())]) })
    return undefined
  }
  return heard
}
