import { reactive } from 'vue'
import { main, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { sameText } from '@/core/values'
import { useWindow } from '@/phone/windows'
import { besidesSteps, type FieldDescriptor, type HistoryRow } from '@/ui/records/approval'
import { useRecord } from '@/ui/records/record'
import type { TaskParams } from './records'

export interface ApprovalDocument {
  record: Row
  fields: FieldDescriptor[]
  history: HistoryRow[]
  /** The user has decided already, perhaps at another phone or computer. */
  done: boolean
}
const isOver = ({ AUDIT_ID }: HistoryRow) => AUDIT_ID === 'Y' || AUDIT_ID === 'F'
function isDone(history: HistoryRow[]) {
  const own = history.filter(({ EMP_NO }) => sameText(EMP_NO, session.username))
  // An open step may name only a department, and be his.
  return own.length > 0 && own.every(isOver) && history.every((step) => step.EMP_NO || isOver(step))
}
/** An open step may name only a department; a refusal concerns all approvers. */
const isColleagues = ({ EMP_NO, AUDIT_ID }: HistoryRow) =>
  !!EMP_NO && !sameText(EMP_NO, session.username) && AUDIT_ID !== 'F'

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
        done: isDone(beans as HistoryRow[]),
      },
    { live: besidesSteps('history', isColleagues) },
  )
}
