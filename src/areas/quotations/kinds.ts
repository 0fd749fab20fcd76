import { quotation } from './quotation/quotation'
import { transport } from './transport/transport'

export const kinds = { quotation, transport }
export type Kind = keyof typeof kinds
