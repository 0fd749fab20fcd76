import { computed, reactive, ref } from 'vue'
import { type Fields, path, type Row, safety } from '@/core/backends'
import { toText } from '@/core/values'
import { toast } from '@/phone/dialogs'
import { useChoices } from '@/ui/fields/choices'
import { usePerson } from '@/ui/fields/person'
import { dangers, permits } from './actions'

// The fields of a danger, for all forms that report one.

/** The item checks load the dictionaries by GET, the reports by POST. */
type Method = 'GET' | 'POST'
async function dictionary<T = Row>(name: string, fields: Fields, method: Method) {
  const reply = await safety.read<T>(`app/ehsDictionaryInterface/${name}`, fields, { method, waiting: false })
  // No form works without these entries, so an empty answer counts as a failure and can be retried.
  if (reply.ok && !reply.beans?.length) {
    toast('暂无数据')
    reply.ok = false
  }
  return reply
}

/** The danger levels for things (`levelType` "1") or people ("2"); not loaded while the type is empty. */
export const useLevels = (levelType: () => string, method: Method = 'GET') =>
  useChoices(
    (levelType) => dictionary('getEhsHiddenDangerLevellist', { levelType }, method),
    'hiddenDangerLevelId',
    'hiddenDangerLevelName',
    levelType,
  )

interface DangerClass {
  riskDangerTypeId: string
  riskDangerTypeName: string
}

/** The danger classes for people (`type` "2"), which is 作业活动, or for things ("1"), which are all others. */
export function useClasses(type: '1' | '2') {
  async function load() {
    const reply = await dictionary<DangerClass>('getEhsRiskDangerTypelist', {}, 'POST')
    return { ...reply, beans: reply.beans?.filter((row) => (row.riskDangerTypeName === '作业活动') === (type === '2')) }
  }
  const usual = ({ riskDangerTypeName }: DangerClass) => ['设备设施', '作业活动'].includes(riskDangerTypeName)
  return useChoices(load, 'riskDangerTypeId', 'riskDangerTypeName', undefined, usual)
}

/** The safety officers of a unit, or with `riskId` of a risk point in it; `officer.acceptorId` is the one chosen. */
export function useOfficer(deptId: () => string | undefined, riskId?: string) {
  const action = riskId === undefined ? 'selectAcceptorName' : 'selectAcceptorNames'
  const choices = useChoices(
    (deptId) => safety.read(`${dangers}/${action}`, { deptId, riskId }, { method: 'POST', waiting: false }),
    'acceptorId',
    ({ deptName, acceptorName }) => `(${toText(deptName)})${toText(acceptorName)}`,
    deptId,
  )
  return reactive({ choices, acceptorId: '' })
}
export type Officer = ReturnType<typeof useOfficer>

/**
 * How a danger is handled, and by when. `type` is "1" for things, "2" for people and "all" for the server's whole list;
 * nothing is loaded while it is empty.
 */
export function useHandling(type: () => string, method: Method = 'GET') {
  const choices = useChoices(
    (type) => dictionary('getEhsPunishStandardlist', { punishStandardType: type === 'all' ? undefined : type }, method),
    'punishStandardId',
    'punishStandardName',
    type,
  )
  const punishStandardId = ref('')
  const picked = ref('')
  const rectifyTime = ref('')
  const name = computed(() => choices.rows.find(({ value }) => value === punishStandardId.value)?.text.trim() ?? '')
  const atOnce = computed(() => name.value.startsWith('立即整改'))
  /** A deadline is offered until the user himself picks a method that needs none. */
  const hasDeadline = computed(() => !atOnce.value || picked.value !== punishStandardId.value)
  return reactive({
    choices,
    punishStandardId,
    rectifyTime,
    /** The method that the user himself has picked; a preselected one does not count. */
    picked,
    name,
    hasDeadline,
    needsDeadline: computed(() => !atOnce.value),
    fields: () => ({
      punishStandardId: punishStandardId.value,
      rectifyTime: hasDeadline.value ? rectifyTime.value : '',
    }),
  })
}
export type Handling = ReturnType<typeof useHandling>

interface Employee {
  userId?: string
  userName?: string
  deptId?: string
  deptName?: string
}

/** The person who broke the rule: an employee (`deptType` 1), or a person of an outside unit (2). */
export function useViolator() {
  const deptType = ref<1 | 2>()
  const employee = usePerson(
    (number) => safety.read<never, Employee>(dangers + path`/setUserIdDeptByEmpNo/${number}`),
    ({ object }): Employee | void => {
      if (!object?.userId) return toast('未找到该员工')
      if (!object.deptId) toast('改员工在系统部门尚未录入')
      return object
    },
  )
  const outsider = reactive({ unitId: '', name: '' })
  const units = useChoices(
    () => safety.read(`${permits}/partyTheThird`, {}, { waiting: false }),
    'id',
    'companyName',
    () => (deptType.value === 2 ? 'outside' : ''),
  )

  /** The message for the first missing field, if any. */
  function missing() {
    if (!deptType.value) return '请选择违章人员部门'
    if (deptType.value === 1) return employee.found ? undefined : '请输入正确的员工号再次查询'
    if (!outsider.unitId) return '请选择违章单位'
    if (!outsider.name.trim()) return '请输入违章人名字'
  }
  const fields = () => ({
    deptType: deptType.value,
    breakUserId: deptType.value === 1 ? toText(employee.found?.userId) : outsider.name,
    breakDeptId: deptType.value === 1 ? toText(employee.found?.deptId) : outsider.unitId,
  })
  return reactive({ deptType, employee, outsider, units, missing, fields })
}
export type Violator = ReturnType<typeof useViolator>
