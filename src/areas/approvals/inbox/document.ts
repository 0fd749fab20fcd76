import { reactive } from 'vue'
import { useWindow } from '@/phone/windows'
import { main, type Row } from '@/core/backends'
import { session } from '@/core/session'
import type { FieldDescriptor, HistoryRow } from '@/ui/approval'
import { useRecord } from '@/ui/record'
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
  return useRecord<ApprovalDocument>(
    () =>
      main.post(
        action,
        { billNo, processCode, deptNo: session.deptNo, empNo: session.username, lineNo, deptNoy, year, month },
        { changes: false, waiting: false },
      ),
    ({ bean, object, beans }) => ({
      record: bean ?? {},
      fields: object ?? [],
      history: reactive((beans ?? []) as HistoryRow[]),
    }),
  )
}
