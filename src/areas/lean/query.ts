import { main, notRefused, type Row } from '@/core/backends'
import { now } from '@/core/clock'
import { usePaging } from '@/ui/lists/paging'
import { patient } from './lookups'

/**
 * The rows of a statistic. All its pages are asked for with the filter of the last 查询; the server owes no code. With
 * `hidden` they load in a tab that is not on show: until 查询 is pressed, the page is not kept waiting for them.
 */
export function useQuery<T = Row>(action: string, filter: () => object, { start = false, hidden = false } = {}) {
  let asked = filter()
  let covers = !hidden
  const pages = usePaging<T>(
    (page) =>
      main.read(
        action,
        { ...asked, ...page },
        { ...patient, waiting: covers && page.pageNumber === 1, success: notRefused },
      ),
    { start },
  )
  function query() {
    asked = filter()
    covers = true
    return pages.query()
  }
  /** For another tab, whose rows have nothing to do with those on show. */
  function restart() {
    asked = filter()
    return pages.restart()
  }
  return { pages, query, restart }
}

/** The first day of a month as some statistics write it: "2026-4-01". */
export const firstDay = (months = 0) => now().add(months, 'month').format('YYYY-M-[01]')
