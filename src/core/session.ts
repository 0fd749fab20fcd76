import { userChanged } from '@/phone/owner'
import { store } from '@/phone/store'
import { vault } from '@/phone/vault'
import { leaveSession } from './login/logout'
import { settings } from './settings'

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

const ofSession = [
  'token',
  'tokenName',
  'userId',
  'username',
  'isAdmin',
  'appVersion',
  'cname',
  'companyType',
  'sessionBegun',
]
/** Keys that stay after a logout: data of the phone, favourites, and unfinished entries, which name their employee. */
const ofPhone =
  /^(deptNo|gClientInfo|pushClient|boundToken|toldLimits|(jt|yy|gx)cy(sp|cx|yw)|ls-.*|checkFiled|reportsWithoutMembers)$/

/**
 * Removes all that pages have stored for this employee, so that the next one does not find it. Only the keys named
 * above stay.
 */
export function forgetEmployee() {
  const stays = new Set([...ofSession, ...Object.keys(settings)])
  store.remove(...store.keys().filter((key) => !stays.has(key) && !ofPhone.test(key)))
}

/** Clears the session at a logout. The login page then ends it at the servers, too. */
export function removeLocalStorage() {
  userChanged()
  forgetEmployee()
  store.remove(...ofSession)
  vault.remove(...guarded)
  leaveSession()
}
