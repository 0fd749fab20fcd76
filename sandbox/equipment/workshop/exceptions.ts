import type { Exception as Shown } from '@/areas/equipment/workshop/exceptions/exceptions'
import { cutPage } from '../../shared/rows'
import { type Company, refuse } from '../../company'
import { about, machineOf, sees } from '../machines'
import { equipment, type Exception, news } from '../records'
import { byId, denied, gone, urged } from '../rules'

function row(one: Exception): Shown {
  const machine = about(one.machineId)
  return { ...machine, ...one, equipmentDesc: machine.machineFamily, modelCode: machine.equipmentDesc }
}

export function exceptions(company: Company) {
  const { main, actor } = company
  const seen = () => equipment(company).exceptions.filter((one) => sees(actor(), one.machineId))
  const listOf = (fields: Record<string, string>, itemStatus?: string) => {
    const { machineId } = machineOf(fields.machineId) ?? {}
    const rows = seen().filter((one) => one.machineId === machineId && (!itemStatus || one.itemStatus === +itemStatus))
    return { beans: cutPage(rows, fields).map(row) }
  }

  // With a machine it is the operator's list; without one, each machine that has an open exception once.
  main('product/excep/getList', (fields) => {
    if (fields.machineId) return listOf(fields, fields.itemStatus)
    const open = seen().filter((one) => !one.itemStatus)
    const newest = open.filter((one) => one === open.find(({ machineId }) => machineId === one.machineId))
    return { beans: cutPage(newest, fields).map(row) }
  })
  main('product/excep/getList1', (fields) => listOf(fields, '0'))
  main('product/excep/getById', ({ id }) => {
    const exception = byId(seen(), id)
    return exception ? { object: row(exception) } : gone
  })

  main('product/excep/updateProductExceptionItem', ({ id, itemStatus }) => {
    const { exceptions, checks, tell } = equipment(company)
    const exception = byId(exceptions, id)
    if (!exception) return gone
    if (!sees(actor(), exception.machineId)) return denied
    if (itemStatus === '1') {
      exception.itemStatus = 1
      return {}
    }
    if (exception.itemStatus) return refuse('该异常已经处理')
    // A message leads to a check: the one that found it, or else the machine's latest.
    const own = checks.filter((one) => one.machineId === exception.machineId)
    const check = own.find(({ answers }) => Object.values(answers).some((one) => one.exceptionId === id)) ?? own[0]
    const msgContent = `${exception.machineId}：${exception.exceptionContent}`
    const { carer } = machineOf(exception.machineId)!
    return urged(!!check && tell([carer], { ...news.check(check, '异常督办'), msgContent }))
  })
}
