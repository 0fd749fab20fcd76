/*
 * Carries a repair request from the auditor's decision to the solution on site. The auditor of the
 * responsible company approves it with an engineer, rejects it or hands it to the hydraulic
 * company; the assigned engineer can submit a solution once arrival is confirmed. The handlers
 * change the stored request itself, and its `state` decides which step is open. Names, area and
 * report number are added by `row` for each reply and are not stored.
 */
import type { RepairRequest } from '@/areas/aftersale/repairs/records'
import { states } from '@/areas/aftersale/repairs/states'
import { dayTime } from '@/core/clock'
import { type Company, refuse } from '../../company'
import { afterSale } from '../cases'
import { acts, denied } from '../faults/rules'
import { finds, paged, type StoredRequest } from '../records'
import { engineer, engineers } from './engineers'

const companies = {
  QX: { name: 'Qexa公司', auditor: 'areaManager' },
  YY: { name: '液压公司', auditor: 'hydraulic' },
}
export const noRequest = refuse('没有找到该报修单')

export default (company: Company) => {
  const { main, badge, actor, employee, person, now } = company
  const books = () => afterSale(company)
  // Any code but YY is treated as QX, so the lookup cannot miss.
  const audits = (code: string) => acts(company, companies[code === 'YY' ? 'YY' : 'QX'].auditor)
  // To an admin every assigned request counts as his own, but an unassigned one does not.
  const isOwn = (request: StoredRequest) =>
    actor()?.isAdmin ? !!request.afterSalePersonId : request.afterSalePersonId === employee()

  // The stored fields come first, so the values looked up here replace them.
  const row = (request: StoredRequest): RepairRequest => ({
    ...request,
    // A mine gets its area with its customer record.
    areaName: books().customerOf(request)?.areaName,
    responseCompanyName: companies[request.responseCompany].name,
    transNo: books().reportOn(request.warrantyBillId)?.transNo ?? '',
  })
  const found = (typed?: string) => books().requests.filter((one) => finds(typed, one.CUSTOMERNAME, one.bracketType))

  main('app/warrantyBill/getList', (fields) => {
    const { state, responseCompany, afterSalePersonId, fuzzyQuery } = fields
    if (responseCompany && !audits(responseCompany)) return denied
    // No state means all, "-1" all but the filed ones, and a number exactly that state. For
    // `afterSalePersonId` only its presence matters: the list is then limited to the actor's own
    // requests, whatever number was sent.
    const meant = found(fuzzyQuery).filter(
      (one) =>
        (!state || (state === '-1' ? one.state !== states.filed : one.state === Number(state))) &&
        (!responseCompany || one.responseCompany === responseCompany) &&
        (afterSalePersonId === undefined || isOwn(one)),
    )
    return paged(meant, fields, row)
  })
  main('app/warrantyBill/getAppXcjjWBillMsg', (fields) => {
    const solved = found(fields.fuzzyQuery).filter((one) => one.isSceneOfSolve === '1')
    return paged(solved, fields, row)
  })
  main('app/warrantyBill/getById', ({ warrantyBillId }) => {
    const request = books().request(warrantyBillId)
    if (!request) return noRequest
    const report = books().reportOn(warrantyBillId)
    const sent = engineer(request.afterSalePersonId)
    // The engineer's own phone number stands before the request, so a number stored at the
    // assignment replaces it.
    const object: RepairRequest = {
      afterSalePersonTel: sent?.iphone,
      ...row(request),
      AUDITORNAME: person(request.auditorId ?? '')?.name,
      AFTERSALEPERSONNAME: sent?.userName,
      TRANSNO: report?.transNo,
      APPROVALRECORD: report && books().approvalRecord(report),
    }
    return { object }
  })
  for (const [cell, code] of Object.entries({ bxsh: 'QX', yybxsh: 'YY' }))
    badge(
      cell,
      () => books().requests.filter((one) => one.state === states.filed && one.responseCompany === code).length,
    )

  main('app/aftersaleuserDistri/getList', (fields) => {
    // An auditor is offered the engineers of his own company, whichever one the page asks for.
    const own = actor()?.isAdmin ? fields.company : audits('YY') ? 'YY' : 'QX'
    const offered = engineers.filter(
      (one) => (!fields.company || one.company === own) && finds(fields.fuzzyQuery, one.userName),
    )
    return paged(offered, fields)
  })

  /** Assigns the request to an engineer, or returns the refusal. */
  function assign(request: StoredRequest, { afterSalePersonId, afterSalePersonTel }: Record<string, string>) {
    // All checks come before the write, so a refusal leaves the request as it was. Success returns
    // undefined, and both callers rely on that.
    const sent = engineer(afterSalePersonId)
    if (!sent) return refuse('请选择售后工程师')
    if (sent.company !== request.responseCompany && !actor()?.isAdmin) return refuse('只能指派本公司的售后工程师')
    if (!afterSalePersonTel?.trim()) return refuse('请输入工程师电话')
    Object.assign(request, { afterSalePersonId, afterSalePersonTel })
  }
  main('app/warrantyBill/responseWarrantyBill', (fields) => {
    const request = books().request(fields.warrantyBillId)
    if (!request) return noRequest
    // The fields select the operation: neither state nor company changes the engineer, a company
    // alone hands the request over, and a state decides it.
    const { state, responseCompany, auditOpinion } = fields
    // A state sent with another company than the present one means that the request was handed
    // over since the page was loaded, so the decision is refused. A company without a state is the
    // handover itself and may differ.
    if (!audits(request.responseCompany) || (state && responseCompany && responseCompany !== request.responseCompany))
      return refuse(`该报修单由${companies[request.responseCompany].name}审核`)

    if (!state && !responseCompany) {
      if (!request.afterSalePersonId) return refuse('该报修单没有通过审核')
      return assign(request, fields) ?? { returnMessage: '修改成功' }
    }
    // From here on only a filed request is accepted, so a second decision or a late handover is
    // refused.
    if (request.state !== states.filed) return refuse('该报修单已被处理，请刷新列表')
    if (!state) {
      if (responseCompany !== 'YY') return refuse('只能传递给液压公司')
      // The state stays filed, so the request moves from the `bxsh` badge to the `yybxsh` badge
      // and waits for the other auditor.
      request.responseCompany = 'YY'
      return { returnMessage: '已传递给液压公司' }
    }
    const passes = Number(state) === states.passed
    if (!passes && Number(state) !== states.rejected) return refuse('状态不正确')
    // The engineer is assigned before the state changes, so a failed assignment leaves the request
    // filed. For a rejection `refusal` is false and no engineer is needed.
    const refusal = passes && assign(request, fields)
    if (refusal) return refusal
    // A rejection gets a response time too, and so counts in the response statistics.
    Object.assign(request, { state: Number(state), auditorId: employee(), auditOpinion, responseTime: dayTime(now()) })
    return { returnMessage: passes ? '响应成功' : '已拒绝该报修单' }
  })

  main('app/warrantyBill/updateWarrantyBill', ({ warrantyBillId, solveContent = '' }) => {
    const request = books().request(warrantyBillId)
    if (!request) return noRequest
    if (!isOwn(request)) return refuse('该报修单没有指派给您')
    if (request.state === states.passed) return refuse('到矿确认后才能提交')
    if (request.state !== states.arrived) return refuse('该报修单已有处理结果')
    // The "1" brings the request into the list of those solved on site and allows the mine to rate
    // it.
    Object.assign(request, {
      state: states.solved,
      isSceneOfSolve: '1',
      solveContent,
      solveTime: dayTime(now()),
    })
    return { returnMessage: '提交成功' }
  })
}
