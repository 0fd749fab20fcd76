import type { Customer, DeliveredLine, ReceiptLine, ReceiptTotals } from '@/areas/contracts/receipts/deliveries'
import { day } from '@/core/clock'
import { type Company, perCompany, refuse } from '../../company'
import { money, sum } from '../../shared/rows'
import { sendMail } from '../../mail/outbox'
import { customers, steel } from '../../shared/steel'

/** The deliveries, the newest first; the supply reports use the same ones. */
const deliveries = perCompany((company) => {
  const { sales, contracts } = steel(company)
  const today = day(company.now())
  return sales
    .map((sale, at) => ({
      ...sale,
      key: String(70_001 + at),
      no: `XD${sale.date.slice(2, 7).replace('-', '')}${String(at + 1).padStart(4, '0')}`,
      contractNo: contracts.find(({ customer, item }) => customer === sale.customer && item === sale.item)?.no ?? '',
      mailed: at % 5 || sale.date === today ? '' : `${sale.date} 16:30:00`,
    }))
    .toSorted((a, b) => b.date.localeCompare(a.date))
})

export default (company: Company) => {
  const { main } = company

  main('pack/getCustomer', ({ customerName = '' }) => ({
    beans: customers
      .filter(({ name }) => name.includes(customerName.trim()))
      .map(({ code, name, email }): Customer => ({ customerCode: code, customerName: name, email })),
  }))
  main('pack/getAll', ({ customerCode }) => {
    if (!customerCode) return refuse('请先选择客户')
    const own = deliveries(company).filter(({ customer }) => customer.code === customerCode)
    const beans = own.map(({ key, no, date, contractNo, item, qty, price, customer, mailed }): DeliveredLine => ({
      SALE_NO_NEW: key,
      SALE_NO: no,
      BILL_DATE: date,
      SALE_TYPE: '外销',
      CONTRACT_NO: contractNo,
      ITEM_NO: item.no,
      QTY_DELIVER: qty,
      SALE_PRICE: price,
      NOTE: item.note,
      UNIT_NOTE: '吨',
      DEPT_NAME: '销售部',
      SALESMAN: customer.salesman,
      sendstateNote: mailed ? '已发送' : '未发送',
      senddate: mailed,
    }))
    return { beans }
  })

  const linesOf = (ids = '') => deliveries(company).filter(({ key }) => ids.split(',').includes(key))
  main('pack/getById', ({ ids }) => {
    const lines = linesOf(ids)
    if (!lines.length) return refuse('销单不存在')
    const beans = lines.map(({ key, item, qty, price, contractNo }): ReceiptLine => ({
      SALE_NO_NEW: key,
      NOTE: item.note,
      GRAPH_NO: item.graph || item.material,
      GRADE: item.grade,
      QTY_DELIVER: qty,
      SALE_PRICE: price,
      PRICE_SUM: money(qty * price),
      CONTRACT_NO: contractNo,
    }))
    const bean: ReceiptTotals = {
      sumQty: sum(lines, ({ qty }) => qty),
      priceSum: money(sum(lines, ({ qty, price }) => qty * price)),
    }
    return { beans, bean }
  })
  main('pack/sendmail', ({ ids, customerName, email }) => {
    const lines = linesOf(ids)
    if (!lines.length) return refuse('销单不存在')
    if (lines.some(({ customer }) => customer.name !== customerName)) return refuse('所选销单不属于该客户')
    if (!email) return refuse('该客户没有邮箱，不能发送')
    const { no } = lines[0]!
    const { time, fileUrl } = sendMail(company, { to: [email], subject: `客户收货确认单${no}`, no })
    for (const line of lines) line.mailed = time
    return { bean: { fileUrl } }
  })
}
