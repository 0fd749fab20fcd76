import dayjs from 'dayjs'
import type { Company } from '../../company'
import { chance, quotedList } from '../../chance'

const divisions = { X01: '煤机销售一处', X02: '煤机销售二处', X03: '配件销售处', X04: '外贸销售处' }
type Division = keyof typeof divisions
const people: { no: string; name: string; chu: Division }[] = [
  { no: '10001', name: '陈建国', chu: 'X01' },
  { no: '11021', name: '马晓东', chu: 'X01' },
  { no: '11034', name: '许志远', chu: 'X02' },
  { no: '11052', name: '何丽娟', chu: 'X02' },
  { no: '11067', name: '邓海波', chu: 'X03' },
  { no: '11080', name: '林佳怡', chu: 'X04' },
]
const areas = { '01': '陕北', '02': '内蒙古', '03': '山西', '04': '鲁南', '05': '境外' }
const customers: { name: string; area: keyof typeof areas; kind: string; seller: string }[] = [
  { name: '榆林东煤矿', area: '01', kind: 'A类', seller: '10001' },
  { name: '双河煤矿', area: '02', kind: 'A类', seller: '10001' },
  { name: '青峰煤矿', area: '03', kind: 'B类', seller: '11021' },
  { name: '白云沟煤业', area: '02', kind: 'A类', seller: '11034' },
  { name: '石门矿业', area: '03', kind: 'B类', seller: '11034' },
  { name: '红柳滩煤矿', area: '01', kind: 'A类', seller: '11052' },
  { name: '南屏煤电', area: '04', kind: 'C类', seller: '11067' },
  { name: '长岭矿机配件公司', area: '04', kind: 'C类', seller: '11067' },
  { name: '东方矿业（海外）', area: '05', kind: 'B类', seller: '11080' },
]
const states = { '0': '录入', '1': '审核中', '2': '已审核', '3': '执行中', '4': '已完成' }
const saleTypes = { '10': '整机', '20': '配件', '30': '大修', '40': '租赁' }
const payments = { '1': '电汇', '2': '银行承兑', '3': '抵账' }

export default ({ main, menu, now }: Company) => {
  const day = (date: dayjs.Dayjs) => date.format('YYYY-MM-DD')
  const today = dayjs(now()).startOf('day')
  const seller = (no: string) => people.find((one) => one.no === no)!
  const pick = <T extends object>(from: T, ...words: unknown[]) =>
    Object.keys(from)[Math.floor(chance(...words) * Object.keys(from).length)] as keyof T & string

  /** Contracts of two years, one every four days, the newest first. */
  const contracts = Array.from({ length: 180 }, (_, i) => {
    const customer = customers[Math.floor(chance('customer', i) * customers.length)]!
    const signed = today.subtract(i * 4, 'day')
    const type = customer.kind === 'C类' ? '20' : pick(saleTypes, 'type', i)
    const state = i < 6 ? pick({ 0: 1, 1: 1, 2: 1 }, 'state', i) : i < 60 ? '3' : '4'
    return {
      no: `HT${signed.format('YYMM')}${String(900 - i).padStart(4, '0')}`,
      customer,
      seller: seller(customer.seller),
      type,
      state,
      order: type === '10' ? `SG${signed.format('YY')}${String(99 - (i % 90)).padStart(2, '0')}` : '',
      amount: Math.round((type === '20' ? 8 : 420) * (0.3 + 2 * chance('amount', i)) * 1e4) + i * 0.25,
      signed,
    }
  })
  /** Money that came in for them: the first part a month after the signature, the second after a year. */
  const received = contracts.flatMap((contract, i) =>
    [0.3, 0.55].flatMap((share, part) => {
      const date = contract.signed.add(part ? 360 : 20 + Math.floor(chance('paid', i) * 20), 'day')
      if (date.isAfter(today)) return []
      // In ten thousand yuan, as the finance office books it.
      const amount = Math.round((contract.amount * share) / 100) / 100
      const confirmed = today.diff(date, 'day') > 5
      return { ...contract, date, amount, kind: pick(payments, 'kind', i, part), confirmed }
    }),
  )
  received.sort((a, b) => a.customer.name.localeCompare(b.customer.name) || a.date.diff(b.date))

  const rows = (codes: Record<string, string>) => Object.entries(codes).map(([code, desc]) => ({ code, desc }))
  const all = { code: '%', desc: '全部' }
  const isIn = (list: string | undefined, value: string) => quotedList(list)?.includes(value) ?? true
  const isOne = (chosen: string | undefined, value: string) => !chosen || chosen === '%' || chosen === value
  const between = (date: dayjs.Dayjs, { startBillDate = '', endBillDate = '' }: Record<string, string>) =>
    day(date) >= startBillDate && day(date) <= endBillDate

  main('yingshou/getChuList', () => ({ beans: rows(divisions) }))
  main('yingshou/getSaleorList', ({ chu }) => ({
    beans: [all, ...people.filter((one) => isIn(chu, one.chu)).map(({ no, name }) => ({ code: no, desc: name }))],
  }))
  main('yingshou/getAreaCodeList', () => ({ beans: [all, ...rows(areas)] }))
  main('huikuan/getStatus', () => ({ beans: rows(states) }))
  main('huikuan/getStatus1', () => ({ beans: rows(saleTypes) }))
  main('huikuan/getMoneyTypeList', () => ({ beans: [all, ...rows(payments)] }))

  main('huikuan/getHuiKuanList1', (fields) => ({
    beans: contracts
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
      .map((one) => ({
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

  // Each customer's payments are followed by their subtotal, so the reply holds every amount twice.
  main('huikuan/getHuiKuanList', (fields) => {
    const found = received.filter(
      (one) =>
        between(one.date, fields) &&
        isIn(fields.chu, one.seller.chu) &&
        isOne(fields.saleor, one.seller.no) &&
        isOne(fields.directionType, one.kind) &&
        isOne(fields.bankId, one.confirmed ? '1' : '0'),
    )
    return {
      beans: customers.flatMap(({ name }) => {
        const own = found.filter((one) => one.customer.name === name)
        if (!own.length) return []
        const sum = own.reduce((total, one) => total + one.amount, 0)
        return [
          ...own.map((one) => ({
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
    beans: customers
      .filter((one) => isIn(chu, seller(one.seller).chu) && isOne(saleor, one.seller) && isOne(areaCode, one.area))
      .map((customer) => {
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
