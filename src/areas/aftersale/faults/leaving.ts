import { confirm } from '@/phone/dialogs'
import { fire, useWindow } from '@/phone/windows'

/**
 * The way out of a page that changes something. Going back asks first where it would cost what is `unsaved`. The opener
 * hears `event` once anything was sent: a lost answer or a refusal may also mean that its rows are out of date.
 */
export function useLeaving(event: string, unsaved: () => unknown = () => false) {
  const { opener, beforeBack, finish } = useWindow()
  let sent = false
  let done = false
  beforeBack(async () => {
    const question = '还有内容没有保存，离开后将会丢失'
    if (!done && unsaved() && !(await confirm(question, { buttons: ['留下', '离开'] }))) return false
    if (sent) fire(opener, event)
  })
  return {
    sending: () => void (sent = true),
    finish(text: string) {
      done = true
      void finish(text)
    },
  }
}
