import type { Company } from '../company'

/** The dormitory office, the card office, which also issues vehicle cards, and finance. */
export type Office = 'dormitory' | 'cards' | 'finance'

export const may = ({ actor }: Company, office: Office) => !!actor()?.isAdmin || !!actor()?.roles.includes(office)
