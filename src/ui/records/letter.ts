import type { Reply } from '@/core/backends'
import { getASUrlNoParam } from '@/core/settings'
import { alert } from '@/phone/dialogs'
import { downloadFile } from '@/phone/files'
import { useWindow } from '@/phone/windows'

/** Downloads the file that was mailed. The server expects its path unencoded. */
function openMailFile(fileUrl: string | undefined, waits: boolean) {
  if (!fileUrl) return alert('下载失败！')
  return downloadFile(getASUrlNoParam(`DownFuJianApp?fileUrl=${fileUrl}`), undefined, {
    unnamed: fileUrl.split(/[\\/]/).pop(),
    waiting: waits && '\u3000\u3000 开始下载... \u3000\u3000',
  })
}

/**
 * To be called after a letter was sent (`LetterPage`): closes the page, reloads its opener, and downloads the letter.
 *
 *     const mailed = useMailed('发送成功')
 *     const send = async () => mailed(await changeByGet('pricehead/sendmail', { transNo }))
 *
 * With `waits`, the waiting dialog is shown during the download.
 */
export function useMailed(success?: string, { waits = false } = {}) {
  const { finish } = useWindow()
  return async (reply: Reply) => {
    if (!reply.ok) return
    // Closed first, since closing a page aborts its downloads.
    await finish(success, 'restInfoDateEvent')
    void openMailFile(reply.bean?.fileUrl, waits)
  }
}
