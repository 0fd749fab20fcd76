import dayjs, { type Dayjs } from 'dayjs'
import type { ApprovedLine, ContractLine, Contract as ContractRow, Maker } from '@/areas/contracts/records'
import { approvals, auditCounts, decide, type Document, isAgreed, startApproval } from '../approvals/flow'
import { type Company, perCompany, type Row } from '../company'
import { money, sum } from '../shared/rows'
import { seller } from '../shared/mines'
import type { Person } from '../shared/people'
import { offeredTo } from '../shared/quotation-lines'
import { type Customer, customers, type Item, suppliers } from '../shared/steel'

interface Line {
  lineNo: number
  item: Item
  /** As it was typed. */
  fields: Partial<ContractLine>
}
export interface Contract {
  no: string
  owner: Person
  customer: Customer
  /** As it was typed. */
  fields: Partial<ContractRow>
  lines: Line[]
  /** Starts with the confirmation. */
  approval?: Document
  mailed?: string
}

const kinds: Row = {
  100: '出口合同(重大销售)',
  101: '2000万以上的销售合同',
  102: '重大变型产品销售合同',
  103: '新产品销售合同',
  104: '长期销售产品合作协议',
  111: '一般销售合同',
  200: '三包销售合同',
  201: '有偿维修销售合同',
}
const saleTypes: Row = { '01': '外销', '02': '内部走账' }
const payments: Row = {
  1: '现金',
  2: '支票',
  21: '现金支票',
  22: '转账支票',
  3: '银行汇票',
  4: '承兑汇票',
  41: '商业承兑汇票',
  42: '银行承兑汇票',
  51: '电汇',
}
export const slots: Maker[] = ['dk', 'zf', 'ff', 'mf', 'jg', 'sc']
export const makers = suppliers.map((name, at) => ({ SUPPLY_CODE: `G${2001 + at}`, SUPPLY_NAME: name }))
const makerOf = (code?: string) => makers.find((one) => one.SUPPLY_CODE === code)?.SUPPLY_NAME ?? ''
export const describe = ({ note, material, grade }: Item) => `${note} ${material} ${grade}`
export const amountOf = ({ lines }: Contract) => sum(lines, ({ fields }) => Number(fields.money) || 0)

/** After a refusal, a contract counts as not confirmed: it can be edited and confirmed again. */
export const isConfirmed = ({ approval }: Contract) => auditCounts(approval).auditCount > 0

export const headOf = (contract: Contract): ContractRow => {
  const { no, owner, customer, fields, approval, mailed } = contract
  return {
    ...fields,
    contractNo: no,
    customerCode: customer.code,
    customerName: customer.name,
    feeDept: customer.code,
    accountBank: customer.bank,
    accountNo: customer.account,
    postAddress: customer.address,
    contractTypeNOte: kinds[fields.contractType!] ?? '',
    saleTypeDesc: saleTypes[fields.saleType!] ?? '',
    footCode1Note: payments[fields.footCode1!] ?? '',
    salesman: owner.employeeNo,
    empName: owner.name,
    deptName: owner.deptName,
    moneySum: money(amountOf(contract)),
    currencyNote: '人民币',
    subscription: '0',
    checkFlag: isAgreed(approval) ? '已审批' : isConfirmed(contract) ? '审批中' : '未审批',
    sendstateNote: mailed ? '已发送' : '未发送',
    senddate: mailed ?? '',
  }
}

export const lineOf = ({ no }: Contract, { lineNo, item, fields }: Line): ContractLine => ({
  ...fields,
  ...Object.fromEntries(slots.map((slot) => [`${slot}SupplyN`, makerOf(fields[`${slot}Supply`])])),
  contractNo: no,
  lineNo,
  itemNo: item.no,
  itemNote: describe(item),
  unitPrice: item.cost,
  rateAgio: 0,
})

/** A line for the approvers' pages. */
function approvedLine(contract: Contract, line: Line) {
  const row = lineOf(contract, line)
  const names = slots.flatMap((slot) =>
    [`${slot}SupplyN`, `${slot.toUpperCase()}_SUPPLY`].map((field) => [field, row[`${slot}SupplyN`]]),
  )
  const approved: ApprovedLine = {
    ITEM_NO: row.itemNo,
    NOTE_NAME: row.itemNote,
    UNIT_PRICE: row.unitPrice,
    SALE_PRICE: row.salePrice,
    QTY_REQUIRED: row.qtyRequired,
    DATE_DELIVER: row.dateDeliver,
    MONEY: row.money,
    NOTES: row.notes,
    QTY_LONG: row.qtyLong,
    QTY_CIR: 1,
    ORDER_ID: row.orderId,
    TAX_RATE: row.taxRate,
  }
  // Other pages for approvers use these names.
  const { graph, material } = line.item
  return { ...approved, NOTE: row.itemNote, GRAPH_NO: graph || material, ...Object.fromEntries(names) }
}

