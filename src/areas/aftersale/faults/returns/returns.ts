import { codeZero, main, type Options } from '@/core/backends'
import { sameText, toText, words } from '@/core/values'
import { confirm, toast } from '@/phone/dialogs'
import { type List, unlessThere } from '@/ui/records/record'
import type { ReportRow, ReturnRow } from '../records'

/** The fields of the form for a stored row, or for a new one. */
export const blockOf = (row: Partial<ReturnRow> = {}) => ({
  id: toText(row.ID),
  backTime: toText(row.BACK_TIME),
  backDescription: toText(row.BACK_DESCRIPTION),
  demandTime: toText(row.DEMAND_TIME),
  forwardingTime: toText(row.FORWARDING_TIME),
  forwardingDescription: toText(row.FORWARDING_DESCRIPTION),
  predictTime: toText(row.PREDICT_TIME),
  stateInsert: toText(row.STATE_INSERT),
})
export type Block = ReturnType<typeof blockOf> & {
  /** What a new row contained whenever it was sent. If an answer is lost, it identifies the row among the stored ones. */
  sent?: string[]
}

const contentOf = ({ backTime, backDescription, demandTime, forwardingTime, forwardingDescription }: Block) =>
  JSON.stringify([backTime, backDescription, demandTime, forwardingTime, forwardingDescription])

/**
 * Returns the blocks for reloaded rows. What was typed stays. A new block whose answer was lost gets the id of its row,
 * so that it is not stored twice.
 */
export function renewed(blocks: Block[], rows: ReturnRow[]): Block[] {
  const unsaved = blocks.filter(({ id }) => !id)
  const stored = rows.map((row) => {
    const own = blocks.find(({ id }) => id && sameText(id, row.ID))
    if (own) return own
    const read = blockOf(row)
    const at = unsaved.findIndex(({ sent }) => sent?.includes(contentOf(read)))
    return at < 0 ? read : Object.assign(unsaved.splice(at, 1)[0]!, { id: read.id, stateInsert: read.stateInsert })
  })
  return [...stored, ...unsaved]
}

export const refuseDeletion = () => toast('该信息有人已经维护,不能删除~')

export const confirmDeletion = () => confirm('是否删除该返厂发运信息~', { buttons: ['否', '是'] })

/**
 * Deletes the stored row, if there is one, and returns whether the block can be removed. `gone` is a return code that
 * also means success. After a lost answer, the reloaded `rows` tell whether it was deleted.
 */
export async function deleteBlock({ id }: Block, rows: List<ReturnRow>, gone = 0) {
  if (!id) return true
  const { ok } = await main.change(
    'app/factoryReset/deleteTime',
    { id },
    {
      bare: true,
      refusal: refuseDeletion,
      success: (reply) => codeZero(reply) || sameText(reply.returnCode, gone),
      earlier: unlessThere(rows, () => rows.record?.some((row) => sameText(row.ID, id))),
    },
  )
  if (ok) toast('删除成功~')
  return ok
}

/** A report's mine and its support model. */
export const nameOf = (row: ReportRow) => words`${row.CUSTOMER_NAME} ${row.BRACKET_TYPE}`
/** The parameters of the pages for its returned and shipped parts. */
export const openedFor = (row: ReportRow) => ({ eId: row.EID, wId: row.WARRANTY_BILL_ID, name: nameOf(row) })
export type Opened = ReturnType<typeof openedFor>

/** Adds new rows, and changes stored ones, as returned (`FC`) or shipped (`FY`) parts. */
export function saveRows(
  { wId: warrantyBillId, eId }: Opened,
  blocks: Block[],
  names: readonly (keyof Block)[],
  stateInsert: 'FC' | 'FY',
  failure?: Options['failure'],
) {
  const itemS = blocks.map((block) => ({
    id: block.id,
    eId,
    warrantyBillId,
    ...Object.fromEntries(names.map((name) => [name, block[name]])),
    stateInsert,
  }))
  for (const block of blocks) block.sent = [...(block.sent ?? []), contentOf(block)]
  const fields = { warrantyBillId, eId, itemS, state: 'fc' }
  return main.change('app/factoryReset/addFactoryTime', fields, { bare: true, idempotent: true, failure })
}
