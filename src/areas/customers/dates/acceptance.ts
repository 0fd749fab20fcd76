import { reactive } from 'vue'
import type { Row } from '@/core/backends'
import { toText } from '@/core/values'

export interface Acceptance {
  checkDate: string
  checkNum: string
  debugDate: string
  confirmed: boolean
}

/** The goods of one row with what is entered for them; `stored` is what the server has of that. */
export interface Entry {
  /** The construction number under which they were found. */
  orderId: string
  row: Row
  stored: Acceptance
  entered: Acceptance
  saved: boolean
}

/** `before` is the same goods' entry of an earlier query: what was typed there and not saved is taken over. */
export function entryOf(orderId: string, row: Row, before?: Entry): Entry {
  const stored: Acceptance = {
    checkDate: toText(row.checkdate),
    checkNum: toText(row.checknum),
    debugDate: toText(row.debugdate),
    confirmed: false,
  }
  const entered = { ...stored }
  for (const name of ['checkDate', 'checkNum', 'debugDate'] as const)
    if (before && before.entered[name] !== before.stored[name]) entered[name] = before.entered[name]
  return reactive({ orderId, row, stored, entered, saved: false })
}
export const isUnsaved = ({ entered, stored }: Entry) => JSON.stringify(entered) !== JSON.stringify(stored)

/** Only what is confirmed has to be complete. */
export function faultOf({ checkDate, checkNum, debugDate, confirmed }: Acceptance) {
  if (confirmed && !checkDate) return '到矿验收合格日期不能为空!'
  if (confirmed && !checkNum) return '到矿验收数量不能为空!'
  if (checkNum && !/^\+?[1-9]\d*$/.test(checkNum)) return '到矿验收数量必须是正整数!'
  if (confirmed && !debugDate) return '安装调试日期不能为空!'
}
