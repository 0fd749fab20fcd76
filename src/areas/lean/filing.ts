import { main } from '@/core/backends'
import { allOf, useRecord } from '@/ui/records/record'
import { patient, useUnit } from './lookups'
import { useMembers } from './members'
import type { Filing } from './records'

/** A filed topic with its author's unit and its members. */
export function useFiling(id: string, empNo: string) {
  const filing = useRecord<Filing>(() => main.read('leanketi/getByBAId', { id }, patient))
  const unit = useUnit(empNo)
  const members = useMembers(() => filing.record?.id)
  return { filing, unit, members, ready: allOf(filing, unit) }
}
