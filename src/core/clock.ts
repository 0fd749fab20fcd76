import dayjs from 'dayjs'

// Dates in the servers' format, such as "2026-03-01 08:30:00".
export const day = (date: dayjs.ConfigType = new Date()) => dayjs(date).format('YYYY-MM-DD')
export const month = (date: dayjs.ConfigType = new Date()) => dayjs(date).format('YYYY-MM')
export const dayTime = (date: dayjs.ConfigType = new Date()) => dayjs(date).format('YYYY-MM-DD HH:mm:ss')
/** The day so many days from today; negative for the past. */
export const dayFromNow = (days: number) => day(dayjs().add(days, 'day'))
export const firstOfMonth = (months = 0) => day(dayjs().add(months, 'month').startOf('month'))
/** Pads a number to two digits. */
export const ultZeroize = (value: number | string) => String(value).padStart(2, '0')
