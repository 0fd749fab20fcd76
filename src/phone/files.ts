import { alert, toast } from './dialogs'
import { currentWindow, forWindow } from './owner'
import { startWaiting } from './waiting'

/** A file name as the phone keeps it: it never names a folder. */
export const safeName = (name: string) => name.replace(/[\\/:*?"<>|\p{Cc}]+/gu, '_').replace(/^\.+/, '') || '附件'

/** Hands a file to the phone, which saves it and opens it with its own viewer: never a page of our origin. */
export function saveFile(data: Blob, name: string) {
  const link = Object.assign(document.createElement('a'), { href: URL.createObjectURL(data), download: safeName(name) })
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

function decoded(name: string) {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}
/** The last part of an address, as a reader would write it. */
const nameIn = (address: string) => decoded(new URL(address, location.href).pathname.split('/').pop()!)

/** The name that a reply gives its file, in either notation. */
export function nameGiven({ headers }: Response) {
  const told = headers.get('Content-Disposition') ?? ''
  const found = /filename\*\s*=\s*utf-8'[^']*'([^;]+)/i.exec(told) ?? /filename\s*=\s*("[^"]*"|[^;]+)/i.exec(told)
  const name = found?.[1]!.trim().replace(/^"|"$/g, '') ?? ''
  // Bytes of a name that was not encoded arrive as one letter each.
  return decoded(name.replace(/[\x80-\xff]/g, (byte) => `%${byte.charCodeAt(0).toString(16)}`))
}

/** Milliseconds without a byte after which a download has failed; one that trickles may take as long as it likes. */
const patience = 30_000

async function fetchFile(address: string, calledOff: AbortSignal, tell?: (bytes: number) => void) {
  calledOff.throwIfAborted()
  const end = new AbortController()
  const giveUp = () => end.abort()
  calledOff.addEventListener('abort', giveUp)
  let timer = setTimeout(giveUp, patience)
  try {
    const answer = await fetch(address, { cache: 'no-store', signal: end.signal })
    if (answer.status !== 200) throw new Error(`status ${answer.status}`)
    const parts: BlobPart[] = []
    let bytes = 0
    const reader = answer.body!.getReader()
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      parts.push(part.value)
      tell?.((bytes += part.value.length))
      clearTimeout(timer)
      timer = setTimeout(giveUp, patience)
    }
    return { data: new Blob(parts, { type: answer.headers.get('Content-Type') ?? '' }), given: nameGiven(answer) }
  } finally {
    clearTimeout(timer)
  }
}

interface Download {
  /** The file's name where the reply gives none. */
  unnamed?: string
  /** The text of the waiting dialog; `false` lets the user go on meanwhile. */
  waiting?: string | false
  /** What the waiting dialog says when so many bytes have arrived. */
  progress?: (bytes: number) => string
  /** Whether the phone may have the file. */
  check?: (data: Blob) => Promise<boolean>
}

/**
 * Downloads a document and hands it to the phone; true when it arrived. Without a `name` the file is called what the
 * reply calls it, else `unnamed`.
 */
export async function downloadFile(
  address: string,
  name = '',
  { unnamed = nameIn(address), waiting = '正在下载', progress, check }: Download = {},
) {
  const wait = waiting === false ? undefined : startWaiting(waiting)
  const window = currentWindow()
  const tell = progress && ((bytes: number) => wait?.tell(progress(bytes)))
  try {
    const { data, given } = await forWindow(window, false, (calledOff) => fetchFile(address, calledOff, tell))
    if (check && !(await check(data))) throw new Error('not the file that was expected')
    saveFile(data, name || given || unnamed)
    return true
  } catch {
    if (!window?.closed) void alert('下载失败！')
    return false
  } finally {
    wait?.end()
  }
}

/** Saves a picture on the phone, and says whether that worked. */
export async function savePicture(address: string) {
  const window = currentWindow()
  try {
    const { data, given } = await forWindow(window, false, (calledOff) => fetchFile(address, calledOff))
    saveFile(data, given || nameIn(address))
    toast('保存成功')
  } catch {
    if (!window?.closed) toast('保存失败')
  }
}
