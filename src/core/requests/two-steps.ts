import { getCurrentScope, onScopeDispose } from 'vue'
import { currentWindow } from '@/phone/owner'

type Step = () => Promise<{ ok: boolean; lost?: boolean; unsent?: boolean }>

/** The same text for the same fields and files. */
const textOf = (content: unknown) =>
  JSON.stringify(content, (_, value) => (value instanceof File ? [value.name, value.size, value.lastModified] : value))

/**
 * A save of two requests, such as a record and then its lines. If the second one fails, the next save repeats only
 * that, unless `content` has changed. Until it succeeds, a user who leaves the page is asked: `loss` says what would be
 * missing, and `isLeft` whether anything would.
 *
 *     const steps = useTwoSteps('明细还没有保存，离开后需要重新填写', () => lines.value.length > 0)
 *     if (!(await steps.first(fields, () => main.change('notes/insert', fields)))) return
 *     if (await steps.second(() => main.change('notes/insertLines', lines.value))) await finish('提交成功')
 */
export function useTwoSteps(loss = '', isLeft = () => true) {
  const window = currentWindow()
  /** Whether the server may have received the first request, but not the second. */
  let half = false
  /** What the server has received with the first request. */
  let saved: string | undefined

  const missing = () => half && isLeft() && loss
  window?.losses.add(missing)
  if (getCurrentScope()) onScopeDispose(() => window?.losses.delete(missing))

  return {
    async first(content: unknown, send: Step) {
      const text = textOf(content)
      if (text === saved) return true
      const { ok, lost, unsent } = await send()
      if (ok || (lost && !unsent)) {
        half = true
        // After a lost answer, the server may have this or what it had before.
        saved = ok ? text : undefined
      }
      return ok
    },
    async second(send: Step) {
      const { ok } = await send()
      if (ok) {
        half = false
        saved = undefined
      }
      return ok
    },
  }
}
