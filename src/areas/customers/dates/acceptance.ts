import { reactive } from 'vue'
import { toText } from '@/core/values'
import type { Goods } from './records'

interface Acceptance {
  checkDate: string
  checkNum: string
  debugDate: string
  confirmed: boolean
}

/** The goods of one row, with what the server has stored for them and what the form holds. */
export interface Entry {
  /** The construction number under which they were found. */
  orderId: string
  row: Goods
  stored: Acceptance
  entered: Acceptance
  saved: boolean
}

/** Takes over what was typed but not saved in `before`, the entry of the same goods in an earlier query. */
export function entryOf(orderId: string, row: Goods, before?: Entry): Entry {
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

/** Only a confirmed entry has to be complete. */
export function faultOf({ checkDate, checkNum, debugDate, confirmed }: Acceptance) {
  if (confirmed && !checkDate) return '到矿验收合格日期不能为空!'
  if (confirmed && !checkNum) return '到矿验收数量不能为空!'
  if (checkNum && !/^\+?[1-9]\d*$/.test(checkNum)) return '到矿验收数量必须是正整数!'
  if (confirmed && !debugDate) return '安装调试日期不能为空!'
}
