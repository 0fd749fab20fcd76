/*
 * Turns the company's steel records into reports on sales, purchases, prices, stock and supplier
 * funds, and lists them in the menu. Sales reports by month narrow the records through `inMonth`;
 * purchase reports go through `purchaseLines`, which flattens contracts into one row per ordered
 * line. Customers and items are mostly matched as objects and not by code, so the records have to
 * refer to the very objects that `customers` and the stock contain. The queries only read: sorting
 * and filtering work on copies.
 */
import dayjs from 'dayjs'
import type {
  Account,
  BenchmarkPrice,
  CustomerTotal,
  Fulfilment,
  Item as ItemRow,
  PriceClass,
  PurchaseCycle,
  Resources,
  Sale,
  SoldLine,
  SupplierFunds,
  UsableStock,
} from '@/areas/reports/supply/records'
import { type Company, refuse } from '../../company'
import { dice } from '../../shared/random'
import { money, rate, sum } from '../../shared/rows'
import { benchmarksOf, customers, type Item, items, steel, stores } from '../../shared/steel'

const itemFields = ({ no, note, grade, graph, material }: Item): ItemRow => ({
  ITEM_NO: no,
  NOTE: note,
  GRADE: grade,
  GRAPH_NO: graph,
  MATERIAL: material,
})
/**
 * Both ends are included. Dates are compared as text, which works because year, month and day
 * stand in that order with leading zeros. An empty `to` has to be caught by `||`, since a default
 * applies to undefined alone; "9999" then sorts after any four-digit year before it.
 */
const between = (date: string, from = '', to = '') => date >= from && date <= (to || '9999')

