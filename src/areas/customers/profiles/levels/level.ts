import type { Reply, Row } from '@/core/backends'
import { toText } from '@/core/values'
import type { FormField, Values } from '@/ui/fields/form'
import type { Column } from '@/ui/tables/table'
import type { Opened } from '../records'

/** A page and the parameters it opens with, made of the row and of the parameters of the list. */
export type Link<T> = [path: string, hands?: (row: T, params: Opened) => Opened]

/** One level of the customer profiles: `LevelList` shows its records, `LevelForm` and `LevelPanel` write one. */
export interface Level<T extends Row> {
  title: (params: Opened) => string
  /** Label of the text to search by. */
  search: string
  /** The text is cleared once it is answered, so the next load brings all rows. */
  searchEmpties?: boolean
  load: (params: Opened, typed: string) => Promise<Reply<T>>
  columns: Column<T>[]
  /** The buttons that lead from a row to the next levels, by their text. */
  links?: Record<string, Link<T>>
  /** The action that deletes, and the message if no row is ticked. */
  deletion: { action: string; missing?: string }
  /** The pages that add and edit; without them `LevelPanel` does it over the list. */
  pages?: Record<Mode, Link<T>>
  add: Editor<T>
  edit: Editor<T>
}

export interface Editor<T extends Row> {
  title: (params: Opened) => string
  fields: FormField<T>[]
  /** Reads the record; without it the form opens with the parameter `row`, or empty. */
  read?: (params: Opened) => Promise<Reply<never, T>>
  /** Turns the stored record into the values of the form, where these differ. */
  shows?: (record: T, params: Opened) => Partial<T>
  send: (values: Values, params: Opened) => Promise<Reply>
  /** The list loads again on every way back, not only after a save. */
  alwaysTells?: boolean
  /** Fields that `MinePicker` passes through the store. */
  picked?: string[]
}

export type Mode = 'add' | 'edit'
export const saved: Record<Mode, string> = { add: '添加成功', edit: '编辑成功' }

/** An empty page number asks for the whole list. */
export const unpaged = { pageNumber: '', limit: '' }
/** Date wheels start ten years back by default; mines and their devices are older. */
export const longAgo = { min: '1900-01-01' }
export const shortTitle = (name: unknown) => `${toText(name).slice(0, 14)}...`
