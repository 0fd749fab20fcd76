// A mine's repair request: how it is loaded, read and answered.
import { main, type Options, type Row } from '@/core/backends'
import { getRepairImgUrl } from '@/core/settings'
import { toText, words } from '@/core/values'
import { alert } from '@/phone/dialogs'
import type { InfoField } from '@/ui/records/info'
import { useRecord } from '@/ui/records/record'

/** Who answers a request: the service company or the hydraulic company. */
export type Company = 'QX' | 'YY'

export const useRequest = (warrantyBillId: string, options: Options = { method: 'POST' }) =>
  useRecord(
    () =>
      main.read(
        'app/warrantyBill/getById',
        { warrantyBillId },
        { failure: () => alert('查询报修详细信息失败!'), ...options },
      ),
    (reply) => reply.object,
  )

const answer = (action: string) => (warrantyBillId: string, fields: Row) =>
  main.change(action, { warrantyBillId, ...fields }, { failure: () => alert('响应失败!') })
/** An auditor's answer. The server tells a decision, a hand-over and another engineer apart by the fields. */
export const audit = answer('app/warrantyBill/responseWarrantyBill')
export const solve = answer('app/warrantyBill/updateWarrantyBill')

export const photosOf = ({ attachmentInformation }: Row) =>
  toText(attachmentInformation).split(',').filter(Boolean).map(getRepairImgUrl)
/** What the service company's pages call the photos, before their number. */
export const photoName = ({ addTime, CUSTOMERNAME }: Row) =>
  words`${toText(addTime).slice(0, 10)}${CUSTOMERNAME}异常信息图片`

/** An employee as "number-name"; nobody without a number. */
export const numbered = (number: unknown, name: unknown) => (number ? words`${number}-${name}` : '')

export const mineLines: InfoField[] = [
  ['区域名称：', 'areaName'],
  ['客户名称：', 'CUSTOMERNAME'],
  ['支架型号：', 'bracketType'],
]
export const problemLine: InfoField = ['问题描述：', 'problemDescription']
export const reporterLines: InfoField[] = [
  ['提交人员：', 'ADDUSERNAME'],
  ['联系方式：', 'ADDUSERTEL'],
  ['提交时间：', 'addTime'],
]
export const auditorLines: InfoField[] = [
  ['响应人：', (request) => request.responseTime && numbered(request.auditorId, request.AUDITORNAME)],
  ['响应时间：', 'responseTime'],
]
export const responseLines: InfoField[] = [
  ['售后工程师：', (request) => numbered(request.afterSalePersonId, request.AFTERSALEPERSONNAME)],
  ['联系电话：', (request) => (request.afterSalePersonId ? request.afterSalePersonTel : '')],
  ...auditorLines,
]

/** The lines of its card in a list, under the mine's name; `more` follows the area. */
export const cardLines = (row: Row, ...more: [string, unknown][]): [string, unknown][] => [
  ['区域名称：', row.areaName],
  ...more,
  ['支架型号：', row.bracketType],
  ['报修人：', words`${row.ADDUSERNAME} ${row.ADDUSERTEL}`],
  ['报修时间：', row.addTime],
]
