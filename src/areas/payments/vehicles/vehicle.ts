import { toText } from '@/core/values'
import type { InfoField } from '@/ui/records/info'
import { named } from '../labels'
import type { Payment } from '../records'

/** The employee who applies for a vehicle card. */
export interface CardHolder {
  userCode?: string
  userName?: string
  company?: string
  deptNo?: string
  idcard?: string
}
/** The order of a vehicle card, whose amount the card office sets. */
export interface VehicleCard extends Payment, CardHolder {
  /** The car's owner. */
  czname?: string
}

/** The deposit for a parking space, by its kind. */
export const deposits: Record<string, string> = { '1': '80', '2': '200' }

const maskedId = (idcard: unknown) => {
  const number = toText(idcard)
  return number && `${number.slice(0, 4)}**********${number.slice(-4)}`
}
export const holder: InfoField<CardHolder>[] = [
  ['员工姓名：', ({ userName, userCode }) => named(userName, userCode)],
  ['单位：', 'company'],
  ['身份证号：', ({ idcard }) => maskedId(idcard)],
]
export const car: InfoField<VehicleCard>[] = [
  ['车主姓名：', 'czname'],
  ['手机号：', 'linkmanTel'],
  ['车牌号：', 'carno'],
  ['品牌和车型：', 'cartype'],
  ['颜色：', 'color'],
]
