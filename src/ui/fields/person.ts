import { reactive, ref, shallowRef, watch } from 'vue'
import { networkFailure, type Reply, type Row } from '@/core/backends'
import { toast } from '@/phone/dialogs'

interface Options<T> {
  /** What 查询 says without a number. */
  missing?: string
  /**
   * Asks without 查询: while one types, at each text of so many characters (blanks do not count), or when the user
   * leaves the field. `lookUp` must then ask with `quietly`.
   */
  asks?: 'leaving' | [from: number, to: number]
  /** The number as the server writes it; it takes the place of the typed one. */
  numberOf?: (person: T) => string
  /** Shows a refusal, if not as a toast. Only that of the number on show is told. */
  refused?: (reply: Reply) => unknown
}

/** How a look-up asks that comes without 查询: nothing stops the typing, and only the newest answer is told. */
export const quietly = { waiting: false, refusal: false, failure: false } as const

/**
 * Somebody found by the number typed into a `PersonField`. He belongs to that number: another one forgets him, and
 * an answer for an earlier one is dropped. `of` takes him out of a reply, and tells the user when it holds nobody.
 *
 *     const resident = usePerson(
 *       (userCode) => main.read<Resident>('dormitory/getEmpInfo', { userCode }, quietly),
 *       ({ bean }) => bean,
 *       { asks: [2, 6] },
 *     )
 */
export function usePerson<T = Row>(
  /** `typed` is the number with the blanks that stand in the field. */
  lookUp: (number: string, typed: string) => Promise<Reply<any, any>>,
  of: (reply: Reply<any, any>) => T | undefined | void,
  { missing = '请输入员工号', asks, numberOf, refused = ({ returnMessage }) => toast(returnMessage) }: Options<T> = {},
) {
  const number = ref('')
  const found = shallowRef<T>()
  const state = ref<'idle' | 'asking' | 'failed'>('idle')
  let question = 0
  let adopting = false
  const typed = () => number.value.replace(/\s/g, '')

  function forget() {
    found.value = undefined
    state.value = 'idle'
    return ++question
  }
  async function ask() {
    const own = forget()
    state.value = 'asking'
    const reply = await lookUp(typed(), number.value)
    if (own !== question) return
    state.value = reply.lost ? 'failed' : 'idle'
    const person = reply.ok ? (of(reply) ?? undefined) : undefined
    // `of` may have emptied the field.
    if (own !== question) return
    const written = person && numberOf?.(person)
    if (written) {
      adopting = true
      number.value = written
      adopting = false
    }
    found.value = person
    if (asks && reply.lost) toast(networkFailure)
    else if (asks && !reply.ok) void refused(reply)
  }
  watch(
    typed,
    (now) => {
      if (adopting) return
      forget()
      if (Array.isArray(asks) && now.length >= asks[0] && now.length <= asks[1]) void ask()
    },
    { flush: 'sync' },
  )

  const find = () => (typed() ? ask() : void toast(missing))
  /** The user has left the field. */
  const left = () => void (asks === 'leaving' && typed() && !found.value && state.value !== 'asking' && ask())
  return reactive({ number, found, state, find, left, button: !asks })
}
export interface Person {
  number: string
  found?: Row
  state: 'idle' | 'asking' | 'failed'
  find: () => unknown
  left: () => void
  /** 查询 stands beside the number. */
  readonly button: boolean
}
