import type {
  Benchmarks,
  Item as ItemRow,
  QuotationLine as LineRow,
  Quotation as QuotationRow,
  Warehouse,
} from '@/areas/quotations/records'
import { approvalCell, historyOf, isAgreed, seedApprovals } from '../approvals/flow'
import type { Company, Row } from '../company'
import { money, sum } from '../shared/rows'
import { sendMail } from '../mail/outbox'
import { only, type Rule } from '../documents'
import { type Quotation, type QuotationLine, quotations } from '../shared/quotation-lines'
import { benchmarksOf, customers, type Item, items, steel } from '../shared/steel'
import { figure, serveRecords, type Stage } from './records'

const lineFields = [
  'priceType',
  'freightType',
  'steelMill',
  'deliverBz',
  'deliverNote',
  'execStandard',
  'deliverState',
  'detailNote',
] satisfies (keyof LineRow)[]
const resources: Row = { '01': '现货', '02': '期货', '03': '无货' }
/** An item's class in the list of benchmark prices. */
const classOf = ({ note, grade }: Item) => `${note} ${grade}`
const isBelow = ({ price, benchmark }: QuotationLine) => price < benchmark
const needsApproval = ({ lines }: Quotation) => lines.some(isBelow)
const addressOf = ({ fields, customer }: Quotation): string => fields.email?.trim() || customer.email
const unaddressed: Rule<Quotation> = (one) => !addressOf(one) && '请先填写收件人的电子邮箱'

