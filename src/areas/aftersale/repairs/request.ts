// A mine's repair request: how it is loaded, read and answered.
import { type Fields, main, type Options } from '@/core/backends'
import { getRepairImgUrl } from '@/core/settings'
import { dateOf, toText, words } from '@/core/values'
import { alert } from '@/phone/dialogs'
import type { InfoField } from '@/ui/records/info'
import { useRecord } from '@/ui/records/record'
import type { RepairRequest } from './records'

export const useRequest = (warrantyBillId: string, options: Options = { method: 'POST' }) =>
  useRecord<RepairRequest>(
    () =>
      main.read(
        'app/warrantyBill/getById',
        { warrantyBillId },
        { failure: () => alert('查询报修详细信息失败!'), ...options },
      ),
    (reply) => reply.object,
  )

const answer = (action: string) => (warrantyBillId: string, fields: Fields) =>
  main.change(action, { warrantyBillId, ...fields }, { idempotent: true })
/** An auditor's answer. The server recognises a decision, a transfer and a change of engineer by the fields. */
export const audit = answer('app/warrantyBill/responseWarrantyBill')
export const solve = answer('app/warrantyBill/updateWarrantyBill')

export const photosOf = ({ attachmentInformation }: RepairRequest) =>
  toText(attachmentInformation).split(',').filter(Boolean).map(getRepairImgUrl)
/** The name of the photos on the service company's pages. */
export const photoName = ({ addTime, CUSTOMERNAME }: RepairRequest) =>
  words`${dateOf(addTime)}${CUSTOMERNAME}异常信息图片`

/** An employee as "number-name"; nobody without a number. */
export const numbered = (number: unknown, name: unknown) => (number ? words`${number}-${name}` : '')

type Lines = InfoField<RepairRequest>[]
export const mineLines: Lines = [
  ['区域名称：', 'areaName'],
  ['客户名称：', 'CUSTOMERNAME'],
  ['支架型号：', 'bracketType'],
]
export const problemLine: InfoField<RepairRequest> = ['问题描述：', 'problemDescription']
export const reporterLines: Lines = [
  ['提交人员：', 'ADDUSERNAME'],
  ['联系方式：', 'ADDUSERTEL'],
  ['提交时间：', 'addTime'],
]
export const auditorLines: Lines = [
  ['响应人：', (request) => request.responseTime && numbered(request.auditorId, request.AUDITORNAME)],
  ['响应时间：', 'responseTime'],
]
export const responseLines: Lines = [
  ['售后工程师：', (request) => numbered(request.afterSalePersonId, request.AFTERSALEPERSONNAME)],
  ['联系电话：', (request) => (request.afterSalePersonId ? request.afterSalePersonTel : '')],
  ...auditorLines,
]

/** The lines of its card in a list, under the mine's name; `more` follows the area. */
export const cardLines = (row: RepairRequest, ...more: [string, unknown][]): [string, unknown][] => [
  ['区域名称：', row.areaName],
  ...more,
  ['支架型号：', row.bracketType],
  ['报修人：', words`${row.ADDUSERNAME} ${row.ADDUSERTEL}`],
  ['报修时间：', row.addTime],
]
