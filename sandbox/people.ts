export interface Person {
  employeeNo: string
  name: string
  deptNo: string
  deptName: string
  password: string
  /** What he does in the company; the menus and the records that wait for him follow from it. */
  roles: string[]
  isAdmin?: boolean
}

const person = (employeeNo: string, name: string, dept: string, roles: string[], isAdmin = false): Person => {
  const [deptNo, deptName] = dept.split(' ') as [string, string]
  return { employeeNo, name, deptNo, deptName, password: 'coal2026', roles, isAdmin }
}

/** One for every role. The README lists them for whoever tries the app. */
export const people: Person[] = [
  person('10001', '陈建国', '1010 销售部', ['approver', 'sales']),
  person('10002', '李慧敏', '1020 财务部', ['approver', 'finance']),
  person('10003', '王志强', '1001 总经理办公室', ['approver', 'manager']),
  person('10004', '赵雪梅', '1030 仓储部', ['store']),
  person('10005', '刘大伟', '1040 机加工车间', ['worker']),
  person('10006', '孙立新', '1050 安全环保部', ['safety']),
  person('10007', '周海燕', '1040 机加工车间', ['factory']),
  person('10008', '吴国栋', '1060 售后服务部', ['service']),
  person('10009', '郑丽华', '1070 采购部', ['approver', 'purchase']),
  person('90001', '系统管理员', '1000 信息部', ['approver', 'manager', 'store', 'safety', 'factory'], true),
]
