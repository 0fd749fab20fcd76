// The first part of the safety server's actions, by subject: `${dangers}/tabList`, or inspectionLog + path`/refuse/${id}`.

/** Tasks, their checks and transfers, holidays. */
export const inspectionLog = 'app/ehs/ehsInspectionLog'
/** The risk points and their review. */
export const riskRegister = 'app/ehs/ehsRisk'
/** Reported dangers, and the people who remove them. */
export const dangers = 'app/ehsHiddenTroubleAccount'
/** Permits for high-risk work, and the inspections of it. */
export const permits = 'app/highRiskRecord'
