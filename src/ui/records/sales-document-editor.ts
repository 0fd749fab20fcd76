import { watch } from 'vue'
import { changeByGet, type Options, type Reply, type Row } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import { fire, useWindow } from '@/phone/windows'
import type { Form } from '../fields/form'
import { naming, runAction } from '../lists/actions'
import { type List, unlessThere, useList } from './record'
import { noLines } from './sales-documents'

// Shared by the editors of contracts, quotations and transport requests, which consist of a head and lines.

/** Reloads the cards that opened this page, whenever it is left. A table would lose its ticks. */
export function useReloadsOpener() {
  const { self, beforeBack } = useWindow()
  beforeBack(() => fire(self.opener, 'restInfoDateEvent'))
}

/** The lines of a document; none before it has a number. They reload when a line was edited on another page. */
export function useLinesOf<T>(number: () => string | undefined, load: (number: string) => Promise<Reply<T>>) {
  const lines = useList<T>(async () => (number()?.trim() ? load(number()!) : noLines))
  useWindow().on('restInfoDateEvent', lines.reload)
  return lines
}

/** Deletes a line after a question. If the answer is lost, the reloaded lines tell whether it is gone. */
export async function deleteLine<T extends Row>(
  lines: List<T>,
  line: T,
  describe: (line: T) => string,
  remove: (options: Options) => Promise<Reply>,
) {
  const earlier = unlessThere(lines, () => lines.record?.some(({ lineNo }) => lineNo === line.lineNo))
  const send = () => remove({ earlier })
  if (await runAction({ question: naming('确认删除？', describe), send, success: '删除成功' }, [line])) lines.reload()
}

/**
 * What was entered for one customer, in the fields `names`, does not stay for another one, and comes back with him: a
 * letter would name the wrong person. `what` tells the user which fields to look at.
 */
export function keepWithCustomer(values: Row, names: readonly string[], what: string) {
  let customer: string = values.customerCode
  const entered: Record<string, Row> = {}
  function change(now: string) {
    if (!now || now === customer) return
    // Before the first customer was chosen, it was entered for him.
    if (customer) {
      entered[customer] = Object.fromEntries(names.map((name) => [name, values[name]]))
      if (names.some((name) => values[name])) toast(`客户已更换，请核对${what}`)
      for (const name of names) values[name] = entered[now]?.[name] ?? ''
    }
    customer = now
  }
  // At once: what the new customer brings along is filled in next.
  watch(() => values.customerCode, change, { flush: 'sync' })
}

interface Saving {
  form: Form
  /** Head and lines are edited on the same page. */
  withLines: boolean
  /** The field with the document's number, which the server assigns. */
  key: string
  stored?: Row
  actions: Record<'insert' | 'update', string>
  /** Returns the fields to send, for a head that is `known` to the server, or a new one. */
  toSend: (known: boolean) => Row
  /** Whether lines can be added to the saved head; by default when it has a number. */
  takesLines?: () => boolean
}

/** Saves a head: inserts a new one, and updates it once it has a number. */
export function useHeadSaving({ form, withLines, key, stored, actions, toSend, takesLines }: Saving) {
  const { finish, mayLose } = useWindow()
  const success = stored ? '修改成功' : '添加成功'
  const number = () => form.values[key] ?? ''
  const ready = takesLines ?? (() => !!number())

  /** The answer to a save was lost: the server may have what was sent, also if the old values are back on the page. */
  let lost = false
  /** Why the server may have another head than the page; empty if it has this one. */
  function unsaved() {
    if (lost) return '上次提交没有收到答复，保存的基本信息可能与页面不一致'
    return form.changed ? '基本信息的修改还没有保存' : ''
  }

  form.saved()
  if (withLines) useReloadsOpener()
  // The document is in the list, with its lines if they are edited here: its head would pass for saved, too.
  mayLose(() => !!number() && (lost || (!!withLines && form.changed)) && unsaved())

  async function save() {
    const known = !!stored || !!number()
    const reply = await changeByGet(known ? actions.update : actions.insert, toSend(known))
    // Neither a refusal nor an unsent request tells what became of an earlier one.
    lost = !reply.ok && (lost || (reply.lost && !reply.unsent))
    if (!reply.ok) return false
    if (!known) form.values[key] = reply.returnMessage
    form.saved()
    return true
  }
  /** Saves the head if necessary, before a line is added; false if no line can be added. */
  async function saveForLine(how = save) {
    if (ready() && !lost) return true
    if (!(await how())) return false
    if (ready()) toast(success)
    // The server has saved the head, but did not return its number: another save would insert it again, so the user has
    // to open it from the list.
    else await finish(success)
    return ready()
  }
  return { number, unsaved, save, saveForLine, success }
}
