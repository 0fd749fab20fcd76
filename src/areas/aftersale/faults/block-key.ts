const keys = new WeakMap<object, symbol>()

/**
 * A `v-for` key that stays with its block. With the index as key, the fields of a removed block would go to the next one,
 * and so would what is being typed.
 */
export function keyOf(block: object) {
  if (!keys.has(block)) keys.set(block, Symbol())
  return keys.get(block)!
}
