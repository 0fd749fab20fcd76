import type { Cell } from '../company'

export const cell = (text: string, url: string, group = '客户与项目'): Cell => ({
  id: url,
  text,
  url,
  group,
  roles: ['sales', 'manager'],
})

/** The named fields that were sent; a save keeps the values of the others. */
export const taken = (names: string[], sent: Record<string, string>) =>
  Object.fromEntries(names.filter((name) => name in sent).map((name) => [name, sent[name]!]))

export const has = (text: unknown, typed = '') => String(text ?? '').includes(typed.trim())
