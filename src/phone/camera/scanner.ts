import { watch } from 'vue'
import { toast } from '../dialogs'
import { closeKeyboard } from '../screen/keyboard'
import { openWindow } from '../windows'

/**
 * Reads one QR, EAN-13 or EAN-8 code with the camera over the whole screen; undefined if the user cancels.
 * A page that shows the camera in one of its areas, or reads several codes, uses `ScanArea.vue`.
 */
export async function scan(): Promise<string | undefined> {
  let text: string | undefined
  const take = (read: string) => (text = read)
  closeKeyboard()
  const scanner = openWindow('scanner', { take }, { load: () => import('./ScannerOverlay.vue') })
  await new Promise((closed) => watch(() => scanner.closed, closed, { once: true, flush: 'sync' }))
  return text
}

/** The code in a picture, such as one from the gallery; without one, a toast says so. */
export async function readPicture(picture: Blob): Promise<string | undefined> {
  const text = await import('./codes').then(({ readCode }) => readCode(picture)).catch(() => undefined)
  if (!text) toast('没有识别到二维码或条码')
  return text
}
