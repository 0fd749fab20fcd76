import { fire, showWindow } from '@/phone/windows'
import { inspectionLog, permits } from '../../actions'

// Tasks at risk points and tasks for high-risk permits are worked alike; these are their actions and windows.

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

/** A task has left the inspector's hands: his list comes forward, loaded anew. */
export function backToTasks(isHighRisk?: boolean) {
  const { taskList } = kindOf(isHighRisk)
  fire(taskList, 'autorefresh')
  showWindow(taskList)
}
