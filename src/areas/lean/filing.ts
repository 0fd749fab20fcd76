import { main, type Reply } from '@/core/backends'
import { session } from '@/core/session'
import { sameText } from '@/core/values'
import { allOf, useRecord } from '@/ui/records/record'
import { patient, useUnit } from './lookups'
import { useMembers } from './members'
import type { Filing, FilingRow } from './records'

/** A filed topic with its author's unit and its members. With `due` it is one that waits for the user's decision. */
export function useFiling(id: string, empNo: string, { due = false } = {}) {
  const filing = useRecord<Filing, Filing & { decided?: boolean }>(async (step): Promise<Reply<Filing, any>> => {
    const reply = await main.read<Filing>('leanketi/getByBAId', { id }, patient)
    // The record itself looks the same after a decision. The list tells whether one without an answer has arrived.
    if (!due || !reply.ok || !filing.record) return reply
    const { projectName } = filing.record
    const fields = { pageNumber: 1, limit: 10, empNo: session.username, projectName }
    const list = await step(() => main.read<FilingRow>('myBacklog/getBAList', fields, patient))
    if (!list.ok) return { ...reply, ok: false }
    const waits = list.beans?.some((row) => sameText(row.id, id))
    return waits ? reply : { ...reply, object: { ...filing.record, decided: true } }
  })
  const unit = useUnit(empNo)
  const members = useMembers(() => filing.record?.id)
  return { filing, unit, members, ready: allOf(filing, unit) }
}
