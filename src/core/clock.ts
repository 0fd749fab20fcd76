import dayjs from 'dayjs'

// The servers write days as "2026-03-01", months as "03" and times after a blank.
export const day = (date: dayjs.ConfigType = new Date()) => dayjs(date).format('YYYY-MM-DD')
export const month = (date: dayjs.ConfigType = new Date()) => dayjs(date).format('YYYY-MM')
export const dayTime = (date: dayjs.ConfigType = new Date()) => dayjs(date).format('YYYY-MM-DD HH:mm:ss')
/** A day so many days from today. */
export const dayFromNow = (days: number) => day(dayjs().add(days, 'day'))
export const firstOfMonth = (months = 0) => day(dayjs().add(months, 'month').startOf('month'))
/** Turns a month number into "01" to "12". */
export const ultZeroize = (value: number | string) => String(value).padStart(2, '0')
