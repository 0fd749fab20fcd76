import { changeByGet } from '@/core/backends'
import { session } from '@/core/session'
import { words } from '@/core/values'
import { toast } from '@/phone/dialogs'
import { joined, naming } from '@/ui/lists/actions'
import { usePages } from '@/ui/records/sales-documents'
import type { Contract } from '../records'

/** The actions of the salesperson's two lists, which open different editors. */
export function useEntry(adds: string, edits: string) {
  const { show, lookUp, showRecord } = usePages()
  return {
    add: () =>
      lookUp('contract/queryArea', { deptNo: session.deptNo }, ({ beans }) =>
        beans?.length ? show(adds) : toast('您的部门没有负责区域权限'),
      ),
    edit: ({ contractNo }: Contract) =>
      showRecord(edits, 'contract/getById', { contractNo, operator: session.username }),
    deletion: {
      question: naming(
        '确认删除',
        (row: Contract) => words`${row.contractNo} ${row.customerName}\n总金额：${row.moneySum}`,
      ),
      send: (rows: Contract[]) =>
        changeByGet('contract/deleteContractSaleman', { contractNo: joined(rows, 'contractNo') }),
      success: '删除成功',
    },
  }
}
