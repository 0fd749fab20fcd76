import dayjs from 'dayjs'
import type { QuotationLine as LineRow, Quotation as QuotationRow } from '@/areas/quotations/records'
import { type Document, isAgreed } from '../approvals/flow'
import { type Company, perCompany } from '../company'
import { type Customer, customers, type Item, items } from './steel'

export interface QuotationLine {
  lineNo: number
  item: Item
  qty: number
  /** Price of a tonne with tax. */
  price: number
  /** A price below it needs approval. */
  benchmark: number
  /** The rest, as it was typed. */
  fields: Partial<LineRow>
}
export interface Quotation {
  no: string
  /** Number of the salesperson. */
  empNo: string
  date: string
  customer: Customer
  /** The rest, as it was typed. */
  fields: Partial<QuotationRow>
  lines: QuotationLine[]
  approval?: Document
}

/** All quotations, the oldest first; initially one for each customer, whose prices need no approval. */
export const quotations = perCompany(({ now }): Quotation[] => {
  // Before the initial contracts, which quote them.
  const dated = (at: number) => dayjs(now()).subtract((customers.length - at) * 3 + 5, 'day')
  return customers.map((customer, at) => ({
    no: `BJ${dated(at).format('YY')}${String(at + 1).padStart(4, '0')}`,
    empNo: '10001',
    date: dated(at).format('YYYY-MM-DD'),
    customer,
    fields: {
      faxEmp: '0530-65550101',
      telEmp: '13800010001',
      emailEmp: 'sales@supply.example',
      linkman: customer.head,
      faxCus: customer.fax,
      email: customer.email,
      telephone: customer.phone,
      notes: '报价三日内有效',
    },
    lines: [0, 1, 2, 3].map((n) => {
      const item = items[(at + n * 2) % 7]!
      const fields = {
        priceType: '01',
        ...(n % 2
          ? { freightType: '02', freightPrice: 60, deliverNote: customer.address }
          : { freightType: '01', freightPrice: 0, deliverNote: item.store.note }),
        steelMill: ['江北钢铁', '津海特钢'][n % 2],
        deliverBz: `${5 + n * 5}天内`,
        execStandard: 'GB/T 1591',
        deliverState: '热轧',
      }
      return { lineNo: n + 1, item, qty: 20 + n * 15, price: item.price + 20 * (n + 1), benchmark: item.price, fields }
    }),
  }))
})

/**
 * The lines that can be added to a contract with this customer. Prices below their benchmark need an approval first.
 */
export const offeredTo = (company: Company, customerCode: string) =>
  quotations(company)
    .filter(({ customer }) => customer.code === customerCode)
    .flatMap(({ no: transNo, lines, approval }) =>
      lines.filter((line) => line.price >= line.benchmark || isAgreed(approval)).map((line) => ({ transNo, ...line })),
    )
