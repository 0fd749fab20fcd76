import { alert } from './dialogs'
import { startWaiting } from './waiting'

/** A file name as the phone keeps it: it never names a folder. */
export const safeName = (name: string) => name.replace(/[\\/:*?"<>|\p{Cc}]+/gu, '_').replace(/^\.+/, '') || '附件'

/** Hands a file to the phone, which saves it and opens it with its own viewer: never a page of our origin. */
export function saveFile(data: Blob, name: string) {
  const link = Object.assign(document.createElement('a'), { href: URL.createObjectURL(data), download: safeName(name) })
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

/** The last part of an address, as a reader would write it. */
function nameIn(address: string) {
  const last = new URL(address, location.href).pathname.split('/').pop()!
  try {
    return decodeURIComponent(last)
  } catch {
    return last
  }
}

/** Downloads a document and hands it to the phone; true when it arrived. */
export async function downloadFile(address: string, name = nameIn(address)) {
  const wait = startWaiting('正在下载')
  try {
    const answer = await fetch(address, { cache: 'no-store' })
    if (answer.status !== 200) throw new Error(`status ${answer.status}`)
    saveFile(await answer.blob(), name)
    return true
  } catch {
    void alert('下载失败！')
    return false
  } finally {
    wait.end()
  }
}
