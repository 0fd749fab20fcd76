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

/** Who is signed in. Pages read; only the way in and the account-book switch write. */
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
    try {
      return JSON.parse(vault.get('loginInfo') ?? 'null') ?? undefined
    } catch {
      return undefined
    }
  },
}

/** What of the session carries a password and so lies in the protected store. */
export const guarded = ['loginInfo', 'password']

/** The clean-up of a logout; `deptNo`, the push client and the favourites stay on the phone. */
export function removeLocalStorage() {
  userChanged()
  store.remove('token', 'tokenName', 'userId', 'username', 'isAdmin', 'appVersion', 'cname', 'companyType')
  vault.remove(...guarded)
}
