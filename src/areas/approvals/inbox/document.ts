import { reactive, ref } from 'vue'
import { useWindow } from '@/phone/windows'
import { main, type Row } from '@/core/backends'
import { session } from '@/core/session'
import type { FieldDescriptor, HistoryRow } from '@/ui/approval'
import type { TaskParams } from './records'

/** The document that a window was opened for: its record, field list and history. */
export function useDocument(action: string) {
  const { params } = useWindow<TaskParams>()
  const record = ref<Row>()
  const fields = ref<FieldDescriptor[]>([])
  const history = ref<HistoryRow[]>([])
  const failed = ref(false)

  async function load() {
    failed.value = false
    const { billNo, processCode, lineNo, year, month, deptNoy = session.deptNo } = params
    const reply = await main.post<Row, FieldDescriptor[]>(
      action,
      { billNo, processCode, deptNo: session.deptNo, empNo: session.username, lineNo, deptNoy, year, month },
      { changes: false },
    )
    failed.value = !reply.ok
    if (!reply.ok) return
    record.value = reply.bean ?? {}
    fields.value = reply.object ?? []
    history.value = reply.beans ?? []
  }
  void load()
  return reactive({ record, fields, history, failed, load })
}
export type LoadedDocument = ReturnType<typeof useDocument>
