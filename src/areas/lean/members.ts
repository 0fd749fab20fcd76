import { computed, reactive, watch } from 'vue'
import { main, type Reply } from '@/core/backends'
import { sum } from '@/core/values'
import { useWindow } from '@/phone/windows'
import { useRecord } from '@/ui/records/record'
import { slow } from './lookups'
import { isTopic, type Member, type TopicMember } from './records'

type Row = Member | TopicMember
const listed = (row: Row): Member =>
  'EMPNAME' in row
    ? { id: row.id, empName: row.EMPNAME, deptName: row.DEPTNAME, workName: row.WORKNAME, weight: row.WEIGHT }
    : row

const byNumber = (leanId: string) => main.read('leandetail/getLeanDetailList', { leanId }, slow)
export const byTopic = (id: string, projectName?: string) => main.read('leanketi/queryUser', { id, projectName }, slow)

/** Looks for an employee among the members of an improvement. */
export async function findMember(number: string, { empName, deptName, workName }: Partial<Member>) {
  const reply = await (isTopic(number) ? byTopic : byNumber)(number)
  const found = (reply.beans as Row[] | undefined)
    ?.map(listed)
    .find((one) => one.empName === empName && one.deptName === deptName && one.workName === workName)
  return { reply, found }
}

/**
 * The members of an improvement, for `MemberPanel`. Another `number` of their record removes them and loads its own;
 * without a number there are none.
 */
export function useMembers(number: () => string | undefined, load: (number: string) => Promise<Reply<any>> = byNumber) {
  let asked = ''
  const list = useRecord<Row, { of: string; rows: Member[] }>(
    () => {
      asked = number() ?? ''
      return asked ? load(asked) : undefined
    },
    ({ beans = [] }) => ({ of: asked, rows: beans.map(listed) }),
    { live: true },
  )
  watch(number, list.reload)

  const loaded = computed(() => (list.record?.of === number() ? list.record?.rows : undefined))
  const rows = computed(() => loaded.value ?? [])
  const known = computed(() => !number() || !!loaded.value)
  const state = computed(() => (number() ? list.state : 'known'))
  /** The sum of the weights, with one decimal: 0.95 becomes 1.0. */
  const total = computed(() => (list.record ? (Math.round(sum(rows.value, 'weight') * 10) / 10).toFixed(1) : '0'))
  /** Why the improvement cannot be submitted with these members. */
  function fault() {
    if (state.value !== 'known') return '参与人员没有加载完成，请重新加载'
    if (!rows.value.length) return '【参与人数】不能为空!'
    return Number(total.value) === 1 ? undefined : '【权重之和】不等于1'
  }
  return reactive({ rows, state, known, total, fault, reload: list.reload, look: list.look })
}
export type Members = ReturnType<typeof useMembers>

/** For a new record: its members are stored under a number that only this page knows. */
export const useLeavingQuestion = (members: Members) =>
  useWindow().mayLose(() => members.rows.length > 0 && '已经添加了参与人员，离开后不能继续填写')
