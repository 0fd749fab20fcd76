import { computed } from 'vue'
import type { Fields } from '@/core/backends'
import { session } from '@/core/session'
import { sameText, toText, words } from '@/core/values'
import { duties } from './duties'
import type { Permit } from './permit'

/** Somebody who can be chosen for the next step. Safety officers and department heads come with different fields. */
interface Officer {
  acceptorId?: string
  acceptorName?: string
  deptName?: string
  userId?: string
  userName?: string
}

/** One step of the approval: what the approver enters, and what his decision sends. */
export interface Step {
  /** The text of its button, if not 同意. */
  button?: string
  /** He can void the permit instead. */
  voids?: boolean
  duties?: string[]
  /** With `missing` it must not be empty. */
  opinion?: { field: string; label: string; placeholder?: string; missing?: string }
  /**
   * The person he must choose: the action that lists the candidates, its fields, and the fields that carry the choice.
   */
  person?: {
    label: string
    action: string
    ask: (permit: Permit) => Fields
    value: keyof Officer
    text: (person: Officer) => string
    missing: string
    fields: string[]
  }
  /**
   * He states whether another unit is affected, chosen from the whole organisation (`tree`) or from the server's list.
   */
  affected?: 'tree' | 'list'
  /** He can apply for a later end. */
  end?: { field: string; label: string; note: string; hours?: boolean }
  /** Fields of the permit that are sent back with the decision. */
  echoes?: ('deptId' | 'licenceLevel')[]
}

/** The step for the user to decide; undefined if the permit no longer waits for him. */
export function useStep(permit: { record?: Permit }, steps: Record<string, Step>) {
  return computed(() => {
    const { status, confirmingPerson } = permit.record ?? {}
    const isHis = !confirmingPerson || sameText(confirmingPerson, session.username)
    return status && isHis ? steps[status] : undefined
  })
}

const officer = (action: string): Step['person'] => ({
  label: '安全员',
  action,
  ask: ({ deptId }) => ({ deptId }),
  value: 'acceptorId',
  text: (row) => words`(${row.deptName})${row.acceptorName}`,
  missing: '请指定安全员!',
  fields: ['acceptorId', 'confirmingPerson'],
})
const head = (label: string, unit: 'factoryId' | 'companyId', field: string): Step['person'] => ({
  label,
  action: 'selectAcceptorDeptUser',
  ask: (permit) => ({ deptId: permit[unit], principalId: permit.confirmingPerson }),
  value: 'userId',
  text: ({ userName }) => toText(userName),
  missing: '请选择该部门负责人!',
  fields: [field],
})
const opinion = (field: string, label: string) => ({ field, label })
const applying = { field: 'opinionsApplication', label: '部门意见', placeholder: '请输入申请部门意见' }

/** The values of `status`, in the order of the process: what the permit waits for. A voided permit is closed, too. */
export const waits = {
  guardian: 1,
  applyingHead: 2,
  safetyOfficer: 3,
  affectedUnit: 4,
  departmentHead: 5,
  safetyDepartment: 6,
  approval: 10,
  working: 7,
  ending: 8,
  closing: 11,
  closed: 9,
} as const

/** The steps by status. */
export const steps: Record<string, Step> = {
  [waits.guardian]: {
    voids: true,
    duties: duties.guardian,
    opinion: opinion('guardianTextarea', '监护人意见'),
    echoes: ['deptId'],
  },
  [waits.applyingHead]: {
    voids: true,
    duties: duties.applyingHead,
    person: officer('selectWorkAcceptorName'),
    opinion: applying,
  },
  [waits.safetyOfficer]: {
    voids: true,
    duties: duties.department,
    affected: 'tree',
    person: head('部门负责人', 'factoryId', 'acceptorUserId'),
    opinion: opinion('acceptorTextarea', '安全员意见'),
  },
  [waits.affectedUnit]: { voids: true, opinion: opinion('influenceTextarea', '受影响方意见') },
  [waits.departmentHead]: {
    voids: true,
    duties: duties.department,
    opinion: opinion('factoryDeptTextarea', '部门负责人意见'),
    echoes: ['licenceLevel'],
  },
  [waits.safetyDepartment]: {
    voids: true,
    duties: duties.safetyDepartment,
    person: head('指定负责人', 'companyId', 'annulusUserId'),
    opinion: opinion('annulusSecurityone', '安环部意见'),
  },
  [waits.approval]: { voids: true, duties: duties.safetyDepartment, opinion: opinion('annulusSecurity', '安环部意见') },
  [waits.working]: {
    button: '申请结束',
    end: { field: 'constructionEndTime', label: '申请延期:', note: '不选择时间则申请结束高危作业', hours: true },
  },
  [waits.ending]: {},
  [waits.closing]: { button: '关闭许可证' },
}

/** The same on the earlier approval page, without the approval after the safety department and the closing. */
export const earlierSteps: Record<string, Step> = {
  [waits.guardian]: { echoes: ['deptId'] },
  [waits.applyingHead]: {
    voids: true,
    person: officer('selectAcceptorName'),
    opinion: { ...applying, missing: '请填写申请部门意见!' },
  },
  [waits.safetyOfficer]: { voids: true, affected: 'list' },
  [waits.affectedUnit]: { voids: true },
  [waits.departmentHead]: { voids: true, echoes: ['licenceLevel'] },
  [waits.safetyDepartment]: {
    voids: true,
    opinion: { field: 'annulusSecurity', label: '安环部意见', placeholder: '安环部意见', missing: '请填写安环部意见!' },
  },
  [waits.working]: {
    button: '申请/结束',
    end: { field: 'effectiveEndTime', label: '延期时间：', note: '不选择则申请结束高危作业' },
  },
  [waits.ending]: { button: '批准结束' },
}
