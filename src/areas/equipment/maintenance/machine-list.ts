import { reactive, ref } from 'vue'
import type { Reply } from '@/core/backends'
import { type PageFields, usePaging } from '@/ui/lists/paging'

interface Options {
  firstTab?: number
  /** Nothing is asked without a number. */
  needsMachine?: boolean
  /** Tells that the user's query found nothing. */
  none?: () => unknown
}

/**
 * A list under a `MachineLine` and, maybe, tabs. Rows of another machine or tab go at once; asked for the same again,
 * it keeps its rows until new ones come.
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
    const asBefore = number === machineId.value && value === tab.value
    machineId.value = number
    tab.value = value
    if (!number && needsMachine) return
    await (asBefore ? pages.refresh() : pages.restart())
    if (pages.state === 'done' && !pages.rows.length) none?.()
  }
  return reactive({
    typed,
    /** The machine whose rows are shown; empty for all. */
    machineId,
    tab,
    pages,
    ask: (number: string) => query(number, tab.value),
    // The rows are always those of the number that stands above them.
    showTab: (value: number) => query(typed.value.trim(), value),
  })
}
