import { reactive, ref, shallowRef, watch } from 'vue'
import type { Reply, Row } from '@/core/backends'
import { toText } from '@/core/values'

export interface Choice {
  text: string
  value: string
  /** Tells choices of the same text apart, such as two people by their companies: a quiet line under it. */
  note?: string
  /** The field takes it where no choice is made. */
  preselected?: boolean
}

/**
 * A pick list that the server fills, for `ChoiceField`. `value` and `text` name the fields of its rows;
 * `text` can also make its words of several, and a note under them.
 * A list that belongs to another choice names it in `of`: it is asked for when that choice is made and anew when
 * it changes, an answer for an earlier choice is dropped, and the field starts over: without a choice, or with the
 * row that is `preselected`. With 'opening' in its place, the list is asked for each time the field is tapped.
 */
export function useChoices<T extends Row = Row>(
  load: (of: string) => Promise<Reply<any, any>>,
  value: string,
  text: string | ((row: T) => string | Pick<Choice, 'text' | 'note'>),
  of?: (() => string | undefined) | 'opening',
  preselected?: (row: T) => boolean,
) {
  const rows = shallowRef<Choice[]>([])
  const state = ref<'loading' | 'failed' | 'known'>('known')
  /** The choice that the list belongs to. */
  const owner = ref('')
  const opening = of === 'opening'
  const chosen = opening ? undefined : of
  let question = 0
  let asking: Promise<void>
  function toChoice(row: T): Choice {
    const shown = typeof text === 'string' ? row[text] : text(row)
    return {
      ...(typeof shown === 'object' ? { ...shown, text: toText(shown?.text) } : { text: toText(shown) }),
      value: toText(row[value]),
      ...(preselected?.(row) && { preselected: true }),
    }
  }

  async function ask() {
    const own = ++question
    const now = toText(chosen?.())
    if (now !== owner.value) rows.value = []
    owner.value = now
    if (chosen && !now) return void (state.value = 'known')
    state.value = 'loading'
    let found: Choice[] | undefined
    try {
      const reply = await load(now)
      if (reply.ok) found = (reply.beans ?? []).map(toChoice)
    } catch (error) {
      console.error(error)
    }
    if (own !== question) return
    state.value = found ? 'known' : 'failed'
    if (found) rows.value = found
  }
  const reload = () => (asking = ask())
  if (chosen) watch(() => toText(chosen()), reload, { immediate: true })
  else if (!opening) void reload()

  /** Waits until the list has come, or has failed. */
  const settled = () => asking
  return reactive({ rows, state, owner, opening, reload, settled })
}
export type Choices = ReturnType<typeof useChoices>
