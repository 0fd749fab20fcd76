import { computed, reactive, ref, watch } from 'vue'
import { path, type Reply, safety } from '@/core/backends'
import { session } from '@/core/session'
import { equals, toText } from '@/core/values'
import { useRecord } from '../records/record'
import type { Choice } from './choices'

/** A node of the organisation: `deptLevel` 1 a company, 2 a department, 3 a work area, 4 a team. */
export interface Department {
  deptId: number
  deptName: string
  parentId: number
  deptLevel: number
  /** 1: selected by default when the level above is chosen. */
  delFlag?: number
}

function ownTree() {
  const action = path`app/ehsDictionaryInterface/getNewDeptSelectData/${session.userId}`
  return safety.read<Department>(action, {}, { waiting: false })
}

/** The departments that the user may see, or those that `load` returns. Two cascades on a page can share them. */
export const useDepartments = (load: () => Promise<Reply<Department>> = ownTree) =>
  // A reload would replace what was chosen.
  useRecord<Department, Department[]>(load, ({ beans = [] }) => beans, { fixed: true })

const levels = [
  { name: 'companyId', label: '公司' },
  { name: 'factoryId', label: '部门' },
  { name: 'workAreaId', label: '工区' },
  { name: 'groupId', label: '班组' },
] as const

/** A department with those above it, the company first; empty if it is unknown. */
function lineOf(all: Department[], deptId: unknown) {
  const find = (id: unknown) => all.find((node) => equals(node.deptId, id))
  const line: Department[] = []
  for (let node = find(deptId); node && line.length < levels.length; node = find(node.parentId)) line.unshift(node)
  return line
}

/**
 * A department, chosen level by level in `DepartmentFields`. `depth` is the number of levels. The user's own is
 * preselected. A filter passes `from` instead: the department whose list he filters, or '' for none.
 */
export function useCascade(depth = 4, tree = useDepartments(), from?: string) {
  const used = levels.slice(0, depth)
  const ids = reactive({ companyId: '', factoryId: '', workAreaId: '', groupId: '' })
  const teamByHand = ref(false)

  const above = (at: number) => (at ? ids[used[at - 1]!.name] : '')
  const offered = (at: number) =>
    (tree.record ?? []).filter((node) => equals(node.deptLevel, at + 1) && (!at || toText(node.parentId) === above(at)))

  function preselect(first: number) {
    const line = lineOf(tree.record ?? [], from)
    const isUsual = (node: Department) =>
      from === undefined ? equals(node.deptLevel, 1) || equals(node.delFlag, 1) : line.includes(node)
    for (let at = first; at < used.length; at++) ids[used[at]!.name] = toText(offered(at).findLast(isUsual)?.deptId)
  }
  watch(
    () => tree.record,
    () => preselect(0),
    { immediate: true, flush: 'sync' },
  )

  const aboveTeam = computed(() => ids.workAreaId || ids.factoryId || ids.companyId)
  const deptId = computed(() => ids.groupId || aboveTeam.value)
  return reactive({
    tree,
    /** The chosen id of each level, or "", by the names that the servers expect. */
    ids,
    /** The deepest level chosen. */
    deptId,
    deptName: computed(() => toText(tree.record?.find((node) => toText(node.deptId) === deptId.value)?.deptName)),
    /** As `deptId`, but without a team that was selected by default. */
    pickedId: computed(() => (teamByHand.value && ids.groupId) || aboveTeam.value),
    fields: computed(() =>
      used.map(({ name, label }, at) => ({
        name,
        label,
        above: above(at),
        choices: offered(at).map((node): Choice => ({ text: toText(node.deptName), value: toText(node.deptId) })),
      })),
    ),
    choose(at: number, deptId: string) {
      ids[used[at]!.name] = deptId
      teamByHand.value = at === 3
      preselect(at + 1)
    },
  })
}
export type Cascade = ReturnType<typeof useCascade>

/** The names of a department and of those above it, the company first; empty if it is unknown. */
export async function callBackDept(deptId: unknown): Promise<string[]> {
  if (!deptId) return []
  const action = path`app/ehsDictionaryInterface/getDeptSelectData/${session.userId}`
  const { beans = [] } = await safety.read<Department>(action, {}, { waiting: false, failure: false, refusal: false })
  return lineOf(beans, deptId).map((node) => toText(node.deptName))
}
