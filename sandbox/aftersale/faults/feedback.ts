import {
  type Feedback,
  type FeedbackProblem,
  grades,
  problemTypes,
  type QualityProblem,
} from '@/areas/aftersale/faults/records'
import { day, dayTime } from '@/core/clock'
import { type Company, refuse } from '../../company'
import { afterSale } from '../cases'
import { between, finds, paged, type StoredFeedback, type StoredProblem } from '../records'
import { acts, denied, unknown } from './rules'

/** The employees who can be notified of a quality problem. */
const pushPeople = ['10001', '10003', '10004', '10007', '10009', '10010', '10012']

export default (company: Company) => {
  const { main, actor, person, now } = company
  const books = () => afterSale(company)
  const isOwn = (table: StoredFeedback) => table.deptNo === actor()?.deptNo || !!actor()?.isAdmin
  const tableOf = (billNo?: string) => books().tables.find((one) => one.billNo === billNo)

  function shown(problem: StoredProblem): QualityProblem {
    const report = books().reportNumbered(problem.transNo)!
    const engineer = person(report.userCode)!
    return {
      ...problem,
      getInfor: '售后服务',
      makerInfor: engineer.name,
      deptName: engineer.deptName,
      cdeptName: report.snapshot.customerName,
      deviceModel: books().requestOf(report).bracketType,
      quaType: [...new Set(report.itemS.map((item) => problemTypes[item.PROBLEM_TYPE]))].join('、'),
      mainInfor: books().mainInfor(report),
      approverRecord: books().approvalRecord(report),
    }
  }

  main('app/feedbackTableVindicate/getList', (fields) => {
    const found = books().tables.filter(
      (one) =>
        isOwn(one) &&
        (['transNo', 'empName', 'deptName'] as const).every((name) => finds(fields[name], one[name])) &&
        one.dateGen.startsWith((fields.dateGen ?? '').replaceAll('/', '-')),
    )
    return paged(found, fields)
  })
  main('app/feedbackTableVindicate/getById', ({ billNo }) => (tableOf(billNo) ? { object: tableOf(billNo) } : unknown))
  main('app/feedbackTableVindicate/getDetailByTransNo', ({ transNo }) => {
    const problem = books().problems.find((one) => one.transNo === transNo)
    if (!problem) return { bean: null, beans: [] }
    const { getInfor, makerInfor, gradeInfor, cdeptName, deviceModel, mainInfor } = shown(problem)
    const { decisions } = books().reportNumbered(transNo)!
    const bean: FeedbackProblem = {
      TRANS_NO: problem.transNo,
      GET_INFOR: getInfor,
      MAKER_INFOR: makerInfor,
      GRADE_INFOR: gradeInfor,
      CDEPT_NAME: cdeptName,
      DEVICE_MODEL: deviceModel,
      MAIN_INFOR: mainInfor,
      APPROVE_LIST: decisions.map(({ to, by, time }) => ({
        approveStatus: '已审批',
        deptName: person(by)?.deptName,
        name: person(by)?.name,
        auditDate: day(time),
        auditNote: to === 'U' ? '退回修改' : '同意',
      })),
    }
    const beans: Feedback[] = books().tables.filter((one) => one.transNo === transNo)
    return { bean, beans }
  })
  main('app/feedbackTableVindicate/updateFeedbackTableVindicate', ({ billNo, resultProcess, eid }) => {
    const table = tableOf(billNo)
    if (!table) return unknown
    if (!isOwn(table)) return denied
    if (eid && books().report(eid)?.isOldOrder !== '1') return refuse('没有找到该旧单')
    Object.assign(table, { resultProcess, empName: actor()!.name, resultDate: dayTime(now()) }, eid && { oldEid: eid })
  })

  main('shzlwtwh/getList', ({ startDate, endDate }) => ({
    beans: books()
      .problems.filter((one) => between(one.dateInfor, startDate, endDate))
      .map(shown),
  }))
  main('shzlwtwh/getDetailById', ({ keyId }) => ({
    beans: books()
      .problems.filter((one) => one.keyId === keyId)
      .map(shown),
  }))
  main('shzlwtwh/getPushPeopleList', () => ({
    beans: pushPeople.map((empNo) => ({ empNo, name: person(empNo)?.name })),
  }))
  main('shzlwtwh/update', ({ transNo, gradeInfor = '', pushPeopleNo = '' }) => {
    if (!acts(company, 'manager')) return denied
    const problem = books().problems.find((one) => one.transNo === transNo)
    if (!problem) return refuse('没有找到该质量问题')
    if (!Object.hasOwn(grades, gradeInfor)) return refuse('请选择信息级别')
    if (pushPeopleNo && !pushPeopleNo.split(',').every(person)) return refuse('推送人员不正确')
    Object.assign(problem, { gradeInfor, pushEmp: pushPeopleNo })
  })
}