/** Confirms a contract, which starts its approval. */
export function confirm(company: Company, contract: Contract, date?: Date) {
  const { no, owner, customer, lines } = contract
  const head = headOf(contract)
  contract.approval = startApproval(company, {
    processCode: 'XSHT',
    billNo: no,
    title: `${customer.name}钢材购销合同`,
    summary: `${customer.name}，${lines.length} 项物料，合同金额 ${head.moneySum} 元`,
    amount: amountOf(contract),
    from: owner,
    chain: ['10002', '10003'],
    date,
    fields: {
      客户名称: customer.name,
      合同类型: head.contractTypeNOte,
      合同金额: `${head.moneySum} 元`,
      签约日期: head.signDate,
      付款方式: head.footCode1Note,
    },
    lines: lines.map((line) => approvedLine(contract, line)),
  })
  return contract.approval
}

const book = perCompany(() => ({ all: [] as Contract[], last: 0 }))
/** The contracts of a company, the newest first. The initial ones are created with the first approvals. */
export function contracts(company: Company) {
  approvals(company)
  return book(company).all
}

export function addContract(company: Company, owner: Person, customer: Customer, fields: Partial<ContractRow>) {
  const all = contracts(company)
  const no = `GX${dayjs(fields.signDate || company.now()).format('YY')}${String(++book(company).last).padStart(4, '0')}`
  all.unshift({ no, owner, customer, fields, lines: [] })
  return all[0]!
}

/** The states of the initial contracts, the oldest first. */
const stages = ['mailed', 'approved', 'mailed', 'approved', 'confirmed', 'entered', 'entered', 'head'] as const

export function seedContracts(company: Company) {
  const day = (date: Dayjs) => date.format('YYYY-MM-DD')
  stages.forEach((stage, at) => {
    const signed = dayjs(company.now()).subtract([40, 22, 9, 7, 5, 3, 2, 1][at]!, 'day')
    const customer = customers[at + 1]!
    const contract = addContract(company, company.person('10001')!, customer, {
      signDate: day(signed),
      signAddr: '青川市经济开发区',
      transFee: String(at * 400),
      contractType: '111',
      transMode: at % 2 ? '供方' : '需方',
      lcNo: '02',
      saleType: '01',
      footCode1: at % 2 ? '1' : '51',
      planStation: `${customer.address} ${customer.head}`,
    })
    if (stage === 'head') return
    contract.lines = offeredTo(company, customer.code)
      .slice(0, 2 + (at % 2))
      .map(({ transNo, lineNo, item, qty, price }, n) => ({
        lineNo: n + 1,
        item,
        fields: {
          endNotes: transNo,
          citemNote: lineNo,
          dateDeliver: day(signed.add(20, 'day')),
          taxRate: '0.16',
          salePrice: price,
          qtyRequired: qty,
          money: price * qty,
          orderId: `SG${signed.format('YY')}-${201 + at}`,
          ...Object.fromEntries(slots.map((slot, place) => [`${slot}Supply`, makers[(n + place) % 6]!.SUPPLY_CODE])),
          lsFayun: 'Y',
          lsShoufei: 'Y',
          notes: ['江北', '津海', '恒通'][n],
        },
      }))
    if (stage === 'entered') return
    const approval = confirm(company, contract, signed.toDate())
    if (stage === 'confirmed') return
    for (const hours of [2, 5]) decide(approval, true, '同意', signed.add(hours, 'hour').toDate())
    if (stage === 'mailed') contract.mailed = signed.add(1, 'day').format('YYYY-MM-DD HH:mm:ss')
  })
}

/** The contracts for the report on contracts. */
export const asSales = (company: Company) =>
  contracts(company).map((contract) => {
    const { no, owner, customer, fields, lines, approval } = contract
    return {
      no,
      customer: { name: customer.name, area: '', kind: fields.lcNo === '01' ? 'A类' : 'B类' },
      seller: { no: owner.employeeNo, name: owner.name, chu: seller('10001').chu },
      type: '20' as const,
      state: isAgreed(approval) ? '2' : isConfirmed(contract) ? '1' : '0',
      order: String(lines[0]?.fields.orderId ?? ''),
      amount: amountOf(contract),
      signed: dayjs(fields.signDate),
    }
  })
