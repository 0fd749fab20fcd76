/** One step of a document's approval, as the servers send it. */
export interface HistoryRow {
  EMP_NO?: string
  EMP_NAME?: string
  DEPT_NAME?: string
  AUDIT_DATE?: string
  /** Y agreed, F not agreed, N waiting. */
  AUDIT_ID?: string
  AUDIT_NOTE?: string
  /** A text of the page's own instead of the usual one. */
  text?: string
}

/** A line of the field list that a server sends with a record. */
export interface FieldDescriptor {
  name: string
  /** The name of the record's field; with `isedit` "F" the HTML to show. */
  field: string
  isedit?: string
}

/**
 * For the option `live` of a record with approvals: colleagues who have signed meanwhile keep nobody from his own decision.
 * `isTheirs` names the steps in `list` that may have changed; all else on the record must be as it was.
 */
export const besidesSteps =
  <List extends string, Step>(list: List, isTheirs: (step: Step) => boolean) =>
  <T extends { [key in List]?: Step[] }>(now: T, before: T) => {
    const rest = (record: T) => JSON.stringify({ ...record, [list]: record[list]?.filter((step) => !isTheirs(step)) })
    return rest(now) === rest(before) && 'same'
  }
