import { computed } from 'vue'
import { main, notRefused } from '@/core/backends'
import { sameText, toText } from '@/core/values'
import { useList, useRecord } from '@/ui/records/record'
import type { RepairRequest } from '../repairs/records'
import type { Attachment, Report, ReportSnapshot, ReturnRow } from './records'

/** The parts of a report load side by side, and each shows its own failure. */
const part = { method: 'POST', bare: true } as const
const silent = { bare: true, failure: false, refusal: false, success: notRefused } as const

/** A saved report, the mine's data as it was then, and the support model of its repair request. */
export function useReport(eid: unknown, timeout?: number) {
  const report = useRecord<Report>(() => main.read('app/ExceptionInfo/getById', { eid }, { ...part, timeout }))
  const snapshot = useRecord(
    () => main.read<ReportSnapshot>('app/CustomerHistory/getAll', { eid }, part),
    ({ beans }): Partial<ReportSnapshot> => ({ ...beans?.[0], customerName: beans?.[0]?.CUSTOMER_NAME }),
  )
  const requests = useRecord(
    () => main.read<Pick<RepairRequest, 'warrantyBillId' | 'bracketType'>>('app/warrantyBill/getAll', {}, silent),
    ({ beans = [] }) => beans,
    { fixed: true },
  )
  const bracketType = computed(() =>
    toText(requests.record?.find((one) => sameText(one.warrantyBillId, report.record?.warrantyBillId))?.bracketType),
  )
  return { report, snapshot, bracketType }
}

/** Reads the photos of a report, which is named by its id or number. */
export const readPhotos = (key: { eid: unknown } | { transNo: unknown }) =>
  main.read<Attachment>('app/ExceptionInfo/queryAttachment', key, { ...silent, method: 'POST', timeout: 30_000 })

export const useReturnRows = (eId: unknown) =>
  useList<ReturnRow>(() => main.read('app/factoryReset/getBackFactoryTimeByEId', { eId }, part))
