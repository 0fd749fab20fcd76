import type { Reply, Row } from '@/core/backends'
import { toText } from '@/core/values'
import type { HistoryRow } from '../records/approval'

/** For `useRecord`: reads a record with its attachments, which are HTML from the server, and its approval steps. */
export const withFilesAndTrail = <T extends Row = Row>({ bean, beans = [], object }: Reply<T, unknown>) =>
  bean && {
    fields: bean,
    files: beans.map((row: Row) => toText(row.field)),
    trail: (Array.isArray(object) ? object : []) as HistoryRow[],
  }
