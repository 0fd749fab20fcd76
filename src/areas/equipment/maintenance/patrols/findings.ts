import { main } from '@/core/backends'
import { num2Str } from '@/core/codes'
import { useWindow } from '@/phone/windows'
import type { InfoField } from '@/ui/records/info'
import { useRecord } from '@/ui/records/record'
import type { Finding } from '../../records'
import { me } from '../../role'

export const stateOf = (finding?: Finding) => Number(finding?.status || 1)
/** It has been handled at least once. */
export const hasResult = (finding?: Finding) => ![1, 2].includes(stateOf(finding))
export const progressText = ({ status }: Finding) => num2Str('inspectionStatus', status) || '已完成'

export const reported: InfoField<Finding>[] = [
  ['资产编号：', 'machineId'],
  ['反馈类型：', ({ feedbackType }) => num2Str('feedbackType', feedbackType) || '良好'],
  ['反馈提交时间：', 'createDate'],
]
export const feedback: InfoField<Finding>[] = [
  ['反馈内容', 'feedbackContent'],
  ['反馈图片', 'feedbackPicStr', 'photos'],
]
export const handling: InfoField<Finding>[] = [
  ['处理后效果图片', 'resultPicStr', 'photos'],
  ['处理内容', 'resultCon'],
]

/** The finding that this page was opened for. */
export function useFinding() {
  const { params, on } = useWindow<{ id: string }>()
  const fields = { id: params.id, employeeNo: me().employeeNo }
  const finding = useRecord<Finding>(() => main.read<Finding>('product/inspection/getById', fields, { method: 'POST' }))
  on('addtaryreturn', finding.reload)
  return finding
}

export function useOpenFinding(page: 'detail' | 'op_detail') {
  const { open } = useWindow()
  return ({ id }: Finding) => void open(`service/equipment/inspection/${page}`, { id }, { id: String(id), fresh: true })
}
