import { reactive } from 'vue'
import { month, now } from '@/core/clock'
import { alert } from '@/phone/dialogs'
import { useQuery } from '../query'

/** A month that is given by its number alone is the last one of that name: "2026-12". */
export function lastMonthCalled(number: unknown) {
  const date = now().month(Number(number) - 1)
  return month(date.isAfter(now(), 'month') ? date.subtract(1, 'year') : date)
}

/** A query over some months, the last one and this to begin with. */
export function useMonths<T>(action: string, filter: () => object) {
  const range = reactive({ startMonth: month(now().subtract(1, 'month')), endMonth: month() })
  const { pages, query } = useQuery<T>(action, () => ({ ...filter(), index: 0, ...range }), { start: true })
  return {
    range,
    pages,
    query: () => (range.endMonth < range.startMonth ? alert('结束日期不能小于开始日期!') : query()),
  }
}
