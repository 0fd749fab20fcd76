import { reactive, ref, shallowRef, watch } from 'vue'
import type { Reply, Row } from '@/core/backends'
import { toast } from '@/phone/dialogs'

/**
 * Somebody found by the number typed into a `PersonField`. He belongs to that number: another one forgets him, and
 * an answer for an earlier one is dropped. `of` takes him out of a reply, and tells the user when it holds nobody.
 */
export function usePerson<T = Row>(
  lookUp: (number: string) => Promise<Reply<any, any>>,
  of: (reply: Reply<any, any>) => T | undefined | void,
  missing = '请输入员工号',
) {
  const number = ref('')
  const found = shallowRef<T>()
  let question = 0
  function forget() {
    found.value = undefined
    return ++question
  }
  watch(() => number.value.trim(), forget, { flush: 'sync' })

  async function find() {
    if (!number.value.trim()) return toast(missing)
    const own = forget()
    const reply = await lookUp(number.value.trim())
    if (own === question && reply.ok) found.value = of(reply) ?? undefined
  }
  return reactive({ number, found, find })
}
export interface Person {
  number: string
  found?: Row
  find: () => unknown
}
