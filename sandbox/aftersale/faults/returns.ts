import type { ReturnRow } from '@/areas/aftersale/faults/records'
import { type Company, refuse, type Row } from '../../company'
import { afterSale } from '../cases'
import type { StoredReport } from '../records'
import { acts, denied, itemsOf, unknown } from './rules'

const columns: Record<string, keyof ReturnRow> = {
  backTime: 'BACK_TIME',
  backDescription: 'BACK_DESCRIPTION',
  demandTime: 'DEMAND_TIME',
  forwardingTime: 'FORWARDING_TIME',
  forwardingDescription: 'FORWARDING_DESCRIPTION',
  predictTime: 'PREDICT_TIME',
}
/** The columns that a row of the request changes; fields that it lacks stay as they are. */
const written = (item: Row): Partial<ReturnRow> =>
  Object.fromEntries(Object.entries(columns).flatMap(([sent, kept]) => (sent in item ? [[kept, item[sent]]] : [])))

export default (company: Company) => {
  const { main, employee, actor } = company
  const books = () => afterSale(company)
  const rowsOf = (eId?: string) => books().returns.filter((row) => row.eId === eId)
  /** The report's engineer sends parts back, the store ships them. */
  const may = (report: StoredReport, kind: string) =>
    kind === 'FY' ? acts(company, 'store') : report.userCode === employee() || !!actor()?.isAdmin

  main('app/factoryReset/getBackFactoryTimeByEId', ({ eId, warrantyBillId }) => ({
    beans: rowsOf(eId ?? books().reportOn(warrantyBillId)?.eid),
  }))
  main('app/factoryReset/getFcTimes', ({ eId }) => ({
    beans: rowsOf(eId)
      .filter((row) => row.STATE_INSERT === 'FC')
      .map(({ BACK_TIME, BACK_DESCRIPTION }) => ({ BACK_TIME, BACK_DESCRIPTION })),
  }))

  function write(fields: Row) {
    const report = books().report(fields.eId)
    if (!report) return unknown
    if (report.audStatus !== 'Y') return refuse('反馈单审核通过后才能返厂发运')
    const items = itemsOf(fields)
    const before = rowsOf(report.eid)
    if (!items.every((item) => may(report, item.stateInsert))) return denied
    if (items.some(({ id }) => id && !before.some((row) => row.ID === id))) return refuse('该信息已被删除，请重新打开')
    for (const item of items) {
      const values = written(item)
      const kind = item.stateInsert === 'FY' ? 'FY' : 'FC'
      if (item.id)
        Object.assign(
          before.find((row) => row.ID === item.id)!,
          values,
        )
      else {
        const { eid: eId, warrantyBillId } = report
        books().returns.push({ ...values, ID: books().nextId(), eId, warrantyBillId, STATE_INSERT: kind })
      }
    }
    books().followParts(report)
  }
  main('app/factoryReset/addFactoryTime', write)
  main('app/factoryReset/updateTimes', write)

  main('app/factoryReset/deleteTime', ({ id }) => {
    const row = books().returns.find((one) => one.ID === id)
    if (!row) return refuse('该信息已被删除', -1)
    const report = books().report(row.eId)!
    if (!may(report, row.STATE_INSERT)) return denied
    if (row.STATE_INSERT === 'FC' && (row.DEMAND_TIME || row.FORWARDING_TIME || row.PREDICT_TIME))
      return refuse('该信息有人已经维护')
    books().returns = books().returns.filter((one) => one !== row)
    books().followParts(report)
  })
}
