import {
  type Attachment,
  type AuditState,
  grades,
  problemTypes,
  type Report,
  type ReportContent,
  type ReportCustomer,
  type ReportRow,
  type ReportSnapshot,
} from '@/areas/aftersale/faults/records'
import { states } from '@/areas/aftersale/repairs/states'
import { type Company, refuse, type Row } from '../../company'
import { afterSale } from '../cases'
import { between, finds, paged, siteOf, type StoredReport } from '../records'
import { acts, denied, itemsOf, unknown } from './rules'

const moved = refuse('该反馈单已被处理，请刷新列表')

function fault(fields: Row) {
  if (!Object.hasOwn(grades, fields.problemLevel)) return '请选择问题等级'
  if (!/^Z\d\d-\d{3}[A-Z]/.test(fields.constructionNo)) return '请输入正确的施工号'
  if (itemsOf(fields).some((item) => !Object.hasOwn(problemTypes, item.problemType))) return '请选择质量问题类型'
}
/** What the engineer writes, apart from the items and the site data. */
const written = (fields: Partial<ReportContent>): ReportContent => ({
  problemLevel: fields.problemLevel ?? '',
  defectGrade: fields.defectGrade ?? '',
  runPhase: fields.runPhase ?? '',
  isGuaranteePeriod: fields.isGuaranteePeriod ?? '',
  state: fields.state ?? '',
  constructionNo: fields.constructionNo ?? '',
  researchSituation: fields.researchSituation ?? '',
  analysisOfCauses: fields.analysisOfCauses ?? '',
  solution: fields.solution ?? '',
  solutionRemark: fields.solutionRemark ?? '',
  businessImpact: fields.businessImpact ?? '',
  proposal: fields.proposal ?? '',
})
const contentOf = (fields: Row) => ({
  written: written(fields),
  itemS: itemsOf(fields).map((item) => ({ PROBLEM_TYPE: item.problemType, DESCRIPTION: item.description ?? '' })),
})

