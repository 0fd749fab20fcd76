import { main } from '@/core/backends'
import { session } from '@/core/session'
import { sameText } from '@/core/values'
import { store } from '@/phone/store'

/** What the operator enters about an exception. */
interface Entered {
  /** 1 he handles it himself, 2 the repair shop does, 3 the director helps. */
  processMode?: number
  exceptionType?: number
  exceptionContent: string
}
export interface Fault extends Entered {
  /** What was sent without an answer: the server may have saved it. */
  sent?: Entered
  /** The exception or repair order is saved: only this answer is still to be sent. */
  filed?: Answer
}
export interface Answer {
  equipmentStatus: number
  exceptionId?: string
}

/**
 * Faults that were sent while their item's answer has not arrived. They are stored, since a resumed check would file
 * them again, and so would the next one, if it begins at midnight within the same shift.
 */
interface Stored extends Fault {
  recordId: string
  time: number
}
const shift = 12 * 3_600_000
const stored = () =>
  store.read<Record<string, Stored>>('checkFiled', (faults) => Object.values(faults).every(({ time }) => time)) ?? {}

export function storedFault(key: string, recordId: string) {
  const found = stored()[key]
  const earlier = !!found && found.recordId !== recordId
  return earlier && Date.now() - found.time > shift ? undefined : found
}
/** Without a fault, it forgets that of the item. */
export function storeFault(key: string, recordId: string, fault?: Fault) {
  const text = JSON.stringify({ ...stored(), [key]: fault && { ...fault, recordId, time: Date.now() } })
  if (text === '{}') store.remove('checkFiled')
  else store.set('checkFiled', text)
}

/**
 * Looks for a fault whose answer was lost among those that the user has filed for a machine; `others` are the
 * exceptions of its other items. False if there is none, undefined if that cannot be found out now.
 */
export async function findFault(
  { processMode, exceptionType, exceptionContent }: Entered,
  { machineId, employeeNo }: { machineId: string; employeeNo: string },
  others: unknown[],
): Promise<Answer | false | undefined> {
  const page = { pageNumber: 1, limit: 10 }
  if (processMode !== 2) {
    // Only open ones: a handled exception may have had the same text.
    const mine = { ...page, itemStatus: 0, employeeNo, machineId }
    const { ok, beans } = await main.read('product/excep/getList', mine)
    const found = beans?.find((one) => one.exceptionContent === exceptionContent && !others.includes(one.id))
    return ok ? !!found && { equipmentStatus: 2, exceptionId: found.id } : undefined
  }
  // A maintainer may have taken the order already.
  for (const repairStatus of [1, 2]) {
    const mine = { ...page, deptNo: session.deptNo, repairEmployeeNo: employeeNo, repairStatus }
    const { ok, beans } = await main.read('produce/repair/mylist', mine)
    if (!ok) return
    const isSame = (one: Record<string, unknown>) =>
      sameText(one.machineId, machineId) &&
      sameText(one.faultType, exceptionType) &&
      one.repairDesc === exceptionContent
    if (beans?.some(isSame)) return { equipmentStatus: 3 }
  }
  return false
}
