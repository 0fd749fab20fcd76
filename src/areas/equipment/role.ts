import { watch } from 'vue'
import { main, notRefused, type Options, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { type Loaded, useRecord } from '@/ui/records/record'

/** What someone is in equipment management; an operator has no `roleCode`. */
export interface Role {
  roleCode?: string
  factoryId?: string
  workId?: string
  /** 1: he has switched push messages off. */
  noPush?: number | string
}

/** Who acts, as the records of equipment name him. */
export const me = () => ({
  employeeNo: session.loginInfo?.employeeNo ?? session.userId,
  employeeName: session.loginInfo?.name ?? session.cname,
})

/** The user's role, as a record that `Page` can wait for. It only hides buttons: the server checks who acts. */
export const useRole = (options: Options = {}) =>
  useRecord<never, Role>(
    () =>
      main.read<never>(
        'product/workmanage/getEmployee',
        { employeeNo: me().employeeNo },
        { waiting: false, success: notRefused, ...options },
      ),
    (reply) => reply.object || {},
    { moving: true },
  )

/** A record that is asked for once the role is known. Its page waits for `role.known ? record : role`. */
export function useAfterRole<Bean = Row, T = Bean>(
  role: Loaded,
  ...[load, ...more]: Parameters<typeof useRecord<Bean, T>>
) {
  const record = useRecord<Bean, T>(() => (role.known ? load() : undefined), ...more)
  watch(() => role.known, record.reload)
  return record
}
