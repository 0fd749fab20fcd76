import { ref } from 'vue'
import { type Reply, type Row, safety } from '@/core/backends'
import { equals } from '@/core/values'
import { alert } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import { unread, useRowWindow } from './requests'

export const auditTabs = [
  { text: '未审核', value: 1 },
  { text: '已通过', value: 2 },
  { text: '未通过', value: 3 },
]

/** A list under these tabs whose waiting rows are decided on the spot; `key` is the field that tells them apart. */
export function useAudit(key: string, load: (tab: number, rowStart: number, rowEnd: number) => Promise<Reply>) {
  const tab = ref(1)
  const pages = useRowWindow((rowStart, rowEnd) => load(tab.value, rowStart, rowEnd))
  function show(wanted = 1) {
    tab.value = wanted
    void pages.restart()
  }
  useWindow().on('reloadView', () => show())

  async function decide(row: Row, action: string, done: string) {
    const { ok, lost } = await safety.change(action, {}, { ...unread, method: 'GET' })
    if (ok) return alert(done).then(() => show())
    // A lost answer may hide this decision, and a refusal an earlier one.
    await pages.refresh()
    const gone = tab.value === 1 && pages.known && !pages.rows.some((one) => equals(one[key], row[key]))
    // He has been asked to try again, and another row now stands under his finger.
    if (lost && gone) void alert('该记录已处理，请在已通过或未通过中核对')
  }
  return { tab, pages, show, decide }
}
