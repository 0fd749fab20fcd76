import { type Company, refuse, type Row } from './company'

/** What a form leaves out stays as it is. */
export const only = <Name extends string>(names: readonly Name[], fields: Row) =>
  Object.fromEntries(names.filter((name) => name in fields).map((name) => [name, fields[name]])) as {
    [name in Name]?: any
  }

/** Why the one who acts may not do a thing with a paper. */
export type Rule<T> = (paper: T) => string | false

/** Actions on papers that the phone names by their number, in the field `key`; `unknown` refuses any other number. */
export function byNumber<T>({ main }: Company, key: string, find: (no: string) => T | undefined, unknown: string) {
  /** Does something with the papers of these numbers: with all of them, or with none. */
  function withAll(numbers: string | undefined, rule: Rule<T>, act: (...found: T[]) => unknown) {
    const found = (numbers ?? '').split(',').map(find)
    const refusal = found.map((one) => (one ? rule(one) : unknown)).find(Boolean)
    return refusal ? refuse(refusal) : act(...(found as T[]))
  }
  const about = (action: string, rule: Rule<T>, act: (paper: T, fields: Record<string, string>) => unknown) =>
    main(action, (fields) => withAll(fields[key], rule, (paper) => act(paper, fields)))
  return { withAll, about }
}
