/** One step of a document's approval, as the servers send it. */
export interface HistoryRow {
  EMP_NO?: string
  EMP_NAME?: string
  DEPT_NAME?: string
  AUDIT_DATE?: string
  /** Y agreed, F not agreed, N waiting. */
  AUDIT_ID?: string
  AUDIT_NOTE?: string
  /** What the page itself says about the step, in place of the usual text. */
  text?: string
}

/** A line of the field list that a server sends with a record. */
export interface FieldDescriptor {
  name: string
  /** The record's field that holds the value, or with `isedit` "F" the markup to show. */
  field: string
  isedit?: string
}
