import { toNumber, toText } from '@/core/values'

/** A task of the tender workflow that waits for the user. */
export interface Task {
  taskId: string
  /** The workflow that the task belongs to, with its history and its picture. */
  processInstanceId: string
  /** The tender. */
  settingId: string
  name: string
  createTime: string
  projectName: string
  /** The supplier, where he has registered or paid. */
  username?: string
  supplierSimple?: string
  applyTime?: string
  /** His number on the public site; only registrations have it. */
  userId?: string
  /** The tender itself, where that is decided. */
  projectNum?: string
  projectType?: string
  projectApplyFee?: string
}

/** A step of the workflow that is done. */
export interface Step {
  id: string
  name: string
  endTime: string
  assignee: string
  comment: string
}

/** A document, with its path on the site. */
export interface BidFile {
  filename: string
  fileurl: string
}

export interface Supplier {
  supplier: string
  ssimple: string
  corporation: string
  scale: string
  applyType: string
  currCode: string
  taxNo: string
  bankName: string
  bankNo: string
  sType: string
  remark: string
  website: string
  email: string
  realname: string
  phone: string
  postcode: string
  address: string
  /** The path of the picture of the licence. */
  buslice: string
  files?: BidFile[]
}

export interface Project {
  /** In ten thousands of yuan. */
  projectBudgetmoneyMin: string
  projectBudgetmoneyMax: string
  /** Why it is bought, or why it is not put out to tender. */
  projectReason: string
  projectDelivery: string
  projectPaymode: string
  projectContent: string
  projectOtherinfo: string
  projectRemark: string
}

export interface PurchaseItem {
  ORACLESTART: number
  item_no: string
  note: string
  grade: string
  graph_no: string
  material: string
  NUM: number
  dw: string
  /** The distance of the transport. */
  mirage?: number | null
  singleWeight?: number | null
  unloadingFee?: number | null
  /** Remarks. */
  ramark: string
}

export interface Notice {
  title: string
  content: string
  type: string
}

/** A tender's suppliers, with their numbers in the list. */
export type ProjectSupplier = Pick<Supplier, 'supplier' | 'scale' | 'realname' | 'phone' | 'address'> & {
  ORACLESTART: number
}

const variants = { d07: [0, 7, 10], d1: [1, 11], d2345: [2, 3, 4, 5, 12, 13, 14, 15] }
export type Variant = keyof typeof variants | 'dother'
/** The page for a tender of this type; a tender without a type counts as 0. */
export function variantOf(projectType?: string): Variant {
  const code = toNumber(toText(projectType))
  return (Object.keys(variants) as (keyof typeof variants)[]).find((one) => variants[one].includes(code)) ?? 'dother'
}
