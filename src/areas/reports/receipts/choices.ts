import { main } from '@/core/backends'
import { session } from '@/core/session'
import { words } from '@/core/values'
import { useChoices } from '@/ui/fields/choices'

const load = (action: string) => () =>
  main.read(`documenttransfer/${action}`, { empNo: session.username }, { timeout: 150_000, waiting: false })

export const constructionNumbers = () =>
  useChoices(load('getConstructionNumList'), 'ORDER_ID', ({ ORDER_ID, NOTE }) => words`(${ORDER_ID})${NOTE}`)
export const amoebas = () => useChoices(load('getReceiveAmbList'), 'BODY_NO', 'BODY_NAME')

/** The choice "%" means all; the lists expect an empty field for that. */
export const picked = (value: string) => (value === '%' ? '' : value)
