import { fire, showWindow } from '@/phone/windows'
import { inspectionLog, permits } from '../../actions'

// Tasks at risk points and tasks for high-risk permits work alike, but have different actions and windows.

const ordinary = {
  actions: inspectionLog,
  taskList: 'service/ehs/inspectionLog-list',
  itemList: 'inspectionLogContentList',
  photoFields: (inspectionLogId: string, checkImgStr: string) => ({ inspectionLogId, checkImgStr }),
}
const highRisk = {
  actions: permits,
  taskList: 'service/ehs/inspectionHighRiskLog-list',
  itemList: 'task-Inspection/inspectionHighRiskLogContentList',
  photoFields: (highriskLogId: string, checkImgUrl: string) => ({ highriskLogId, checkImgUrl }),
}
export const kindOf = (isHighRisk?: boolean) => (isHighRisk ? highRisk : ordinary)

/** After a task has been finished or transferred: reloads the list of tasks and returns to it. */
export function backToTasks(isHighRisk?: boolean) {
  const { taskList } = kindOf(isHighRisk)
  fire(taskList, 'autorefresh')
  showWindow(taskList)
}
