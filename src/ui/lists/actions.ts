import type { Reply, Row } from '@/core/backends'
import { confirm, toast } from '@/phone/dialogs'

/**
 * What can be done with the ticked rows of a list (`RowActions`, `TableList`), or with one card (`CardList`).
 *
 *     { text: '添加', run: () => open('service/add-contract') },
 *     { text: '编辑', needs: 'one', refuse: (row) => row.audited && '已审核', run: ([row]) => edit(row) },
 *     { text: '删除', needs: 'some', question: '确认删除', send: (rows) => main.change(…), success: '删除成功' },
 */
export interface RowAction<T = Row> {
  text: string
  /** Exactly one row, or at least one; without it the ticks do not matter. */
  needs?: 'one' | 'some'
  /** What is said when these rows are not ticked, if not "请选择一条信息". */
  missing?: string
  /** Why the action does not go with a row; every ticked row is tested. */
  refuse?: (row: T) => string | false | undefined
  /** Asked first, under the title 确认信息 or `title`. */
  question?: string
  title?: string
  /** Opens a page or a sheet. */
  run?: (rows: [T, ...T[]]) => unknown
  /** Changes something: once the server has accepted it, `success` is told and the list loads again. */
  send?: (rows: [T, ...T[]]) => Promise<Reply<any, any>>
  success?: string
  /** The list loads again after a refusal, too. */
  reloadsRefused?: boolean
  /** The one that most people came for. */
  primary?: boolean
}

/** Takes an action through its tests, question and request; true when the list has to load again, accepted or not. */
export async function runAction<T>(action: Omit<RowAction<T>, 'text'>, rows: T[]) {
  const {
    needs,
    missing = '请选择一条信息',
    refuse,
    question,
    title = '确认信息',
    run,
    send,
    success,
    reloadsRefused,
  } = action
  const unfit = needs && (!rows.length || (needs === 'one' && rows.length > 1))
  const refusal = unfit ? missing : refuse && rows.map(refuse).find(Boolean)
  toast(refusal)
  if (refusal || (question && !(await confirm(question, { title })))) return false
  await run?.(rows as [T])
  const reply = await send?.(rows as [T])
  if (reply?.ok) toast(success)
  // A change whose answer was lost may have been made all the same.
  return !!reply && (reply.ok || reply.lost || !!reloadsRefused)
}

/** One field of several rows as the servers take it: "1,2". */
export const joined = <T>(rows: T[], field: keyof T) => rows.map((row) => row[field]).join()
