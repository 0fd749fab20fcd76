import { reactive, ref, shallowRef, watch } from 'vue'
import type { Reply, Row } from '@/core/backends'
import { toText } from '@/core/values'

export interface Choice {
  text: string
  value: string
  /** A second line that tells choices with the same text apart, such as a person's company. */
  note?: string
  /** The field starts with this choice. */
  preselected?: boolean
}

/**
 * Choices from the server, for `ChoiceField`. `value` and `text` name the fields of its rows; `text` can also be a
 * function. If the list depends on another choice, `of` returns that: the list is loaded when it changes, and the field
 * starts over, empty or with the `preselected` row. With 'opening', the list is loaded whenever the field is tapped.
 */
export function useChoices<T extends Row = Row>(
  load: (of: string) => Promise<Reply<T, any>>,
  value: keyof NoInfer<T> & string,
  text: (keyof NoInfer<T> & string) | ((row: T) => string | Pick<Choice, 'text' | 'note'>),
  of?: (() => string | undefined) | 'opening',
  preselected?: (row: T) => boolean,
) {
  const rows = shallowRef<Choice[]>([])
  const state = ref<'loading' | 'failed' | 'known'>('known')
  /** The other choice that the list depends on. */
  const owner = ref('')
  const opening = of === 'opening'
  const chosen = opening ? undefined : of
  let latest = 0
  let asking: Promise<void>
  function toChoice(row: T): Choice {
    const shown: string | Pick<Choice, 'text' | 'note'> = typeof text === 'string' ? row[text] : text(row)
    return {
      ...(typeof shown === 'object' ? { ...shown, text: toText(shown?.text) } : { text: toText(shown) }),
      value: toText(row[value]),
      ...(preselected?.(row) && { preselected: true }),
    }
  }

  async function ask() {
    const own = ++latest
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
    if (own !== latest) return
    state.value = found ? 'known' : 'failed'
    if (found) rows.value = found
  }
  const reload = () => (asking = ask())
  if (chosen) watch(() => toText(chosen()), reload, { immediate: true })
  else if (!opening) void reload()

  /** Resolves when the list has loaded, or has failed to. */
  const settled = () => asking
  return reactive({ rows, state, owner, opening, reload, settled })
}
export type Choices = ReturnType<typeof useChoices>
