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

const { url, bidurl, qtbidurl, ehsurl, oapurl, oaaurl, jyimgurl, invoiceUrl, repairImgUrl } = settings
const folderOf = (address: string) => new URL(address).pathname.replace(/\/?$/, '/')
// The bidding back office and the safety server keep their files beside the actions.
const beside = [`${bidurl}upload`, `${ehsurl}profile`]
const folders = [qtbidurl, oapurl, oaaurl, jyimgurl, invoiceUrl, repairImgUrl, ...beside].map(folderOf)

/**
 * Whether an address leads to one of the company's folders for files, or out of the company. With `sent`, it may also be
 * an action of the main server that sends a file: these have "down" in their names, like `downFile` and `DownFuJianApp`.
 */
export function isFile(address: string, { sent = false } = {}) {
  const { hostname, pathname = '' } = parse(address, location.href) ?? {}
  if (hostname !== location.hostname) return hostname !== undefined
  if (leadsAstray(pathname)) return false
  if (sent && pathname.startsWith(folderOf(url)) && /\/\w*down\w*(\.\w+)?$/i.test(pathname)) return true
  return folders.some((folder) => pathname.startsWith(folder))
}

/**
 * The address of a file that a record names by its path, or by its full address; undefined if that leads elsewhere: it
 * could be an action. A path has no query: "?" and the like belong to the file's name.
 */
export function fileAddress(folder: string, path: unknown) {
  const text = String(path ?? '')
  const address = /^https?:/i.test(text)
    ? text
    : folder + text.replace(/^\//, '').replace(/[?#;[\]]|%(?![\da-f]{2})/gi, encodeURIComponent)
  return isFile(address) ? new URL(address).href : undefined
}
