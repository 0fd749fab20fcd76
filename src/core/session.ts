import { userChanged } from '@/phone/owner'
import { store } from '@/phone/store'
import { vault } from '@/phone/vault'
import { leaveSession } from './logout'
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

const ofSession = ['token', 'tokenName', 'userId', 'username', 'isAdmin', 'appVersion', 'cname', 'companyType']
/** What outlives its user: the phone's own data, favourites, and what was typed or filed and is not complete yet. */
const ofPhone = /^(deptNo|gClientInfo|pushClient|boundToken|toldLimits|(jt|yy|gx)cy(sp|cx|yw)|ls-.*|checkFiled)$/

/**
 * Removes all that pages have stored for the employee who leaves, such as his choices: the next one must not find them.
 * A key that is to stay has to be named above.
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
