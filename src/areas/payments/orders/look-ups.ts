import { main } from '@/core/backends'
import { session } from '@/core/session'
import { toast } from '@/phone/dialogs'
import type { Occupant, PayType } from '../records'

/** The parameters of an order for the user himself, if the dormitory office has entered him. */
export const forMyself = (payType: PayType) => async () => {
  const userCode = session.username
  const reply = await main.read<Occupant>('paymentHistory/getEmpInfo', { userCode, payType })
  if (reply.ok && !reply.bean) toast('请联系宿管人员录入信息')
  return reply.bean && reply.ok ? { cdata: reply.bean, payType } : undefined
}

/** The parameters of an order for a colleague, which the user pays. */
export const forColleague = (payType: PayType) => async () => {
  const userCode = session.username
  const { ok, bean } = await main.read<Occupant>('paymentHistory/getuserName', { userCode })
  return ok && bean ? { userCode, userName: bean.userName, payType } : undefined
}
