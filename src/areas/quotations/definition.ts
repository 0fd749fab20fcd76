import { main, type Options, type Reply, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { type FormField, useForm } from '@/ui/fields/form'
import type { RowAction } from '@/ui/lists/actions'
import type { InfoField } from '@/ui/records/info'
import { keepWithCustomer, useHeadSaving, useLinesOf } from '@/ui/records/sales-document-editor'
import { type Audited, auditState } from '@/ui/records/sales-documents'
import type { Column } from '@/ui/tables/table'

/** What differs between quotations and transport requests; the pages for both are generic. */
export interface Definition<Head extends Row, Line extends Row> {
  title: string
  /** The word for a record in error messages. */
  noun: string
  /** The field with its number. */
  key: keyof Head & keyof Line & string
  /** Pages that the table opens; those for the cards have the same names with a 2. */
  pages: Record<'add' | 'edit' | 'view' | 'cardView' | 'lines' | 'addLine' | 'editLine', string>
  actions: Record<'list' | 'read' | 'insert' | 'update' | 'remove' | 'audit' | 'lines' | 'readLine', string>
  list: {
    /** The search field of the lists. */
    search: { name: keyof Head & string; label: string }
    /** Whether a reload of the table uses the current search text, or none (see `TableList`). */
    reloads: { asksAnew: ['name'] } | { asksOnce: ['name'] }
    details: (row: Head) => [string, unknown][]
    columns: Column<Head>[]
    /** Text of the link to the lines. */
    link: string
    deletion: Pick<RowAction<Head>, 'needs' | 'question'>
    audit: Pick<RowAction<Head>, 'question' | 'refuse'>
    more?: RowAction<Head>[]
  }
  head: {
    editTitle: string
    /** The fields of the head, in the version for the table or for the `cards`. */
    fields: (cards: boolean, stored?: Partial<Head>) => FormField<Head>[]
    /** The fields about the customer's person. */
    ofCustomer?: (keyof Head & string)[]
    /** The fields that the table's editors send for a new head and for a stored one. */
    inserted: (keyof Head & string)[]
    updated: (keyof Head & string)[]
    renewed?: () => Partial<Head>
    /** The required field of a new head in the cards' editor, with the messages of 提交 and 添加物料单. */
    partner: { name: keyof Head & string; submit: string; addLine: string }
  }
  lines: {
    title: string
    search: { name: keyof Line & string; label: string }
    columns: Column<Line>[]
    /** Props of `HeadAndLines` for the lines. */
    tab: (edit: boolean) => {
      linesTab?: string
      heading?: string
      lineTitle: (line: Line) => unknown
      lineNote?: (line: Line) => unknown
      details: InfoField<Line>[]
    }
    /** The action that returns the number of the next line, if the form shows it. */
    nextNumber?: string
    /** Names a line in the question before `remove`. */
    describe: (line: Line) => string
    /** That question in the table. */
    question: string
    remove: (lines: Line[], options?: Options) => Promise<Reply>
  }
}

/** For the pages that show either kind. */
export type Either = Definition<any, any>

/** Returns why a row cannot be changed: only records whose approval has not started can. */
export const locked =
  ({ noun }: Pick<Either, 'noun'>, ending = '') =>
  (row: Audited) => {
    const reason = { 已审批: '已审核完成', 审批中: '已经在审批中', 未审批: '' }[auditState(row)]
    return reason && `该${noun}${reason}${ending}`
  }

export const useLines = <Line extends Row>(
  { actions, key }: Definition<any, Line>,
  number: () => string | undefined,
  options?: Options,
) => useLinesOf(number, (one) => main.read<Line>(actions.lines, { [key]: one }, options))

/** The form for a head, in the version for the table or for the `cards`. */
export function useHead({ key, actions, head, title }: Either, cards: boolean, stored?: Row) {
  const form = useForm(head.fields(cards, stored), stored)
  Object.assign(form.values, { empNo: session.username }, !cards && head.renewed?.())
  if (head.ofCustomer) keepWithCustomer(form.values, head.ofCustomer, '收件人')
  const toSend = (known: boolean) => form.toSend(cards ? undefined : known ? head.updated : head.inserted)
  return {
    form,
    title: stored ? head.editTitle : `添加${title}`,
    ...useHeadSaving({ form, withLines: cards, key, stored, actions, toSend }),
  }
}
