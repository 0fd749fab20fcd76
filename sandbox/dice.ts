/** A random generator with a seed, so that every company has the same figures. */
export function dice(seed: number) {
  seed = (seed * 99991) % 2147483647
  const next = () => (seed = (seed * 48271) % 2147483647) / 2147483647
  return {
    /** An integer from `low` to `high`. */
    number: (low: number, high: number) => low + Math.floor(next() * (high - low + 1)),
    pick: <T>(list: readonly T[]) => list[Math.floor(next() * list.length)]!,
  }
}

/** Computes a value at the first call, so that the sandbox starts faster. */
export function lazy<T>(make: () => T) {
  let made: T | undefined
  return () => (made ??= make())
}
export const sum = <T>(rows: T[], value: (row: T) => number) => rows.reduce((all, row) => all + value(row), 0)
export const money = (value: number) => value.toFixed(2)
export const rate = (part: number, whole: number) => `${whole ? ((part / whole) * 100).toFixed(2) : '0.00'}%`
