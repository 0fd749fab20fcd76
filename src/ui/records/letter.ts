import type { Reply } from '@/core/backends'
import { getASUrlNoParam } from '@/core/settings'
import { alert } from '@/phone/dialogs'
import { downloadFile } from '@/phone/files'
import { useWindow } from '@/phone/windows'
import { sendOnce } from './sending'

/** Fetches the file that the server made for a mail. Its path is joined as the server wrote it. */
function openMailFile(fileUrl: string | undefined, waits: boolean) {
  if (!fileUrl) return alert('下载失败！')
  return downloadFile(getASUrlNoParam(`DownFuJianApp?fileUrl=${fileUrl}`), undefined, {
    unnamed: fileUrl.split(/[\\/]/).pop(),
    waiting: waits && '\u3000\u3000 开始下载... \u3000\u3000',
  })
}

/** Sends a mail: one that may have gone already is asked about first. */
export const mailOnce = (mail: string, send: () => Promise<Reply>) =>
  sendOnce(mail, '上一次发送没有收到答复，邮件可能已经发出。确定再次发送？', send)

/**
 * What follows the sending of a letter (`LetterPage`): the page closes, its opener loads again, the file opens.
 *
 *     const mailed = useMailed('发送成功')
 *     const send = async () => mailed(await changeByGet('pricehead/sendmail', { transNo }))
 *
 * With `waits` the user waits until he has the file.
 */
export function useMailed(success?: string, { waits = false } = {}) {
  const { finish } = useWindow()
  return async (reply: Reply) => {
    if (!reply.ok) return
    // The page goes first: what it had begun would end with it.
    await finish(success, 'restInfoDateEvent')
    void openMailFile(reply.bean?.fileUrl, waits)
  }
}
