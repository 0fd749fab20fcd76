/** Throws that fall alike for every company, so that its figures can be looked up again. */
export function dice(seed: number) {
  seed = (seed * 99991) % 2147483647
  const next = () => (seed = (seed * 48271) % 2147483647) / 2147483647
  return {
    /** A whole number from `low` to `high`. */
    number: (low: number, high: number) => low + Math.floor(next() * (high - low + 1)),
    pick: <T>(list: readonly T[]) => list[Math.floor(next() * list.length)]!,
  }
}

/** Made when first asked for: a company that nobody asks for figures starts without them. */
export function lazy<T>(make: () => T) {
  let made: T | undefined
  return () => (made ??= make())
}
export const sum = <T>(rows: T[], value: (row: T) => number) => rows.reduce((all, row) => all + value(row), 0)
export const money = (value: number) => value.toFixed(2)
export const rate = (part: number, whole: number) => `${whole ? ((part / whole) * 100).toFixed(2) : '0.00'}%`
