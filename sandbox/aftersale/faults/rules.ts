/*
 * Holds the refusals and the role check that the after-sale handlers share, and gathers indexed
 * form fields into rows.
 */
import { type Company, refuse, type Row } from '../../company'

export const denied = refuse('您没有此操作的权限')
export const unknown = refuse('没有找到该反馈单')
/**
 * An admin passes for every role; without an actor the result is false.
 */
export const acts = ({ actor }: Company, role: string) => !!actor()?.isAdmin || !!actor()?.roles.includes(role)

/** The rows of a list that a form sends as `itemS[0][description]`. */
export function itemsOf(fields: Row) {
  const rows = new Map<string, Row>()
  for (const [key, value] of Object.entries(fields)) {
    const [, at, name] = /^itemS\[(\d+)]\[(\w+)]$/.exec(key) ?? []
    // Rows keep the order in which their index first appears, whatever its number.
    if (at) rows.set(at, { ...rows.get(at), [name!]: value })
  }
  return [...rows.values()]
}
