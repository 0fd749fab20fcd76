import { type Reply, safety } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import type { InfoField } from '@/ui/records/info'
import { useRecord } from '@/ui/records/record'
import { dangerStates } from '../../danger-states'
import type { LogEntry } from '../Trail.vue'

/** A finding on its way to being removed; the server may leave out any field. */
export interface Danger {
  id: string
  /** See `dangerStates`. */
  status: number | string
  hiddenDangerName?: string
  hiddenDangerLevelName?: string
  hiddenDangerContent?: string
  findUser?: string
  findUserName?: string
  findTime?: string
  deptId?: string
  /** 1 a company, 2 a department, 3 a work area, 4 a team. */
  deptLevel?: number
  companyId?: string
  factoryId?: string
  companyName?: string
  factoryName?: string
  workAreaName?: string
  groupName?: string
  /** The safety officer. */
  acceptorId?: string
  acceptorName?: string
  /** The rectifier; his name comes in both of the next two. */
  principalId?: string
  principalName?: string
  userName?: string
  rectifyTime?: string | null
  /** The later deadline that was granted. */
  realityRectifyTime?: string | null
  /** A later deadline: 0 or "" asked for, 1 granted, above that refused. */
  isApply?: number | string | null
  reject?: string
  rectificationMeasures?: string
  beforeImgStr?: string
  aImg?: string
  ehsHiiddenDangerLog?: LogEntry[]
  /** In the finder's list: 1 where he may accept the work himself. */
  code?: number
}

export const dangers = 'app/ehsHiddenTroubleAccount'

/** The danger that the page was opened for, read afresh: the row in the list may be older. */
export function useDanger(options?: Parameters<typeof useRecord>[2]) {
  const { params } = useWindow<{ Id: string }>()
  const ask = () => safety.read<Danger>(`${dangers}/getDangerById`, { id: params.Id }, { waiting: false })
  return useRecord<Danger>(ask, undefined, options)
}

export type Line = InfoField<Danger>
/** For a page that finds nothing left to do. */
export const standing: Line[] = [['状态', ({ status }) => dangerStates[status]?.text]]
export const heading: Line[] = [
  ['隐患名称', 'hiddenDangerName'],
  ['隐患等级', 'hiddenDangerLevelName'],
  ['发现时间', 'findTime'],
]
export const description: Line[] = [
  ['隐患描述', 'hiddenDangerContent'],
  ['发现人', 'findUserName'],
]
/** Those of the lines that have something to show. */
export const present = (danger: Danger | undefined, ...lines: Line[]) =>
  lines.filter(([, field]) => danger?.[field as keyof Danger])

/** Tells a refusal, for a call with `refusal: false`. */
export function tellRefusal(reply: Reply) {
  const { ok, lost, returnMessage } = reply
  if (!ok && !lost) toast(returnMessage ? `失败：${returnMessage}` : '失败')
  return reply
}
