import type { Company } from '../company'
import { lineOf, unit } from '../departments'
import type { Person } from '../people'

/** Where somebody works, as lean's lists tell it: his department, and within it his work area. */
export function placeOf({ deptNo, deptName, unitId }: Person) {
  const area = lineOf(unit(unitId))[2]
  return { deptNo, deptName, workId: area?.id ?? deptNo, workName: area?.name ?? deptName }
}

export default function staff({ main, people }: Company) {
  main('leandetail/getUserList', ({ empName, deptNo }) => ({
    beans: people
      .filter((one) => !one.isAdmin && (empName ? one.name.includes(empName) : one.deptNo === deptNo))
      .map((one) => ({ userId: one.employeeNo, userName: one.name, ...placeOf(one) })),
  }))
}
