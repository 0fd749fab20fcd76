import { userChanged } from '@/phone/owner'
import { store } from '@/phone/store'
import { vault } from '@/phone/vault'

/** The employee record that a login answers with. */
export interface Employee {
  employeeNo: string
  name: string
  deptNo: string
  password?: string
  [field: string]: unknown
}

const text = (key: string) => store.get(key) ?? ''

/** The signed-in user. Only the login and the account-book switch change it. */
export const session = {
  /** Employee number of the signed-in user; absent until the first login is verified. */
  get username() {
    return text('username')
  },
  /** Employee number of the last accepted login. */
  get userId() {
    return text('userId')
  },
  get cname() {
    return text('cname')
  },
  get deptNo() {
    return text('deptNo')
  },
  get isAdmin() {
    return store.get('isAdmin') === '1'
  },
  get loginInfo(): Employee | undefined {
    return vault.read<Employee>('loginInfo', ({ employeeNo }) => employeeNo)
  },
}

/** Parts of the session that contain a password and are kept in the `vault`. */
export const guarded = ['loginInfo', 'password']

/** Clears the session at a logout. `deptNo`, the push client and the favourites stay. */
export function removeLocalStorage() {
  userChanged()
  store.remove('token', 'tokenName', 'userId', 'username', 'isAdmin', 'appVersion', 'cname', 'companyType')
  vault.remove(...guarded)
}
