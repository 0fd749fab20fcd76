import type { Row } from '@/core/backends'
import { toNumber } from '@/core/values'

/** Adds a field up as written: 0.1 and 0.2 make 0.3. */
export const sum = (rows: Row[], field: string) =>
  Number(rows.reduce((all, row) => all + (toNumber(row[field]) || 0), 0).toFixed(8))
