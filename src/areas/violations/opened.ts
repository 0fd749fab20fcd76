import { main } from '@/core/backends'
import { alert } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import { useRecord } from '@/ui/record'

/** The record whose id a list handed to this page. */
export function useOpened<T>(action: string, failure: string) {
  const { infoid } = useWindow().params
  return useRecord<T>(() => {
    if (infoid) return main.post<T>(action, { id: infoid }, { waiting: '正在加载...', changes: false, failure: tell })
    void tell()
  })
  function tell() {
    return alert(failure)
  }
}
