import type { Row } from '@/core/backends'

/**
 * A line of an `InfoList`: label, and field or function for the value. The kind is `photos` for a photo field or a list
 * of URLs, `markup` for HTML from the server, `article` for long HTML over the full width, and `wide` for long plain
 * text.
 */
export type InfoField<T extends Row = Row> = [
  label: string,
  value: (keyof T & string) | ((record: T) => unknown),
  kind?: 'photos' | 'markup' | 'article' | 'wide',
]