export function answerQuotations(company: Company) {
  const { main } = company

  /** The quantities in stock and in transit. */
  function supplyOf(item: Item) {
    const { stock, purchases } = steel(company)
    const bought = purchases.flatMap(({ lines }) => lines).filter((line) => line.item === item)
    return {
      kcl: stock.find((one) => one.item === item)!.qty,
      ztl: sum(bought, ({ ordered, deliveries }) => ordered - sum(deliveries, ({ qty }) => qty)),
    }
  }
  function pricesOf(itemClass?: string, stockId?: string) {
    const listed = steel(company).prices.find(
      ({ item }) => classOf(item) === itemClass && item.store.stockNo === stockId,
    )
    return listed && benchmarksOf(listed.item)
  }

  /** Determines the benchmark price, instead of taking it from the request. */
  function readLine(fields: Row) {
    const item = items.find(({ no }) => no === fields.itemNo)
    if (!item) return '请选择物料'
    if (item.store.stockNo !== fields.stockId) return '请选择该物料所在的库房'
    const [qty, price, freightPrice] = [fields.qty, fields.realPrice, fields.freightPrice].map(figure)
    if (qty === undefined || price === undefined || freightPrice === undefined) return '数量和价格必须是数字'
    const benchmark = pricesOf(classOf(item), fields.stockId)?.[fields.priceType === '02' ? 'bill' : 'cash'] ?? 0
    return { item, qty, price, benchmark, fields: { ...only(lineFields, fields), freightPrice } }
  }
  function lineOf(line: QuotationLine): Omit<LineRow, 'transNo' | 'lineNo'> {
    const { item, qty, price, benchmark, fields } = line
    const { kcl, ztl } = supplyOf(item)
    const resourceType = qty <= kcl ? '01' : qty <= kcl + ztl ? '02' : '03'
    return {
      ...fields,
      itemNo: item.no,
      itemNote: item.note,
      itemClass: classOf(item),
      grade: item.grade,
      graphNo: item.material,
      stockId: item.store.stockNo,
      stockNote: item.store.note,
      qty,
      kcl,
      ztl,
      resourceType,
      freightTypeDesc: resources[resourceType],
      jzPrice: money(benchmark),
      realPrice: money(price),
      priceSum: money(price + (fields.freightType === '02' ? Number(fields.freightPrice) : 0)),
      numcount: isBelow(line) ? 0 : 1,
    }
  }

  const { all, about, owned, filled, nextLine, seed } = serveRecords<Quotation>(company, {
    name: '报价单',
    word: 'Price',
    prefix: 'BJ',
    key: 'transNo',
    lineKeys: 'lines',
    search: ['customerName', 'itemNo'],
    all: () => quotations(company),
    headFields: [
      'faxEmp',
      'telEmp',
      'emailEmp',
      'linkman',
      'faxCus',
      'email',
      'telephone',
      'notes',
    ] satisfies (keyof QuotationRow)[],
    readHead({ customerCode, empDate }) {
      const customer = customers.find(({ code }) => code === customerCode)
      return customer ? { customer, ...(empDate && { date: empDate }) } : '请先选择客户'
    },
    readLine,
    headOf({ customer, lines }): Partial<QuotationRow> {
      const xyCount = lines.filter(isBelow).length
      return { customerCode: customer.code, customerName: customer.name, xyCount, dyCount: lines.length - xyCount }
    },
    lineOf,
    // The e-mail address is required here, since it cannot be added after the approval.
    whyNoApproval: (one) => (needsApproval(one) ? unaddressed(one) : '实际价格没有小于基准价格的，无需审核'),
    document({ customer, date, lines }) {
      const amount = sum(lines, ({ qty, price }) => qty * price)
      const described = lines.map((line, at) => {
        const { item, qty, price, benchmark, fields } = line
        const gap = isBelow(line) ? `，低于基准 ${money(benchmark - price)} 元` : ''
        const terms = `${fields.priceType === '02' ? '承兑' : '现款'} ${money(price)} 元，基准 ${money(benchmark)} 元`
        return [`物料${at + 1}`, `${classOf(item)} ${item.material}，${qty} 吨，${terms}${gap}`]
      })
      return {
        processCode: 'PRICE_AUDIT',
        title: `${customer.name}报价单`,
        summary: `${customer.name}，${lines.length} 项物料，${lines.filter(isBelow).length} 项低于基准价格`,
        amount,
        fields: {
          客户名称: customer.name,
          报价日期: date,
          报价金额: `${money(amount)} 元`,
          ...Object.fromEntries(described),
        },
      }
    },
  })
  approvalCell(company, 'PRICE_AUDIT', '报价单', '销售')

  main('pricedetail/getItem', ({ itemNo = '' }) => ({
    beans: items
      .filter((item) =>
        `${item.no} ${classOf(item)} ${item.material}`.toUpperCase().includes(itemNo.trim().toUpperCase()),
      )
      .map((item): ItemRow => ({
        itemNo: item.no,
        note: item.note,
        grade: item.grade,
        graphNo: item.material,
        itemClass: classOf(item),
      })),
  }))
  main('pricedetail/getStockFloor', ({ itemNo }) => ({
    beans: items
      .filter(({ no }) => no === itemNo)
      .map((item): Warehouse => {
        const supply = supplyOf(item)
        return { ...item.store, ...supply, qty: supply.kcl, unitPrice: money(item.cost) }
      }),
  }))
  main('pricedetail/getZjprice', ({ itemClass, stockId }) => {
    const prices = pricesOf(itemClass, stockId)
    const object: Benchmarks = prices ? { xkprice: money(prices.cash), cdprice: money(prices.bill) } : {}
    return { object }
  })
  about('pricedetail/getNewLineNo', owned, (one) => ({ object: { newLineeNo: nextLine(one) } }))
  about('pricedetail/getAppRove', owned, ({ approval }) => ({ beans: approval ? historyOf(approval) : [] }))

  const mailable: Rule<Quotation> = (one) =>
    owned(one) ||
    filled(one) ||
    (needsApproval(one) && !isAgreed(one.approval) && '报价低于基准价格，审批完成后才能发送') ||
    unaddressed(one)
  about('pricehead/sendmail', mailable, (one) => {
    const offers = one.lines.map((line) => `${classOf(line.item)} ${line.qty}吨 ${lineOf(line).priceSum}元/吨`)
    const mail = { to: [addressOf(one)], subject: `报价单${one.no}`, no: one.no, text: offers.join('；') }
    return { bean: { fileUrl: sendMail(company, mail).fileUrl } }
  })

  // One quotation in every state of the approval, and one without lines.
  const stages: Stage[] = ['approved', 'sent back', 'waiting', 'entered', 'entered']
  seedApprovals(company, () =>
    stages.forEach((stage, at) => {
      const { fields, customer, lines } = quotations(company)[[9, 10, 11, 13, 9][at]!]!
      const offered = lines.slice(0, at < 4 ? 2 : 0).map((line, n) => ({
        ...lineOf(line),
        realPrice: line.benchmark + (n ? 30 : -60 - at * 20),
      }))
      seed(5 - at, stage, { ...fields, customerCode: customer.code }, offered)
    }),
  )
  return all
}
