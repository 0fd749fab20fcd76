import { page, type Pages } from '@/phone/windows'
import { menu } from '../menu'

// A hand-over is of kind 1, a take-over of kind 2.
const shiftNow = () => import('./shifts/ShiftNow.vue')
const shiftAfterwards = () => import('./shifts/ShiftAfterwards.vue')
const repairList = () => import('./repairs/RepairList.vue')
const exceptionList = () => import('./exceptions/ExceptionList.vue')
const exceptionDetail = () => import('./exceptions/ExceptionDetail.vue')
const messages = (type: number, title: string) => page(() => import('./messages/MessageList.vue'), { type, title })
const chart = (name: string) => page(() => import('./statistics/StatisticsChart.vue'), { name })
const openWork = (name: string) => page(() => import('./statistics/OpenWork.vue'), { name })

export default {
  'service/equipment/repair/repair': menu(
    '报修',
    { text: '报修', path: 'repair/repair-jockey' },
    { text: '列表', path: 'repair/mylist' },
  ),
  'service/equipment/repair/repair-jockey': () => import('./repairs/FaultForm.vue'),
  'service/equipment/repair/mylist': page(repairList, { mine: true }),
  'service/equipment/repair/repairlist': repairList,
  'service/equipment/repair/detail': () => import('./repairs/RepairDetail.vue'),
  'service/equipment/repair/change': () => import('./repairs/TransferForm.vue'),
  'service/equipment/repair/complete': () => import('./repairs/CompletionForm.vue'),
  'service/equipment/repair/product-info': () => import('./machines/MachineSearch.vue'),
  'service/equipment/repair/machine-info': () => import('./machines/MachineCard.vue'),
  'service/equipment/repair/repair-history': () => import('./machines/FaultHistory.vue'),

  'service/equipment/exception/exception-list': exceptionList,
  'service/equipment/exception/same-list': page(exceptionList, { ofMachine: true }),
  'service/equipment/exception/detail': exceptionDetail,
  'service/equipment/exception/op_exception-list': () => import('./exceptions/MyExceptions.vue'),
  'service/equipment/exception/op_detail': page(exceptionDetail, { operator: true }),

  'service/equipment/shift/shift': menu(
    '交接班',
    { text: '交班', path: 'shift/offduty', glyph: 'door' },
    { text: '接班', path: 'shift/onduty', glyph: 'receive' },
    { text: '交班补录', path: 'shift/back-offduty', glyph: 'pencil' },
    { text: '接班补录', path: 'shift/back-onduty', glyph: 'pencil' },
  ),
  'service/equipment/shift/offduty': page(shiftNow, { kind: 1 }),
  'service/equipment/shift/onduty': page(shiftNow, { kind: 2 }),
  'service/equipment/shift/back-offduty': page(shiftAfterwards, { kind: 1 }),
  'service/equipment/shift/back-onduty': page(shiftAfterwards, { kind: 2 }),

  'service/equipment/message/my-message-list': () => import('./messages/MessageCentre.vue'),
  'service/equipment/message/message-uncheck-list': messages(0, '未点检记录'),
  'service/equipment/message/message-inspec-list': messages(1, '巡检问题列表'),
  'service/equipment/message/message-repair-list': messages(2, '报修'),
  'service/equipment/message/message-precise-plan': messages(3, '计划保养'),
  'service/equipment/message/message-period-plan': messages(4, '定期保养'),
  'service/equipment/message/message-shift-list': messages(7, '未交接列表'),
  'service/equipment/message/message-config': () => import('./messages/PushSetting.vue'),

  'service/equipment/notice/notice-list': () => import('./messages/NoticeList.vue'),
  'service/equipment/notice/notice-detail': () => import('./messages/NoticeDetail.vue'),

  'service/equipment/count/data-list': menu(
    '保养',
    { text: '计划保养统计', path: 'count/precise-maint' },
    { text: '点检统计', path: 'count/check-data' },
    { text: '故障统计', path: 'count/repair-data' },
    { text: '巡检排行', path: 'count/inspection-top', glyph: 'medal' },
    { text: '报修查询', path: 'count/repairlist' },
    { text: '巡检查询', path: 'count/inspection-list', glyph: 'search' },
    { text: '点检查询', path: 'count/excep-check-list' },
    { text: '计划保养查询', path: 'count/precise-list' },
  ),
  'service/equipment/count/precise-maint': chart('plans'),
  'service/equipment/count/check-data': chart('checks'),
  'service/equipment/count/repair-data': chart('repairs'),
  'service/equipment/count/inspection-top': () => import('./statistics/PatrolRanking.vue'),
  'service/equipment/count/repairlist': openWork('repairs'),
  'service/equipment/count/inspection-list': openWork('findings'),
  'service/equipment/count/excep-check-list': openWork('checks'),
  'service/equipment/count/precise-list': openWork('plans'),
} satisfies Pages
