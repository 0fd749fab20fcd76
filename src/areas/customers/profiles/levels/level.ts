import type { Reply, Row } from '@/core/backends'
import { toText } from '@/core/values'
import type { FormField, Values } from '@/ui/fields/form'
import type { Column } from '@/ui/tables/table'
import type { Opened } from '../records'

/** A page, and its parameters for a row of the list. */
export type Link<T> = [path: string, paramsOf?: (row: T, params: Opened) => Opened]

/** One level of the customer profiles: `LevelList` shows its records, `LevelForm` and `LevelPanel` edit one. */
export interface Level<T extends Row> {
  title: (params: Opened) => string
  /** Label of the search text. */
  search: string
  /** Clears the search text after each search, so that a reload shows all rows. */
  searchEmpties?: boolean
  load: (params: Opened, typed: string) => Promise<Reply<T>>
  columns: Column<T>[]
  /** The buttons of a row that open the next levels, by their text. */
  links?: Record<string, Link<T>>
  /** The action that deletes, and the message if no row is ticked. */
  deletion: { action: string; missing?: string }
  /** The pages to add and edit a record; without them, `LevelPanel` opens over the list. */
  pages?: Record<Mode, Link<T>>
  add: Editor<T>
  edit: Editor<T>
}

interface Editor<T extends Row> {
  title: (params: Opened) => string
  fields: FormField<T>[]
  /** Reads the record; without it the form opens with the parameter `row`, or empty. */
  read?: (params: Opened) => Promise<Reply<never, T>>
  /** Converts the stored record to the values of the form, where these differ. */
  valuesOf?: (record: T, params: Opened) => Partial<T>
  send(values: Values<T>, params: Opened): Promise<Reply>
  /** The list reloads whenever the page is closed, not only after a save. */
  alwaysReloads?: boolean
  /** Fields that `MinePicker` passes through the store. */
  picked?: string[]
}

export type Mode = 'add' | 'edit'
export const saved: Record<Mode, string> = { add: '添加成功', edit: '编辑成功' }

/** With an empty page number, the server returns the whole list. */
export const unpaged = { pageNumber: '', limit: '' }
/** Date wheels start ten years back by default; mines and their devices are older. */
export const longAgo = { min: '1900-01-01' }
export const shortTitle = (name: unknown) => `${toText(name).slice(0, 14)}...`
