import { day, now } from '@/core/clock'
import { toText } from '@/core/values'

const parts = (date: unknown) => toText(date).split('-', 3).map(Number) as [number, number, number]

/** The date some months later; "" without a date. A month after 31 January is 2 or 3 March. */
export function monthsAfter(date: unknown, months: number) {
  const [year, month, dayOfMonth] = parts(date)
  const end = new Date(year, month - 1 + months, dayOfMonth)
  return Number.isNaN(end.getTime()) ? '' : day(end)
}
/** The number of months from this month to that of a date. */
export function monthsAhead(date: unknown) {
  const [year, month] = parts(date)
  const today = now()
  return 12 * (year - today.year()) + month - 1 - today.month()
}
