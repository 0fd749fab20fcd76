import type { Tone } from '@/ui/records/StateTag.vue'

export const noRows = '暂时没有数据。'

/** The rows of each position, in the order in which they came. */
export function byPosition<T extends { position?: string }>(rows: readonly T[]) {
  const groups = new Map<string, T[]>()
  for (const row of rows) groups.set(row.position ?? '', [...(groups.get(row.position ?? '') ?? []), row])
  return [...groups].map(([position, items]) => ({ position, items }))
}

/** Findings, plans and their items share these states: 1 open, 3 failed, 5 done, the others in between. */
export const progressTone = (state: unknown) =>
  (['warn', 'brand', 'bad', 'brand', 'good'] as Tone[])[Number(state || 1) - 1]
