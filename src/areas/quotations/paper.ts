import { main, type Options, type Reply, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { type FormField, useForm } from '@/ui/fields/form'
import type { RowAction } from '@/ui/lists/actions'
import type { InfoField } from '@/ui/records/info'
import { useHeadSaving, useLinesOf } from '@/ui/records/paper-head'
import { type Audited, auditState } from '@/ui/records/papers'
import type { Column } from '@/ui/tables/table'

/** All in which quotations and transport requests differ, for the pages that show either. */
export interface Paper<Head extends Row, Line extends Row> {
  title: string
  /** What the lists call a record when they refuse something. */
  noun: string
  /** The field that holds its number. */
  key: keyof Head & keyof Line & string
  /** The pages of the table; the editors of the cards have a 2 after these names. */
  pages: Record<'add' | 'edit' | 'view' | 'cardView' | 'lines' | 'addLine' | 'editLine', string>
  actions: Record<'list' | 'read' | 'insert' | 'update' | 'remove' | 'audit' | 'lines' | 'readLine', string>
  list: {
    /** Whom the lists search by name. */
    search: { name: keyof Head & string; label: string }
    /** Which name the table asks with when it loads again: the one that stands in its field, or none. */
    reloads: { asksAnew: ['name'] } | { asksOnce: ['name'] }
    details: (row: Head) => [string, unknown][]
    columns: Column<Head>[]
    /** What the table's link to the lines says. */
    link: string
    deletion: Pick<RowAction<Head>, 'needs' | 'question'>
    audit: Pick<RowAction<Head>, 'question' | 'refuse'>
    more?: RowAction<Head>[]
  }
  head: {
    editTitle: string
    /** For the editors of the `cards`, or of the table. */
    fields: (cards: boolean, stored?: Partial<Head>) => FormField<Head>[]
    /** What the table's editors send, and what they write over a stored head. */
    inserted: (keyof Head & string)[]
    updated: (keyof Head & string)[]
    renewed?: () => Partial<Head>
    /** The field without which the cards' editor saves no new head, and what 提交 and 添加物料单 then say. */
    partner: { name: keyof Head & string; submit: string; addLine: string }
  }
  lines: {
    title: string
    search: { name: keyof Line & string; label: string }
    columns: Column<Line>[]
    /** How the tab of `HeadAndLines` shows them. */
    tab: (edit: boolean) => {
      linesTab?: string
      heading?: string
      longLabels?: boolean
      lineTitle: (line: Line) => unknown
      lineNote?: (line: Line) => unknown
      details: InfoField<Line>[]
    }
    /** Tells the number of the next line, where the table's form shows it. */
    nextNumber?: string
    /** Asked by the table before `remove`. */
    question: string
    remove: (lines: Line[]) => Promise<Reply>
  }
}

/** For the pages that show either kind. */
export type Either = Paper<any, any>

/** Only what has not been handed in can be changed: why a row cannot, with `ending` after the reason. */
export const locked =
  ({ noun }: Pick<Either, 'noun'>, ending = '') =>
  (row: Audited) => {
    const reason = { 已审批: '已审核完成', 审批中: '已经在审批中', 未审批: '' }[auditState(row)]
    return reason && `该${noun}${reason}${ending}`
  }

export const useLines = <Line extends Row>(
  { actions, key }: Paper<any, Line>,
  number: () => string | undefined,
  options?: Options,
) => useLinesOf(number, (one) => main.read<Line>(actions.lines, { [key]: one }, { waiting: false, ...options }))

/** A head, new or `stored`, as the editors of the `cards` or of the table show and save it. */
export function useHead({ key, actions, head, title }: Either, cards: boolean, stored?: Row) {
  const form = useForm(head.fields(cards, stored), stored)
  Object.assign(form.values, { empNo: session.username }, !cards && head.renewed?.())
  form.saved()
  const sent = (known: boolean) => form.sent(cards ? undefined : known ? head.updated : head.inserted)
  return {
    form,
    title: stored ? head.editTitle : `添加${title}`,
    ...useHeadSaving({ form, key, stored, actions, sent }),
  }
}
