import { main } from '@/core/backends'
import { alert } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import { useRecord } from '@/ui/records/record'

/** Loads the record whose id the list has passed to this page. */
export function useOpened<T>(action: string, failure: string) {
  const { infoid } = useWindow<{ infoid?: string }>().params
  return useRecord<T>(() => {
    if (infoid) return main.read<T>(action, { id: infoid }, { waiting: '正在加载...', method: 'POST', failure: tell })
    void tell()
  })
  function tell() {
    return alert(failure)
  }
}
