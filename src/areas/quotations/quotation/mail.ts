import { changeByGet } from '@/core/backends'
import { toAmount } from '@/core/values'
import type { RowAction } from '@/ui/lists/actions'
import { auditState, usePages } from '@/ui/records/sales-documents'
import type { Quotation } from '../records'

// Mailing quotations. Those with a price below its benchmark (`xyCount`) have to be approved first.

export const needsNoAudit = '实际价格没有小于基准价格的，无需审核'
const below = (row: Quotation) => toAmount(row.xyCount) > 0
const empty = (row: Quotation) => !below(row) && !toAmount(row.dyCount) && '请至少添加一条报价物料信息'
export const whyNoAudit = (row: Quotation) => empty(row) || (!below(row) && needsNoAudit)
export const whyNoMail = (row: Quotation) => empty(row) || (below(row) && auditState(row) !== '已审批' && '未审批完成')

export const sendMail = (transNo: string) =>
  changeByGet('pricehead/sendmail', { transNo }, { timeout: 200_000, about: `mail of quotation ${transNo}` })
export const mailing: Omit<RowAction<Pick<Quotation, 'transNo'>>, 'text'> = {
  question: '发送邮件',
  send: ([{ transNo }]) => sendMail(transNo),
  success: '发送成功',
}

/** Opens the preview of the letter. */
export function usePreview(number: () => string) {
  const { showRecord } = usePages()
  return () => showRecord('Pack-Preview3', 'pricehead/getById', { transNo: number() })
}
