import { ref } from 'vue'
import { type Reply, safety } from '@/core/backends'
import { alert } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import { anyReply, useRowPaging } from './requests'

export const auditTabs = [
  { text: '未审核', value: 1 },
  { text: '已通过', value: 2 },
  { text: '未通过', value: 3 },
]

/** A list with these tabs; the rows under 未审核 are decided in the list itself. */
export function useAudit<T>(load: (tab: number, rowStart: number, rowEnd: number) => Promise<Reply<T>>) {
  const tab = ref(1)
  const pages = useRowPaging((rowStart, rowEnd) => load(tab.value, rowStart, rowEnd))
  function show(wanted = 1) {
    tab.value = wanted
    void pages.restart()
  }
  useWindow().on('reloadView', () => show())

  async function decide(action: string, done: string) {
    const { ok } = await safety.change(action, {}, { ...anyReply, method: 'GET', idempotent: true })
    if (!ok) return
    // The next row moves up: a dialog keeps an impatient tap from deciding on it.
    await alert(done)
    show()
  }
  return { tab, pages, show, decide }
}
