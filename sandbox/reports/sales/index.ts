/*
 * Answers the sales queries on contracts, customer payments and outstanding amounts, together with
 * the choices for their filters. The handlers read shared company data on each request and change
 * nothing. A few small tests decide whether a row fits the chosen filters, and the rows that pass
 * are turned into display text with fixed decimals. Payments and balances are arranged by mine,
 * while contracts form one flat list.
 */
import type dayjs from 'dayjs'
import type { Payment, Receivable, SoldContract } from '@/areas/reports/sales/records'
import type { Company } from '../../company'
import { quotedList } from '../../shared/rows'
import { asSales } from '../../contracts/records'
import { areas, divisions, mines, mineSales, payments, saleTypes, seller, sellers, states } from '../../shared/mines'

export default (company: Company) => {
  const { main, menu } = company
  const day = (date: dayjs.Dayjs) => date.format('YYYY-MM-DD')

  const rows = (codes: Record<string, string>) => Object.entries(codes).map(([code, desc]) => ({ code, desc }))
  // The choice for no restriction; isOne recognises its code.
  const all = { code: '%', desc: '全部' }
  // For filters that can hold several quoted values. When quotedList yields nothing, the row
  // passes, so an absent choice does not restrict.
  const isIn = (list: string | undefined, value: string) => quotedList(list)?.includes(value) ?? true
  // For filters with a single value: empty, missing and % all let every row through.
  const isOne = (chosen: string | undefined, value: string) => !chosen || chosen === '%' || chosen === value
  // Both days are included, compared as YYYY-MM-DD text. A missing start is open, but a missing
  // end lets nothing through.
  const between = (date: dayjs.Dayjs, { startBillDate = '', endBillDate = '' }: Record<string, string>) =>
    day(date) >= startBillDate && day(date) <= endBillDate

  main('yingshou/getChuList', () => ({ beans: rows(divisions) }))
  // The entry for all stays first even when no seller belongs to the chosen divisions.
  main('yingshou/getSaleorList', ({ chu }) => ({
    beans: [all, ...sellers.filter((one) => isIn(chu, one.chu)).map(({ no, name }) => ({ code: no, desc: name }))],
  }))
  main('yingshou/getAreaCodeList', () => ({ beans: [all, ...rows(areas)] }))
  main('huikuan/getStatus', () => ({ beans: rows(states) }))
  main('huikuan/getStatus1', () => ({ beans: rows(saleTypes) }))
  main('huikuan/getMoneyTypeList', () => ({ beans: [all, ...rows(payments)] }))

  // Combines two sources of contracts under the same filters. The field bankId carries the
  // contract state here, whereas the payment query uses it for confirmed or not. The audit date is
  // filled only for states above 1, two days after signing.
  main('huikuan/getHuiKuanList1', (fields) => ({
    beans: [...asSales(company), ...mineSales(company).contracts]
      .filter(
        (one) =>
          between(one.signed, fields) &&
          isIn(fields.chu, one.seller.chu) &&
          isIn(fields.bankId, one.state) &&
          isIn(fields.saleType, one.type) &&
          isOne(fields.saleor, one.seller.no) &&
          one.no.includes(fields.contractNo ?? '') &&
          one.order.includes(fields.orderId ?? ''),
      )
      .map((one): SoldContract => ({
        statusid: states[one.state as keyof typeof states],
        contractno: one.no,
        typename: one.customer.area === '05' ? '出口合同' : '国内合同',
        typedesc: saleTypes[one.type],
        salesman: one.seller.name,
        customername: one.customer.name,
        lcno: one.customer.kind,
        orderid: one.order,
        moneysum: one.amount.toFixed(2),
        datecre: day(one.signed.subtract(3, 'day')),
        signdate: day(one.signed),
        auditdate: one.state > '1' ? day(one.signed.add(2, 'day')) : '',
        datedeliver: day(one.signed.add(120, 'day')),
      })),
  }))

  // The payments of each customer are followed by a subtotal.
  main('huikuan/getHuiKuanList', (fields) => {
    // A payment counts as 1 when confirmed and as 0 otherwise, to compare it with the bankId of
    // the request.
    const found = mineSales(company).received.filter(
      (one) =>
        between(one.date, fields) &&
        isIn(fields.chu, one.seller.chu) &&
        isOne(fields.saleor, one.seller.no) &&
        isOne(fields.directionType, one.kind) &&
        isOne(fields.bankId, one.confirmed ? '1' : '0'),
    )
    return {
      beans: mines.flatMap(({ name }) => {
        // The groups follow the order of the mines, and the payments are matched to them by name.
        const own = found.filter((one) => one.customer.name === name)
        // Mines without matching payments are left out entirely, so no subtotal of zero appears.
        if (!own.length) return []
        const sum = own.reduce((total, one) => total + one.amount, 0)
        return [
          ...own.map((one): Payment => ({
            shortName: name,
            billDate: day(one.date),
            chu: divisions[one.seller.chu],
            saleor: one.seller.name,
            directionName: payments[one.kind],
            bbMoneys: one.amount.toFixed(2),
          })),
          { shortName: name, billDate: '小计', chu: '', saleor: '', directionName: '', bbMoneys: sum.toFixed(2) },
        ]
      }),
    }
  })

  main('yingshou/getYingShouList', ({ chu, saleor, areaCode }) => ({
    beans: mines
      .filter((one) => isIn(chu, seller(one.seller).chu) && isOne(saleor, one.seller) && isOne(areaCode, one.area))
      .map((customer): Receivable => {
        const { contracts, received } = mineSales(company)
        // Contract amounts are divided by 10,000 to bring them to the unit of the payments:
        // contracts of 5,000,000 with payments of 120 leave 380.00. Customers are compared as
        // objects here, so the contracts have to refer to the entries of mines themselves and not
        // to copies.
        const owed =
          contracts.filter((one) => one.customer === customer).reduce((all, one) => all + one.amount, 0) / 1e4
        const paid = received.filter((one) => one.customer === customer).reduce((all, one) => all + one.amount, 0)
        return {
          shortName: customer.name,
          areaName: areas[customer.area],
          saleName: seller(customer.seller).name,
          AMT: (owed - paid).toFixed(2),
        }
      }),
  }))

  menu(
    'query',
    { id: 'sales-htcx', text: '合同查询', url: 'count/htcx', group: '销售与合同' },
    { id: 'sales-huikuan', text: '客户回款查询', url: 'count/huikuan', group: '销售与合同' },
    { id: 'sales-yingshou', text: '应收账款查询', url: 'count/yingshou', group: '销售与合同' },
  )
}
