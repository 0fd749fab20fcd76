import { reactive, ref, shallowRef } from 'vue'
import { type Fields, newest, type Options, path, type Row, safety } from '@/core/backends'
import { session } from '@/core/session'
import { toast } from '@/phone/dialogs'
import { useChoices } from '@/ui/fields/choices'

/** The rows of a statistic, from its first answer on; a failure leaves those shown. */
export function useFigures(action: string, body?: Options['body']) {
  const rows = shallowRef<Row[]>()
  const failed = ref(false)
  const latest = newest()
  async function query(fields?: Fields) {
    failed.value = false
    const reply = await latest(safety.read(action, fields, { method: 'POST', body }))
    if (!reply) return
    failed.value = !reply.ok
    if (!reply.ok) return
    rows.value = reply.beans ?? []
    if (!rows.value.length) toast('暂无数据')
  }
  return reactive({ rows, failed, query })
}

/** The departments that the monthly tables can be narrowed to. */
export const useTableDepartments = () =>
  useChoices(
    () => safety.read(path`app/ehs/ehsRisk/TableDeptList/${session.userId}`, {}, { method: 'POST', waiting: false }),
    'deptId',
    'deptName',
  )
