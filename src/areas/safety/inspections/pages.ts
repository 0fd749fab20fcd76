/*
 * Maps the paths of the inspection area to the components that show them. Each component is given
 * as a function that imports it, so its code is fetched when the function is called, not when this
 * map loads. Where several paths share a component, `page` adds the fixed values that tell them
 * apart, such as the table of a statistic or the key of a ledger. Other modules open these pages
 * by the last part of the path, as `opens` in `statistics/tables.ts` does, so keys and callers
 * must change together.
 */
import { page, type Pages } from '@/phone/windows'

/**
 * These loaders have names because more than one path uses them: once plain, and once with
 * `highRisk` or another setting.
 */
const taskList = () => import('./tasks/TaskList.vue')
const taskDetail = () => import('./tasks/TaskDetail.vue')
/**
 * Takes `by` in place of `highRisk`: `point`, `task` or `permit`. Two of its paths end in the same
 * `inspectionLogContentList` and differ only in the `task-Inspection` part, so the last part alone
 * does not identify them.
 */
const itemList = () => import('./tasks/ItemList.vue')
const itemCheck = () => import('./tasks/ItemCheck.vue')
const transfer = () => import('./transfers/TransferForm.vue')
/**
 * The names passed below are the keys of `tables` in `statistics/tables.ts`. The parameter is a
 * plain `string`, so a new name has to be added there as well.
 */
const statistics = (table: string) => page(() => import('./statistics/Statistics.vue'), { table })
const riskList = () => import('./risks/RiskList.vue')
/**
 * Takes a key of `lists` in `ledgers/ledgers.ts`, while `entry` takes one of `entries`. The two
 * sets differ by `certificates`, whose list is a component of its own, `CertificateList.vue`.
 */
const ledger = (ledger: string) => page(() => import('./ledgers/LedgerList.vue'), { ledger })
const entry = (ledger: string) => page(() => import('./ledgers/LedgerEntry.vue'), { ledger })
/**
 * One object for the four pages that have a high-risk variant; the ordinary paths pass nothing, so
 * the components must treat a missing value as not high-risk.
 */
const highRisk = { highRisk: true }

/**
 * The cells of the menu under `personnelLedgerTab` repeat keys of this same map in `path`, and
 * their last part in `window`; renaming a ledger list means changing all three.
 */
export default {
  'service/ehs/inspectionLog-list': taskList,
  'service/ehs/inspectionAssigned': taskDetail,
  'service/ehs/erweima': () => import('./tasks/CheckIn.vue'),
  'service/ehs/inspage': () => import('./tasks/ScannedPoint.vue'),
  'service/ehs/inspectionLogEducation': () => import('./tasks/EducationSheet.vue'),
  'service/ehs/inspectionLogContentList': page(itemList, { by: 'point' }),
  'service/ehs/task-Inspection/inspectionLogContentList': page(itemList, { by: 'task' }),
  'service/ehs/insdetails': itemCheck,
  'service/ehs/inspectionHighRiskLog-list': page(taskList, highRisk),
  'service/ehs/highRiskinspectionAssigned': page(taskDetail, highRisk),
  'service/ehs/task-Inspection/inspectionHighRiskLogContentList': page(itemList, { by: 'permit' }),
  'service/ehs/highRisk-insdetails': page(itemCheck, highRisk),

  'service/ehs/checkingTransfer': transfer,
  'service/ehs/highRiskCheckingTransfer': page(transfer, highRisk),
  'service/ehs/transferAudit-list': () => import('./transfers/TransferAudit.vue'),
  'service/ehs/auditPass': () => import('./transfers/TransferRefusal.vue'),

  'service/ehs/my-training-list': () => import('./training/CourseList.vue'),
  'service/ehs/train-list-details': () => import('./training/Course.vue'),
  'service/ehs/train-video-plan': () => import('./training/ChapterVideo.vue'),

  'service/ehs/TaskTable': statistics('tasks'),
  'service/ehs/TaskDownTable': statistics('tasksOfDepartment'),
  'service/ehs/taskRiskCoverList': statistics('coverage'),
  'service/ehs/taskRiskCoverListByDeptId': statistics('coverageOfDepartment'),
  'service/ehs/taskRiskCoverListByWorkAreaId': statistics('coverageOfWorkArea'),
  'service/ehs/searchRiskList': statistics('risks'),
  'service/ehs/searchHiddenDangerList': statistics('dangers'),
  'service/ehs/searchHiddenDangerList-list': statistics('foundByMe'),
  'service/ehs/statisticalTable': () => import('./statistics/MonthlyTables.vue'),
  'service/ehs/vtTableSearch': () => import('./statistics/MonthlySearch.vue'),
  'service/ehs/deptTransferList': () => import('./statistics/DangerList.vue'),
  'service/ehs/hiddenVtSearch': () => import('./statistics/DangerSearch.vue'),

  'service/ehs/RiskStatisticsList': riskList,
  'service/ehs/verify': page(riskList, { review: true }),
  'service/ehs/vtSearch': () => import('./risks/RiskSearch.vue'),
  'service/ehs/riskDetail': () => import('./risks/RiskDetail.vue'),
  'service/ehs/verifyDetail': () => import('./risks/RiskReview.vue'),

  'service/ehs/holidays': () => import('./holidays/HolidayForm.vue'),
  'service/ehs/holiday-record-list': () => import('./holidays/HolidayList.vue'),
  'service/ehs/holiday-record-Audit': () => import('./holidays/HolidayAudit.vue'),
  'service/ehs/taskPostponed': () => import('./holidays/Postponement.vue'),

  'service/ehs/personnelLedgerTab': page(() => import('@/ui/menus/MenuPage.vue'), {
    title: '人员台账业务中心',
    cells: [
      { text: '职业健康', path: 'service/ehs/occuHealthPersonMsgs', window: 'occuHealthPersonMsgs', glyph: 'person' },
      { text: '特种设备作业人员', path: 'service/ehs/specialOperationsMsgs', window: 'specialOperationsMsgs' },
    ],
  }),
  'service/ehs/specialEquipment-list': ledger('equipment'),
  'service/ehs/specialEquipment-details': entry('equipment'),
  'service/ehs/fireFightingApparatus-list': ledger('fire'),
  'service/ehs/fireFightingApparatus-details': entry('fire'),
  'service/ehs/occuHealthPersonMsgs': ledger('health'),
  'service/ehs/occuHealthPersonDetail': entry('health'),
  'service/ehs/specialOperationsMsgs': ledger('operators'),
  'service/ehs/addSpecialOperations': entry('operators'),
  'service/ehs/specialOperation': () => import('./ledgers/CertificateList.vue'),
  'service/ehs/specialDetail': entry('certificates'),
} satisfies Pages
