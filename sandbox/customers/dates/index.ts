import type { Coded, Contract, Goods, InvoiceLine } from '@/areas/customers/dates/records'
import { chance } from '../../shared/random'
import { money, sum } from '../../shared/rows'
import { type Company, refuse, type Row } from '../../company'
import { escaped } from '../../files'
import { mines } from '../../shared/mines'
import { cell, has } from '../common'
import { notOwn, reached, seenOrders, type StoredOrder, underWay } from '../orders/records'

function goodsOf(order: StoredOrder) {
  const many = 60 + Math.floor(chance('supports', order.id) * 90)
  const kinds: [string, string, number][] =
    order.fields.salesType === '配件'
      ? [
          ['立柱', 'LZ400', 12],
          ['推移千斤顶', 'TY180', 20],
        ]
      : [
          ['中间支架', 'ZY12000/28/63D', many],
          ['过渡支架', 'ZYG12000/26/55D', 4],
          ['端头支架', 'ZYT12000/24/45D', 3],
        ]
  return kinds.map(([name, model, quantity], at) => ({ id: `${order.id}-${at + 1}`, order, name, model, quantity }))
}

export default (company: Company) => {
  const { main } = company
  /** By the key of the goods. */
  const accepted = new Map<string, { dates: Partial<Goods>; confirmed: boolean }>()
  /** By the number of the invoice. */
  const booked = new Map<string, { date: string; attachments: Set<string> }>()

  const shipped = ({ sDate, eDate }: Row = {}) =>
    seenOrders(company).filter((order) => underWay(order, sDate, eDate) && reached(company, order).DATE_LAST)

  main('eqmcheck/getInfo', (asked) => ({
    beans: shipped(asked)
      .filter((order) => has(order.constructionNo, asked.orderId) || has(order.contractNo, asked.orderId))
      .map((order): Coded => ({ code: order.constructionNo, desc: order.contractNo })),
  }))
  main('eqmcheck/getInfo1', ({ orderId, contractNo, ...range }) => ({
    beans: shipped(range)
      .filter(
        (order) => (!orderId || order.constructionNo === orderId) && (!contractNo || order.contractNo === contractNo),
      )
      .flatMap(goodsOf)
      .map(({ id, order, name, model, quantity }): Goods => {
        const { DATE_PUT, DATE_BILL, EFFECT_DATE } = reached(company, order)
        return {
          debugid: id,
          dateput: DATE_PUT,
          xddate: DATE_BILL,
          qtynum: quantity,
          note: `${name} ${model}`,
          customer: order.fields.customerName,
          effectdate: EFFECT_DATE,
          ...accepted.get(id)?.dates,
        }
      }),
  }))
  main('eqmcheck/updateDate', ({ invoiceNo = '', checkDate = '', checkNum = '', debugDate = '', queRen }) => {
    const goods = shipped()
      .flatMap(goodsOf)
      .find(({ id }) => id === invoiceNo)
    const refusal = notOwn(company, goods?.order)
    if (refusal) return refusal
    if (Number(checkNum) > goods!.quantity) return refuse('到矿验收数量不能大于发货数量')
    const dates = { checkdate: checkDate, checknum: checkNum && Number(checkNum), debugdate: debugDate }
    if (accepted.get(invoiceNo)?.confirmed) return refuse('日期已确认，不能修改')
    accepted.set(invoiceNo, { dates, confirmed: queRen === '1' })
  })

  /** One invoice when production begins, and one for the rest when the goods leave. */
  function invoicesOf(order: StoredOrder) {
    const { DATE_PUT, DATE_BILL } = reached(company, order)
    return [
      { date: DATE_PUT, share: 0.3 },
      { date: DATE_BILL, share: 0.7 },
    ]
      .map((invoice, at) => ({ ...invoice, order, no: `FP${order.contractNo.slice(2)}-${at + 1}` }))
      .filter(({ date }) => date)
  }
  const invoiced = () => seenOrders(company).filter((order) => invoicesOf(order).length)
  const under = (contractNo?: string) => invoiced().filter((order) => order.contractNo === contractNo)
  const invoice = (number?: string) =>
    seenOrders(company)
      .flatMap(invoicesOf)
      .find(({ no }) => no === number)
  const codeOf = ({ id, fields }: StoredOrder) =>
    mines.find(({ name }) => name === fields.customerName)?.code ?? `C${id}`

  main('eqmcheck/getStatus', ({ contractNo: typed }) => ({
    beans: invoiced()
      .filter((order) => has(order.contractNo, typed) || has(order.fields.customerName, typed))
      .map((order): Contract => ({ code: order.contractNo, customername: order.fields.customerName })),
  }))
  main('eqmcheck/getRizhi', ({ contractNo }) => ({
    beans: under(contractNo).map((order): Coded => ({ code: codeOf(order), desc: order.fields.customerName })),
  }))
  main('eqmcheck/getEqmList', ({ contractNo, customerCode }) => ({
    beans: under(contractNo)
      .filter((order) => codeOf(order) === customerCode)
      .flatMap(invoicesOf)
      .map(({ no }): Coded => ({ code: no, desc: booked.has(no) ? `${no}（${booked.get(no)!.date}已挂账）` : no })),
  }))
  main('eqmcheck/getInvoiceList', ({ invoiceNo }) => {
    const found = invoice(invoiceNo)
    if (!found) return { beans: [] }
    const goods = goodsOf(found.order)
    const amount = Number(found.order.fields.orderAmount ?? 0)
    return {
      beans: goods.map(({ model, quantity }): InvoiceLine => ({
        ZJ_MODEL: model,
        ZJ_NUM: quantity,
        ZJ_SUM: sum(goods, (one) => one.quantity),
        MONEY_SUM: money(amount),
        DATE_INVOICE: found.date,
        MONEY_FP: money(amount * found.share),
        REAL_INVOICE: String(10_000_000 + Math.floor(chance(found.no) * 89_999_999)),
      })),
    }
  })
  main('eqmcheck/updateInvoice', ({ invoiceNo = '', gzDate }) => {
    const refusal = notOwn(company, invoice(invoiceNo)?.order)
    if (refusal || !gzDate) return refusal || refuse('发票挂账日期不能为空')
    booked.set(invoiceNo, { date: gzDate, attachments: booked.get(invoiceNo)?.attachments ?? new Set() })
    return { bean: { invoiceNo } }
  })
  main('eqmcheck/doUpload2', ({ contractNo: invoiceNo = '' }, { files }) => {
    const attachments = booked.get(invoiceNo)?.attachments
    if (!attachments) return refuse('该发票尚未挂账')
    return notOwn(company, invoice(invoiceNo)?.order) || files.forEach(({ name }) => attachments.add(name))
  })

  // The app does not show the attachments of booked invoices, so `/sandbox` does.
  company.section('已挂账的发票', () => {
    const lines = [...booked].map(
      ([no, { date, attachments }]) => `<p>${escaped([no, date, ...attachments].join(' · '))}</p>`,
    )
    return lines.join('') || '<p>还没有发票挂账。</p>'
  })
  company.menu('service', cell('到矿/调试日期维护', 'my/dateinput'), cell('发票挂账日期维护', 'my/eqmcheck'))
}
