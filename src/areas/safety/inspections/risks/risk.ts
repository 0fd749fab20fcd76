import type { Row } from '@/core/backends'
import type { InfoField } from '@/ui/records/info'
import type { Place } from '../SearchPage.vue'

/** A point of the risk register. */
export interface Risk {
  riskId: string
  riskName?: string
  /** See `grades`. */
  riskGrade?: number | string
  chargePerson?: string
}

/** A risk on its own page, and on that of its review. */
export interface WholeRisk extends Risk {
  riskBranchFactory?: string | null
  riskWorkArea?: string | null
  riskTeam?: string | null
  riskClassifyName?: string
  assetsNo?: string
  reportingTime?: string
  chargePersonName?: string
  ehsRiskContents?: RiskContent[]
  /** The server may send an empty text in place of the rows. */
  ehsApprovalLogs?: ReviewStep[] | ''
}

/** A risk with its rating and its measures. */
export interface RiskContent {
  riskInfluenceScope?: string
  riskContent?: string
  riskHazardousFactors?: string
  lScore?: number
  eScore?: number
  cScore?: number
  technicalInsuranceMeasures?: string
  managementMeasure?: string
  train?: string
  safeguardProcedures?: string
  emergencyMeasures?: string
}

/** A step of a risk's review; it is open until it has a date. */
export interface ReviewStep {
  id: string
  userName?: string
  deptName?: string
  approvalDate: string | null
  approvalResult: string | null
}

/** The safety instructions for a risk point, shown after its code was scanned. */
export interface RiskLesson {
  riskName?: string
  riskGrade?: number | string
  deptName?: string | null
  assetsNo?: string
  riskFactorsConse?: string
  riskExists?: string
  /** The server's spelling. */
  engineringManagement?: string
  emergencyMeasure?: string
  warningImgs?: string
  riskProtectiveMeasures?: string
}

/** The filter that the search page returns. */
export interface RiskFilter extends Place {
  riskGrade: string
  riskClassify: string
  name: string
}

export const grades: Record<string, string> = { 1: '重大风险', 2: '较大风险', 3: '一般风险', 4: '低风险' }

/** The lines for the levels of the organisation that the record has. */
export const placeLines = <T extends Row>(
  record: T | undefined,
  ...lines: [label: string, field: keyof T & string][]
) => lines.filter(([, field]) => (record?.[field] ?? null) !== null) as InfoField<T>[]
