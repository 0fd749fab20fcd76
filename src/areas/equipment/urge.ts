import { type Fields, main, notRefused, type Row } from '@/core/backends'
import { acToday } from '@/core/helpers'
import { same } from '@/core/values'
import { confirm, toast } from '@/phone/dialogs'
import { me } from './role'

interface Urging {
  /** Asked first. */
  question?: string
  method?: 'GET' | 'POST'
  /** Says that it was sent. */
  sent?: () => unknown
}

/** 督办: has the server remind whoever is responsible for a machine. True when it did. */
export async function urge(action: string, fields: Fields, urging: Urging = {}) {
  const { question, method = 'GET', sent = () => toast('督办消息已发送') } = urging
  if (question && !(await confirm(question))) return false
  const reply = await main.change<never, unknown>(action, fields, {
    method,
    success: (reply) => same(reply.object, -1) || notRefused(reply),
  })
  if (!reply.ok) return false
  const nobody = same(reply.object, -1)
  if (nobody) toast('此设备还没有人负责！')
  else sent()
  return !nobody
}

/** What is wrong with a check that wants attention. */
export function attentionText({ checkStatus, equipmentStatus }: Row) {
  if (same(checkStatus, 3)) return [2, 3].includes(Number(equipmentStatus)) ? '设备异常' : ''
  return same(checkStatus, 1) ? '未点检' : same(checkStatus, 2) ? '未完成' : ''
}
export const mayUrgeCheck = (check: Row) => acToday(check.createDate) || same(check.equipmentStatus, 2)
export const urgeCheck = ({ ID, machineId }: Row) =>
  urge('product/checkrecord/msgPush', { id: ID, temEmployeeNo: me().employeeNo, machineId })

export const mayUrgeFinding = ({ status }: Row) => Number(status || 1) < 4
export const urgeFinding = ({ id }: Row) => urge('product/inspection/msgPush', { id })
