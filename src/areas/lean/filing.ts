import { main, type Reply } from '@/core/backends'
import { session } from '@/core/session'
import { sameText } from '@/core/values'
import { allOf, useRecord } from '@/ui/records/record'
import { slow, useUnit } from './lookups'
import { useMembers } from './members'
import type { Filing, FilingRow } from './records'

/** A filed topic with its author's unit and its members; `due` if the user has to decide on it. */
export function useFiling(id: string, empNo: string, { due = false } = {}) {
  const filing = useRecord<Filing, Filing & { decided?: boolean }>(async (step): Promise<Reply<Filing, any>> => {
    const reply = await main.read<Filing>('leanketi/getByBAId', { id }, slow)
    const found = (reply.object ?? reply.bean) as Filing | undefined
    if (!due || !reply.ok || !found) return reply
    // Only the list shows whether the filing has been decided.
    const fields = { pageNumber: 1, limit: 10, empNo: session.username, projectName: found.projectName }
    const list = await step(() => main.read<FilingRow>('myBacklog/getBAList', fields, slow))
    // After a lost answer, the user needs to know. Before, he may try, and the server refuses it.
    if (!list.ok) return { ...reply, ok: !filing.record }
    const isListed = list.beans?.some((row) => sameText(row.id, id))
    return isListed ? reply : { ...reply, object: { ...found, decided: true } }
  })
  const unit = useUnit(empNo)
  const members = useMembers(() => filing.record?.id)
  return { filing, unit, members, ready: allOf(filing, unit) }
}
