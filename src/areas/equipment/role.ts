import { main, notRefused, type Options } from '@/core/backends'
import { session } from '@/core/session'
import { useRecord } from '@/ui/records/record'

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
  )
