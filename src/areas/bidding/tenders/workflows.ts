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

/** What is decided: a supplier's registration, his deposit, or the tender itself. `handed` are the page's parameters. */
export const workflows = {
  apply: {
    list: 'approve/approve-bid-apply-list',
    agree: '/bidApply/appAuditApply',
    reject: '/bidApply/appAuditApply',
    handed: [...supplierTask, 'userId'],
  },
  bail: {
    list: 'approve/approve-bid-bail-list',
    agree: '/bidApply/appAuditBail',
    reject: '/bidApply/appAuditBail',
    handed: supplierTask,
  },
  project: {
    list: 'approve/approve-bid-project-list',
    agree: '/setting/appAudit',
    // The server has no action of its own for this.
    reject: '/bidApply/appAuditApply',
    handed: [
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
} as const satisfies Record<string, { list: string; agree: string; reject: string; handed: readonly (keyof Task)[] }>
export type Kind = keyof typeof workflows
