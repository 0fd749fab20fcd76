import dayjs, { type ConfigType, type Dayjs } from 'dayjs'

/** The company's time, which the date's local fields show: the phone may be in another time zone. */
export function now(): Dayjs {
  const date = new Date()
  date.setMinutes(date.getMinutes() + date.getTimezoneOffset() + 8 * 60)
  return dayjs(date)
}

// Dates in the servers' format, such as "2026-03-01 08:30:00".
export const day = (date: ConfigType = now()) => dayjs(date).format('YYYY-MM-DD')
export const month = (date: ConfigType = now()) => dayjs(date).format('YYYY-MM')
export const dayTime = (date: ConfigType = now()) => dayjs(date).format('YYYY-MM-DD HH:mm:ss')
/** The day so many days from today; negative for the past. For the phone's own calendar, `today` is `dayjs()`. */
export const dayFromNow = (days: number, today = now()) => day(today.add(days, 'day'))
export const firstOfMonth = (months = 0, today = now()) => day(today.add(months, 'month').startOf('month'))
