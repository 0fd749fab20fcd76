import { reactive, ref, shallowRef, watch } from 'vue'
import type { Reply, Row } from '@/core/backends'

export interface Choice {
  text: string
  value: string
}

/**
 * A pick list that the server fills, for `ChoiceField`. `value` and `text` name the fields of its rows;
 * `text` can also make its words of several.
 * A list that belongs to another choice names it in `of`: it is asked for when that choice is made and anew when
 * it changes, an answer for an earlier choice is dropped, and the field lets go of what the new list does not have.
 */
export function useChoices(
  load: (of: string) => Promise<Reply<any, any>>,
  value: string,
  text: string | ((row: Row) => string),
  of?: () => string | undefined,
) {
  const rows = shallowRef<Choice[]>([])
  const state = ref<'loading' | 'failed' | 'known'>('known')
  let question = 0
  const words = typeof text === 'string' ? (row: Row) => String(row[text] ?? '') : text

  async function reload() {
    const own = ++question
    const owner = of?.() ?? ''
    if (rows.value.length) rows.value = []
    if (of && !owner) return void (state.value = 'known')
    state.value = 'loading'
    const reply = await load(owner)
    if (own !== question) return
    state.value = reply.ok ? 'known' : 'failed'
    rows.value = (reply.beans ?? []).map((row) => ({ text: words(row), value: String(row[value] ?? '') }))
  }
  if (of) watch(of, reload, { immediate: true })
  else void reload()

  return reactive({ rows, state, reload })
}
export type Choices = ReturnType<typeof useChoices>
