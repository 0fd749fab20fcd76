import type { Colleague } from '@/areas/safety/hazards/PersonSheet.vue'
import { liesIn } from '../../shared/departments'
import { people } from '../../shared/people'
import { nameOf } from '../common'

export const personRows = (numbers: string[]) =>
  numbers.map((userId): Colleague => ({ userId, userName: nameOf(userId) }))
export const peopleOf = (deptId: unknown) =>
  people.filter(({ unitId, isAdmin }) => !isAdmin && liesIn(unitId, deptId)).map(({ employeeNo }) => employeeNo)
