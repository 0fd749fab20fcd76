import type { Either } from './definition'
import { quotation } from './quotation/quotation'
import { transport } from './transport/transport'

export type Kind = 'quotation' | 'transport'
export const kinds: Record<Kind, Either> = { quotation, transport }
