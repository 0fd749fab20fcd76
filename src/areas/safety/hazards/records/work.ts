import { safety } from '@/core/backends'
import { permits } from '../../actions'

/** High-risk work as it was recorded before there were permits. */
export interface Work {
  id: string
  /** The `dictValue` of its type. */
  typeid: string
  /** The applicant. */
  employeeno?: string
  createDate?: string
  /** 1 applied for, 2 approved, 3 checked, 4 rejected. */
  status: number | string
  address?: string
}

export interface WorkType {
  dictValue: string
  dictLabel: string
}
export const selectType = () => safety.read<WorkType>(`${permits}/selectType`, {}, { waiting: false })

/** An item to check on site. */
export interface WorkItem {
  id: string
  content: string
}
