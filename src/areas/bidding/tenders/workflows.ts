import type { Task } from './records'

const supplierTask = [
  'taskId',
  'processInstanceId',
  'settingId',
  'createTime',
  'username',
  'supplierSimple',
  'applyTime',
  'projectName',
] as const satisfies (keyof Task)[]

/** Decisions on a supplier's registration, on his deposit and on the tender. `params` are those of the page. */
export const workflows = {
  apply: {
    list: 'approve/approve-bid-apply-list',
    agree: '/bidApply/appAuditApply',
    reject: '/bidApply/appAuditApply',
    params: [...supplierTask, 'userId'],
  },
  bail: {
    list: 'approve/approve-bid-bail-list',
    agree: '/bidApply/appAuditBail',
    reject: '/bidApply/appAuditBail',
    params: supplierTask,
  },
  project: {
    list: 'approve/approve-bid-project-list',
    agree: '/setting/appAudit',
    // The server has no action of its own for this.
    reject: '/bidApply/appAuditApply',
    params: [
      'taskId',
      'processInstanceId',
      'settingId',
      'createTime',
      'name',
      'projectName',
      'projectNum',
      'projectType',
      'projectApplyFee',
    ],
  },
} as const satisfies Record<string, { list: string; agree: string; reject: string; params: readonly (keyof Task)[] }>
export type Kind = keyof typeof workflows
