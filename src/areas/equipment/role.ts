import { watch } from 'vue'
import { main, type Options, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { type Loaded, useRecord } from '@/ui/records/record'

/** An employee's role in equipment management; an operator has no `roleCode`. */
export interface Role {
  roleCode?: string
  factoryId?: string
  workId?: string
  /** 1 if he has switched push messages off. */
  noPush?: number | string
}

/** The user, in the fields that equipment records use. */
export const me = () => ({
  employeeNo: session.loginInfo?.employeeNo ?? session.userId,
  employeeName: session.loginInfo?.name ?? session.cname,
})

/**
 * The user's role. It only decides which buttons are shown; the server checks permissions itself. For an operator, who has
 * none, the server may refuse the request.
 */
export const useRole = (options: Options = {}) =>
  useRecord<never, Role>(
    () =>
      main.read<never>(
        'product/workmanage/getEmployee',
        { employeeNo: me().employeeNo },
        { success: () => true, ...options },
      ),
    (reply) => reply.object || {},
    { live: true },
  )

/** A record that is loaded once the role is known. */
export function useAfterRole<Bean = Row, T = Bean>(
  role: Loaded,
  ...[load, ...more]: Parameters<typeof useRecord<Bean, T>>
) {
  const record = useRecord<Bean, T>((step) => (role.known ? load(step) : undefined), ...more)
  watch(() => role.known, record.reload)
  return record
}
