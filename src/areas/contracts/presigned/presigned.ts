import { main } from '@/core/backends'
import { day } from '@/core/clock'
import { toText } from '@/core/values'
import type { FormField } from '@/ui/fields/form'
import type { Audited } from '@/ui/records/sales-documents'

/** A contract that is agreed on before it is signed: `we` and `other` are its parties. */
export interface Presigned extends Audited {
  saleinfoId: string
  contractName?: string
  contractNum?: string
  contractNum2?: string
  contractType?: string
  contractLx?: string
  contractAbout?: string
  contractAmount?: string
  /** Currency. */
  contractBz?: string
  contractDate?: string
  /** Days on which it is signed, begins and ends. */
  contractQydate?: string
  contractSxdate?: string
  contractJsdate?: string
  weCompany?: string
  wePhone?: string
  weAddr?: string
  otherCompany?: string
  otherPhone?: string
  otherAddr?: string
  contractDraft?: string
  contractRelationsys?: string
  contractDetail?: string
  contractRemark?: string
  contractCreateuser?: string
  contractDept?: string
  /** The contract that it changes. */
  parentContract?: string
}

export const fields: FormField<Presigned>[] = [
  { name: 'contractName', label: '合同名称', kind: 'wrapping', heading: '合同', props: { required: true } },
  { name: 'contractNum', label: '合同编号' },
  { name: 'contractNum2', label: '第二编号' },
  { name: 'contractType', label: '合同类型' },
  { name: 'contractLx', label: '合同类别' },
  { name: 'contractAbout', label: '合同事由', kind: 'wrapping' },
  { name: 'contractAmount', label: '合同金额', kind: 'number' },
  { name: 'contractBz', label: '币种' },
  { name: 'contractDate', label: '合同日期', kind: 'date', start: () => day(), heading: '日期' },
  { name: 'contractQydate', label: '签约日期', kind: 'date' },
  { name: 'contractSxdate', label: '生效日期', kind: 'date' },
  { name: 'contractJsdate', label: '结束日期', kind: 'date' },
  { name: 'weCompany', label: '我方单位', kind: 'wrapping', heading: '双方' },
  { name: 'wePhone', label: '我方电话', kind: 'phone' },
  { name: 'weAddr', label: '我方地址', kind: 'wrapping' },
  { name: 'otherCompany', label: '对方单位', kind: 'wrapping' },
  { name: 'otherPhone', label: '对方电话', kind: 'phone' },
  { name: 'otherAddr', label: '对方地址', kind: 'wrapping' },
  { name: 'contractDraft', label: '起草人', heading: '其他' },
  { name: 'contractRelationsys', label: '关联系统' },
  { name: 'contractDetail', label: '合同明细', kind: 'long' },
  { name: 'contractRemark', label: '备注', kind: 'long' },
]

export const readPresigned = (id: unknown) => main.read('salecontract/getById', { id: toText(id) })
