/*
 * Compares the steps of a repair request with their deadlines, and counts how fast requests were
 * answered. Nothing is stored here: times come from the request, its report with the decisions on
 * it, and the departments' feedback tables. Every deadline runs from the filing of the request,
 * not from the step before.
 */
import dayjs from 'dayjs'
import type { CaseTimes } from '@/areas/aftersale/repairs/records'
import { dayTime } from '@/core/clock'
import type { Company } from '../../company'
import { afterSale } from '../cases'
import { between } from '../records'
import { noRequest } from './requests'

/** How many hours after the mine's request each step is due. */
const allowed = { response: 2, arrival: 12, report: 36, firstAudit: 48, secondAudit: 96, departments: 168 }
type Step = keyof typeof allowed
const spans = ['一小时以内', '两小时以内', '三小时以内', '超过三小时']

export default (company: Company) => {
  const { main } = company
  const books = () => afterSale(company)

  main('app/warrantyBill/getTimeNode', ({ warrantyBillId }) => {
    const request = books().request(warrantyBillId)
    if (!request) return noRequest
    const report = books().reportOn(warrantyBillId)
    // A request filed at 08:00 is due for a response at 10:00 and for arrival at 20:00 the same
    // day.
    const due = (step: Step) => dayTime(dayjs(request.addTime).add(allowed[step], 'hour'))
    // The times share one fixed-width format, so comparing them as text compares them as times. A
    // time equal to the deadline is not late, and a missing one stays an empty text without the
    // red mark.
    const taken = (step: Step, time = '') => (time > due(step) ? `<span style="color:#c00">${time}</span>` : time)
    // Decisions are stored oldest first, so this finds the latest one that gave any of these
    // states.
    const decided = (...to: string[]) => report?.decisions.findLast((one) => to.includes(one.to))?.time
    const object: CaseTimes = {
      claimTime: {
        claimAddTime: request.addTime,
        claimResponseTime: due('response'),
        claimAttendanceTime: due('arrival'),
        claimCreateTime: due('report'),
        claimAuditDate1: due('firstAudit'),
        claimAuditDate2: due('secondAudit'),
        claimDeptDate: due('departments'),
      },
      realityTime: {
        realityResponseTime: taken('response', request.responseTime),
        realityAttendanceTime: taken('arrival', request.attendanceTime),
        realityCreateTime: taken('report', report?.createTime),
        realityAuditDate1: taken('firstAudit', decided('N')),
        realityAuditDate2: taken('secondAudit', decided('Y', 'F')),
        deptDateList: books()
          .tables.filter((table) => table.transNo === report?.transNo)
          .map(({ deptName, resultDate }) => ({ deptName, resultDate: taken('departments', resultDate) })),
      },
    }
    return { object }
  })

  // A request counts once: in the first span that holds it, and on the day it was filed.
  main('app/warrantyBill/responseTimeStatistics', ({ startTime, endTime }) => {
    // Hours are kept as fractions and compared with the upper end of each span: exactly 2 hours
    // falls in the second, 2.5 in the third. Above 4 hours no span matches and the last one is
    // taken.
    const counted = books()
      .requests.filter((one) => one.responseTime && between(one.addTime, startTime, endTime))
      .map((one) => dayjs(one.responseTime).diff(one.addTime, 'hour', true))
      .map((hours) => spans.find((_, at) => hours <= at + 1) ?? spans.at(-1))
    // With nothing counted the reply is an empty list, not four zeros.
    return {
      beans: counted.length ? spans.map((name) => ({ name, value: counted.filter((one) => one === name).length })) : [],
    }
  })
}
