/** A push message that the employee has received. */
export interface Message {
  id: string
  /** Id of the record that it is about; for a missed shift, the asset number and, after a comma, 1 for a hand-over. */
  objId: string
  msgTitle?: string
  msgContent?: string
  createDate?: string
  /** 1 unread. */
  status?: number | string
}

/** How many messages of a type are unread. */
export interface Unread {
  type: number | string
  countMessage: number | string
}

/** A notice on the board. */
export interface Notice {
  id: string
  title?: string
  createTime?: string
  /** HTML; only in a single notice, not in the list. */
  content?: string
}
