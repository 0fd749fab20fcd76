import { type Fields, main, notRefused } from '@/core/backends'
import { acToday as isToday } from '@/core/helpers'
import { sameText } from '@/core/values'
import { confirm, toast } from '@/phone/dialogs'
import type { Tone } from '@/ui/records/StateTag.vue'
import type { Check, Finding } from './records'
import { me } from './role'

interface Urging {
  /** A question that the user must confirm first. */
  question?: string
  method?: 'GET' | 'POST'
  /** Tells the user that the reminder was sent. */
  sent?: () => unknown
}

/** 督办: the server reminds the person responsible for a machine. Returns true if it has done so. */
export async function urge(action: string, fields: Fields, urging: Urging = {}) {
  const { question, method = 'GET', sent = () => toast('督办消息已发送') } = urging
  if (question && !(await confirm(question))) return false
  const reply = await main.change<never, unknown>(action, fields, {
    method,
    idempotent: false,
    about: `${action} ${fields.id}`,
    success: (reply) => sameText(reply.object, -1) || notRefused(reply),
  })
  if (!reply.ok) return false
  const nobody = sameText(reply.object, -1)
  if (nobody) toast('此设备还没有人负责！')
  else sent()
  return !nobody
}

/** The tag for a check that needs attention: what is wrong with it. */
export function attentionOf({ checkStatus, equipmentStatus }: Check): { tag: string; tone: Tone } {
  if (sameText(checkStatus, 3)) return { tag: [2, 3].includes(Number(equipmentStatus)) ? '设备异常' : '', tone: 'bad' }
  return { tag: sameText(checkStatus, 1) ? '未点检' : sameText(checkStatus, 2) ? '未完成' : '', tone: 'warn' }
}
export const mayUrgeCheck = ({ createDate, equipmentStatus }: Check) =>
  isToday(createDate) || sameText(equipmentStatus, 2)
export const urgeCheck = ({ ID, machineId }: Check) =>
  urge('product/checkrecord/msgPush', { id: ID, temEmployeeNo: me().employeeNo, machineId })

export const mayUrgeFinding = ({ status }: Finding) => Number(status || 1) < 4
export const urgeFinding = ({ id }: Finding) => urge('product/inspection/msgPush', { id })
