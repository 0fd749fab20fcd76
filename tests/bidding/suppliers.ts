import type { Company } from '../../sandbox/company'
import { net } from '../app'

/** Sends one of the suppliers' forms on `/sandbox`, and answers its text. */
export async function supplier(company: Company, deed: string, fields: Record<string, string>) {
  const body = new URLSearchParams(fields)
  const answer = await company.fetch(new Request(`http://x/sandbox/supplier/${deed}`, { method: 'POST', body }))
  return answer.text()
}

/** The fields of every request for these actions from now on, however they travel. */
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
