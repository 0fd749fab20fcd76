import { leadsAstray, parse } from '@/core/addresses'
import { setting } from '@/core/settings'

/** The service for sign-ins at events: the start of the addresses in its codes, a blank, and our own path to it. */
const signIn = setting('VITE_SIGN_IN', 'http://signin.group.example/event/sign /outside/event/sign')

/**
 * The address to call for a scanned code; undefined if it does not belong to the sign-in service. Anybody can put up a
 * code, and another address could make our servers act in the employee's name.
 */
export function signInAddress(code: string, [service = '', path = ''] = signIn.split(' ')) {
  const start = parse(service)
  const asked = parse(code)
  if (!start || asked?.origin !== start.origin || leadsAstray(asked.pathname)) return
  const { pathname, search } = asked
  const folder = start.pathname.replace(/\/$/, '')
  const deeper = pathname.slice(folder.length)
  if (!pathname.startsWith(folder) || !/^(\/|$)/.test(deeper)) return
  return new URL((path || start.href).replace(/\/$/, '') + deeper + search, location.origin).href
}
