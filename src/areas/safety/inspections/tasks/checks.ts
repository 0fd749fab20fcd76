import type { Fields } from '@/core/backends'
import { session } from '@/core/session'
import type { Params } from '@/phone/windows'
import { dangerTypes } from '../../danger'

/** What tells the check of a risk point's item from that of a permit's. */
export interface Check {
  action: string
  itemId: string
  text: string
  deptId: string
  riskId?: string
  /** The `hiddenDangerType` that follows from the point's class; without one the inspector says which it is. */
  type?: (typeof dangerTypes)[keyof typeof dangerTypes]
  gallery?: boolean
  /** Sent first with every result, with an abnormal one, and last. */
  always: Fields
  place: Fields
  last?: Fields
}

const classTypes: Record<string, Check['type']> = { 设备设施: dangerTypes.thing, 作业活动: dangerTypes.person }
export function ofPoint(params: Params): Check {
  const { riskId = '', riskClassifityName, riskSubDeptId: deptId, inspectionType } = params
  const workPlace = riskClassifityName === '作业场所'
  return {
    action: 'app/ehs/ehsInspectionLog/spotCheckMsg',
    itemId: params.clickLogContentId,
    text: params.riskInfluenceScope,
    deptId,
    riskId,
    type: workPlace ? undefined : (classTypes[riskClassifityName] ?? dangerTypes.other),
    gallery: workPlace,
    always: {
      riskId,
      inspectionLogContentId: params.clickLogContentId,
      inspectionLogId: params.clickInspectionLogId,
      riskContentId: params.riskContentId,
      riskTaskId: params.riskTaskId,
      inspectionUserId: session.userId,
    },
    place: {
      riskDangerTypeId: params.riskClassifityId,
      deptId,
      factoryId: params.riskBranchFactoryId,
      companyId: params.riskComponeyId,
    },
    last: { inspectionType: inspectionType || 2 },
  }
}

export const ofPermit = (params: Params): Check => ({
  action: 'app/ehs/ehsInspectionLog/spotHighRiskCheckMsg',
  itemId: params.inspectionLogContentId,
  text: params.HighRiskContent,
  deptId: params.highRiskdeptId,
  always: {
    inspectionUserId: session.userId,
    highriskLogId: params.highriskLogId,
    highRiskInspectionLogContentId: params.inspectionLogContentId,
    highRiskContent: params.HighRiskContent,
    deptId: params.highRiskdeptId,
  },
  place: { factoryId: params.highRiskfactoryId, companyId: params.highRiskcompanyId },
})
