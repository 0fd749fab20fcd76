// The misspelt field names are the server's.

/** A task in a list: at a point of the risk register, or for the work under a high-risk permit. */
export interface Task {
  inspectionUserName?: string
  checkDeadline?: string
  checkDate?: string | null
  /** 1: a transfer to `receiveName` waits for his consent. */
  astatus?: number | string | null
  receiveName?: string

  // At a risk point:
  inspectionLogId?: string
  riskId?: string
  riskName?: string
  /** Its place on the four-colour map. */
  safety?: string
  assetsNo?: string
  riskClassifityId?: string
  riskClassifityName?: string
  riskComponey?: string | null
  riskBranchFactory?: string | null
  riskWorkArea?: string | null
  riskTeam?: string | null
  riskComponeyId?: string | null
  riskBranchFactoryId?: string | null
  riskSubDeptId?: string

  // For a permit:
  highriskLogId?: string
  highriskTaskId?: string
  highRiskCode?: string
  deptName?: string | null
  /** As `astatus`, for the task's own page. */
  auditStatus?: number | string | null
  highRiskcompanyId?: string | null
  highRiskfactoryId?: string | null
  highRiskdeptId?: string
}

/** The numbers on the tabs. */
export interface TaskCounts {
  noComplete?: number
  complete?: number
  overdue?: number
}

/** A task on its own page. */
export interface WholeTask extends Task {
  /** 1 open, 2 done. */
  checkState?: number | string
  subDeptId?: string
  companyName?: string | null
  factoryName?: string | null
  workAreaName?: string | null
  groupName?: string | null
}

/** The parameters of a task's own page. */
export interface TaskParams {
  Id?: string
  astatus?: number | string | null

  // For a permit, since the server sends few of its fields to that page:
  code?: string
  userName?: string
  dataCheckDeadline?: string
  dataAuditStatus?: number | string | null
}

/** An item to check. */
export interface Item {
  inspectionLogContentId: string
  /** Null until it is checked. */
  inspectionResult?: number | string | null

  // At a risk point:
  inspectionLogId?: string
  riskContentId?: string
  riskContent?: string
  riskInfluenceScope?: string

  // For a permit:
  highriskLogId?: string
  highriskContent?: string
}
export const isRecorded = ({ inspectionResult }: Item) => (inspectionResult ?? null) !== null

/** A task with its items. */
export interface TaskSheet {
  // At a risk point:
  riskId?: string
  riskName?: string
  riskTaskId?: string
  riskClassifityId?: string
  riskClassifityName?: string
  subDeptId?: string
  companyId?: string | null
  factoryId?: string | null
  inspectionUserId?: string
  inspLogContents?: Item[]

  // For a permit:
  highRiskCode?: string
  highRiskInspLogContents?: Item[]
}

/** The parameters of a list of items. */
export interface SheetParams {
  /** The task at a risk point; after a scan there may be none yet. */
  riskTaskId?: string
  riskClassifityName?: string
  /** 1: opened from the list of tasks, to which the inspector returns. */
  type?: number

  // After a scan:
  scanQRResultId?: string
  inspectionType?: number

  // From a task that needs none:
  riskClassifityId?: string
  riskSubDeptId?: string
  riskComponeyId?: string | null
  riskBranchFactoryId?: string | null

  // For a permit:
  highriskLogId?: string
  highriskTaskId?: string
  highRiskcompanyId?: string | null
  highRiskfactoryId?: string | null
  highRiskdeptId?: string
}

/** What the scanner returns to the page that opened it. */
export interface Scan {
  scanQRResultId: string
  riskId?: string
  riskTaskId?: string
  inspectionType: number
}

/** The parameters for the check of an item at a risk point. */
export interface PointItem {
  clickLogContentId: string
  clickInspectionLogId?: string
  riskContentId?: string
  riskInfluenceScope?: string
  riskId?: string
  riskName?: string
  riskTaskId?: string
  riskClassifityId?: string
  riskClassifityName?: string
  riskSubDeptId?: string
  riskComponeyId?: string | null
  riskBranchFactoryId?: string | null
  inspectionUserId?: string
  type?: number
  inspectionType?: number
}

/** The same for an item of a permit. */
export interface PermitItem {
  inspectionLogContentId: string
  highriskLogId?: string
  HighRiskContent?: string
  highRiskdeptId?: string
  highRiskcompanyId?: string | null
  highRiskfactoryId?: string | null
}
