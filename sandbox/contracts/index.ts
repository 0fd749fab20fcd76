import type {
  BuyersContract,
  ContractLine,
  Contract as ContractRow,
  PrintedLine,
  PrintedTotals,
} from '@/areas/contracts/records'
import { historyOf, isAgreed, seedApprovals } from '../approvals/flow'
import { type Company, refuse, type Row } from '../company'
import { money, sum } from '../shared/rows'
import { sendMail } from '../mail/outbox'
import { byNumber, only, type Rule } from '../documents'
import { offeredTo, quotations } from '../shared/quotation-lines'
import { customers } from '../shared/steel'
import { inCapitals } from './capitals'
import {
  addContract,
  amountOf,
  confirm,
  type Contract,
  contracts,
  describe,
  headOf,
  isConfirmed,
  lineOf,
  makers,
  seedContracts,
  slots,
} from './records'

const headFields = [
  'signDate',
  'signAddr',
  'transFee',
  'contractType',
  'transMode',
  'lcNo',
  'saleType',
  'footCode1',
  'planStation',
] satisfies (keyof ContractRow)[]
const lineFields = [
  'endNotes',
  'citemNote',
  'dateDeliver',
  'taxRate',
  'priceNotax',
  'qtyRequired',
  'weight',
  'weightPrice',
  'money',
  'qtyLong',
  'orderId',
  'totalWeight',
  'blueprintFee',
  'salePrice1',
  'lsFayun',
  'lsShoufei',
  'notes',
  ...slots.map((slot) => `${slot}Supply` as const),
] satisfies (keyof ContractLine)[]

