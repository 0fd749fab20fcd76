import { codeZero, main, type Row } from '@/core/backends'
import { same, toText } from '@/core/values'
import { confirm, toast } from '@/phone/dialogs'

/** A return or shipping row on the screen; without a stored row, a new one. */
export const blockOf = (row: Row = {}) => ({
  id: toText(row.ID),
  backTime: toText(row.BACK_TIME),
  backDescription: toText(row.BACK_DESCRIPTION),
  demandTime: toText(row.DEMAND_TIME),
  forwardingTime: toText(row.FORWARDING_TIME),
  forwardingDescription: toText(row.FORWARDING_DESCRIPTION),
  predictTime: toText(row.PREDICT_TIME),
  stateInsert: toText(row.STATE_INSERT),
})
export type Block = ReturnType<typeof blockOf>

export const refuseDeletion = () => toast('该信息有人已经维护,不能删除~')

export const confirmDeletion = () => confirm('是否删除该返厂发运信息~', { buttons: ['否', '是'] })

/** Deletes the row where it is stored; true when it can leave the screen. `gone` is a code that says so too. */
export async function deleteBlock({ id }: Block, gone = 0) {
  if (!id) return true
  const { ok } = await main.change(
    'app/factoryReset/deleteTime',
    { id },
    { bare: true, refusal: refuseDeletion, success: (reply) => codeZero(reply) || same(reply.returnCode, gone) },
  )
  if (ok) toast('删除成功~')
  return ok
}

export const addRows = ({ wId, eId }: Row, itemS: Row[]) =>
  main.change('app/factoryReset/addFactoryTime', { warrantyBillId: wId, eId, itemS, state: 'fc' }, { bare: true })
