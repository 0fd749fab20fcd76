import { type Options, path, type Reply, safety } from '@/core/backends'
import { session } from '@/core/session'
import { toText } from '@/core/values'
import { inspectionLog, permits } from '../../actions'
import type { Item, PermitItem, PointItem, SheetParams, TaskSheet } from './records'

type Answer = Reply<never, TaskSheet>

/** How the items of a task are loaded and opened, for each kind of task. */
export interface Sheet {
  /** The task that needs a photo before its items are shown, if it needs one. */
  photoOf?: string
  photoFailure?: string
  load: (options: Options) => Promise<Answer>
  /** Fields of the reply: its title, its items, and the text of an item. */
  names: {
    title: 'riskName' | 'highRiskCode'
    items: 'inspLogContents' | 'highRiskInspLogContents'
    text: 'riskContent' | 'highriskContent'
  }
  column: (sheet: TaskSheet) => string
  /** The page that checks an item, and its parameters. */
  check: string
  paramsOf: (item: Item, sheet: TaskSheet) => PointItem | PermitItem
}

/** The class whose items are sources of danger, not standards. */
const dangerSources = '34d63f1c51084d10beddcacec2a6a190'

const ordinary = {
  names: { title: 'riskName', items: 'inspLogContents', text: 'riskContent' },
  check: 'service/ehs/insdetails',
} satisfies Partial<Sheet>
const ofItem = ({ inspectionLogContentId, inspectionLogId, riskContentId, riskInfluenceScope }: Item) => ({
  clickLogContentId: inspectionLogContentId,
  clickInspectionLogId: inspectionLogId,
  riskContentId,
  riskInfluenceScope,
})
const byTask = (actions: string, id?: string) => (options: Options) =>
  safety.read<never, TaskSheet>(
    actions + path`/getInspectionLogContentMessageByTaskId/${id}`,
    {},
    { method: 'POST', ...options },
  )

export const sheets = {
  /** After a scan, with a task or without. */
  point({ scanQRResultId: riskId, riskTaskId, type, inspectionType }) {
    const inspectionLogId = toText(riskTaskId).trim() || undefined
    return {
      ...ordinary,
      photoOf: inspectionLogId,
      photoFailure: '网络连接失败，图片查询失败，请重新尝试一下',
      load: async (options) =>
        riskId
          ? safety.read<never, TaskSheet>(
              `${inspectionLog}/getNowUserInspectionLogMsgByRiskId`,
              { riskId, inspectionUserId: session.userId, inspectionLogId },
              { failure: '网络连接失败，巡检项查询石板，请重新尝试一下', ...options },
            )
          : { ok: true, lost: false, returnMessage: '' },
      column: ({ riskClassifityId }) => (riskClassifityId === dangerSources ? '危险源或潜在事件' : '检查标准'),
      paramsOf: (item, sheet) => ({
        riskId,
        ...ofItem(item),
        riskTaskId: sheet.riskTaskId,
        inspectionUserId: sheet.inspectionUserId,
        riskClassifityId: sheet.riskClassifityId,
        riskClassifityName: sheet.riskClassifityName,
        riskSubDeptId: sheet.subDeptId,
        riskComponeyId: sheet.companyId,
        riskBranchFactoryId: sheet.factoryId,
        riskName: sheet.riskName,
        type,
        inspectionType,
      }),
    }
  },
  /** A task that needs no scan. */
  task: (params) => ({
    ...ordinary,
    photoOf: params.riskClassifityName === '作业活动' ? params.riskTaskId : undefined,
    load: byTask(inspectionLog, params.riskTaskId),
    column: () => '巡检内容',
    paramsOf: (item, { riskId }) => ({ ...params, riskId, ...ofItem(item), inspectionUserId: session.userId }),
  }),
  permit: ({ highriskLogId, highRiskdeptId, highRiskcompanyId, highRiskfactoryId }) => ({
    photoOf: highriskLogId,
    load: byTask(permits, highriskLogId),
    names: { title: 'highRiskCode', items: 'highRiskInspLogContents', text: 'highriskContent' },
    column: () => '巡检内容',
    check: 'service/ehs/highRisk-insdetails',
    paramsOf: (item) => ({
      inspectionLogContentId: item.inspectionLogContentId,
      highriskLogId: item.highriskLogId,
      HighRiskContent: item.highriskContent,
      highRiskdeptId,
      highRiskcompanyId,
      highRiskfactoryId,
    }),
  }),
} satisfies Record<string, (params: SheetParams) => Sheet>
