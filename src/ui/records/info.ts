import type { Row } from '@/core/backends'

/**
 * A line of a record that is read: its label, its field or what it shows, and how: a stored photo field, or a list of
 * addresses, as pictures, a text with the server's markup, or such a text so long that it takes the whole width; `wide`
 * gives that to a plain text.
 */
export type InfoField<T extends Row = Row> = [
  label: string,
  value: (keyof T & string) | ((record: T) => unknown),
  kind?: 'photos' | 'markup' | 'article' | 'wide',
]
