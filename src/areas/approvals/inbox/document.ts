import { reactive } from 'vue'
import { main, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { useWindow } from '@/phone/windows'
import type { FieldDescriptor, HistoryRow } from '@/ui/records/approval'
import { useRecord } from '@/ui/records/record'
import type { TaskParams } from './records'

export interface ApprovalDocument {
  record: Row
  fields: FieldDescriptor[]
  history: HistoryRow[]
}

/** The document that a window was opened for. */
export function useDocument(action: string) {
  const { params } = useWindow<TaskParams>()
  const { billNo, processCode, lineNo, year, month, deptNoy = session.deptNo } = params
  return useRecord<Row, ApprovalDocument>(
    () =>
      main.read(
        action,
        { billNo, processCode, deptNo: session.deptNo, empNo: session.username, lineNo, deptNoy, year, month },
        { method: 'POST' },
      ),
    // Some processes have no list of fields. Without its record, the document must not be decided.
    ({ bean, object, beans = [] }) =>
      bean && {
        record: bean,
        fields: Array.isArray(object) ? object : [],
        history: reactive(beans as HistoryRow[]),
      },
  )
}
