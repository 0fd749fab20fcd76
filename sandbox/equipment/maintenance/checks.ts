import type { CheckItem } from '@/areas/equipment/maintenance/checks/checks'
import type { Check as Shown } from '@/areas/equipment/records'
import { day, dayTime } from '@/core/clock'
import { cutPage } from '../../shared/rows'
import { type Company, refuse } from '../../company'
import { about, isMeant, machineOf, machines, roleOf, sees } from '../machines'
import { type Check, equipment, equipmentStatusOf, news } from '../records'
import { badPhoto, byId, denied, gone, isPhoto, noMachine, urged } from '../rules'

export function checks(company: Company) {
  const { main, actor, employee, now, person } = company
  const isToday = ({ createDate }: { createDate: string }) => day(createDate) === day(now())
  /** All checks. Every day, each machine is due for a new one. */
  function all() {
    const { checks, newId } = equipment(company)
    if (!checks.some(isToday))
      for (const { machineId, carer, checkItems } of machines.toReversed()) {
        if (!checkItems.length) continue
        const by = { employeeNo: carer, employeeName: person(carer)?.name ?? '' }
        const createDate = `${day(now())} 00:00:00`
        checks.unshift({ id: newId(), machineId, createDate, ...by, checkStatus: 1, answers: {} })
      }
    return checks
  }

  function row(check: Check): Shown {
    const { answers: _, ...fields } = check
    return { ...about(check.machineId), ...fields, ID: check.id, equipmentStatus: equipmentStatusOf(check) }
  }
  const items = ({ id, machineId, answers }: Check, withPhotos: boolean) =>
    machineOf(machineId)!.checkItems.map((item): CheckItem => {
      const answer = answers[item.id]
      if (!answer) return item
      const { exceptionId, checkPic } = answer
      return {
        ...item,
        recordId: id,
        equipmentStatus: String(answer.equipmentStatus),
        exceptionId,
        exceptionContent: byId(equipment(company).exceptions, exceptionId)?.exceptionContent,
        checkPic: withPhotos ? checkPic : undefined,
      }
    })

  main('product/checkrecord/getList', (fields) => {
    const { checkStatus, machineId, pageNumber } = fields
    const rows = all().filter(
      (one) =>
        (roleOf(actor()) || actor()?.isAdmin ? sees(actor(), one.machineId) : one.employeeNo === employee()) &&
        (!checkStatus || one.checkStatus === +checkStatus) &&
        (!machineId || one.machineId === machineOf(machineId)?.machineId),
    )
    // Without a page number, it is the operator's list for today.
    return { beans: (pageNumber ? cutPage(rows, fields) : rows.filter(isToday)).map(row) }
  })

  main('product/checkrecord/getExcepCheckList', (fields) => {
    const rows = all().filter(
      (one) =>
        sees(actor(), one.machineId) &&
        isMeant(one.machineId, fields) &&
        (one.checkStatus < 3 || equipmentStatusOf(one) > 1),
    )
    return { beans: cutPage(rows, fields).map(row) }
  })

  main('product/checkrecord/getById', ({ id }) => {
    const check = byId(all(), id)
    return check ? { object: row(check), beans: items(check, true) } : { object: null }
  })

  main('product/checkrecord/insertProductCheckRecord', (fields) => {
    const me = actor()
    const machine = machineOf(fields.machineId)
    if (!me) return denied
    if (!machine) return noMachine
    if (!machine.checkItems.length) return refuse('设备不需要点检', -2)
    const { machineId } = machine
    const checker = { employeeNo: me.employeeNo, employeeName: me.name }
    const check = all().find((one) => one.machineId === machineId && isToday(one))!
    if (check.checkStatus === 3) return refuse('设备已点检', -1)
    Object.assign(check, checker)
    return { object: check.id, beans: items(check, false) }
  })

  main('product/checkresult/insertCheckedResult', (fields) => {
    const { recordId, checkConfigId, checkPicStr, exceptionId } = fields
    const equipmentStatus = Number(fields.equipmentStatus)
    const check = byId(all(), recordId)
    const item = check && byId(machineOf(check.machineId)!.checkItems, checkConfigId)
    if (!item) return gone
    if (check.employeeNo !== employee()) return denied
    if (check.checkStatus > 2) return refuse('本次点检已经结束')
    if (![1, 2, 3].includes(equipmentStatus)) return refuse('点检结果不正确')
    if ((item.noPic || checkPicStr) && !isPhoto(checkPicStr)) return badPhoto
    if (equipmentStatus === 2 && byId(equipment(company).exceptions, exceptionId)?.machineId !== check.machineId)
      return refuse('请先提交异常情况')
    check.answers[item.id] = { equipmentStatus, checkPic: checkPicStr, exceptionId }
    check.checkStatus = 2
    return {}
  })

  main('product/checkrecord/updateProductCheckRecord', ({ id, checkStatus, uncheckedReason }) => {
    const check = byId(all(), id)
    if (!check) return gone
    if (uncheckedReason) {
      if (!['gqzg', 'plantManage'].includes(roleOf(actor()))) return denied
      if (check.checkStatus > 2) return refuse('本次点检已经结束')
      check.uncheckedReason = uncheckedReason
      return {}
    }
    if (checkStatus !== '3' || check.employeeNo !== employee()) return denied
    if (machineOf(check.machineId)!.checkItems.some((item) => !check.answers[item.id]))
      return refuse('还有项目没有点检')
    check.checkStatus = 3
    return {}
  })

  main('product/checkrecord/msgPush', ({ id }) => {
    const check = byId(all(), id)
    if (!check) return gone
    if (!sees(actor(), check.machineId)) return denied
    return urged(equipment(company).tell([machineOf(check.machineId)!.carer], news.check(check, '点检督办')))
  })

  main('product/excep/insertProductExceptionItem', (fields) => {
    const { exceptionContent = '' } = fields
    const [processMode, exceptionType] = [Number(fields.processMode), Number(fields.exceptionType)]
    const me = actor()
    const machineId = machineOf(fields.machineId)?.machineId
    if (!me) return denied
    if (!machineId) return noMachine
    if (![1, 3].includes(processMode) || ![1, 2].includes(exceptionType) || !exceptionContent.trim())
      return refuse('请填写处理方式、异常类型和异常内容')
    const { exceptions, newId } = equipment(company)
    const filed = { id: newId(), createDate: dayTime(now()), employeeNo: me.employeeNo, employeeName: me.name }
    exceptions.unshift({ ...filed, machineId, processMode, exceptionType, exceptionContent, itemStatus: 0 })
    return { object: filed.id }
  })
}
