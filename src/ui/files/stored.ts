import type { Reply, Row } from '@/core/backends'
import { toText } from '@/core/values'
import type { HistoryRow } from '../records/approval'

/** For `useRecord`: a record that comes with its attachments, as the server's markup, and with its approvals. */
export const withFilesAndTrail = <T extends Row = Row>({ bean, beans = [], object }: Reply<T, unknown>) =>
  bean && {
    fields: bean,
    files: beans.map((row: Row) => toText(row.field)),
    trail: (Array.isArray(object) ? object : []) as HistoryRow[],
  }
