import { changeByGet, type Reply, type Row } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import { fire, useWindow } from '@/phone/windows'
import type { Form } from '../fields/form'
import { noLines } from './papers'
import { useList } from './record'

// What the editors of contracts, quotations and transport requests do with a head and its lines.

/** However the page is left, its opener loads again: what was done here alters what it says of the paper. */
export function useReloadsOpener() {
  const { opener, beforeBack } = useWindow()
  beforeBack(() => fire(opener, 'restInfoDateEvent'))
}

/** The lines of a paper, once it has a number; they load again when a page above says that they have changed. */
export function useLinesOf<T>(number: () => string | undefined, load: (number: string) => Promise<Reply<T>>) {
  const lines = useList<T>(async () => (number()?.trim() ? load(number()!) : noLines))
  useWindow().on('restInfoDateEvent', lines.reload)
  return lines
}

interface Saving {
  form: Form
  /** The field that holds the number, which the server gives. */
  key: string
  stored?: Row
  actions: Record<'insert' | 'update', string>
  /** The fields as they travel, for a head that the server knows or a new one. */
  sent: (known: boolean) => Row
  /** Whether the server has the head as its lines need it; without it a number is enough. */
  takesLines?: () => boolean
}

/** Saves a head: one that has its number is changed, never inserted a second time. */
export function useHeadSaving({ form, key, stored, actions, sent, takesLines }: Saving) {
  const { finish } = useWindow()
  const success = stored ? '修改成功' : '添加成功'
  const number = () => form.values[key] ?? ''
  const ready = takesLines ?? (() => !!number())

  async function save() {
    const known = !!stored || !!number()
    const reply = await changeByGet(known ? actions.update : actions.insert, sent(known))
    if (reply.ok && !known) form.values[key] = reply.returnMessage
    return reply.ok
  }
  /** Saves the head, if need be, before it gets a line; false where that cannot be. */
  async function saveForLine(how = save) {
    if (ready()) return true
    if (!(await how())) return false
    if (ready()) toast(success)
    // Saved, but its number was not told: it is found in the list, and the next tap would insert it again.
    else await finish(success)
    return ready()
  }
  return { number, save, saveForLine, success }
}
