import { alert, toast } from './dialogs'
import { currentWindow, forWindow } from './owner'
import { withRenewal } from './renewal'
import { startWaiting } from './waiting'

/** Removes what could make a file name lead to another folder, and invisible marks, which can disguise its ending. */
export const safeName = (name: string) =>
  name
    .replace(/\p{Cf}/gu, '')
    .replace(/[\\/:*?"<>|\p{Cc}]+/gu, '_')
    .replace(/^\.+/, '') || '附件'

/** Saves a file as a download. Opened as a page, it could run scripts under the app's origin. */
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
/** The decoded file name at the end of an address. */
const nameIn = (address: string) => decoded(new URL(address, location.href).pathname.split('/').pop()!)

/** The file name in the `Content-Disposition` header, in either of its notations. */
function nameGiven({ headers }: Response) {
  const header = headers.get('Content-Disposition') ?? ''
  const found = /filename\*\s*=\s*utf-8'[^']*'([^;]+)/i.exec(header) ?? /filename\s*=\s*("[^"]*"|[^;]+)/i.exec(header)
  const name = found?.[1]!.trim().replace(/^"|"$/g, '') ?? ''
  // Of a name that was sent as raw UTF-8, every byte arrives as a letter.
  return decoded(name.replace(/[\x80-\xff]/g, (byte) => `%${byte.charCodeAt(0).toString(16)}`))
}

/** A download fails after so many milliseconds without a byte; a slow one may take as long as it needs. */
const timeout = 30_000

async function fetchFile(address: string, signal: AbortSignal, tell?: (bytes: number) => void) {
  signal.throwIfAborted()
  const end = new AbortController()
  const giveUp = () => end.abort()
  signal.addEventListener('abort', giveUp)
  let timer: ReturnType<typeof setTimeout> | undefined
  function wait() {
    clearTimeout(timer)
    timer = setTimeout(giveUp, timeout)
  }
  function ask() {
    wait()
    return fetch(address, { cache: 'no-store', signal: end.signal }).finally(() => clearTimeout(timer))
  }
  try {
    const answer = await withRenewal(address, ask)
    wait()
    if (answer.status !== 200) throw new Error(`status ${answer.status}`)
    const parts: BlobPart[] = []
    let bytes = 0
    const reader = answer.body!.getReader()
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      parts.push(part.value)
      tell?.((bytes += part.value.length))
      wait()
    }
    return { data: new Blob(parts, { type: answer.headers.get('Content-Type') ?? '' }), given: nameGiven(answer) }
  } finally {
    clearTimeout(timer)
  }
}

interface Download {
  /** File name if the reply gives none. */
  unnamed?: string
  /** Text of the waiting dialog; with `false` there is none. */
  waiting?: string | false
  /** Text of the waiting dialog after so many bytes. */
  progress?: (bytes: number) => string
  /** Decides whether the file is saved. */
  check?: (data: Blob) => Promise<boolean>
}

/** Downloads a document and saves it as `name`, or as the reply calls it; true if that worked. */
export async function downloadFile(
  address: string,
  name = '',
  { unnamed = nameIn(address), waiting = '正在下载', progress, check }: Download = {},
) {
  const wait = waiting === false ? undefined : startWaiting(waiting)
  const window = currentWindow()
  const tell = progress && ((bytes: number) => wait?.tell(progress(bytes)))
  try {
    const { data, given } = await forWindow(window, false, (signal) => fetchFile(address, signal, tell))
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

/** Saves a picture on the phone; a toast tells whether that worked. */
export async function savePicture(address: string) {
  const window = currentWindow()
  try {
    const { data, given } = await forWindow(window, false, (signal) => fetchFile(address, signal))
    saveFile(data, given || nameIn(address))
    toast('保存成功')
  } catch {
    if (!window?.closed) toast('保存失败')
  }
}
