/*
 * Serves the list and detail pages of the reports defined in `reports`, and gives them menu
 * entries. A list request finds the report by its code, checks the employee and the conditions,
 * then filters the rows by date, condition and viewer. The detail request finds a row again by its
 * 主键.
 */
import dayjs from 'dayjs'
import { type Company, refuse, type Row } from '../../company'
import { estimateOf } from '../../approvals/documents/estimates'
import { lazy } from '../../shared/rows'
import { reports } from './reports'

/**
 * Removes markup, so that conditions compare the words a reader sees and not the colouring around
 * a status.
 */
const text = (value: unknown) => String(value ?? '').replace(/<[^>]*>/g, '')

export default (company: Company) => {
  const { main, menu, app, actor, employee, now } = company
  const rowsOf = Object.fromEntries(
    Object.entries(reports).map(([code, { rows, live }]) => {
      const count = () => rows(dayjs(now()), company)
      return [code, live ? count : lazy(count)]
    }),
  )

  main('report/getReportListInfo', ({ reportCode = '', startDate = '', endDate = '', empNo, condition }) => {
    const report = reports[reportCode]
    if (!report) return refuse('报表不存在')
    if (empNo !== employee()) return refuse('您没有查看此报表的权限')
    const filters = report.filters ?? []
    const asked: { code: string; relation: string; value: string }[] = condition ? JSON.parse(condition) : []
    // P1 stands for the first filter. Unknown codes have to be refused here, because `wanted`
    // takes the filter for granted.
    if (asked.some(({ code }) => !filters[Number(code.slice(1)) - 1])) return refuse('查询条件不正确')
    const wanted = (row: Row) =>
      asked.every(({ code, value }) => {
        // The relation comes from the report's definition; the one sent along is not used.
        const { title, relation } = filters[Number(code.slice(1)) - 1]!
        return relation === '=' ? text(row[title]) === value : text(row[title]).includes(value)
      })
    return {
      beans: rowsOf[reportCode]!()
        .filter(({ date, row }) => date >= startDate && date <= endDate && wanted(row))
        .filter(({ row }) => !report.seenBy || report.seenBy(row, actor()!))
        .map(({ row }) => row),
      object: {
        dimension: report.merged?.join(),
        parameter: filters.map(({ title, relation }, at) => ({ name: `${title}：`, code: `P${at + 1}`, relation })),
      },
    }
  })

  main('report/getReportDetailInfo', ({ reportCode = '', keyVals, empNo }) => {
    if (empNo !== employee()) return refuse('您没有查看此报表的权限')
    const found = rowsOf[reportCode]?.().find(({ row }) => row['主键'] === keyVals)
    if (!found) return refuse('记录不存在')
    const { 主键: _, ...shown } = found.row
    // `detail` gets the full row, since it may need the 主键 that `shown` leaves out. Its values
    // replace those of the same title.
    const bean: Row = { ...shown, ...reports[reportCode]!.detail?.(found.row, company) }
    const file = `report/download?fileName=${keyVals} 附图.txt`
    return {
      bean,
      object: [
        ...Object.keys(bean).map((name) => ({ name })),
        { name: '附件', value: `<a onclick="downFile('${file}')">${keyVals} 附图.txt</a>` },
      ],
    }
  })
  app.get('/tqeweb/report/download', (c) => c.text(`附图 ${decodeURIComponent(c.req.query('fileName') ?? '')}`))

  main('eqmcheck/getZjcs', ({ measureId = '' }) => ({
    beans: (estimateOf(measureId)?.lines ?? []).map((line) => ({
      XUHAO: line.XUHAO,
      grade: line.GRADE,
      netweight: line.NET_WEIGHT,
      cb: line.CB,
      lastprice: line.LAST_PRICE,
      bhs: line.BHS,
      hs: line.HS,
    })),
  }))

  for (const [butCode, { name, group, roles }] of Object.entries(reports))
    menu('query', { id: butCode, text: name, group, url: 'count/report', butCode, butName: name, roles })
}
