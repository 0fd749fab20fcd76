import type { Reply, Row } from '@/core/backends'
import { confirm, toast } from '@/phone/dialogs'

/**
 * An action for the ticked rows of a list (`RowActions`, `TableList`), or for a card (`CardList`).
 *
 *     { text: '添加', run: () => open('service/add-contract') },
 *     { text: '编辑', needs: 'one', refuse: (row) => row.audited && '已审核', run: ([row]) => edit(row) },
 *     { text: '删除', needs: 'some', question: '确认删除', send: (rows) => main.change(…), success: '删除成功' },
 */
export interface RowAction<T = Row> {
  text: string
  /** Needs exactly one ticked row, or at least one. */
  needs?: 'one' | 'some'
  /** The toast if these are not ticked; by default "请选择一条信息". */
  missing?: string
  /** Returns why the action is not possible for a row; called for every ticked row. */
  refuse?: (row: T) => string | false | undefined
  /** Asks for confirmation, with the title 确认信息 or `title`, and the buttons 取消 and 确定 or `buttons`. */
  question?: string | ((rows: T[]) => string)
  title?: string
  buttons?: string[]
  /** For actions that open a page or a sheet. */
  run?: (rows: [T, ...T[]]) => unknown
  /** For actions that change something: afterwards the toast `success` is shown and the list reloads. */
  send?: (rows: [T, ...T[]]) => Promise<Reply<any, any>>
  success?: string
  /** Highlights the main action. */
  primary?: boolean
}

/** Runs an action with its checks, question and request. Returns whether something was changed. */
export async function runAction<T>(action: Omit<RowAction<T>, 'text'>, rows: T[]) {
  const {
    needs,
    missing = '请选择一条信息',
    refuse,
    question,
    title = '确认信息',
    buttons,
    run,
    send,
    success,
  } = action
  const unfit = needs && (!rows.length || (needs === 'one' && rows.length > 1))
  const refusal = unfit ? missing : refuse && rows.map(refuse).find(Boolean)
  toast(refusal)
  const asked = typeof question === 'function' ? question(rows) : question
  if (refusal || (asked && !(await confirm(asked, { title, buttons })))) return false
  await run?.(rows as [T])
  const reply = await send?.(rows as [T])
  if (reply?.ok) toast(success)
  return !!reply?.ok
}

/** A question that names the rows it is about. */
export const naming =
  <T>(question: string, name: (row: T) => string) =>
  (rows: T[]) =>
    [question, ...rows.map(name)].join('\n')

/** One field of several rows, in the servers' notation: "1,2". */
export const joined = <T>(rows: T[], field: keyof T) => rows.map((row) => row[field]).join()
