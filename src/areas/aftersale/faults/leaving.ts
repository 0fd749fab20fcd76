import { confirm } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import { useSending } from '@/ui/records/sending'

/**
 * The way out of a form. Going back asks first where it would cost what is `unsaved`; the list beneath hears `event`
 * once anything was sent.
 */
export function useLeaving(event: string, unsaved: () => unknown) {
  const { beforeBack, finish } = useWindow()
  const { doubtList } = useSending(event)
  let done = false
  beforeBack(() => done || !unsaved() || confirm('还有内容没有保存，离开后将会丢失', { buttons: ['留下', '离开'] }))
  return {
    sending: doubtList,
    finish(text: string) {
      done = true
      void finish(text)
    },
  }
}
