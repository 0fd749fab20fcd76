import { changeByGet, main } from '@/core/backends'
import { session } from '@/core/session'
import { sum, words } from '@/core/values'
import type { Search } from '@/ui/fields/search'
import { joined } from '@/ui/lists/actions'
import type { HistoryRow } from '@/ui/records/approval'
import { find } from '@/ui/records/sales-documents'
import { useList } from '@/ui/records/record'
import type { Contract, Recipient } from '../records'

/** The total of some contracts, one for each currency. */
const totalOf = (rows: Contract[]) =>
  [...new Set(rows.map((row) => row.currencyNote))]
    .map((currency) => rows.filter((row) => row.currencyNote === currency))
    .map((alike) => words`${alike[0]!.currencyNote} ${sum(alike, 'moneySum')}`)
    .join('，')
export const confirmation = {
  question: (rows: Contract[]) => `合同信息确认\n${rows.length}份合同，总金额：${totalOf(rows)}`,
  send(rows: Contract[]) {
    const contractNo = joined(rows, 'contractNo')
    const about = `confirmation of contract ${contractNo}`
    return changeByGet('contract/contractConfirm', { contractNo, deptNo: session.deptNo }, { about })
  },
}

export const useTrail = (contractNo: string) =>
  useList<HistoryRow>(() => main.read('contract/getAppRove', { contractNo }, { method: 'POST' }))

export const recipients: Search<Recipient> = {
  title: '选择收件人',
  label: '客户名称：',
  columns: [
    { title: '客户名称', value: ({ customerName, email }) => words`${customerName}${email ? '' : '（无邮箱）'}` },
  ],
  load: (customerName) => find('pricehead/getCustomerEmail', { customerName }),
}

export function mail(contractNo: string, to: Recipient[], clauses: Record<string, string> = {}) {
  const { username } = session
  const ids = [...new Set(to.map(({ email }) => email))].filter(Boolean).join()
  const fields = { contractNo, ids, operator: username, jingbanren: username, ...clauses }
  const options = { timeout: 200_000, about: `mail of contract ${contractNo}` } as const
  return changeByGet('contract/sendmail', fields, options)
}
