import { openWindow } from '@/phone/windows'

/** Data of a push message about equipment; other messages have no `proType`. */
export interface PushPayload {
  proType?: string
  type?: unknown
  objId?: string
}

/** The pages of the push types 0 to 7, each with the parameter that takes the record's id. */
const pages: [path: string, parameter?: string][] = [
  ['service/equipment/check/detail', 'recordId'],
  ['service/equipment/inspection/detail', 'id'],
  ['service/equipment/repair/detail', 'reapirId'],
  ['service/equipment/maintenance/plan-detail-list', 'planId'],
  ['service/equipment/maintenance/period-plan-detail-list', 'planId'],
  ['service/equipment/maintenance/apply-confirm', 'applyId'],
  ['service/equipment/check/detail', 'recordId'],
  ['service/equipment/shift/shift'],
]

/** The page of the record that a message of this type is about. */
export function producePage(type: number, objId?: string) {
  const [path, parameter] = pages[type] ?? []
  if (path) return { path, params: parameter ? { [parameter]: objId } : {} }
}

/** Opens the record that a push message is about. */
export function toProducePage(payload?: PushPayload) {
  if (payload?.proType !== 'produce' || typeof payload.type !== 'number') return
  const page = producePage(payload.type, payload.objId)
  if (page) openWindow(page.path, page.params, { id: 'detail', fresh: true })
}
