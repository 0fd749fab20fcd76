import { customers } from './customers'
import { devices, olderDevices } from './devices'
import { faces } from './faces'
import type { Level } from './level'
import { mines } from './mines'
import { years } from './years'

const all = { customers, mines, years, faces, devices, olderDevices }
export type LevelName = keyof typeof all
/** The pages that draw a level know its records by their columns and fields only. */
export const levels: Record<LevelName, Level<any>> = all
