import { liesIn } from '../../shared/departments'
import { people } from '../../shared/people'
import { nameOf } from '../common'

export const personRows = (numbers: string[]) => numbers.map((userId) => ({ userId, userName: nameOf(userId) }))
export const peopleOf = (deptId: unknown) =>
  people.filter(({ unitId, isAdmin }) => !isAdmin && liesIn(unitId, deptId)).map(({ employeeNo }) => employeeNo)
