import type { Row } from '@/core/backends'

export interface Column<T extends Row = Row> {
  /** One line, or two lines under one another. */
  title: string | [string, string]
  /** A field of the row, or what the cell shows. */
  value: (keyof T & string) | ((row: T, index: number) => unknown)
  align?: 'left' | 'center' | 'right'
  /** At least so many px wide. */
  width?: number
}

export function cellText<T extends Row>({ value }: Column<T>, row: T, index: number) {
  return (typeof value === 'function' ? value(row, index) : row[value]) ?? ''
}
