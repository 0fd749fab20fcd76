import { changeByGet, type Reply, type Row } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import { fire, useWindow } from '@/phone/windows'
import type { Form } from '../fields/form'
import { noLines } from './sales-documents'
import { useList } from './record'

// Shared by the editors of contracts, quotations and transport requests, which consist of a head and lines.

/** Reloads the page that opened this one, whenever this one is left. */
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

interface Saving {
  form: Form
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
export function useHeadSaving({ form, key, stored, actions, toSend, takesLines }: Saving) {
  const { finish } = useWindow()
  const success = stored ? '修改成功' : '添加成功'
  const number = () => form.values[key] ?? ''
  const ready = takesLines ?? (() => !!number())

  async function save() {
    const known = !!stored || !!number()
    const reply = await changeByGet(known ? actions.update : actions.insert, toSend(known))
    if (reply.ok && !known) form.values[key] = reply.returnMessage
    return reply.ok
  }
  /** Saves the head if necessary, before a line is added; false if no line can be added. */
  async function saveForLine(how = save) {
    if (ready()) return true
    if (!(await how())) return false
    if (ready()) toast(success)
    // The server has saved the head, but did not return its number: another save would insert it again, so the user has
    // to open it from the list.
    else await finish(success)
    return ready()
  }
  return { number, save, saveForLine, success }
}