export default (company: Company) => {
  const { main, menu, employee, actor, now } = company
  const records = () => steel(company)
  /** Whether a date is in a month such as "202603". */
  const inMonth = (date: string, month = '') => date.replace('-', '').startsWith(month || 'none')
  // "202603" becomes "2026-03-01". Without a month the result is "--01", which sorts before any
  // digit, so no date counts as earlier.
  const monthStart = (month = '') => `${month.slice(0, 4)}-${month.slice(4)}-01`

  main('gxgsreport/getSalesDayReport', ({ yearMonth }) => {
    const { sales, payments } = records()
    return {
      beans: customers.map((customer): Account => {
        // Compares objects: a copy of a customer with the same code would not match.
        const shipped = sales.filter((one) => one.customer === customer)
        const paid = payments.filter((one) => one.customer === customer)
        const before = (date: string) => date < monthStart(yearMonth)
        // The balance carried into the month: payments raise it and deliveries lower it. An
        // opening of 1,000 with 500 paid and 800 shipped before the month gives 700. Movements
        // within the month are left to `FH_MONEY` and `HK_MONEY`, and later ones appear nowhere.
        const opening =
          customer.opening +
          sum(paid, ({ date, money }) => (before(date) ? money : 0)) -
          sum(shipped, ({ date, qty, price }) => (before(date) ? qty * price : 0))
        return {
          CUSTOMER_CODE: customer.code,
          WLMC: customer.name,
          QC_MONEY: money(opening),
          FH_MONEY: money(sum(shipped, ({ date, qty, price }) => (inMonth(date, yearMonth) ? qty * price : 0))),
          HK_MONEY: money(sum(paid, ({ date, money }) => (inMonth(date, yearMonth) ? money : 0))),
          salesMan: customer.salesman,
        }
      }),
    }
  })

  // One row per contract line, with the contract's own fields copied into it; where both have a
  // field of the same name, the line's value wins. The period applies to the day of signing, not
  // to deliveries, and without dates all contracts are included. Rows of a supplier stay together,
  // ordered by contract number.
  const purchaseLines = (startDate?: string, endDate?: string) =>
    records()
      .purchases.filter(({ signed }) => between(signed, startDate, endDate))
      .toSorted((a, b) => a.supplier.localeCompare(b.supplier) || a.no.localeCompare(b.no))
      .flatMap(({ lines, ...contract }) => lines.map((line) => ({ ...contract, ...line })))
  // The columns that both purchase reports share. They spread these first and add their own after
  // them.
  const purchaseFields = ({ supplier, no, status, item }: ReturnType<typeof purchaseLines>[number]) => ({
    supplyName: supplier,
    contractNo: no,
    statusId: status,
    itemNo: item.no,
    note: item.note,
    grade: item.grade,
    graphNo: item.graph,
  })
  main('gxgsreport/getGxCgzqReport', ({ startDate, endDate }) => ({
    beans: purchaseLines(startDate, endDate).map((line): PurchaseCycle => {
      const got = sum(line.deliveries, ({ qty }) => qty)
      // A delivery on the last day of the term still counts as in time. With a term of 30 days, 40
      // pieces after 30 days and 50 after 31 give 40 here and 90 in `got`.
      const inTime = sum(line.deliveries, ({ days, qty }) => (days <= line.term ? qty : 0))
      // Deliveries become numbered columns, counted from 1: the second one fills `zqrq2`, `zqqj2`
      // and `zqqty2`. A line without deliveries gets none of these columns.
      return {
        ...purchaseFields(line),
        signDate: line.signed,
        dateStart: line.starts,
        qtyPur: line.ordered,
        ...Object.fromEntries(
          line.deliveries.flatMap(({ date, days, qty }, at) => [
            [`zqrq${at + 1}`, date],
            [`zqqj${at + 1}`, days],
            [`zqqty${at + 1}`, qty],
          ]),
        ),
        qtyAll: got,
        qty1: inTime,
        qty2: line.ordered - inTime,
        qty1Rate: rate(inTime, line.ordered),
        qty2Rate: rate(got - inTime, line.ordered),
        qtyRate: rate(got, line.ordered),
      }
    }),
  }))
  main('gxgsreport/getGxHtlylReport', ({ startDate, endDate }) => ({
    beans: purchaseLines(startDate, endDate).map((line): Fulfilment => {
      // What is outstanding is ordered minus delivered, valued at the item's cost: 100 ordered, 90
      // delivered and a cost of 4,800 leave 10 pieces worth 48,000.
      const got = sum(line.deliveries, ({ qty }) => qty)
      return {
        ...purchaseFields(line),
        material: line.item.material,
        qtyCont: line.ordered,
        unitPrice: money(line.item.cost),
        priceSum: money(line.ordered * line.item.cost),
        signDate: line.signed,
        qtyFact: got,
        unQty: line.ordered - got,
        unMoney: money((line.ordered - got) * line.item.cost),
        perRate: rate(got, line.ordered),
      }
    }),
  }))

  main('gxgsreport/getGxContractReport', ({ startDate, endDate, customerName = '', empNo }) => {
    // The number sent has to be that of the acting employee; the narrowing by role below relies on
    // the acting person, not on this field.
    if (empNo !== employee()) return refuse('您没有查询权限')
    // Salespeople see only their own customers.
    const own = actor()!.roles.includes('sales') ? actor()!.name : ''
    return {
      beans: records()
        .contracts.filter(({ date, customer }) => {
          // An empty `own` means no restriction by salesperson. `customer.salesman` is compared
          // with a name, so `own` holds the actor's name and not the employee number.
          return (
            between(date, startDate, endDate) &&
            customer.name.includes(customerName) &&
            (!own || customer.salesman === own)
          )
        })
        .map(({ no, customer, item, ordered, delivered }): SoldLine => ({
          CUSTOMER_NAME: customer.name,
          ITEM_NO: item.no,
          GRAPH_NO: item.graph,
          GRADE: item.grade,
          QTY_REQUIRED: ordered,
          QTY_DELIVER: delivered,
          UN_FHQTY: ordered - delivered,
          UN_FHMONEY: money((ordered - delivered) * item.price),
          SALE_PRICE: money(item.price),
          CONTRACT_NO: no,
        })),
    }
  })

  // Without a month this returns nothing, unlike `purchaseLines`, where missing dates open up the
  // whole range.
  const soldIn = (month?: string) => records().sales.filter(({ date }) => inMonth(date, month))
  main('gxgsreport/getGxInfoReport', ({ yearMonth }) => ({
    beans: customers.flatMap((customer): CustomerTotal | [] => {
      const sold = soldIn(yearMonth).filter((one) => one.customer === customer)
      // `flatMap` drops the empty array, so customers without sales in the month get no row and no
      // margin is calculated from zero sales.
      if (!sold.length) return []
      // Cost comes from the item, while sales below use the price of the single sale. Ten pieces
      // at a cost of 4,000 sold for 5,000 give 40,000, 50,000 and a margin of 10,000, a fifth of
      // the sales.
      const cost = sum(sold, ({ qty, item }) => qty * item.cost)
      const sales = sum(sold, ({ qty, price }) => qty * price)
      return {
        CUSTOMER_CODE: customer.code,
        CUSTOMER_NAME: customer.name,
        qty: sum(sold, ({ qty }) => qty),
        stockMoney: money(cost),
        salesMoney: money(sales),
        mlMoney: money(sales - cost),
        mll: rate(sales - cost, sales),
      }
    }),
  }))
  // One row per sale. The margin is measured against the sale price: 5,000 with a cost of 4,000
  // gives "20.00". `zxlr` counts just the part above the item's list price and stops at 0: ten
  // pieces sold at 5,000 against 4,900 give 1,000, but at 4,800 they give 0 and not a loss.
  main('gxgsreport/getGxInfoReportDetail', ({ yearMonth, customerCode }) => ({
    beans: soldIn(yearMonth)
      .filter(({ customer }) => customer.code === customerCode)
      .map(({ item, qty, price, freight, customer }): Sale => ({
        ...itemFields(item),
        qty,
        stockPrice: money(item.cost),
        stockMoney: money(qty * item.cost),
        salePrice: money(price),
        saleMoney: money(qty * price),
        mlMoney: money(qty * (price - item.cost)),
        mll: (((price - item.cost) / price) * 100).toFixed(2),
        JZ_PRICE: money(item.price),
        FREIGHT_PRICE: money(freight * qty),
        zxlr: money(qty * Math.max(price - item.price, 0)),
        stockName: item.store.note,
        salesMan: customer.salesman,
      })),
  }))

  main('gxgsreport/getGxJcjgListReport', ({ note = '', itemClass = '' }) => {
    const priced = items.filter((item) => item.store.note.includes(note) && item.kind.includes(itemClass))
    // Leaves one row per kind. If a kind occurs in several stores, the last of them in `items` is
    // shown, at the position where the kind first came up.
    const classes = new Map(priced.map(({ store, kind }) => [kind, store]))
    return {
      beans: [...classes].map(([kind, store]): PriceClass => ({
        STOCK_ID: store.stockNo,
        STOCK_NOTE: store.note,
        ITEM_CLASS: kind,
        CLASS_NO: `${kind}类`,
      })),
    }
  })
  // Store and kind have to match exactly here, not in part as in the list of classes. Prices are
  // worked out from the item by `benchmarksOf`; the period, applicant and approval come from the
  // price record.
  main('gxgsreport/getGxJcjgDetailReport', ({ stockId, itemClass }) => ({
    beans: records()
      .prices.filter(({ item }) => item.store.stockNo === stockId && item.kind === itemClass)
      .map(({ no, item, from, to, applied, by, verified }): BenchmarkPrice => ({
        TRANS_SEQ: no,
        STOCK_ID: stockId,
        STOCK_NOTE: item.store.note,
        ITEM_CLASS: itemClass,
        CLASS_NOTE: `${item.note} ${item.grade}`,
        SALE_PRICE: money(benchmarksOf(item).cash),
        SALE_PRICE_CD: money(benchmarksOf(item).bill),
        DATE_START: from,
        DATE_END: to,
        APPLY_DATE: applied,
        EMP_NAME: by,
        VERIFY_ID: verified,
      })),
  }))

  main('gxgsreport/getStockInfo', () => ({ beans: stores }))
  main('gxgsreport/getUseStock', ({ stockNo = '' }) => {
    // Takes the numbers out of a quoted list: '0101','0102' gives 0101 and 0102. Without any
    // number the match is null, and all stores are reported.
    const wanted = stockNo.match(/[^',]+/g)
    return {
      beans: records()
        .stock.filter(({ item }) => !wanted || wanted.includes(item.store.stockNo))
        .map(({ item, qty, allocated }): UsableStock => ({
          ...itemFields(item),
          QTYUSE: qty - allocated,
          QTY: qty,
          QTY_ALLOCATE: allocated,
          stockName: item.store.note,
        })),
    }
  })
  main('gxgsreport/getGxZjphReport', ({ supplyName = '' }) => ({
    beans: records()
      .suppliers.filter((name) => name.includes(supplyName))
      .map((name): SupplierFunds => {
        // The position in the full list, not in the filtered one, so that a supplier keeps its
        // code and its `dice` whatever name is searched for. The third supplier is G2003.
        const place = records().suppliers.indexOf(name)
        const { number } = dice(place + 77)
        // Called without dates on purpose of the sum: open quantities count from contracts of any
        // age.
        const lines = purchaseLines().filter(({ supplier }) => supplier === name)
        const open = (line: (typeof lines)[number]) => line.ordered - sum(line.deliveries, ({ qty }) => qty)
        const unbilled = number(0, 60)
        return {
          SUPPLY_CODE: `G${2001 + place}`,
          SUPPLY_NAME: name,
          QTY_GET: unbilled,
          GET_MONEY: money(unbilled * 4800),
          CONT_QTY: sum(lines, open),
          CONT_MONEY: money(sum(lines, (line) => open(line) * line.item.cost)),
          YF_MONEY: money(number(0, 80) * 10000),
          yfje: money(number(0, 300) * 10000),
        }
      }),
  }))
  main('gxgsreport/getGxZyphReport', ({ note = '' }) => ({
    beans: records()
      .stock.filter(({ item }) => item.note.includes(note))
      .map(({ item, qty, allocated }): Resources => {
        const sold = records().contracts.filter((one) => one.item === item)
        const bought = purchaseLines().filter((one) => one.item === item)
        // Goods sold but not yet delivered, which reduce the balance, while `coming` raises it.
        // With 500 in stock, 80 allocated, 200 coming and 300 owed, `ZYPH_QTY` is 420 + 200 - 300
        // = 320. A negative result means that stock and open purchases do not cover the contracts.
        const owed = sum(sold, ({ ordered, delivered }) => ordered - delivered)
        const coming = sum(bought, (line) => line.ordered - sum(line.deliveries, (one) => one.qty))
        // The start of the three months over which `CK_QTY` averages the sales: 90 pieces since
        // that day give "30.0" a month, also if the item sold in just one of them.
        const quarter = dayjs(now()).subtract(3, 'month').format('YYYY-MM-DD')
        const out = records().sales.filter((one) => one.item === item && one.date >= quarter)
        return {
          ...itemFields(item),
          SAL_QTY: owed,
          KC_QTY: qty - allocated,
          ZT_QTY: coming,
          ZYPH_QTY: qty - allocated + coming - owed,
          CK_QTY: (sum(out, (one) => one.qty) / 3).toFixed(1),
        }
      }),
  }))

  const cells = {
    gxgsdayreport: '销售日报表',
    gxinforeport: '购销情况一览表',
    gxhtmxreport: '合同明细',
    gxcgzqreport: '采购合同采购周期',
    gxhelylreport: '供应商合同履约率表',
    gxjzjgreport: '基准价格',
    gxkykcreport: '可用库存',
    gxzjphreport: '资金平衡表',
    gxzyphreport: '资源平衡表',
  }
  // The key serves as menu id and as the last part of the page's path, so renaming one changes
  // both.
  for (const [id, text] of Object.entries(cells))
    menu('query', { id, text, group: '供销报表', url: `count/${id}`, books: ['GXGS'] })
}
