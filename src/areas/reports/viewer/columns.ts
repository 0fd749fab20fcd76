import type { Row } from '@/core/backends'
import type { Column } from '@/ui/tables/table'

/** The column with the key of a row, which is hidden. */
export const keyTitle = '主键'
const figure = /^-?[\d,]+(\.\d+)?%?$/

/** The columns of a report are the fields of its first row. `merging` lists those whose equal cells are merged. */
export function columnsOf(rows: Row[] = [], merging = ''): Column[] {
  const joined = merging.split(',')
  const titles = Object.keys(rows[0] ?? {})
  // Of the merged columns, the last one that contains names stays in view.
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
