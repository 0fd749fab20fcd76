import { ref, shallowRef } from 'vue'
import { main, newest, type Reply, type Row } from '@/core/backends'
import type { Choice } from '@/ui/choices'

const all = { text: '全部', value: '%' }

/** The rows of a kitting detail, narrowed by a choice that the server lists; another choice asks anew. */
export function useKitting(
  list: { action: string; value: string; text: string },
  load: (chosen: string, options: { waiting: boolean; timeout: number }) => Promise<Reply>,
) {
  const choices = ref<Choice[]>([])
  const chosen = ref('')
  const rows = shallowRef<Row[]>([])
  const latest = newest()

  async function query(waiting = false) {
    const reply = await latest(load(chosen.value, { waiting, timeout: 150_000 }))
    if (reply?.ok) rows.value = reply.beans ?? []
  }
  async function start() {
    const reply = await main.get(list.action, {}, { timeout: 150_000 })
    if (reply.ok) {
      const found = (reply.beans ?? []).map((row) => ({ text: String(row[list.text]), value: String(row[list.value]) }))
      choices.value = [all, ...found]
      chosen.value = all.value
    }
    await query(true)
  }
  void start()
  return { choices, chosen, rows, query: () => query() }
}
