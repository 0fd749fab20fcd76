import dayjs from 'dayjs'
import type { Presigned as PresignedRow } from '@/areas/contracts/presigned/presigned'
import { toText } from '@/core/values'
import {
  approvalCell,
  approvals,
  auditCounts,
  decide,
  type Document,
  historyOf,
  isAgreed,
  seedApprovals,
  startApproval,
} from '../../approvals/flow'
import { type Company, refuse, type Row } from '../../company'
import { attachmentRows, storedFile, type StoredFiles } from '../../files'
import type { Person } from '../../shared/people'
import { customers } from '../../shared/steel'

interface Presigned {
  id: string
  owner: Person
  /** As it was typed. */
  fields: Partial<PresignedRow>
  files: StoredFiles
  approval?: Document
}

const typed = (fields: Row): Partial<PresignedRow> =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => /^(contract|we|other|parentContract)/.test(name)))

export default (company: Company) => {
  const { main, actor, employee, now } = company
  const all: Presigned[] = []
  let last = 500
  function add(owner: Person, fields: Partial<PresignedRow>) {
    all.unshift({ id: String(++last), owner, fields, files: new Map() })
    return all[0]!
  }
  function audit(one: Presigned, date?: Date) {
    const { contractName, otherCompany, contractAmount, contractQydate, contractAbout } = one.fields
    one.approval = startApproval(company, {
      processCode: 'YQHT',
      billNo: `YQ${one.id}`,
      title: toText(contractName),
      summary: `${otherCompany}，合同金额 ${contractAmount} 元`,
      from: one.owner,
      chain: ['10002', '10003'],
      date,
      fields: { 对方单位: otherCompany, 合同金额: contractAmount, 签约日期: contractQydate, 合同事由: contractAbout },
      attachments: [...one.files.keys()],
    })
    return one.approval
  }

  approvalCell(company, 'YQHT', '预签合同', '销售')
  // More than one page of contracts in all states, dated in the current month.
  seedApprovals(company, () =>
    customers.slice(0, 13).forEach((customer, at) => {
      const today = dayjs(now())
      const date = today.subtract(Math.min(12 - at, today.date() - 1), 'day')
      const day = date.format('YYYY-MM-DD')
      const one = add(company.person('10001')!, {
        contractName: `${customer.name.slice(0, 4)}年度供货协议`,
        contractNum: `YQ${date.format('YY')}${String(at + 1).padStart(3, '0')}`,
        contractType: '销售合同',
        contractAbout: '支架用钢板年度供货',
        contractAmount: String(360_000 + at * 85_000),
        contractBz: '人民币',
        contractDate: day,
        contractQydate: day,
        contractSxdate: day,
        contractJsdate: date.add(1, 'year').format('YYYY-MM-DD'),
        weCompany: 'Korvalon物资供销有限公司',
        otherCompany: customer.name,
        otherPhone: customer.phone,
        otherAddr: customer.address,
        contractDraft: '陈建国',
      })
      one.files.set('合同草案.pdf', undefined)
      if (at % 4 === 3) audit(one, date.toDate())
      if (at % 4 !== 2) return
      const approval = audit(one, date.toDate())
      for (const note of ['已核对，同意', '同意']) decide(approval, true, note, date.toDate())
    }),
  )

  function own() {
    approvals(company)
    return all.filter(({ owner }) => owner.employeeNo === employee())
  }
  const find = (id?: string) => own().find((one) => one.id === id)
  const rowOf = ({ id, owner, fields, approval }: Presigned): PresignedRow => ({
    ...fields,
    saleinfoId: id,
    contractCreateuser: owner.employeeNo,
    contractDept: owner.deptNo,
    ...auditCounts(approval),
  })
  /** An action on a contract of the user whose approval has not started; `key` is the request field with its id. */
  const changing = (action: string, key: string, act: (one: Presigned, fields: Row, files: File[]) => unknown) =>
    main(action, (fields, { files }) => {
      const one = find(fields[key])
      if (!one) return refuse('合同不存在或不是本人录入')
      return auditCounts(one.approval).auditCount ? refuse('该合同已发起审核，不能修改') : act(one, fields, files)
    })

  main('salecontract/getList', ({ contractName = '', isAudit, startDate = '', endDate, pageNumber, limit }) => {
    const end = Number(pageNumber) * Number(limit)
    const found = own()
      .filter(({ fields }) => toText(fields.contractName).includes(contractName.trim()))
      .filter(({ fields: { contractDate = '' } }) => contractDate >= startDate && (!endDate || contractDate <= endDate))
      .filter(({ approval }) => !isAudit || isAgreed(approval) === (isAudit === 'Y'))
    return { beans: found.slice(end - Number(limit), end).map(rowOf) }
  })
  main('salecontract/getListAndApprove', () => ({
    beans: own()
      .filter(({ approval }) => isAgreed(approval))
      .map(rowOf),
  }))
  main('salecontract/getById', ({ id }) => {
    const one = find(id)
    if (!one) return refuse('合同不存在或不是本人录入')
    const beans = attachmentRows(one.files, one.id, `saleattachment/downFile?saleinfoId=${one.id}`)
    return { bean: rowOf(one), beans, object: one.approval ? historyOf(one.approval) : [] }
  })

  const unnamed = refuse('请填写合同名称')
  function insert(sent: Row) {
    if (!sent.contractName?.trim()) return unnamed
    return { bean: { saleinfoId: add(actor()!, typed(sent)).id } }
  }
  main('salecontract/insertkrVxSaleContractInfo', insert)
  main('salecontract/changekrVxSaleContractInfo', (fields) =>
    isAgreed(find(fields.parentContract)?.approval) ? insert(fields) : refuse('只能变更已审核完成的合同'),
  )
  changing('salecontract/updatekrVxSaleContractInfo', 'id', (one, fields) =>
    fields.contractName?.trim() ? void Object.assign(one.fields, typed(fields)) : unnamed,
  )
  changing('salecontract/deletekrVxSaleContractInfo', 'id', (one) => void all.splice(all.indexOf(one), 1))
  changing('salecontract/beginAudit', 'id', (one) => void audit(one))

  changing('salecontract/doUpload', 'saleinfoId', (one, _, files) =>
    files.forEach((file) => one.files.set(file.name, file)),
  )
  changing('saleattachment/deletekrVxSaleContractAttachment', 'saleinfoId', (one, { fileName }) =>
    one.files.delete(fileName) ? {} : refuse('附件不存在'),
  )
  main('saleattachment/downFile', ({ saleinfoId, fileName }) => storedFile(find(saleinfoId)?.files, fileName))
}
