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
