/** A number from 0 to 1 that is always the same for the same words: figures that look grown and can be counted again. */
export function chance(...words: unknown[]) {
  let hash = 2166136261
  for (const letter of words.join('|')) hash = Math.imul(hash ^ letter.codePointAt(0)!, 16777619)
  hash = Math.imul(hash ^ (hash >>> 15), 2246822519)
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 32
}
/** A list that a field holds as 'A','B'; undefined for all. */
export const quotedList = (value = '') =>
  value && value !== '%' ? value.split(',').map((one) => one.slice(1, -1)) : undefined

/** Rows of one page, as the main back end cuts them. */
export const cutPage = <T>(rows: T[], { pageNumber = '1', limit = '10' }: Record<string, string>) =>
  rows.slice((+pageNumber - 1) * +limit, +pageNumber * +limit)

/** A filter as it is typed into a database query: "%" stands for any letters, alone or beside some. */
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
