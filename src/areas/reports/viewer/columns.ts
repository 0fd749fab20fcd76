import type { Row } from '@/core/backends'
import type { Column } from '@/ui/table'

/** The column that holds a row's key; it is never shown. */
export const keyTitle = '主键'
const figure = /^-?[\d,]+(\.\d+)?%?$/

/** A report's columns are the fields of its first row; `merging` names those whose equal cells join. */
export function columnsOf(rows: Row[] = [], merging = ''): Column[] {
  const joined = merging.split(',')
  return Object.keys(rows[0] ?? {}).map((title) => ({
    title,
    value: title,
    hidden: title === keyTitle,
    merge: joined.includes(title) ? 'group' : undefined,
    align: rows.every((row) => figure.test(row[title] ?? '0')) ? 'right' : undefined,
    markup: true,
  }))
}
