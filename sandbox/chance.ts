/**
 * A pseudo-random number from 0 to 1, always the same for the same words, so that reports do not change at every
 * request.
 */
export function chance(...words: unknown[]) {
  let hash = 2166136261
  for (const letter of words.join('|')) hash = Math.imul(hash ^ letter.codePointAt(0)!, 16777619)
  hash = Math.imul(hash ^ (hash >>> 15), 2246822519)
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 32
}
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
