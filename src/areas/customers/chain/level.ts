import type { Reply, Row } from '@/core/backends'
import { toText } from '@/core/values'
import type { Params } from '@/phone/windows'
import type { FormField, Values } from '@/ui/fields/form'
import type { Column } from '@/ui/tables/table'

/** A page, and what it is opened with: of a row, and of the parameters of the page that opens it. */
export type Link = [path: string, hands?: (row: Row, params: Params) => Params]

/** One level of the customer file: `LevelList` shows its records, `LevelForm` and `LevelPanel` write one. */
export interface Level {
  title: (params: Params) => string
  /** Label of the text to search by. */
  search: string
  /** That text goes with every answer, so the next load brings all rows. */
  searchEmpties?: boolean
  load: (params: Params, typed: string) => Promise<Reply>
  columns: Column[]
  /** What leads from a row to the levels beneath it, by its text. */
  links?: Record<string, Link>
  /** The action that deletes, and what is said where no row is ticked. */
  deletion: { action: string; missing?: string }
  /** The pages that add and edit; without them it is done in a panel over the list. */
  pages?: Record<Mode, Link>
  add: Editor
  edit: Editor
}

export interface Editor {
  title: (params: Params) => string
  fields: FormField[]
  /** Asks for the record; without it the form opens with the parameter `row`, or empty. */
  read?: (params: Params) => Promise<Reply>
  /** What the form shows of a stored record, where that differs. */
  shows?: (record: Row, params: Params) => Row
  send: (values: Values, params: Params) => Promise<Reply>
  /** The list loads again on every way back, not only after a save. */
  alwaysTells?: boolean
  /** Fields that `MinePicker` hands over through the store. */
  picked?: string[]
}

export type Mode = 'add' | 'edit'
export const saved: Record<Mode, string> = { add: '添加成功', edit: '编辑成功' }

/** An empty page number asks for the whole list. */
export const unpaged = { pageNumber: '', limit: '' }
/** Wheels reach back ten years unless they are told otherwise; mines and their devices are older. */
export const longAgo = { min: '1900-01-01' }
export const shortTitle = (name: unknown) => `${toText(name).slice(0, 14)}...`
