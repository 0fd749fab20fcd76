import { page, type Pages } from '@/phone/windows'

const choice = () => import('./ChoicePage.vue')

export default {
  'approve/approve-list-c': () => import('./Inbox.vue'),
  'approve/approve-operation-c': () => import('./DecisionPage.vue'),
  'approve/approve-done-c': () => import('./DecidedTask.vue'),
  'approve/approve-kaibiao-detail': page(choice, { kind: 'winners' }),
  'approve/approve-body-detail': page(choice, { kind: 'amoeba' }),
  'approve/approve-dept-detail': page(choice, { kind: 'departments' }),
  'approve/approve-done-kaibiao-detail': page(choice, { kind: 'winners', fixed: true }),
  'approve/approve-done-body-detail': page(choice, { kind: 'amoeba', fixed: true }),
  'count/backlog-list': () => import('./MyTasks.vue'),
  'count/unapprove-list': () => import('./WaitingList.vue'),
  'count/unapprove-detail': () => import('./WaitingDocument.vue'),
} satisfies Pages
