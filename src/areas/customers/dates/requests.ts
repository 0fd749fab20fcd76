import { changeByGet, main, type Row } from '@/core/backends'
import { session } from '@/core/session'

// These actions are read by POST and changed by GET.
export const read = (action: string, fields: Row, { waiting = false } = {}) =>
  main.read(action, fields, { method: 'POST', waiting })
export const saveDates = (action: string, fields: Row) =>
  changeByGet(action, { ...fields, entryPerson: session.username }, 150_000)
