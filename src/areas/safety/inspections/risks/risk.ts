import type { Row } from '@/core/backends'
import type { InfoField } from '@/ui/records/info'

export const grades: Row = { 1: '重大风险', 2: '较大风险', 3: '一般风险', 4: '低风险' }

/** A line for each level of the organisation that a record has; `labels` go by the record's fields. */
export const placeLines = (record: Row | undefined, labels: Record<string, string>) =>
  Object.entries(labels)
    .filter(([field]) => (record?.[field] ?? null) !== null)
    .map(([field, label]): InfoField => [label, field])
