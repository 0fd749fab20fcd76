import { leadsAstray, parse } from '@/core/addresses'
import { setting } from '@/core/settings'

/**
 * Where events take sign-ins: the address that their codes begin with, and after a blank the path of our own origin
 * behind which that service lies.
 */
const signIn = setting('VITE_SIGN_IN', 'http://signin.group.example/event/sign /outside/event/sign')

/**
 * The address that a scanned code asks to be called; undefined unless it belongs to the sign-in service. Anybody can
 * hang up a code, and any other address could make our servers act in the employee's name.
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
