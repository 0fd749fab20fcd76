import { reactive, ref } from 'vue'
import type { Reply } from '@/core/backends'
import { type PageFields, usePaging } from '@/ui/lists/paging'

interface Options {
  firstTab?: number
  /** Nothing is loaded until a number is entered. */
  needsMachine?: boolean
  /** Called when a query finds nothing. */
  none?: () => unknown
}

/**
 * A list filtered by a `MachineLine` and, if there are any, by tabs. Another machine or tab clears the rows at once;
 * the same query keeps them until the answer arrives.
 */
export function useMachineList<T>(
  load: (page: PageFields, machineId: string, tab: number) => Promise<Reply<T, any>>,
  { firstTab = 0, needsMachine = false, none }: Options = {},
) {
  const typed = ref('')
  const machineId = ref('')
  const tab = ref(firstTab)
  const pages = usePaging<T>((page) => load(page, machineId.value, tab.value), { start: !needsMachine })

  async function query(number: string, value: number) {
    const unchanged = number === machineId.value && value === tab.value
    machineId.value = number
    tab.value = value
    if (!number && needsMachine) return
    await (unchanged ? pages.refresh() : pages.restart())
    if (pages.state === 'done' && !pages.rows.length) none?.()
  }
  return reactive({
    typed,
    /** The machine whose rows are shown; empty for all. */
    machineId,
    tab,
    pages,
    find: (number: string) => query(number, tab.value),
    // Uses the number in the field, even if it has not been searched for yet.
    showTab: (value: number) => query(typed.value.trim(), value),
  })
}
