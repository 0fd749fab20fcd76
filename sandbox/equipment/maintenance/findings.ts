import type { Finding as Shown } from '@/areas/equipment/records'
import { dayTime } from '@/core/clock'
import { cutPage } from '../../shared/rows'
import { type Company, refuse } from '../../company'
import { about, machineOf, roleOf, sees } from '../machines'
import { equipment, type Finding, news } from '../records'
import { badPhoto, byId, denied, gone, isPhoto, noMachine, urged } from '../rules'

/** Lists have no photos. */
export const findingRow = (one: Finding): Shown => ({
  ...about(one.machineId),
  ...one,
  feedbackPicStr: '',
  resultPicStr: '',
})

export function findings(company: Company) {
  const { main, actor, employee, now } = company
  const all = () => equipment(company).findings
  const tellCarer = (finding: Finding, title: string) =>
    equipment(company).tell([machineOf(finding.machineId)!.carer], news.finding(finding, title))
  const isMine = (finding: Finding) => finding.createEmployeeNo === employee() || !!actor()?.isAdmin

  main('product/inspection/insertProductInspection', (fields) => {
    const { feedbackContent = '', feedbackPicStr = '', rectifiedLimit = '' } = fields
    const feedbackType = Number(fields.feedbackType)
    const me = actor()
    const machine = machineOf(fields.machineId)
    if (!me || !(roleOf(me) || me.isAdmin)) return denied
    if (!machine?.workId) return noMachine
    if (![1, 2, 3, 4].includes(feedbackType) || !feedbackContent.trim()) return refuse('请填写类型和问题描述')
    if (feedbackType !== 4 && !rectifiedLimit) return refuse('请填写整改日期')
    if (!isPhoto(feedbackPicStr)) return badPhoto
    const report = { machineId: machine.machineId, feedbackType, feedbackContent, feedbackPicStr }
    const filed = { id: equipment(company).newId(), createDate: dayTime(now()), status: 1, rectifiedLimit }
    all().unshift({ ...report, ...filed, createEmployeeNo: me.employeeNo, createEmployeeName: me.name })
    if (feedbackType !== 4) tellCarer(all()[0]!, '新的巡检问题')
    return {}
  })

  // With a tab it is the inspector's list of his own reports, without one the handler's.
  main('product/inspection/getList', (fields) => {
    const { status, machineId } = fields
    const rows = all().filter((one) =>
      status
        ? isMine(one) && (status === '0' || (status === '1' ? one.status < 4 : one.status === +status))
        : sees(actor(), one.machineId) && (!machineId || one.machineId === machineOf(machineId)?.machineId),
    )
    return { beans: cutPage(rows, fields).map(findingRow) }
  })

  main('product/inspection/getById', ({ id }) => {
    const finding = byId(all(), id)
    return finding ? { object: { ...about(finding.machineId), ...finding } } : gone
  })

  main('product/inspection/updateProductInspection', ({ id, status, resultCon, resultPicStr }) => {
    const finding = byId(all(), id)
    const me = actor()
    if (!finding) return gone
    if (status === '4') {
      if (!me || !sees(me, finding.machineId)) return denied
      if (finding.status > 3) return refuse('该问题已经处理')
      if (!resultCon) return refuse('请填写处理内容')
      if (!isPhoto(resultPicStr)) return badPhoto
      const handler = { processEmployeeNo: me.employeeNo, processEmployeeName: me.name }
      Object.assign(finding, { status: 4, resultCon, resultPicStr, ...handler })
      equipment(company).tell([finding.createEmployeeNo], news.finding(finding, '巡检问题待确认'))
      return {}
    }
    if (!isMine(finding) || (status !== '3' && status !== '5')) return refuse('只有提交人可以确认')
    if (finding.status !== 4) return refuse('该问题不在待确认状态')
    finding.status = +status
    if (status === '3') tellCarer(finding, '巡检问题处理不合格')
    return {}
  })

  main('product/inspection/deleteProductInspection', ({ id }) => {
    const finding = byId(all(), id)
    if (!finding) return gone
    if (!isMine(finding)) return denied
    if (finding.status > 1) return refuse('正在处理，不能删除')
    all().splice(all().indexOf(finding), 1)
    return {}
  })

  main('product/inspection/msgPush', ({ id }) => {
    const finding = byId(all(), id)
    if (!finding) return gone
    if (!isMine(finding) && !sees(actor(), finding.machineId)) return denied
    return finding.status > 3 ? refuse('该问题已经处理') : urged(tellCarer(finding, '巡检问题督办'))
  })
}
