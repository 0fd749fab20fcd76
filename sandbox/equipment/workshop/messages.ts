import type { Unread } from '@/areas/equipment/workshop/messages/messages'
import { cutPage } from '../../shared/rows'
import type { Company } from '../../company'
import { equipment } from '../records'
import { byId, denied, gone } from '../rules'
import { tellMissed } from './shifts'

export function messages(company: Company) {
  const { main, employee } = company
  function messagesOf(employeeNo: string) {
    tellMissed(company)
    return equipment(company).messages.filter((one) => one.recepeEmp === employeeNo)
  }
  // Swaps are announced by push only: no list shows them, so they could never be marked as read.
  const unread = (employeeNo: string) => messagesOf(employeeNo).filter((one) => one.status === 1 && one.type !== 5)

  company.badge('WDXX', (employeeNo) => unread(employeeNo).length)
  main('produce/message/countNoMessageNum', () => {
    const types = unread(employee()).map((one) => one.type)
    const count = (type: number): Unread => ({ type, countMessage: types.filter((one) => one === type).length })
    return { beans: [...new Set(types)].map(count) }
  })
  main('produce/message/getList', (fields) => {
    const rows = messagesOf(employee()).filter((one) => one.type === Number(fields.type))
    rows.sort((a, b) => b.createDate.localeCompare(a.createDate))
    return { beans: cutPage(rows, fields) }
  })
  main('produce/message/updateProductNoticeMessage', ({ id }) => {
    const message = byId(messagesOf(employee()), id)
    if (!message) return gone
    message.status = 2
    return {}
  })

  main('product/workmanage/noPush', ({ noPush }) => {
    if (!employee()) return denied
    equipment(company).noPush[noPush === '1' ? 'add' : 'delete'](employee())
    return {}
  })
}
