/*
 * Answers the lookups of employees, departments and improvement types, and gives the other lean
 * code its helpers for names and places. The user list and the single lookup both go through
 * `placeOf`, so they name the same work area for an employee.
 */
import type { Company } from '../company'
import { departments, lineOf, unit } from '../shared/departments'
import { leanTypes, unreviewed } from '../shared/improvements'
import type { Person } from '../shared/people'

/** The department and the work area of an employee. */
export function placeOf({ deptNo, deptName, unitId }: Person) {
  // The third entry of the unit's line is the work area. If the line is shorter, the department's
  // number and name stand in.
  const area = lineOf(unit(unitId))[2]
  return { deptNo, deptName, workId: area?.id ?? deptNo, workName: area?.name ?? deptName }
}
/**
 * A missing person counts as having no reviews.
 */
export const hasReviews = (person?: Person) => !!person && !unreviewed.includes(person.deptNo)

export const nameOf = ({ person }: Company, empNo = '') => person(empNo)?.name ?? ''
/** "刘大伟(10005)" */
export const numbered = (company: Company, empNo = '') => empNo && `${nameOf(company, empNo)}(${empNo})`

const rows = (types: Record<string, string>) => Object.entries(types).map(([id, type]) => ({ id, type }))

export function staff({ main, people, person }: Company) {
  // A name searches all departments; without one, the department number decides.
  main('leandetail/getUserList', ({ empName, deptNo }) => ({
    beans: people
      .filter((one) => !one.isAdmin && (empName ? one.name.includes(empName) : one.deptNo === deptNo))
      .map((one) => ({ userId: one.employeeNo, userName: one.name, ...placeOf(one) })),
  }))
  main('leanhead/getUserMes', ({ empNo = '' }) => {
    const found = person(empNo)
    return { object: found ? placeOf(found) : null }
  })
  main('leanhead/getDeptList', ({ deptName = '' }) => ({
    beans: departments
      .filter(({ name }) => name.includes(deptName))
      .map(({ id, name }) => ({ deptNo: id, DEPT_NAME: name })),
  }))
  main('leanketi/getLeanType', () => ({ beans: rows(leanTypes.topic) }))
  main('leanhead/getLeanType', () => ({ beans: rows(leanTypes.proposal) }))
}
