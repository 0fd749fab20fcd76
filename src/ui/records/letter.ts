import type { Reply } from '@/core/backends'
import { getASUrlNoParam } from '@/core/settings'
import { alert } from '@/phone/dialogs'
import { downloadFile } from '@/phone/files'
import { fire, useWindow } from '@/phone/windows'

/** Fetches the file that the server made for a mail. Its path is joined as the server wrote it. */
export function openMailFile(fileUrl?: string) {
  if (!fileUrl) return alert('下载失败！')
  return downloadFile(getASUrlNoParam(`DownFuJianApp?fileUrl=${fileUrl}`), undefined, {
    unnamed: fileUrl.split(/[\\/]/).pop(),
    waiting: '\u3000\u3000 开始下载... \u3000\u3000',
  })
}

/**
 * What follows the sending of a letter (`LetterPage`): the page closes, its opener loads again, the file opens.
 *
 *     const mailed = useMailed('发送成功')
 *     const send = async () => mailed(await changeByGet('pricehead/sendmail', { transNo }))
 */
export function useMailed(success?: string) {
  const { opener, beforeBack, finish } = useWindow()
  // Also where the answer was lost: the list tells whether the mail has gone.
  let mayHaveGone = false
  beforeBack(() => void (mayHaveGone && fire(opener, 'restInfoDateEvent')))
  return async (reply: Reply) => {
    mayHaveGone ||= reply.ok || reply.lost
    if (!reply.ok) return
    // The page goes first: what it had begun would end with it.
    await finish(success)
    void openMailFile(reply.bean?.fileUrl)
  }
}