export default (company: Company) => {
  const { main, badge, employee, person, actor, now } = company
  const books = () => afterSale(company)
  const is = (role: string) => acts(company, role)
  const isOwn = (report: StoredReport) => report.userCode === employee() || !!actor()?.isAdmin
  /** The refusal, if the employee cannot change this report now. */
  function locked(report: StoredReport) {
    if (report.audStatus === 'U') return isOwn(report) ? undefined : denied
    return report.audStatus === 'M' && is('areaManager') ? undefined : moved
  }

  main('app/warrantyBill/getAll', () => ({
    beans: books().requests.map(({ warrantyBillId, bracketType }) => ({ warrantyBillId, bracketType })),
  }))
  main('app/warrantyBill/getUnFeedBackOfAll', () => ({
    beans: books().requests.filter(
      (one) => one.state === states.arrived && (one.afterSalePersonId === employee() || actor()?.isAdmin),
    ),
  }))
  main('app/customer/getAll', ({ customerNo, cdeptCode }) => {
    const customer = books().customerOf({ customerId: customerNo, cdeptCode })
    const beans: ReportCustomer[] = customer ? [{ ...customer, CDEPT_NAME: customer.customerName }] : []
    return { beans }
  })
  main('app/CustomerHistory/getAll', ({ eid }) => {
    const snapshot = books().report(eid)?.snapshot
    const beans: ReportSnapshot[] = snapshot ? [{ ...snapshot, CUSTOMER_NAME: snapshot.customerName }] : []
    return { beans }
  })

  main('app/ExceptionInfo/insertExceptionInfo', (fields) => {
    const request = books().request(fields.warrantyBillId)
    if (!request) return refuse('没有找到该报修单')
    if (request.afterSalePersonId !== employee() && !actor()?.isAdmin) return denied
    const customer = books().customerOf(request)
    if (!customer || customer.cid !== fields.customerId) return refuse('客户信息与报修单不符')
    const wrong = fault(fields)
    if (wrong) return refuse(wrong)
    if (books().reportOn(request.warrantyBillId)) return refuse('该报修单已有反馈单')
    if (request.state !== states.arrived) return refuse('到矿确认后才能填写反馈单')
    const content = { ...contentOf(fields), snapshot: { ...customer, ...siteOf(fields) } }
    const { eid, transNo } = books().fileReport(request, content, now())
    return { bean: { eid, transNo } }
  })
  main('app/ExceptionInfo/updateExceptionInfo', (fields) => {
    const report = books().report(fields.eid)
    if (!report) return unknown
    if (fields.audStatus !== report.audStatus) return moved
    if (locked(report)) return locked(report)
    const wrong = fields.cid === report.snapshot.cid ? fault(fields) : '客户信息与报修单不符'
    if (wrong) return refuse(wrong)
    Object.assign(report, contentOf(fields))
    Object.assign(report.snapshot, siteOf(fields))
  })
  main('app/ExceptionInfo/saveVerify', ({ eid, audStatus }) => {
    const report = books().report(eid)
    if (!report) return unknown
    if (!isOwn(report)) return denied
    if (audStatus !== 'M' || report.audStatus !== 'U') return moved
    report.audStatus = 'M'
  })

  const steps: Record<string, [from: string, role: string, text: string]> = {
    N: ['M', 'areaManager', '审核通过'],
    U: ['M', 'areaManager', '已退回'],
    Y: ['N', 'manager', '审核通过'],
    F: ['N', 'manager', '已拒绝'],
  }
  main('app/ExceptionInfo/updateAudit', ({ eid, audStatus = '', defectGrade, isOldOrder }) => {
    const report = books().report(eid)
    if (!report) return unknown
    if (!Object.hasOwn(steps, audStatus)) return refuse('状态不正确')
    const [from, role, returnMessage] = steps[audStatus]!
    if (!is(role)) return denied
    if (report.audStatus !== from) return moved
    // Its other fields are labels for the notice to the engineer, not the report's codes.
    if (defectGrade) report.written.defectGrade = defectGrade
    if (from === 'N') report.isOldOrder = isOldOrder === '1' ? '1' : '0'
    books().decide(report, audStatus as AuditState, employee(), now())
    return { returnMessage }
  })
  badge('yhfksh', (employeeNo) => {
    const waiting = person(employeeNo)?.roles.includes('areaManager') ? 'M' : 'N'
    return books().reports.filter((one) => one.audStatus === waiting).length
  })

  function row(report: StoredReport): ReportRow {
    const request = books().requestOf(report)
    const engineer = person(report.userCode)!
    return {
      EID: report.eid,
      WARRANTY_BILL_ID: report.warrantyBillId,
      AUD_STATUS: report.audStatus,
      transNo: report.transNo,
      TRANS_NO: report.transNo,
      billNo: books().tables.find((table) => table.transNo === report.transNo)?.billNo,
      createTime: report.createTime,
      areaName: report.snapshot.areaName,
      CUSTOMER_NAME: report.snapshot.customerName,
      BRACKET_TYPE: request.bracketType,
      wstate: request.state,
      addUserName: request.ADDUSERNAME,
      addUserTel: request.ADDUSERTEL,
      ADD_TIME: request.addTime,
      NAME: engineer.name,
      afterSalePersonTel: engineer.phone,
      afterSalePersionId: engineer.employeeNo,
    }
  }
  main('app/ExceptionInfo/getList', (fields) => {
    const { audStatus, fuzzyQuery, transNo, state, isOldOrder, problemLevel } = fields
    if ((audStatus === 'M' && !is('areaManager')) || (audStatus === 'N' && !is('manager'))) return denied
    const meant = (one: StoredReport) =>
      audStatus ? one.audStatus === audStatus : isOwn(one) || (is('store') && one.audStatus === 'Y')
    const found = books().reports.filter((one) => {
      const request = books().requestOf(one)
      return (
        meant(one) &&
        finds(fuzzyQuery, one.snapshot.customerName, request.bracketType, person(one.userCode)?.name) &&
        finds(transNo, one.transNo) &&
        (!state || Number(state) === request.state) &&
        (!isOldOrder || isOldOrder === one.isOldOrder) &&
        (!problemLevel || problemLevel.split(',').includes(one.written.problemLevel))
      )
    })
    return paged(found, fields, row)
  })
  main('app/ExceptionInfo/queryAllOldOrder', (fields) => {
    const found = books().reports.filter(
      (one) =>
        one.audStatus === 'Y' &&
        one.isOldOrder === '1' &&
        finds(fields.transNo, one.transNo) &&
        finds(fields.customerNameStr, one.snapshot.customerName) &&
        one.createTime.startsWith((fields.startTime ?? '').replaceAll('/', '-')),
    )
    return paged(found, fields, row)
  })

  const attached = (transNo?: string) => books().attachments.filter((one) => one.transNo === transNo)
  main('app/ExceptionInfo/getById', ({ eid }) => {
    const report = books().report(eid)
    if (!report) return unknown
    const { written, snapshot, transNo, warrantyBillId, createTime, audStatus, isOldOrder, itemS } = report
    const { aCoal, emulsionVender, emulsionConcentration, emulsionRefractiveIndex } = snapshot
    const bean: Report = {
      eid: report.eid,
      transNo,
      warrantyBillId,
      createTime,
      audStatus,
      isOldOrder,
      itemS,
      ...written,
      aCoal,
      emulsionVender,
      emulsionConcentration,
      emulsionRefractiveIndex,
      imgs: attached(transNo).map(({ fileName }) => ({ FILE_NAME: fileName })),
    }
    return { bean }
  })
  main('app/ExceptionInfo/queryInfoByTransNo', ({ transNo }) => {
    const report = books().reportNumbered(transNo)
    return report ? { bean: { MAIN_INFOR: books().mainInfor(report) } } : unknown
  })
  main('app/ExceptionInfo/getQuestionTypeStatistics', ({ startTime, endTime }) => {
    const items = books().reports.flatMap((one) =>
      one.audStatus === 'Y' && between(one.createTime, startTime, endTime) ? one.itemS : [],
    )
    return {
      beans: Object.entries(problemTypes)
        .map(([code, name]) => ({ name, value: items.filter((item) => item.PROBLEM_TYPE === code).length }))
        .filter(({ value }) => value),
    }
  })

  main('app/ExceptionInfo/queryAttachment', ({ eid, transNo }, { origin }) => ({
    beans: attached(transNo ?? books().report(eid)?.transNo).map(({ transNo, fileName }): Attachment => ({
      pcinfoId: transNo,
      fileName,
      imgageUrl: `${origin}/uploadfile/${fileName}`,
    })),
  }))
  // Its `eid` is a transfer number.
  main('app/ExceptionInfo/doUpload', ({ eid: transNo = '' }, { files }) => {
    const report = books().reportNumbered(transNo)
    if (!report) return unknown
    const answers = books().tables.some(
      (table) => table.transNo === transNo && (table.deptNo === actor()?.deptNo || actor()?.isAdmin),
    )
    if (!answers && locked(report)) return locked(report)
    for (const file of files) {
      const fileName = `sh-${crypto.randomUUID()}.jpg`
      books().pictures.set(fileName, file)
      books().attachments.push({ transNo, fileName })
    }
  })
  main('app/ExceptionInfo/deleteImg', ({ transNo, fileName }) => {
    const report = books().reportNumbered(transNo)
    if (!report) return unknown
    if (locked(report)) return locked(report)
    books().attachments = books().attachments.filter((one) => one.transNo !== transNo || one.fileName !== fileName)
  })
}
