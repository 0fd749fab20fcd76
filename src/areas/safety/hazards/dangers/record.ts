import { type Reply, safety } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import type { InfoField } from '@/ui/records/info'
import { useRecord } from '@/ui/records/record'
import { dangers } from '../../actions'
import { type Danger, dangerStates } from '../../danger'

export const extensions = 'app/ehsApplicationExtension'

/** The numbers on the tabs of the user's list. The last two names differ only in a capital letter. */
export interface Counts {
  /** To be removed. */
  principalIdTab?: number
  /** To be accepted. */
  acceptorIdTab?: number
  /** To be confirmed. */
  AcceptorIdTab?: number
}

/** The application for a later deadline. */
export interface Extension {
  id: string
  hiddenDangerId: string
  /** The applicant, not who found the danger. */
  findUserName?: string
  pursueReason?: string
  /** The requested deadline, and the current one. */
  applyTime?: string
  rectifyTime?: string
  /** The safety officer who decides. */
  userId?: string
  userName?: string
}

/** The parameters of the form for an extension. */
export interface ExtensionParams {
  Id: string
  hiddenDangerName?: string
  /** A day; empty if the danger has to be removed at once. */
  rectifyTime: string
  userName?: string
  acceptorId?: string
  acceptorName?: string
}

export const readDanger = (id: string) => safety.read<Danger, Danger>(`${dangers}/getDangerById`, { id })

/** The danger that the page was opened for. It is loaded anew, since the list's row may be stale. */
export function useDanger(options?: { live: (now: Danger, before: Danger) => boolean }) {
  const { params } = useWindow<{ Id: string }>()
  return useRecord<Danger>(() => readDanger(params.Id), undefined, options)
}

export type Line = InfoField<Danger>
/** Shown when the danger has already been handled. */
export const statusLine: Line[] = [['状态：', ({ status }) => dangerStates[status]?.text]]
export const heading: Line[] = [
  ['隐患名称：', 'hiddenDangerName'],
  ['隐患等级：', 'hiddenDangerLevelName'],
  ['发现时间：', 'findTime'],
]
export const description: Line[] = [
  ['隐患描述：', 'hiddenDangerContent'],
  ['发现人：', 'findUserName'],
]
export const laterDeadline: Line = ['延期整改日期：', 'realityRectifyTime']
/** What the rectifier has done. */
export const rectification: Line[] = [
  ['整改措施：', 'rectificationMeasures'],
  ['整改后图片：', 'aImg', 'photos'],
]
/** The lines whose field has a value. */
export const present = (danger: Danger | undefined, ...lines: Line[]) =>
  lines.filter(([, field]) => danger?.[field as keyof Danger])

/** Shows a refusal, for a call with `refusal: false`. */
export function showRefusal(reply: Reply) {
  const { ok, lost, unsent, returnMessage } = reply
  if (!ok && !lost && !unsent) toast(returnMessage ? `失败：${returnMessage}` : '失败')
  return reply
}
