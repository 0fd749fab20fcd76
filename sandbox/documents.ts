import { type Company, refuse, type Row } from './company'

/** Picks these fields from a request, without those that it does not contain. */
export const only = <Name extends string>(names: readonly Name[], fields: Row) =>
  Object.fromEntries(names.filter((name) => name in fields).map((name) => [name, fields[name]])) as {
    [name in Name]?: any
  }

/** Returns why the current user may not do something with a record, or false. */
export type Rule<T> = (document: T) => string | false

/**
 * For actions on records that a request names by number in the field `key`; `unknown` is the error for other numbers.
 */
export function byNumber<T>({ main }: Company, key: string, find: (no: string) => T | undefined, unknown: string) {
  /** Runs `act` with the records of these numbers, if the rule allows it for all of them. */
  function withAll(numbers: string | undefined, rule: Rule<T>, act: (...found: T[]) => unknown) {
    const found = (numbers ?? '').split(',').map(find)
    const refusal = found.map((one) => (one ? rule(one) : unknown)).find(Boolean)
    return refusal ? refuse(refusal) : act(...(found as T[]))
  }
  const about = (action: string, rule: Rule<T>, act: (document: T, fields: Record<string, string>) => unknown) =>
    main(action, (fields) => withAll(fields[key], rule, (document) => act(document, fields)))
  return { withAll, about }
}
