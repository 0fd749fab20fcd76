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
export function entryOf(row: Row) {
  const stored: Acceptance = {
    checkDate: toText(row.checkdate),
    checkNum: toText(row.checknum),
    debugDate: toText(row.debugdate),
    confirmed: false,
  }
  return reactive({ row, stored, entered: { ...stored }, saved: false })
}
export type Entry = ReturnType<typeof entryOf>
export const isUnsaved = ({ entered, stored }: Entry) => JSON.stringify(entered) !== JSON.stringify(stored)

/** Only what is confirmed has to be complete. */
export function faultOf({ checkDate, checkNum, debugDate, confirmed }: Acceptance) {
  if (confirmed && !checkDate) return '到矿验收合格日期不能为空!'
  if (confirmed && !checkNum) return '到矿验收数量不能为空!'
  if (checkNum && !/^\+?[1-9]\d*$/.test(checkNum)) return '到矿验收数量必须是正整数!'
  if (confirmed && !debugDate) return '安装调试日期不能为空!'
}
