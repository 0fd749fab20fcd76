/** A message about something that waits, as it was pushed. */
export interface Message {
  id: string
  /** The record that it is about; of a missed shift the asset number and, after a comma, 1 for a hand-over. */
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
  /** With the server's markup; only on its own page. */
  content?: string
}
