/*
 * Builds the accounts when the module loads, from short rows of number, name, unit and roles.
 * `person` derives the department from the unit and the phone from the number, so the rows needn't
 * repeat them. The list is one array for all companies, not made anew for each.
 */
import { lineOf, unit } from './departments.ts'

export interface Person {
  employeeNo: string
  name: string
  deptNo: string
  deptName: string
  /** His team, or else his work area or department. */
  unitId: string
  phone: string
  password: string
  /** His roles, which determine his menus and tasks. */
  roles: string[]
  /**
   * The sample improvements leave such accounts out when they draw authors.
   */
  isAdmin?: boolean
}

/**
 * The department is the second entry of the unit's line; if a line has no such entry, the
 * destructuring throws while the module loads. A five-digit number gives an eleven-digit phone:
 * 10001 becomes 13800010001.
 */
function person(employeeNo: string, name: string, unitId: string, roles: string[], isAdmin = false): Person {
  const { id: deptNo, name: deptName } = lineOf(unit(unitId))[1]!
  const phone = `138000${employeeNo}`
  return { employeeNo, name, deptNo, deptName, unitId, phone, password: 'coal2026', roles, isAdmin }
}

/** The accounts, at least one for every role. `docs/sandbox.md` lists them. */
export const people: Person[] = [
  person('10001', '陈建国', '1010', ['approver', 'sales']),
  person('10002', '李慧敏', '1020', ['approver', 'finance']),
  person('10003', '王志强', '1001', ['approver', 'manager']),
  person('10004', '赵雪梅', '1030', ['store']),
  person('10005', '刘大伟', '10400101', ['worker']),
  person('10006', '孙立新', '1', ['safety']),
  person('10007', '周海燕', '1040', ['factory', 'plantManage']),
  person('10008', '吴国栋', '1060', ['service']),
  person('10009', '郑丽华', '1070', ['approver', 'purchase']),
  person('10010', '郭振华', '1060', ['areaManager']),
  person('10011', '冯立军', '1060', ['service']),
  person('10012', '沈国强', '1090', ['hydraulic']),
  person('10013', '唐海涛', '1090', ['service']),
  person('10014', '马建军', '10400101', ['worker', 'maintainer']),
  person('10015', '罗秀英', '1', ['safetyHead']),
  person('10016', '董庆生', '104001', ['gqzg']),
  person('10017', '蒋文涛', '104003', ['wxzr']),
  person('10018', '谢东升', '1080', ['sbzg']),
  person('10019', '彭立平', '1080', ['sbbz']),
  person('10020', '许文静', '1001', ['lean']),
  person('10021', '韩秀兰', '1001', ['dormitory']),
  person('10022', '曹志明', '1000', ['cards']),
  person('90001', '系统管理员', '1000', ['approver', 'manager', 'store', 'safety', 'factory'], true),
]
