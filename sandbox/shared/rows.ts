// What the servers do with rows: filter, cut into pages and add up.

/** Parses a list such as 'A','B'; undefined means all. */
export const quotedList = (value = '') =>
  value && value !== '%' ? value.split(',').map((one) => one.slice(1, -1)) : undefined

/** The rows of one page. */
export const cutPage = <T>(rows: T[], { pageNumber = '1', limit = '10' }: Record<string, string>) =>
  rows.slice((+pageNumber - 1) * +limit, +pageNumber * +limit)

/** Matches like SQL's LIKE: "%" stands for any text. */
export function like(pattern = '', value = '') {
  const [start = '', ...rest] = pattern.split('%')
  if (!rest.length) return value === pattern
  const end = rest.pop()!
  let at = start.length
  for (const part of rest) {
    at = value.indexOf(part, at)
    if (at < 0) return false
    at += part.length
  }
  return value.startsWith(start) && value.length - at >= end.length && value.endsWith(end)
}

/** Computes a value at the first call, so that the sandbox starts faster. */
export function lazy<T>(make: () => T) {
  let made: T | undefined
  return () => (made ??= make())
}
export const sum = <T>(rows: T[], value: (row: T) => number) => rows.reduce((all, row) => all + value(row), 0)
export const money = (value: number) => value.toFixed(2)
export const rate = (part: number, whole: number) => `${whole ? ((part / whole) * 100).toFixed(2) : '0.00'}%`
