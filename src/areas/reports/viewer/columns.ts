import type { Row } from '@/core/backends'
import type { Column } from '@/ui/tables/table'

/** The column that holds a row's key; it is never shown. */
export const keyTitle = '主键'
const figure = /^-?[\d,]+(\.\d+)?%?$/

/** A report's columns are the fields of its first row; `merging` names those whose equal cells join. */
export function columnsOf(rows: Row[] = [], merging = ''): Column[] {
  const joined = merging.split(',')
  const titles = Object.keys(rows[0] ?? {})
  // Of the groups that a row stands in, the closest one with a name tells best whose figures these are.
  const named = titles.findLast((title) => joined.includes(title) && /[\u4e00-\u9fff]/.test(rows[0]![title]))
  return titles.map((title) => ({
    title,
    value: title,
    hidden: title === keyTitle,
    pin: title === named,
    merge: joined.includes(title) ? 'group' : undefined,
    align: rows.every((row) => figure.test(row[title] || '0')) ? 'right' : undefined,
    markup: true,
  }))
}
