// Random figures that are the same at every start, so that reports do not change with each request.

/**
 * A pseudo-random number from 0 to 1, always the same for the same words, so that reports do not change at every
 * request.
 */
export function chance(...words: unknown[]) {
  let hash = 2166136261
  for (const letter of words.join('|')) hash = Math.imul(hash ^ letter.codePointAt(0)!, 16777619)
  hash = Math.imul(hash ^ (hash >>> 15), 2246822519)
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 32
}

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