export default (company: Company) => {
  const { main, menu, actor, employee } = company
  seedApprovals(company, () => seedContracts(company))
  const has = (role: string) => !!actor()?.roles.includes(role)
  const sells = () => has('sales') || !!actor()?.isAdmin
  const isOwn = ({ owner }: Contract) => owner.employeeNo === employee()

  const owned: Rule<Contract> = (one) => !isOwn(one) && '只能操作本人录入的合同'
  const readable: Rule<Contract> = (one) => !has('manager') && owned(one)
  const changeable: Rule<Contract> = (one) => owned(one) || (isConfirmed(one) && `合同${one.no}已确认，不能修改`)
  const numbered = (no: string) => contracts(company).find((one) => one.no === no)
  const { withAll, about } = byNumber(company, 'contractNo', numbered, '合同不存在')

  const list = (action: string, shown: (contract: Contract) => boolean) =>
    main(action, ({ startDate = '', overDate, customerName = '' }) => {
      const beans = contracts(company)
        .filter((one) => shown(one) && one.customer.name.includes(customerName.trim()))
        .filter(({ fields: { signDate = '' } }) => signDate >= startDate && (!overDate || signDate <= overDate))
        .map(headOf)
      return { beans }
    })
  list('contract/getAll', (one) => (has('manager') ? !isConfirmed(one) : isOwn(one)))
  list('contract/getAllEmail', (one) => isOwn(one) && !!one.approval)

  main('contract/queryArea', () => ({ beans: sells() ? [{ areaCode: '01', areaName: '陕北' }] : [] }))
  about('contract/getById', changeable, (contract) => ({ object: headOf(contract) }))
  about('contract/getByIdView', readable, (contract) => ({ object: headOf(contract) }))

  const customerOf = (code?: string) => customers.find((one) => one.code === code)
  main('contract/insertContractSaleman', (fields) => {
    const customer = customerOf(fields.customerCode)
    if (!sells()) return refuse('您的部门没有负责区域权限')
    if (!customer) return refuse('请先选择客户')
    return { returnMessage: addContract(company, actor()!, customer, only(headFields, fields)).no }
  })
  about('contract/updateContractSaleman', changeable, (contract, fields) => {
    const customer = customerOf(fields.customerCode)
    if (!customer) return refuse('请先选择客户')
    contract.customer = customer
    Object.assign(contract.fields, only(headFields, fields))
  })
  main('contract/deleteContractSaleman', ({ contractNo }) =>
    withAll(contractNo, changeable, (...found) => {
      const all = contracts(company)
      for (const one of new Set(found)) all.splice(all.indexOf(one), 1)
    }),
  )

  main('contracDdetail/getPriceAll', ({ itemNo = '', customerCode = '' }) => ({
    beans: offeredTo(company, customerCode)
      .filter(({ item }) => item.no.includes(itemNo.trim().toUpperCase()))
      .map(({ transNo, lineNo, item, price, qty }) => ({
        itemNo: item.no,
        note: describe(item),
        price,
        transNo,
        lineNo,
        qty,
      })),
  }))
  main('contracDdetail/getSupplyAll', ({ SupplyNote = '' }) => ({
    beans: makers.filter((one) => one.SUPPLY_NAME.includes(SupplyNote.trim())),
  }))
  const lineIn = ({ lines }: Contract, lineNo?: string) => lines.find((line) => String(line.lineNo) === lineNo)
  about('contracDdetail/getAll', readable, (contract) => ({
    beans: contract.lines.map((one) => lineOf(contract, one)),
  }))
  about('contracDdetail/getById', changeable, (contract, { lineNo }) => {
    const line = lineIn(contract, lineNo)
    return line ? { object: lineOf(contract, line) } : refuse('物料信息不存在')
  })

  /** Takes item and price from the quotation, not from the request. */
  function readLine({ customer }: Contract, fields: Row) {
    const quoted = offeredTo(company, customer.code).find(
      ({ transNo, lineNo }) => transNo === fields.endNotes && String(lineNo) === fields.citemNote,
    )
    if (!quoted) return `请从${customer.name}的报价单中选择物料`
    if (!(Number(fields.money) >= 0 && Number(fields.qtyRequired) >= 0)) return '数量和金额必须是数字'
    return { item: quoted.item, fields: { ...only(lineFields, fields), salePrice: quoted.price } }
  }
  about('contracDdetail/insertContractSalemanDetail', changeable, (contract, fields) => {
    const line = readLine(contract, fields)
    if (typeof line === 'string') return refuse(line)
    contract.lines.push({ lineNo: (contract.lines.at(-1)?.lineNo ?? 0) + 1, ...line })
  })
  about('contracDdetail/updateContractSalemanDetail', changeable, (contract, fields) => {
    const [stored, line] = [lineIn(contract, fields.lineNo), readLine(contract, fields)]
    if (!stored) return refuse('物料信息不存在')
    if (typeof line === 'string') return refuse(line)
    Object.assign(stored, { item: line.item, fields: { ...stored.fields, ...line.fields } })
  })
  main('contracDdetail/deleteContractSalemanDetail', ({ ids, lines = '' }) =>
    withAll(ids, changeable, (...found) =>
      found.forEach((one, at) => (one.lines = one.lines.filter(({ lineNo }) => `${lineNo}` !== lines.split(',')[at]))),
    ),
  )

  /** Refuses a contract whose customer was changed: its lines come from quotations for the old one. */
  const quotedToAnother: Rule<Contract> = ({ no, customer, lines }) =>
    lines.some(({ fields }) => quotations(company).find((one) => one.no === fields.endNotes)?.customer !== customer) &&
    `合同${no}的物料信息不是${customer.name}的报价`
  const confirmable: Rule<Contract> = (one) =>
    (!has('manager') && '您的部门无权确认合同') ||
    (isConfirmed(one) ? `合同${one.no}已确认` : !one.lines.length && `合同${one.no}没有物料信息，不能确认`) ||
    quotedToAnother(one)
  main('contract/contractConfirm', ({ contractNo }) =>
    withAll(contractNo, confirmable, (...found) => new Set(found).forEach((one) => confirm(company, one))),
  )

  about('contract/getAppRove', readable, ({ approval }) => ({ beans: approval ? historyOf(approval) : [] }))
  about('contract/getByIdEmail', owned, (contract) => {
    const { head: juridicPerson, phone: telNo, fax, taxNo } = contract.customer
    const bean: BuyersContract = { ...headOf(contract), juridicPerson, telNo, fax, taxNo }
    return { bean }
  })
  about('contract/getContractItemsForEmail', owned, (contract) => {
    const beans = contract.lines.map(({ item, fields }): PrintedLine => ({
      noteName: item.note,
      graphNo: item.material,
      GRADE: item.grade,
      qtyRequired: fields.qtyRequired,
      salePrice: fields.salePrice,
      money: money(Number(fields.money)),
      notes: fields.notes,
      date_deliver: fields.dateDeliver,
    }))
    const bean: PrintedTotals = {
      sumNumber: Number(sum(contract.lines, ({ fields }) => Number(fields.qtyRequired)).toFixed(3)),
      sumMoney: money(amountOf(contract)),
      chinaMoney: inCapitals(amountOf(contract)),
    }
    return { beans, bean }
  })
  about('contract/sendmail', owned, (contract, { ids, contents3, contents4, contents6 }) => {
    if (!isAgreed(contract.approval)) return refuse('合同尚未审批完成，不能发送')
    if (!ids) return refuse('请选择收件人')
    const { no } = contract
    const text = [contents3, contents4, contents6].filter(Boolean).join(' ')
    const { time, fileUrl } = sendMail(company, { to: ids.split(','), subject: `钢材购销合同${no}`, no, text })
    contract.mailed = time
    return { bean: { fileUrl } }
  })

  const cell = (text: string, page: string, roles = ['sales', 'manager']) => ({
    id: `service/${page}`,
    text,
    url: `service/${page}`,
    group: '销售合同',
    roles,
  })
  menu(
    'service',
    cell('销售合同', 'contract-query'),
    cell('销售合同列表', 'contract-query2'),
    cell('销售合同确认', 'contract_confirm2', ['manager']),
    cell('合同确认卡片', 'contract_confirm', ['manager']),
    cell('合同邮件发送', 'contract-email2', ['sales']),
    cell('合同邮件卡片', 'contract-email', ['sales']),
    cell('收货确认单', 'Pack-email2', ['sales']),
    cell('收货确认卡片', 'Pack-email', ['sales']),
    cell('预签销售合同', 'saleContract', ['sales']),
  )
}
