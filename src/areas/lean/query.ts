import { main, notRefused, type Row } from '@/core/backends'
import { now } from '@/core/clock'
import { usePaging } from '@/ui/lists/paging'
import { slow } from './lookups'

/** The rows of a statistic, whose replies may have no code. */
export const useQuery = <T = Row>(action: string, filter: () => object, { start = false, waiting = true } = {}) =>
  usePaging((page, applied) => main.read<T>(action, { ...applied, ...page }, { ...slow, success: notRefused }), {
    filter,
    start,
    waiting,
  })

/** The first day of a month in the notation of some statistics: "2026-4-01". */
export const firstDay = (months = 0) => now().add(months, 'month').format('YYYY-M-[01]')
