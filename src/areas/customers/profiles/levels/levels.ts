import { customers } from './customers'
import { devices, olderDevices } from './devices'
import { faces } from './faces'
import type { Level } from './level'
import { mines } from './mines'
import { years } from './years'

const all = { customers, mines, years, faces, devices, olderDevices }
export type LevelName = keyof typeof all
/** `any`, since the pages for all levels know only the columns and fields of a record. */
export const levels: Record<LevelName, Level<any>> = all
