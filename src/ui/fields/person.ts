import { reactive, ref, shallowRef, watch } from 'vue'
import { networkFailure, type Reply, type Row } from '@/core/backends'
import { useFreshness } from '@/core/requests/freshness'
import { toast } from '@/phone/dialogs'
import { currentWindow, type Manner } from '@/phone/owner'

interface Options<T> {
  /** The toast for 查询 without a number. */
  missing?: string
  /**
   * Searches without 查询: while typing, if the number has a length in this range (without blanks), or when the user
   * leaves the field. `lookUp` must then use the options `quietly`.
   */
  asks?: 'leaving' | [from: number, to: number]
  /** Returns the number in the server's notation, which replaces the typed one. */
  numberOf?: (person: T) => string
  /** Shows a refusal, by default as a toast. Not called for a number that was changed meanwhile. */
  refused?: (reply: Reply) => unknown
}

/** Request options for a search without 查询: no dialog interrupts the typing. */
export const quietly = { waiting: false, refusal: false, failure: false } as const

/**
 * Finds a person by the number typed into a `PersonField`. When the number changes, the person is removed, and an
 * answer for the old number is ignored. `of` reads the person from the reply, and tells the user if there is none.
 *
 *     const resident = usePerson(
 *       (userCode) => main.read<Resident>('dormitory/getEmpInfo', { userCode }, quietly),
 *       ({ bean }) => bean,
 *       { asks: [2, 6] },
 *     )
 */
export function usePerson<T = Row>(
  /** `typed` is the number as it was typed, with blanks. */
  lookUp: (number: string, typed: string) => Promise<Reply<any, any>>,
  of: (reply: Reply<any, any>) => T | undefined | void,
  { missing = '请输入员工号', asks, numberOf, refused = ({ returnMessage }) => toast(returnMessage) }: Options<T> = {},
) {
  const number = ref('')
  const found = shallowRef<T>()
  const state = ref<'idle' | 'asking' | 'failed'>('idle')
  let latest = 0
  let adopting = false
  const page = currentWindow()
  const freshness = useFreshness(again)
  const typed = () => number.value.replace(/\s/g, '')

  function forget() {
    found.value = undefined
    state.value = 'idle'
    return ++latest
  }
  function ask() {
    const own = forget()
    state.value = 'asking'
    freshness.forget()
    return freshness.read(
      () => freshness.step(() => lookUp(typed(), number.value), true),
      (reply) => {
        if (own !== latest || page?.closed) return
        state.value = !reply || reply.lost ? 'failed' : 'idle'
        const person = reply?.ok ? of(reply) : undefined
        // `of` may have cleared the field.
        if (own === latest) show(person, reply)
        return 'same'
      },
    )
  }
  function show(person: T | undefined | void, reply?: Reply<any, any>) {
    const written = person && numberOf?.(person)
    if (written) {
      adopting = true
      number.value = written
      adopting = false
    }
    found.value = person ?? undefined
    if (!asks) return
    if (!reply || reply.lost) toast(networkFailure)
    else if (!reply.ok) void refused(reply)
  }
  /**
   * Loads the person again after a change whose outcome is unknown. If nothing has changed, all that was entered stays.
   */
  function again(manner: Manner) {
    const own = latest
    const before = found.value
    return freshness.read(
      () => (before ? lookUp(typed(), number.value) : undefined),
      (reply) => {
        if (!before || own !== latest) return
        if (!reply || reply.lost) return 'failed'
        const person = reply.ok ? of(reply) : undefined
        if (JSON.stringify(person) === JSON.stringify(before)) return 'same'
        show(person, reply)
        return 'changed'
      },
      manner,
    )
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

  function find() {
    if (!typed()) return toast(missing)
    // The person was found while typing: Enter must not replace what was entered since.
    if (!asks || !found.value) return ask()
  }
  /** To be called when the user leaves the field. */
  const left = () => void (asks === 'leaving' && typed() && !found.value && state.value !== 'asking' && ask())
  return reactive({ number, found, state, find, left, button: !asks })
}
export interface Person {
  number: string
  found?: Row
  state: 'idle' | 'asking' | 'failed'
  find: () => unknown
  left: () => void
  /** Whether there is a button 查询. */
  readonly button: boolean
}
