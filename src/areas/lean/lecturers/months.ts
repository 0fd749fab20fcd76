import { reactive } from 'vue'
import { month, now } from '@/core/clock'
import { alert } from '@/phone/dialogs'
import { useQuery } from '../query'

/** The last month with this number, such as "2026-12" for 12. */
export function lastMonthWith(number: unknown) {
  const date = now().month(Number(number) - 1)
  return month(date.isAfter(now(), 'month') ? date.subtract(1, 'year') : date)
}

/** A query for a range of months; it starts with the last month and this one. */
export function useMonths<T>(action: string, filter: () => object) {
  const range = reactive({ startMonth: month(now().subtract(1, 'month')), endMonth: month() })
  const pages = useQuery<T>(action, () => ({ ...filter(), index: 0, ...range }), { start: true })
  return {
    range,
    pages,
    query: () => (range.endMonth < range.startMonth ? alert('结束日期不能小于开始日期!') : pages.query()),
  }
}
