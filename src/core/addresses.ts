import { settings } from './settings'

// Addresses that the servers send can have been typed by other users, and many actions change data by GET. So the app
// loads such an address only if it leads to a file.

/** Parses an address as the browser does; undefined if it is none. */
export function parse(address: string, base?: string) {
  try {
    return new URL(address, base)
  } catch {
    return undefined
  }
}

/** Some servers decode a path, or cut it at a ";", before they resolve the "..". */
export const leadsAstray = (path: string) => /%(25)*(2e|2f|5c)|\/\.|;/i.test(path)

const { qtbidurl, oapurl, oaaurl, jyimgurl, invoiceUrl, repairImgUrl } = settings
const folders = [qtbidurl, oapurl, oaaurl, jyimgurl, invoiceUrl, repairImgUrl].map((one) => new URL(one).pathname)

/**
 * Whether an address leads to one of the company's folders for files, or out of the company. With `sent`, it may also be
 * an action that sends a file: these have "down" in their names, like `downFile` and `DownFuJianApp`. With `safety`, it
 * may also lie on the safety server, which keeps its files beside the actions that begin with "app/".
 */
export function isFile(address: string, { sent = false, safety = false } = {}) {
  const { hostname, pathname = '' } = parse(address, location.href) ?? {}
  if (hostname !== location.hostname) return hostname !== undefined
  if (leadsAstray(pathname)) return false
  if (sent && /\/\w*down\w*(\.\w+)?$/i.test(pathname)) return true
  if (safety && /^\/ehs\/(?!app\/)[\w-]+[./]/.test(pathname)) return true
  return folders.some((folder) => pathname.startsWith(folder))
}
