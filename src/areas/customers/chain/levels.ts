import { customers } from './customers'
import { devices, olderDevices } from './devices'
import { faces } from './faces'
import { mines } from './mines'
import { years } from './years'

export const levels = { customers, mines, years, faces, devices, olderDevices }
export type LevelName = keyof typeof levels
