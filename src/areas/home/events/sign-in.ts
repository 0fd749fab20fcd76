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
  if (!service || !URL.canParse(code)) return
  const start = new URL(service)
  const folder = start.pathname.replace(/\/$/, '')
  const { origin, pathname, search } = new URL(code)
  const deeper = pathname.slice(folder.length)
  // A server may decode a path, or cut it at a ";", before it resolves the "..".
  const astray = /%(2e|2f|5c|25)|\/\.|;/i.test(pathname)
  if (astray || origin !== start.origin || !pathname.startsWith(folder) || !/^(\/|$)/.test(deeper)) return
  return new URL((path || start.href).replace(/\/$/, '') + deeper + search, location.origin).href
}
