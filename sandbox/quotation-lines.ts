import dayjs from 'dayjs'
import { type Document, isAgreed } from './approvals/flow'
import { type Company, perCompany } from './company'
import { type Customer, customers, type Item, items } from './steel'

export interface QuotationLine {
  lineNo: number
  item: Item
  qty: number
  /** What is asked for a tonne, with tax. */
  price: number
  /** A price below it needs approval. */
  benchmark: number
}
export interface Quotation {
  transNo: string
  /** Number of the salesperson. */
  empNo: string
  date: string
  customer: Customer
  lines: QuotationLine[]
  approval?: Document
}

/** Every quotation of a company, the oldest first: at its start one for each customer, with prices that hold. */
export const quotations = perCompany(({ now }): Quotation[] =>
  customers.map((customer, at) => ({
    transNo: `BJ${dayjs(now()).format('YY')}${String(at + 1).padStart(4, '0')}`,
    empNo: '10001',
    date: dayjs(now())
      .subtract(customers.length - at, 'day')
      .format('YYYY-MM-DD'),
    customer,
    lines: [0, 1, 2, 3].map((n) => {
      const item = items[(at + n * 2) % 7]!
      return { lineNo: n + 1, item, qty: 20 + n * 15, price: item.price + 20 * (n + 1), benchmark: item.price }
    }),
  })),
)

/** The lines that a contract with this customer can take: one below its benchmark only after its approval. */
export const offeredTo = (company: Company, customerCode: string) =>
  quotations(company)
    .filter(({ customer }) => customer.code === customerCode)
    .flatMap(({ transNo, lines, approval }) =>
      lines.filter((line) => line.price >= line.benchmark || isAgreed(approval)).map((line) => ({ transNo, ...line })),
    )
