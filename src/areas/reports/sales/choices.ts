import { reactive, ref, shallowRef } from 'vue'
import { main, newest } from '@/core/backends'
import { toText } from '@/core/values'
import { type Choice, useChoices } from '@/ui/fields/choices'

/** A choice from the server: value and text. */
interface PickRow {
  code: string
  desc: string
}
const timeout = 150_000

export const usePickList = (action: string, waiting = false) =>
  useChoices(() => main.read<PickRow>(action, {}, { timeout, waiting }), 'code', 'desc')

const all = { text: '全部', value: '%' }

/**
 * A choice whose options come from the server. The first one is selected; after an error the old options stay.
 */
export function useServedChoice(action: string) {
  const choices = shallowRef<Choice[]>([all])
  const value = ref(all.value)
  const latest = newest()
  async function load(fields: { chu?: string } = {}) {
    const reply = await latest(main.read<PickRow>(action, fields, { timeout }))
    if (!reply?.ok) return
    choices.value = (reply.beans ?? []).map(({ code, desc }) => ({ text: toText(desc), value: toText(code) }))
    value.value = choices.value[0]?.value ?? ''
  }
  return reactive({ choices, value, load })
}

/** The choice of sales divisions, and of a salesperson from these. */
export function useSellers() {
  const divisions = usePickList('yingshou/getChuList')
  const salespeople = useServedChoice('yingshou/getSaleorList')
  const chu = ref('')
  return reactive({ chu, divisions, salespeople, follow: () => salespeople.load({ chu: narrow(chu.value) }) })
}
export type Sellers = ReturnType<typeof useSellers>

/** The value of a filter field; undefined if it means all. */
export const narrow = (value: string) => (value && value !== '%' ? value : undefined)
