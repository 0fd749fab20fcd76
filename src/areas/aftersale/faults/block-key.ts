const keys = new WeakMap<object, symbol>()

/** A `v-for` key that stays with its block. With the index as key, a double tap on 删除 would remove two blocks. */
export function keyOf(block: object) {
  if (!keys.has(block)) keys.set(block, Symbol())
  return keys.get(block)!
}
