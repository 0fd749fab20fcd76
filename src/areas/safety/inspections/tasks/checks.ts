import type { Fields } from '@/core/backends'
import { session } from '@/core/session'
import { inspectionLog } from '../../actions'
import { dangerTypes } from '../../danger'
import type { PermitItem, PointItem } from './records'

/** How the check of an item at a risk point differs from one for a permit. */
interface Check {
  action: string
  itemId: string
  text?: string
  deptId?: string
  riskId?: string
  /** The `hiddenDangerType` for the class of the point; undefined if the inspector has to choose it. */
  type?: (typeof dangerTypes)[keyof typeof dangerTypes]
  gallery?: boolean
  /** The inspector came from his list of tasks, and goes back there. */
  listed?: boolean
  /** Sent first with every result, with an abnormal one, and last. */
  always: Fields
  place: Fields
  last?: Fields
}

const classTypes: Record<string, Check['type']> = { 设备设施: dangerTypes.thing, 作业活动: dangerTypes.person }
export function ofPoint(item: PointItem): Check {
  const { riskId = '', riskClassifityName = '', riskSubDeptId: deptId, inspectionType, type } = item
  const workPlace = riskClassifityName === '作业场所'
  return {
    action: `${inspectionLog}/spotCheckMsg`,
    itemId: item.clickLogContentId,
    text: item.riskInfluenceScope,
    deptId,
    riskId,
    type: workPlace ? undefined : (classTypes[riskClassifityName] ?? dangerTypes.other),
    gallery: workPlace,
    listed: Number(type) === 1,
    always: {
      riskId,
      inspectionLogContentId: item.clickLogContentId,
      inspectionLogId: item.clickInspectionLogId,
      riskContentId: item.riskContentId,
      riskTaskId: item.riskTaskId,
      inspectionUserId: session.userId,
    },
    place: {
      riskDangerTypeId: item.riskClassifityId,
      deptId,
      factoryId: item.riskBranchFactoryId,
      companyId: item.riskComponeyId,
    },
    last: { inspectionType: inspectionType || 2 },
  }
}

export const ofPermit = (item: PermitItem): Check => ({
  action: `${inspectionLog}/spotHighRiskCheckMsg`,
  itemId: item.inspectionLogContentId,
  text: item.HighRiskContent,
  deptId: item.highRiskdeptId,
  listed: true,
  always: {
    inspectionUserId: session.userId,
    highriskLogId: item.highriskLogId,
    highRiskInspectionLogContentId: item.inspectionLogContentId,
    highRiskContent: item.HighRiskContent,
    deptId: item.highRiskdeptId,
  },
  place: { factoryId: item.highRiskfactoryId, companyId: item.highRiskcompanyId },
})
