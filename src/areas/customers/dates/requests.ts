import { changeByGet, type Fields, main } from '@/core/backends'
import { session } from '@/core/session'

// These actions are read by POST and changed by GET.
export const read = <T>(action: string, fields: Fields, { waiting = false } = {}) =>
  main.read<T>(action, fields, { method: 'POST', waiting })
export const saveDates = (action: string, fields: Fields) =>
  changeByGet(action, { ...fields, entryPerson: session.username }, { timeout: 150_000 })
