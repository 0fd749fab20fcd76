import type { Reply, Row } from '@/core/backends'
import { toText } from '@/core/values'
import type { HistoryRow } from '../records/approval'

/** For `useRecord`: a record that comes with its attachments, as the server's markup, and with its approvals. */
export const withFilesAndTrail = ({ bean, beans = [], object }: Reply<Row, unknown>) =>
  bean && {
    fields: bean,
    files: beans.map(({ field }) => toText(field)),
    trail: (Array.isArray(object) ? object : []) as HistoryRow[],
  }
